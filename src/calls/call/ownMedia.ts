/*
 * Changes what this phone sends during a call: microphone, camera and shared screen. Camera and
 * microphone tracks live in `own`, while the screen has a stream to itself. A camera picture is
 * swapped on its existing sender where there is one, and a black picture holds that place in a
 * video call. The object in `share` identifies the current screen share, so that late results of a
 * stopped one are dropped. Failures of the camera and the screen go to `complain` and leave the
 * call running.
 */
import type { Device } from "../../core/device";
import type { Peer, Sender } from "../../core/device/media";
import { errorText } from "../../core/errors/text";
import type { Life } from "../../core/life";
import { stopTracks } from "../../core/media";
import type { CallMode } from "../../core/records";
import { type CameraFacing, cameraConstraints } from "../../media/capture/constraints";
import { type ScreenCapture, startScreenCapture } from "../../media/capture/screen";
import { applySenderEncodings, type LinkGrade } from "../../media/link/link";
import { micConstraints } from "../../settings/media/audio";
import type { NoiseMode } from "../../settings/media/choices";
import { mediaErrorMessage } from "../../settings/permissions/mediaError";
import type { CallMessage } from "./messages";
import type { CallMedia } from "./state";

/** A new screen sender has its encodings only after it was negotiated. */
const SCREEN_SETTLES_MS = 800;

interface OwnMediaOptions {
  device: Pick<Device, "clock" | "media">;
  peer: Peer;
  life: Life;
  mode: CallMode;
  /** all that this phone sends but its screen; it begins with the microphone */
  own: MediaStream;
  allowCamera(): Promise<void>;
  /** What is sent can be changed. */
  isReady(): boolean;
  linkLevel(): LinkGrade;
  view(): CallMedia;
  patch(part: Partial<CallMedia>): void;
  tell(message: CallMessage): void;
  complain(problem: string): void;
  onShared(): void;
}

/** A shared screen, from the wish on. */
interface Share {
  /**
   * Both are missing while the capture is still starting, so stopping at that moment has nothing
   * to remove.
   */
  capture?: ScreenCapture;
  sender?: Sender;
}

