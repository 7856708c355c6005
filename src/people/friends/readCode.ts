import type { Clock, Device } from "../../core/device";
import { errorText } from "../../core/errors/text";
import type { Undo } from "../../core/events";
import type { BarcodeDetector } from "../../core/people/scan";

const LOOK_AGAIN_MS = 300;

export const NO_SCANNING = "قراءة الرمز بالكاميرا غير متاحة على هذا الجهاز. الصق رابط صديقك بدلاً منها.";

export interface Eye {
  clock: Pick<Clock, "after">;
  page: Pick<Device["page"], "onVisibility">;
  media: Pick<Device["media"], "camera">;
  /** missing where the platform can't read codes */
  Detector: (new (of: { formats: string[] }) => BarcodeDetector) | undefined;
  /** Asks for the camera; fails with the reason in words. */
  allow(): Promise<void>;
}

interface Hearing {
  found(text: string): void;
  failed(reason: string): void;
}

/**
 * Shows what the camera sees until a code is in sight. The camera goes with the code, with a failure or with the undo,
 * and is another app's while that one is in front.
 */
export function readCode(eye: Eye, video: HTMLVideoElement, hear: Hearing): Undo {
  const end = () => {
    unfollow();
    close();
  };
  const endWith = (tell: (text: string) => void) => (text: string) => {
    end();
    tell(text);
  };
  let allowed: Promise<void> | undefined;
  const askOnce = { ...eye, allow: () => (allowed ??= eye.allow()) };
  const open = () => openEye(askOnce, video, { found: endWith(hear.found), failed: endWith(hear.failed) });
  let close = open();
  const unfollow = eye.page.onVisibility((isVisible) => {
    close();
    if (isVisible) close = open();
  });
  return end;
}

/** One look through the camera, until its undo. */
function openEye({ clock, media, Detector, allow }: Eye, video: HTMLVideoElement, hear: Hearing): Undo {
  let camera: MediaStream | undefined;
  let stopWaiting = () => {};
  let isOver = false;

  const stop = () => {
    isOver = true;
    stopWaiting();
    for (const track of camera?.getTracks() ?? []) track.stop();
  };

  const look = async (detector: BarcodeDetector) => {
    const codes = await detector.detect(video).catch(() => []); // there is no picture yet
    if (isOver) return;
    const text = codes[0]?.rawValue;
    if (!text) {
      stopWaiting = clock.after(LOOK_AGAIN_MS, () => void look(detector));
      return;
    }
    hear.found(text);
  };

  const start = async () => {
    if (!Detector) throw new Error(NO_SCANNING);
    await allow();
    if (isOver) return;
    const detector = new Detector({ formats: ["qr_code"] });
    camera = await media.camera({ facingMode: "environment" });
    if (isOver) return stop();
    video.srcObject = camera;
    await video.play();
    if (!isOver) await look(detector);
  };

  start().catch((error) => {
    if (isOver) return;
    // The platform words its own failures in English.
    hear.failed(errorText(error instanceof DOMException ? undefined : error, "تعذر فتح الكاميرا."));
  });
  return stop;
}
