import { clampNumber } from "../../core/clampNumber";
/** Shows an element alone on the screen, or ends that. False when the device refuses. */
export async function toggleFullscreen(element: Element | null, doc: Document = document): Promise<boolean> {
  if (!element) return false;
  try {
    await (doc.fullscreenElement === element ? doc.exitFullscreen() : element.requestFullscreen());
    return true;
  } catch {
    return false;
  }
}

export interface LocalVolume {
  /** 0 to 100 */
  volume: number;
  muted: boolean;
}

export const VOLUME_STEP = 10;

export const volumePercent = (value: number): number =>
  Number.isFinite(value) ? clampNumber(Math.round(value), 0, 100) : 0;

/** The next full step up or down. */
export function stepVolume({ volume, muted }: LocalVolume, direction: number, step = VOLUME_STEP): LocalVolume {
  const steps = (muted ? 0 : volumePercent(volume)) / step;
  const next = volumePercent((direction > 0 ? Math.floor(steps) + 1 : Math.ceil(steps) - 1) * step);
  return { volume: next, muted: next === 0 };
}

/** What to say when one of TikTok's two players fails; the second takes no orders. */
export const tiktokFallback = (alreadyFallback: boolean) => ({
  fallback: true,
  status: alreadyFallback
    ? "تعذر تأكيد تشغيل الفيديو. أعد المحاولة أو افتحه على TikTok."
    : "تعذر اتصال المشغل الرسمي. العرض البديل غير متزامن؛ يمكنك إعادة المحاولة أو الفتح على TikTok.",
});

export const tiktokCanCommand = (ready: boolean, fallback: boolean): boolean => ready && !fallback;

export interface TimeSample {
  seconds: number;
  /** on the page's monotonic clock, in ms */
  receivedAt: number;
}

const SAMPLE_LIFE_MS = 1_500;
const TIKTOK_DRIFT = 2.5;

/** Whether the player has left the room's second, as far as a fresh sample can tell. */
export function tiktokDrifted(expected: number, report: TimeSample | null, now: number): boolean {
  if (!report || !(expected >= 0) || !(report.seconds >= 0)) return false;
  const age = now - report.receivedAt;
  return age >= 0 && age <= SAMPLE_LIFE_MS && Math.abs(report.seconds - expected) > TIKTOK_DRIFT;
}
