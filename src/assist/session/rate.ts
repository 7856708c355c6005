const SPAN_MS = 1_000;

/** Allows so many a second. */
export function createRateLimiter(max = 40, now: () => number = Date.now): () => boolean {
  let times: number[] = [];
  return () => {
    const at = now();
    // A clock that was put back leaves times behind that would never grow old.
    times = times.filter((time) => time <= at && at - time < SPAN_MS);
    if (times.length >= max) return false;
    times.push(at);
    return true;
  };
}
