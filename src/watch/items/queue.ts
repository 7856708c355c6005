export interface QueueMode {
  shuffle: boolean;
  repeat: boolean;
}

/** The place after this one, or -1 when nothing follows. Shuffled, it is any other one. */
export function nextQueueIndex(
  count: number,
  index: number,
  { shuffle, repeat }: QueueMode,
  random: () => number = Math.random,
): number {
  if (count > 1 && shuffle) {
    const other = Math.floor(random() * (count - 1));
    return other < index ? other : other + 1;
  }
  if (!shuffle && index + 1 < count) return index + 1;
  return repeat && count > 0 ? 0 : -1;
}

export function previousQueueIndex(count: number, index: number, repeat: boolean): number {
  if (count <= 0) return -1;
  if (index > 0) return index - 1;
  return repeat ? count - 1 : -1;
}