/** What the person can do with the own microphone, camera and screen while a call runs. */
export function createOwnMedia(options: OwnMediaOptions) {
  const { device, peer, life, mode, own, allowCamera, isReady, linkLevel, view, patch, tell, complain, onShared } =
    options;
  const { clock, media } = device;
  /** keeps the camera's place in a video call while it is off */
  const black = mode === "video" ? media.blackPicture() : null;
  /** One for the whole call: the other side isn't told when a picture on its way moves to another stream. */
  const screenStream = media.stream([]);
  let camera: { sender?: Sender; facing: CameraFacing } = { facing: "user" };
  let share: Share | undefined;

  // Gives a video call its picture sender from the start, so that the camera can later be turned
  // on without negotiating again.
  if (black) peer.addTrack(black, own);
  life.own(() => {
    black?.stop();
    const last = share;
    // Cleared before the capture stops, so that its `onEnded` no longer finds a current share and
    // sends nothing after the end.
    share = undefined;
    last?.capture?.stop();
    stopTracks(own);
  });

  // Prefers the sender that `turnOn` remembered, if the connection still has it. Otherwise it
  // takes a video sender other than the screen's, which in a video call is the one that began with
  // the black picture. A voice call has none until its camera is first turned on.
  function cameraSender(): Sender | undefined {
    const senders = peer.getSenders();
    if (camera.sender && senders.includes(camera.sender)) return camera.sender;
    return senders.find((sender) => sender.track?.kind === "video" && sender !== share?.sender);
  }

  const openCamera = (facing: CameraFacing) =>
    life.until(media.camera(cameraConstraints(facing)), stopTracks).catch((error) => {
      throw new Error(mediaErrorMessage(error, true));
    });

  // Turning the camera on or off and switching it work on the same sender, so one must finish
  // before the other begins.
  const isBusy = () => view().isCameraBusy || view().isSwitching;

  /** The new camera takes the place of whatever was shown before; without one nothing is. */
  function showCamera(next?: MediaStream): void {
    // The old tracks are stopped as well as removed, or the camera would stay in use. The
    // microphone's tracks in the same stream aren't touched.
    for (const track of own.getVideoTracks()) {
      own.removeTrack(track);
      track.stop();
    }
    for (const track of next?.getVideoTracks() ?? []) own.addTrack(track);
    patch({ ownCamera: next });
  }

  async function turnOn(sender?: Sender): Promise<void> {
    await life.until(allowCamera());
    const stream = await openCamera(camera.facing);
    try {
      const [track] = stream.getVideoTracks() as [MediaStreamTrack];
      // With a sender the picture is only swapped. Adding a track needs a new negotiation, which
      // is why `setCamera` asks `isReady` when there is no sender.
      if (sender) await life.until(sender.replaceTrack(track), () => stopTracks(stream));
      else camera.sender = peer.addTrack(track, own);
    } catch (error) {
      // Nothing else holds the stream yet, so without this the camera would keep running after a
      // failure.
      stopTracks(stream);
      throw error;
    }
    showCamera(stream);
    patch({ isVideo: true });
  }

  async function setCamera(isOn: boolean): Promise<void> {
    if (isBusy()) return;
    const sender = cameraSender();
    if (!sender && !isOn) return complain("الكاميرا متوقفة.");
    // Only a first camera in a voice call has to wait; where a sender exists, the track can be
    // swapped earlier.
    if (!sender && !isReady()) return complain("انتظر حتى تتصل المكالمة ثم شغّل الكاميرا.");
    patch({ isCameraBusy: true });
    try {
      if (isOn) await turnOn(sender);
      else {
        // In a voice call `black` is null: the sender stays but carries no picture, and the next
        // turn-on can use it again.
        await life.until(sender?.replaceTrack(black) ?? Promise.resolve());
        showCamera();
      }
      patch({ isCameraOn: isOn, isCameraInvited: false });
      tell({ t: "camera", on: isOn });
    } catch (error) {
      complain(errorText(error, "تعذر تشغيل الكاميرا."));
    }
    // Reached after success and failure alike; otherwise `isBusy` would block the camera for good.
    patch({ isCameraBusy: false });
  }

  async function switchCamera(): Promise<void> {
    if (isBusy() || !view().isCameraOn) return;
    patch({ isSwitching: true });
    let stream: MediaStream | undefined;
    try {
      const facing = camera.facing === "user" ? "environment" : "user";
      // The old camera runs on until the new one is in place, so a failure on the way leaves the
      // earlier picture as it was.
      stream = await openCamera(facing);
      const late = stream;
      const sender = cameraSender();
      const [track] = stream.getVideoTracks();
      if (!sender || !track) throw new Error("الكاميرا غير متاحة في هذه المكالمة.");
      await life.until(sender.replaceTrack(track), () => stopTracks(late));
      // Remembered only after the swap has worked, since `turnOn` and `refreshCamera` rely on the
      // facing that is really in use.
      camera = { ...camera, facing };
      showCamera(stream);
      patch({ isMirrored: facing === "user" });
    } catch (error) {
      if (stream) stopTracks(stream);
      complain(errorText(error, "تعذر تبديل الكاميرا."));
    }
    patch({ isSwitching: false });
  }

  async function startScreenShare(): Promise<void> {
    if (!isReady()) return complain("انتظر حتى تتصل المكالمة ثم شارك الشاشة.");
    if (share) return;
    const mine: Share = {};
    // Set before the first wait, so that a second start returns early and a stop in the meantime
    // shows as `share !== mine`.
    share = mine;
    complain("");
    try {
      // The end of an older capture must not stop a newer share.
      const onEnded = () => void (share === mine && stopScreenShare());
      const capture = await life.until(startScreenCapture(device, onEnded), (late) => late.stop());
      // It was stopped before it began.
      if (share !== mine) {
        capture.stop();
        return;
      }
      mine.capture = capture;
      const [track] = capture.stream.getVideoTracks();
      // A track that has already ended never reaches the peer. "no-picture" matches none of the
      // patterns in `screenShareProblem` and so gives the general text.
      if (track?.readyState !== "live") throw new Error("no-picture");
      mine.sender = peer.addTrack(track, screenStream);
      tell({ t: "screen", on: true, id: screenStream.id });
      patch({ isSharing: true });
      onShared();
      const settle = () => {
        // The link's grade is read only when the timer fires, and a share that has been stopped by
        // then is passed over.
        if (share === mine) void applySenderEncodings(peer, mine.sender, linkLevel());
      };
      life.own(clock.after(SCREEN_SETTLES_MS, settle));
    } catch (error) {
      mine.capture?.stop();
      // A share that was stopped while starting fails quietly, as `stopScreenShare` has already
      // told and patched.
      if (share !== mine) return;
      share = undefined;
      complain(screenShareProblem(error));
    }
  }

  function stopScreenShare(): void {
    const last = share;
    // Cleared first, so that an `onEnded` caused by stopping the capture doesn't run all this
    // again.
    share = undefined;
    if (last?.sender && peer.signalingState !== "closed") peer.removeTrack(last.sender);
    last?.capture?.stop();
    tell({ t: "screen", on: false });
    patch({ isSharing: false });
    onShared();
  }

  return {
    setCamera,
    declineCamera: () => patch({ isCameraInvited: false }),
    switchCamera,
    startScreenShare,
    stopScreenShare,
    screenSender: () => share?.sender,
    setMuted(isMuted: boolean): void {
      // A disabled track sends silence but stays open, so unmuting needs neither a new permission
      // nor a negotiation.
      for (const track of own.getAudioTracks()) track.enabled = !isMuted;
      patch({ isMuted });
    },
    /** The running tracks take the new wishes where they can. */
    setNoise: (noise: NoiseMode) => applyWishes(own.getAudioTracks(), micConstraints(noise)),
    refreshCamera: () => applyWishes(own.getVideoTracks(), cameraConstraints(camera.facing)),
  };
}

function applyWishes(tracks: MediaStreamTrack[], wishes: MediaTrackConstraints): void {
  for (const track of tracks)
    track.applyConstraints(wishes).catch(() => {
      // It goes on as it is.
    });
}

function screenShareProblem(error: unknown): string {
  const { name, message } = error instanceof Error ? error : { name: "", message: "" };
  if (/busy/i.test(message)) return "شاشتك تُشارَك الآن في جلسة مساعدة عن بُعد. أنهِها أولاً.";
  // A refusal may show in the error's name or only in its text, so both are tried. Something
  // thrown that is no Error has neither and gets the general text.
  const isRefused = name === "NotAllowedError" || name === "AbortError";
  return isRefused || /cancel|denied|notallowed|permission/i.test(message)
    ? "لم تتم مشاركة الشاشة. المكالمة مستمرة."
    : "تعذر بدء مشاركة الشاشة على هذا الجهاز.";
}
