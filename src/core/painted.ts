const PAINTED_AT_LATEST_MS = 4_000;
const CALM_AT_LATEST_MS = 1_000;

/** Waits until the page has painted what it just drew. In the background nothing is painted, and nothing waits. */
export function untilPainted(): Promise<void> {
  if (document.visibilityState === "hidden") return Promise.resolve();
  return new Promise((resolve) => {
    requestAnimationFrame(() => setTimeout(resolve));
    setTimeout(resolve, PAINTED_AT_LATEST_MS);
  });
}

/** For what nobody waits for: until the page has painted and has nothing else to do. */
export async function untilCalm(): Promise<void> {
  await untilPainted();
  await new Promise<void>((resolve) => requestIdleCallback(() => resolve(), { timeout: CALM_AT_LATEST_MS }));
}
