import { type Device, timeoutSignal } from "../device";

export interface OriginSettings {
  /** the default origin of the server */
  origin: string;
  publicOrigin: string;
  /** used inside the phone's shell when the public site doesn't answer */
  fallbackOrigin?: string;
  onOrigin?(origin: string): void;
}

const PROBE_MS = 4_000;

/** Decides which origin every request goes to. It changes at most once a run, to the fallback. */
export function createOrigin(device: Device, settings: OriginSettings) {
  const fallback =
    device.native.shell && settings.origin === settings.publicOrigin ? settings.fallbackOrigin : undefined;
  let current = settings.origin;

  /** Whether a request that `from` did not answer is to be sent again, now to the fallback. */
  function fallBack(from: string): boolean {
    if (!fallback || from === fallback) return false;
    if (current !== fallback) {
      current = fallback;
      settings.onOrigin?.(fallback);
    }
    return true;
  }

  async function probe(): Promise<void> {
    if (!fallback) return;
    try {
      const answer = await device.network.fetch(`${settings.origin}/health`, {
        credentials: "omit",
        cache: "no-store",
        signal: timeoutSignal(device.clock, PROBE_MS),
      });
      const body = answer.ok ? await answer.json() : undefined;
      if (body?.ok === true) return;
    } catch {
      // Away, too slow or not ours.
    }
    fallBack(settings.origin);
  }

  const probed = probe();
  return { origin: () => current, ensureServerOrigin: () => probed, fallBack };
}
