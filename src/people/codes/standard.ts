// What the standard of these codes (ISO/IEC 18004) fixes for error correction level M. A code comes in versions: each
// is four modules wider than the one before.

export const QR_MAX_VERSION = 10;

/** Codewords of error correction in each block, by version from 1 on. */
export const QR_ECC_PER_BLOCK: readonly number[] = [10, 16, 26, 18, 24, 16, 18, 22, 22, 26];
export const QR_BLOCK_COUNT: readonly number[] = [1, 1, 1, 2, 2, 4, 4, 4, 5, 5];

export const eccPerBlock = (version: number): number => QR_ECC_PER_BLOCK[version - 1] ?? 0;
export const blockCount = (version: number): number => QR_BLOCK_COUNT[version - 1] ?? 0;

/** The modules left for data and error correction. */
export function qrRawModules(version: number): number {
  const all = (16 * version + 128) * version + 64;
  if (version === 1) return all;
  const alignments = Math.floor(version / 7) + 2;
  return all - ((25 * alignments - 10) * alignments - 55) - (version >= 7 ? 36 : 0);
}

/** In codewords. */
export const qrDataCapacity = (version: number): number =>
  Math.floor(qrRawModules(version) / 8) - eccPerBlock(version) * blockCount(version);

/** How many bits say the length of the text. */
export const qrCountBits = (version: number): number => (version <= 9 ? 8 : 16);

export const qrMaxBytes = (version: number): number =>
  Math.floor((8 * qrDataCapacity(version) - 4 - qrCountBits(version)) / 8);

/** The centres of the alignment patterns, along both sides alike. */
export function qrAlignmentPositions(version: number): number[] {
  if (version === 1) return [];
  const count = Math.floor(version / 7) + 2;
  const step = 2 * Math.ceil((4 * version + 4) / (2 * count - 2));
  const last = 4 * version + 10;
  return [6, ...Array.from({ length: count - 1 }, (_, index) => last - (count - 2 - index) * step)];
}

export const bitAt = (value: number, index: number): boolean => ((value >>> index) & 1) === 1;

/** The remainder of `value`, moved up by `length` bits, after division by the generator of a BCH code. */
function bchRemainder(value: number, length: number, generator: number): number {
  let rest = value;
  for (let bit = 0; bit < length; bit++) rest = (rest << 1) ^ (bitAt(rest, length - 1) ? generator : 0);
  return rest & ((1 << length) - 1);
}

/** `data`: two bits for the level of error correction (00 for M) and three for the mask. */
export const qrFormatBits = (data: number): number => ((data << 10) | bchRemainder(data, 10, 0x537)) ^ 0x5412;

export const qrVersionBits = (version: number): number => (version << 12) | bchRemainder(version, 12, 0x1f25);

/** Which modules each mask turns over. */
export const QR_MASKS: readonly ((row: number, column: number) => boolean)[] = [
  (i, j) => (i + j) % 2 === 0,
  (i) => i % 2 === 0,
  (_, j) => j % 3 === 0,
  (i, j) => (i + j) % 3 === 0,
  (i, j) => (Math.floor(i / 2) + Math.floor(j / 3)) % 2 === 0,
  (i, j) => ((i * j) % 2) + ((i * j) % 3) === 0,
  (i, j) => (((i * j) % 2) + ((i * j) % 3)) % 2 === 0,
  (i, j) => (((i + j) % 2) + ((i * j) % 3)) % 2 === 0,
];

/** The product of two bytes in GF(256), reduced by x^8 + x^4 + x^3 + x^2 + 1. */
export function gfMultiply(one: number, other: number): number {
  let product = 0;
  for (let bit = 7; bit >= 0; bit--) {
    product = (product << 1) ^ (bitAt(product, 7) ? 0x11d : 0);
    if (bitAt(other, bit)) product ^= one;
  }
  return product;
}

/** The product of (x - 2^i) for every i below the degree: highest power first, without the leading 1. */
export function rsGenerator(degree: number): number[] {
  let generator = [1];
  let root = 1;
  for (let power = 0; power < degree; power++) {
    const shifted = [...generator, 0];
    generator = shifted.map((value, index) => value ^ gfMultiply(generator[index - 1] ?? 0, root));
    root = gfMultiply(root, 2);
  }
  return generator.slice(1);
}

/** The codewords of error correction that belong to the data. */
export function rsRemainder(data: readonly number[], generator: readonly number[]): number[] {
  let rest = generator.map(() => 0);
  for (const codeword of data) {
    const factor = codeword ^ (rest[0] ?? 0);
    rest = generator.map((value, index) => (rest[index + 1] ?? 0) ^ gfMultiply(value, factor));
  }
  return rest;
}
