/*
 * Plays the other side's audio and sends this phone's microphone and, for the owner, the sound of
 * its apps over the current link. The link comes in through talkOver and incoming streams through
 * hear; setMic and setDeviceSound open a capture only while mayTalk agrees, and ask again after
 * waiting, since the session, a call or a private step can change meanwhile. stopMic and stopSound
 * are both the way to stop and the mark of the attempt that owns the capture. The end of the life
 * stops everything.
 */
import type { Undo } from "../../core/events";
import type { Life } from "../../core/life";
import { stopTracks } from "../../core/media";
import { callMicConstraints } from "../../media/capture/constraints";
import type { DeviceSoundCapture } from "../../media/capture/deviceSound";
import type { HelperLink, OwnerLink } from "./link";
import type { AssistPhone } from "./phone";
import { type AssistSessionRecord, isPrivateStep } from "./record";
import type { AssistView } from "./view";

interface VoiceOptions {
  phone: AssistPhone;
  life: Life;
  view(): AssistView;
  show(part: Partial<AssistView>): void;
  session(): AssistSessionRecord;
}

export type Voice = ReturnType<typeof createVoice>;

/** What the two say to each other, and the sound of the owner's apps. */
export function createVoice({ phone, life, view, show, session }: VoiceOptions) {
  const { media, page } = phone.device;
  const player = media.sound();
  let link: OwnerLink | HelperLink | undefined;
  // `ignore` stands for "off". Any other function belongs to one attempt and is compared by
  // identity, so an attempt can tell that it was stopped or replaced.
  let stopMic: Undo = ignore;
  let stopSound: Undo = ignore;
  let stopAloud: Undo | undefined;

  const isOwner = () => session().role === "owner";
  const mayTalk = () => {
    const { status, perms } = session();
    return (
      link !== undefined &&
      status === "active" &&
      perms?.voice === true &&
      !view().inCall &&
      !isPrivateStep(view().paused)
    );
  };

  /** In a call the phone is heard where the call wants it. */
  function tune(): void {
    const isHeard = player.srcObject !== null && !view().inCall;
    player.muted = !isHeard || !view().speakerOn;
    // Muting by the speaker switch keeps the playAloud hold; only a call or an empty player gives
    // it up. `??=` keeps repeated calls from taking it twice.
    if (isHeard) stopAloud ??= phone.playAloud?.();
    else lower();
  }
  function lower(): void {
    stopAloud?.();
    stopAloud = undefined;
  }
  /** What one does now is for nobody's ears. */
  function hush(): void {
    stopMic();
    stopSound();
  }

  function play(): void {
    player.play().catch((error) => {
      // The page has to be touched first.
      if (error.name === "NotAllowedError") untilTouched();
    });
  }
  function untilTouched(): void {
    const stop = life.own(
      page.onActivity(() => {
        // Removed before playing, so one touch makes one attempt; if that is refused too, play()
        // waits for a touch anew.
        stop();
        play();
      }),
    );
  }

  life.own(() => {
    stopMic();
    stopSound();
    player.pause();
    player.srcObject = null;
    lower();
  });

  return {
    talkOver(next: OwnerLink | HelperLink | undefined): void {
      link = next;
      if (!next) stopMic();
    },

    hear(stream: MediaStream): void {
      // The link closes a moment after the end.
      if (life.isOver()) return;
      const known = view().remoteAudio?.getAudioTracks() ?? [];
      // Tracks can arrive in several streams, so they are gathered without doubles: known [a] and
      // new [a, b] give [a, b].
      const remoteAudio = media.stream([...new Set([...known, ...stream.getAudioTracks()])]);
      show({ remoteAudio });
      if (!session().perms?.voice) return;
      player.srcObject = remoteAudio;
      tune();
      play();
    },

    setSpeaker(speakerOn: boolean): void {
      show({ speakerOn });
      tune();
    },

    async setMic(on: boolean): Promise<void> {
      if (!on) return stopMic();
      if (stopMic !== ignore || !mayTalk()) return;
      let stream: MediaStream | undefined;
      // Before a stream is there, this only withdraws the attempt. It resets stopMic only if that
      // is still its own: after on, off, on, the first attempt mustn't clear the second.
      const stop = () => {
        if (stopMic === stop) stopMic = ignore;
        if (!stream) return;
        stopTracks(stream);
        stream = undefined;
        link?.setMic(null).catch(ignore);
        if (isOwner()) void phone.keepMicrophone(false);
        show({ micOn: false });
      };
      // Set before the first wait, so that switching off while Android still asks for permission
      // cancels the attempt.
      stopMic = stop;
      const isWanted = () => stopMic === stop && mayTalk();
      try {
        await phone.allow("microphone", "call");
        if (!isWanted()) return stop();
        const opened = await media.microphone(callMicConstraints());
        const [track] = opened.getAudioTracks();
        if (!isWanted() || !track) {
          // `stream` isn't set yet, so stop() couldn't close these tracks.
          stopTracks(opened);
          if (!isWanted()) return stop();
          throw new Error("no-track");
        }
        stream = opened;
        track.addEventListener("ended", stop);
        await link?.setMic(track);
        // Whoever stopped it during the wait has already closed the stream; micOn must not turn
        // true after that.
        if (stopMic !== stop) return;
        if (isOwner()) void phone.keepMicrophone(true);
        show({ micOn: true });
      } catch {
        // Read before stop() resets it. An attempt that was cancelled fails silently.
        const isMine = stopMic === stop;
        stop();
        if (isMine) show({ error: "تعذر تشغيل الميكروفون. اسمح لزورفا باستخدامه ثم حاول." });
      }
    },

    /** The sound of the phone's other apps. */
    async setDeviceSound(on: boolean): Promise<void> {
      if (!on) return stopSound();
      if (stopSound !== ignore || !isOwner() || !mayTalk()) return;
      let capture: DeviceSoundCapture | undefined;
      let remove: Undo = ignore;
      // May run twice for one attempt: switched off while the capture is starting, it finds
      // nothing to stop, and the isWanted check after the wait calls it again for what has arrived
      // since.
      const stop = () => {
        if (stopSound === stop) stopSound = ignore;
        remove();
        capture?.stop();
        remove = ignore;
        capture = undefined;
        show({ soundOn: false });
      };
      stopSound = stop;
      const isWanted = () => stopSound === stop && mayTalk();
      try {
        capture = await phone.startDeviceSound();
        if (!isWanted()) return stop();
        // The cast holds because only the owner gets past the check at the top.
        remove = (await (link as OwnerLink).addSend(capture.track)) ?? ignore;
        if (!isWanted()) return stop();
        show({ soundOn: true });
      } catch (error) {
        const isMine = stopSound === stop;
        stop();
        if (isMine) show({ error: soundErrorText((error as Error).message) });
      }
    },

    hush,
    /** Nobody speaks in two places. */
    followCall(): void {
      // After a call tune() lets the other side be heard again, but microphone and app sound stay
      // off until they are switched on anew.
      tune();
      if (view().inCall) hush();
    },
  };
}

/**
 * Keyed by the message of the caught error; others get the general sentence.
 */
const SOUND_ERRORS = new Map([
  ["unsupported", "مشاركة صوت الجهاز تحتاج Android 10 فما فوق."],
  ["needs-permission", "اسمح لزورفا باستخدام الميكروفون أولاً (Android يطلبه لالتقاط الصوت)."],
]);

const soundErrorText = (reason: string) => SOUND_ERRORS.get(reason) ?? "تعذر مشاركة صوت الجهاز على هذا الهاتف.";

/** What is over needs no end. */
function ignore(): void {}
