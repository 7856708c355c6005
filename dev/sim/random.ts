/** A source of numbers from 0 to 1 that gives the same ones for the same seed. */
export function seededRandom(seed: number): () => number {
  let state = seed >>> 0;
  return () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 0x100000000;
  };
}

export const newId = (random: () => number): string => Math.floor(random() * 2 ** 48).toString(36);

export const between = (random: () => number, [from, to]: [from: number, to: number]): number =>
  from === to ? from : from + random() * (to - from);
