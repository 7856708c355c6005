import { SplashScreen } from "@capacitor/splash-screen";
import { isNativeShell } from "../../core/native/shell";

const HIDE_AT_LATEST = 4_000;

/** The app has drawn itself: the page's own splash goes at once, the phone's when the page has been painted. */
export function leaveSplash(): void {
  removePageSplash();
  if (!isNativeShell()) return;
  let hidden = false;
  const hide = () => {
    if (hidden) return;
    hidden = true;
    SplashScreen.hide({ fadeOutDuration: 150 }).catch(() => {
      // The page's safety net tries once more.
    });
  };
  afterTwoFrames(hide);
  // A page in the background draws no frames.
  setTimeout(hide, HIDE_AT_LATEST);
}

const afterTwoFrames = (run: () => void) => requestAnimationFrame(() => requestAnimationFrame(run));

function removePageSplash(): void {
  const splash = document.getElementById("boot-splash");
  const sameBar = document.querySelector(".zv-boot")?.getAnimations({ subtree: true })[0];
  const bar = sameBar && splash?.getAnimations({ subtree: true })[0];
  // The app's own splash may follow: its bar goes on where this one is.
  if (bar && sameBar) sameBar.startTime = bar.startTime;
  splash?.remove();
}
