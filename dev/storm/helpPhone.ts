import type { Device } from "../../src/core/device";
import type { Media } from "../../src/core/device/media";
import { startApp } from "../sim/app";
import type { PhoneOptions } from "../sim/device";
import { liveSource } from "../sim/media/tracks";
import { signOut } from "../sim/session";
import type { createSimulatedTown } from "../sim/town";
import { createHelpService } from "./helpService";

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
    const media: Media = Object.assign(Object.create(device.media) as Media, {
      async screen(wishes: MediaTrackConstraints) {
        const stream = await device.media.screen(wishes);
        for (const track of stream.getTracks()) screens.set(track, id);
        return stream;
      },
    });
    const assist = service?.open((call) => {
      if (call !== "perform") return;
      const { controlOn, session } = opened.help.get();
      if (!controlOn || session?.mode !== "control") wrongs.push(`${name} is controlled without having allowed it`);
    });
    const opened = startApp({ ...device, media }, { assist });
    return opened;
  }

  return {
    id,
    name,
    phone,
    service,
    /** as it runs since the last reload */
    get app() {
      return app;
    },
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
