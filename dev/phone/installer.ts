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

/** Fetches a package of the market as the phone does it, and takes none that was changed on the way. */
export async function installStoreApp({ url, sha256, idToken }: Record<string, unknown>) {
  const answer = await fetch(String(url), { headers: { Authorization: `Bearer ${idToken}` } });
  if (!answer.ok) throw new Error((await answer.json()).error);
  const digest = new Uint8Array(await crypto.subtle.digest("SHA-256", await answer.arrayBuffer()));
  const found = [...digest].map((byte) => byte.toString(16).padStart(2, "0")).join("");
  if (sha256 && sha256 !== found) throw new Error("The package isn't the one that was announced.");
  return { status: "prompt" };
}
