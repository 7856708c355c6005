import type { Clock } from "./device";
import { isNativeShell } from "./native/shell";
import { pause } from "./pause";

declare global {
  /** What the build puts round every later part of the app. */
  var zorvaPart: typeof loadPart | undefined;
}

/** A part of the app that didn't arrive. `gone`: only a new start of the page can bring it. */
export class LostPart extends Error {
  override name = "LostPart";
  constructor(
    file: string,
    readonly gone: boolean,
  ) {
    super(`Failed to fetch dynamically imported module: ${file}`);
  }
}

/** by file: the try that brought it, or still may */
const files = new Map<string, Promise<void>>();

/**
 * Chromium keeps a failed `import` for the life of the page, but not a failed `fetch`: each file is had before it is
 * imported, so that what was lost once can be had again.
 */
async function loadPart<Part>(needed: string[], run: () => Promise<Part>): Promise<Part> {
  await Promise.all(needed.map(have));
  try {
    return await run();
  } catch (error) {
    // The files were there and still it failed: that one is kept.
    throw Object.assign(new LostPart(needed[0] ?? "", true), { cause: error });
  }
}
globalThis.zorvaPart = loadPart;

const RETRY_MS = 2_000;
const LONGEST_RETRY_MS = 60_000;

/** For a part that no screen will ask for again: tries until it is there. `onLost` hears each try that failed. */
export async function untilHad<Part>(
  clock: Pick<Clock, "after">,
  load: () => Promise<Part>,
  onLost = () => {},
): Promise<Part> {
  for (let rest = RETRY_MS; ; rest = Math.min(2 * rest, LONGEST_RETRY_MS)) {
    try {
      return await load();
    } catch (error) {
      onLost();
      if (error instanceof LostPart && error.gone) throw error;
      await pause(clock, rest);
    }
  }
}

function have(file: string): Promise<void> {
  const known = files.get(file);
  if (known) return known;
  const getting = file.endsWith(".css") ? addStyles(file) : fetchFile(file);
  files.set(file, getting);
  getting.catch(() => files.delete(file));
  return getting;
}

async function fetchFile(file: string): Promise<void> {
  // Inside the phone's shell the files lie on the phone.
  if (isNativeShell()) return;
  const answer = await fetch(file).catch(() => undefined);
  // Read to its end, it lies ready for the import.
  const isWhole = answer?.ok && (await answer.arrayBuffer().catch(() => undefined));
  if (!isWhole) throw new LostPart(file, answer !== undefined && !answer.ok && answer.status < 500);
}

function addStyles(file: string): Promise<void> {
  return new Promise((resolve, reject) => {
    const link = document.createElement("link");
    link.rel = "stylesheet";
    link.href = file;
    link.onload = () => resolve();
    link.onerror = () => {
      link.remove();
      reject(new LostPart(file, false));
    };
    document.head.append(link);
  });
}
