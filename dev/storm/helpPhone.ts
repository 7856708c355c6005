import { openHelperLink } from "../../src/assist/session/helperLink";
import { openOwnerLink } from "../../src/assist/session/ownerLink";
import { createAssistSession } from "../../src/assist/session/session";
import type { Device } from "../../src/core/device";
import { startScreenCapture } from "../../src/media/capture/screen";
import type { PhoneOptions } from "../sim/device";
import { signOut, startSession } from "../sim/session";
import type { createSimulatedTown } from "../sim/town";

export type Person = ReturnType<typeof createPerson>;

/** Somebody with a phone on which the app's remote help runs, without its screens. */
export function createPerson(town: ReturnType<typeof createSimulatedTown>, name: string, options: PhoneOptions = {}) {
  const phone = town.phone(name, options);
  let app = startApp(phone.device);
  return {
    id: `user-${name}`,
    name,
    phone,
    get help() {
      return app.help;
    },
    get view() {
      return app.help.get();
    },
    /** The page dies in the middle of whatever it does. */
    reload(): void {
      app = startApp(phone.reload());
    },
    signOut: () => signOut(phone, () => app.storage),
  };
}

function startApp(device: Device) {
  const { storage, api } = startSession(device);
  const help = createAssistSession({
    device,
    api,
    allow: async () => {},
    plugin: undefined,
    startCapture: (onEnded) => startScreenCapture(device, onEnded),
    startDeviceSound: () => Promise.reject(new Error("no-generator")),
    keepMicrophone: async () => true,
    playAloud: undefined,
    openOwnerLink,
    openHelperLink,
  });
  storage.whileSignedIn(help.start);
  help.attend();
  return { help, storage };
}
