/*
 * Brings the assistant a picture of the screen in one of two ways. Without the native plugin a
 * single frame is grabbed and attached at once; with it a capture runs in the background until the
 * page is visible again, and its picture is attached then. The ref holds the current attempt, and
 * each step after an await compares itself with it, so an attempt that was given up changes
 * nothing.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { device } from "../../core/app";
import { bytesToBase64 } from "../../core/base64";
import { screenPlugin } from "../../core/native/screen";
import { canShareScreen } from "../../media/capture/screen";
import { assistant } from "./app";
import { type BackgroundCapture, grabDisplayFrame, startBackgroundScreenCapture } from "./screenshot";

export interface Screenshot {
  isOffered: boolean;
  isCapturing: boolean;
  toggle(): void;
}

/** A question about what another app shows: on the phone its last picture comes along when the person is back. */
export function useScreenshot(): Screenshot {
  const [isCapturing, setCapturing] = useState(false);
  /** from the press on; empty while it is being started */
  const running = useRef<{ capture?: BackgroundCapture } | undefined>(undefined);

  // Forgets the attempt before ending its capture, and gives back the picture, or an empty string
  // when no capture was running.
  function stop(): string {
    const { capture } = running.current ?? {};
    running.current = undefined;
    capture?.stop();
    setCapturing(false);
    return capture?.picture() ?? "";
  }

  async function start(): Promise<void> {
    // A new object for each attempt: its identity alone tells whether this one still counts.
    const own: { capture?: BackgroundCapture } = {};
    running.current = own;
    assistant.showError("");
    const plugin = screenPlugin();
    try {
      if (!plugin) {
        const picture = await grabDisplayFrame(device);
        const data = bytesToBase64(new Uint8Array(await picture.arrayBuffer()));
        if (running.current === own) void assistant.attachScreenshot(data);
        return;
      }
      const capture = await startBackgroundScreenCapture(plugin, device.page, () => setCapturing(false));
      // Given up while it was starting: no one else holds this capture yet, so it must be ended
      // here.
      if (running.current !== own) return capture.stop();
      own.capture = capture;
      setCapturing(true);
    } catch {
      if (running.current === own) assistant.showError("لم تُشارَك الشاشة. حاول مرة أخرى واسمح بالمشاركة.");
    } finally {
      // The single frame never sets a capture. Without this the ref would stay filled and toggle
      // would ignore every later press.
      if (running.current === own && !own.capture) running.current = undefined;
    }
  }

  const comeBack = useEffectEvent(() => {
    // The page may also become visible while the capture is still starting; that attempt goes on.
    if (!running.current?.capture) return;
    const picture = stop();
    if (picture) void assistant.attachScreenshot(picture);
    else assistant.showError("لم تصل لقطة من الشاشة. انتقل إلى الشاشة التي تريدها وانتظر ثانيتين قبل الرجوع.");
  });
  useEffect(() => device.page.onVisibility((isVisible) => isVisible && comeBack()), []);
  const leave = useEffectEvent(stop);
  useEffect(() => () => void leave(), []);

  return {
    isOffered: canShareScreen(device),
    isCapturing,
    toggle() {
      // A press during the start does nothing, so two attempts don't overlap.
      if (running.current && !running.current.capture) return;
      stop();
      // isCapturing is still the value of the last render, though stop has just reset it: a
      // running capture is ended and not started anew.
      if (!isCapturing) void start();
    },
  };
}
