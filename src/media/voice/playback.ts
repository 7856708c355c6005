/** One press on the speed leads to the next, and from the last to the first. */
export const PLAYBACK_SPEEDS = [1, 1.25, 1.5, 1.75, 2, 0.5];

export const nextSpeed = (speed: number): number =>
  PLAYBACK_SPEEDS[(PLAYBACK_SPEEDS.indexOf(speed) + 1) % PLAYBACK_SPEEDS.length] ?? 1;

/** All in seconds, of which a medium may not know any yet. */
export function clampSeek(current: number, duration: number, delta: number): number {
  const end = Number.isFinite(duration) ? Math.max(0, duration) : 0;
  const start = Number.isFinite(current) ? current : 0;
  return Math.min(end, Math.max(0, start + delta));
}

export function formatClock(seconds: number): string {
  const whole = Number.isFinite(seconds) ? Math.max(0, Math.floor(seconds)) : 0;
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, "0")}`;
}
