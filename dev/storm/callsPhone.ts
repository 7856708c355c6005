import { startApp } from "../sim/app";
import type { PhoneOptions } from "../sim/device";
import { liveSource } from "../sim/media/tracks";
import { signOut } from "../sim/session";
import type { createSimulatedTown } from "../sim/town";

export type Caller = ReturnType<typeof createCaller>;

/** Somebody with a phone on which the app's calls run, without its screens. */
export function createCaller(town: ReturnType<typeof createSimulatedTown>, name: string, options: PhoneOptions = {}) {
  const phone = town.phone(name, options);
  let app = startApp(phone.device);
  return {
    id: `user-${name}`,
    name,
    phone,
    get calls() {
      return app.calls;
    },
    get state() {
      return app.calls.get().state;
    },
    /** The other's voice arrives; their picture comes in the same stream. */
    hears: () =>
      app.calls.media
        .get()
        .theirVoice?.getAudioTracks()
        .some((track) => liveSource(track)) === true,
    call: (id: string, mode: "audio" | "video" = "audio") =>
      phone.device.events.emit("voice-call", { id, name: id.replace("user-", ""), mode }),
    /** "answer" was tapped in the notification of whatever rings for this person. */
    answerNotification(id: string): void {
      if (app.latch.request(id)) phone.device.events.emit("call-answer");
    },
    /** Something else takes the whole screen for a moment, like an update that can't wait. */
    reopenScreen: () => app.reopenScreen(),
    /** The page dies in the middle of whatever it does. */
    reload(): void {
      app = startApp(phone.reload());
    },
    signOut: () => signOut(phone, () => app.storage),
  };
}
