/*
 * Puts the one remote help session together from the device, the server's api, permissions,
 * capture and sound, and has it started while somebody is signed in. The code of the two links is
 * imported when one is opened; later openings reuse the loaded module.
 */
import { api, device, whileSignedIn } from "../core/app";
import { audioOutput } from "../media/app";
import { startDeviceSoundCapture } from "../media/capture/deviceSound";
import { keepScreenMicrophone, startScreenCapture } from "../media/capture/screen";
import { ensurePermission } from "../settings/permissions/permissions";
import { getAssistPlugin } from "./session/plugin";
import { createAssistSession } from "./session/session";

// The app's own set of remote help, made once.

export const assistSession = createAssistSession({
  device,
  api,
  allow: ensurePermission,
  plugin: getAssistPlugin(),
  startCapture: (onEnded) => startScreenCapture(device, onEnded),
  startDeviceSound: startDeviceSoundCapture,
  keepMicrophone: keepScreenMicrophone,
  playAloud: audioOutput?.playAloud,
  // They come with the first session that needs one.
  openOwnerLink: async (options, unwanted) => (await import("./session/ownerLink")).openOwnerLink(options, unwanted),
  openHelperLink: async (options, unwanted) => (await import("./session/helperLink")).openHelperLink(options, unwanted),
});

// The method is passed without its object, so it must not rely on "this".
whileSignedIn(assistSession.start);
