import type { UpdateProgress } from "../../src/core/native/runtime";

const STEPS = 30;
const STEP_MS = 100;
const CHECK_MS = 800;

const wait = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));

/** Takes a few seconds for any package and tells meanwhile how far it is, as a phone with a good network does. */
export function createInstaller(tell: (progress: UpdateProgress) => void) {
  return async ({ size }: Record<string, unknown>) => {
    const total = Number(size) || 1;
    for (let step = 0; step <= STEPS; step++) {
      const share = step / STEPS;
      tell({ state: "downloading", percent: share * 100, received: Math.floor(share * total), total });
      await wait(STEP_MS);
    }
    tell({ state: "verifying", percent: 100 });
    await wait(CHECK_MS);
    return { status: "prompt" };
  };
}
