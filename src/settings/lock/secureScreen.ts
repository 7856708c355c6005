import { device } from "../../core/app";
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";
import { readKept } from "./kept";
import { readAppLock, subscribeAppLock } from "./lock";

const KEY = "zorva.secure.v1";

/** The person's own wish; with a PIN the screen is protected in any case. */
export const screenshotBlockOn = (): boolean => readKept(KEY) === "1";

export function setScreenshotBlock(on: boolean): void {
  device.storage.setItem(KEY, on ? "1" : "0");
  syncSecureScreen();
}

/** Tells the phone whether the app may be photographed and previewed. */
export function syncSecureScreen(): void {
  if (!isNativeShell()) return;
  ZorvaRuntime.setSecure({ on: screenshotBlockOn() || readAppLock() !== null }).catch(() => {
    // The next change tells it again.
  });
}

// Also when the PIN goes with its account, and no screen of the app is left that would tell it.
subscribeAppLock(syncSecureScreen);
