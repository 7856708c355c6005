import { openHelperLink } from "../../src/assist/session/helperLink";
import { openOwnerLink } from "../../src/assist/session/ownerLink";
import { createAssistSession } from "../../src/assist/session/session";
import type { Device } from "../../src/core/device";
import { startScreenCapture } from "../../src/media/capture/screen";
import type { PhoneOptions } from "../sim/device";
import { liveSource } from "../sim/media/tracks";
import type { createSimulatedTown } from "../sim/town";
import { createHelpService } from "./helpService";
import { signOut, startSession } from "./session";

/** whose screen a captured track shows */
const screens = new WeakMap<MediaStreamTrack, string>();

export type Person = ReturnType<typeof createPerson>;

/** Somebody with a phone on which the app's remote help runs, without its screens. */
export function createPerson(town: ReturnType<typeof createSimulatedTown>, name: string, options: PhoneOptions = {}) {
  const id = `user-${name}`;
  const phone = town.phone(name, options);
  const service = options.shell ? createHelpService(town.clock, town.random) : undefined;
  const wrongs: string[] = [];
  let app = open(phone.device);

  function open(device: Device) {
    const { storage, api } = startSession(device);
    const plugin = service?.open(() => {
      const { controlOn, session } = help.get();
      if (!controlOn || session?.mode !== "control") wrongs.push(`${name} is controlled without having allowed it`);
    });
    const help = createAssistSession({
      device,
      api,
      allow: async () => {},
      plugin,
      async startCapture(onEnded) {
        const capture = await startScreenCapture(device, onEnded);
        for (const track of capture.stream.getTracks()) screens.set(track, id);
        return capture;
      },
      startDeviceSound: () => Promise.reject(new Error("no-generator")),
      keepMicrophone: async () => true,
      playAloud: undefined,
      openOwnerLink,
      openHelperLink,
    });
    storage.whileSignedIn(help.start);
    let isSignedIn = false;
    storage.whileSignedIn(() => {
      isSignedIn = true;
      return () => {
        isSignedIn = false;
      };
    });
    help.attend();
    return { help, storage, isSignedIn: () => isSignedIn };
  }

  return {
    id,
    name,
    phone,
    service,
    get help() {
      return app.help;
    },
    get view() {
      return app.help.get();
    },
    isSignedIn: () => app.isSignedIn(),
    /** the id of the person whose screen this one sees right now */
    sees(): string | undefined {
      const source = liveSource(app.help.get().stream?.getVideoTracks()[0]);
      return source && screens.get(source);
    },
    /** What the phone was asked to do though nobody had allowed it. */
    takeWrongs: () => wrongs.splice(0),
    /** The page dies in the middle of whatever it does. */
    reload(): void {
      app = open(phone.reload());
    },
    signOut: () => signOut(phone, () => app.storage),
  };
}
