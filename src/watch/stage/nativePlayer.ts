import { setPlayerEngine } from "../links/caps";

interface NativePlayOptions {
  url: string;
  title: string;
  mime?: string | undefined;
  /** "#" and six hexadecimal digits */
  accent?: string | undefined;
  startMs: number;
}

interface ClosedEvent {
  positionMs?: unknown;
  durationMs?: unknown;
  ended?: unknown;
  error?: unknown;
}

/** The phone's full-screen player, for what the web view can't decode. */
export interface ZorvaPlayerPlugin {
  available(): Promise<{ available: boolean }>;
  /** Resolves once it shows. */
  play(options: NativePlayOptions): Promise<unknown>;
  addListener(event: "closed", run: (closed: ClosedEvent) => void): Promise<{ remove(): Promise<void> }>;
}

export interface NativePlayerClosed {
  /** where it stood, in ms */
  positionMs: number;
  durationMs: number;
  ended: boolean;
  /** the phone's own number for what went wrong, 0 for nothing */
  error: number;
}

/** A whole number of ms; 0 for what is none. */
export const positiveMs = (value: unknown): number => {
  const ms = Number(value);
  return Number.isFinite(ms) && ms > 0 ? Math.floor(ms) : 0;
};

export function createNativePlayer({ plugin }: { plugin: ZorvaPlayerPlugin | undefined }) {
  let detected: Promise<boolean> | undefined;

  async function ask(): Promise<boolean> {
    const answer = await plugin?.available().catch(() => undefined);
    const isThere = answer?.available === true;
    setPlayerEngine("media3", isThere);
    return isThere;
  }

  /** Whether this phone has the player. Links are only told apart rightly once this is known. */
  function detect(): Promise<boolean> {
    detected ??= ask();
    return detected;
  }

  /** Shows the player and waits until the person has closed it. */
  async function play(options: NativePlayOptions): Promise<NativePlayerClosed> {
    if (!plugin || !(await detect())) throw new Error("مشغل Media3 غير متوفر في هذه النسخة.");
    let close = (_: ClosedEvent) => {};
    const closed = new Promise<ClosedEvent>((resolve) => {
      close = resolve;
    });
    // Before it opens: a player that closes at once is heard too.
    const listener = await plugin.addListener("closed", (event) => close(event));
    try {
      await plugin.play({ ...options, startMs: positiveMs(options.startMs) }).catch((error) => {
        throw new Error(nativePlayerErrorText(error));
      });
      const { positionMs, durationMs, ended, error } = await closed;
      return {
        positionMs: positiveMs(positionMs),
        durationMs: positiveMs(durationMs),
        ended: Boolean(ended),
        error: Number.isFinite(error) ? Math.trunc(error as number) : 0,
      };
    } finally {
      void listener.remove();
    }
  }

  return { detect, play };
}

export function nativePlayerErrorText(error: unknown): string {
  const message = error instanceof Error ? error.message : String(error);
  if (/already open/i.test(message)) return "المشغل مفتوح بالفعل.";
  if (/not accepted/i.test(message)) return "هذا الرابط غير مقبول للتشغيل: نقبل روابط HTTPS العامة فقط.";
  return "تعذر فتح المشغل. يمكنك فتح الرابط في مصدره.";
}

/** The theme's accent, where it is a colour that the phone's player can read. */
export function accentColor(): string | undefined {
  const accent = getComputedStyle(document.documentElement).getPropertyValue("--accent").trim();
  return /^#[\da-f]{6}$/i.test(accent) ? accent : undefined;
}
