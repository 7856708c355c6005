import {
  bitAt,
  blockCount,
  eccPerBlock,
  QR_MASKS,
  QR_MAX_VERSION,
  qrAlignmentPositions,
  qrCountBits,
  qrDataCapacity,
  qrFormatBits,
  qrMaxBytes,
  qrRawModules,
  qrVersionBits,
  rsGenerator,
  rsRemainder,
} from "./standard";

/** A square of modules by row and column; true is dark. */
export type QrMatrix = readonly (readonly boolean[])[];

interface QrSymbol {
  version: number;
  mask: number;
  modules: QrMatrix;
}

/** The smallest code that holds the text. Throws when none does. */
export function encodeQr(text: string): QrSymbol {
  const bytes = new TextEncoder().encode(text);
  const versions = Array.from({ length: QR_MAX_VERSION }, (_, index) => index + 1);
  const version = versions.find((one) => qrMaxBytes(one) >= bytes.length);
  // not translated: whoever draws a code leaves it out then
  if (!version) throw new RangeError("النص أطول من أن يُرمَّز.");

  const codewords = qrInterleaveWithEcc(qrDataCodewords(bytes, version), version);
  const candidates = QR_MASKS.map((_, mask) => {
    const { modules } = qrBuildMatrix(version, mask, codewords);
    return { version, mask, modules, penalty: qrPenaltyScore(modules) };
  });
  const { penalty: _, ...best } = candidates.reduce((one, other) => (other.penalty < one.penalty ? other : one));
  return best;
}

export function qrDataCodewords(bytes: Uint8Array, version: number): number[] {
  const capacity = qrDataCapacity(version);
  const bits: boolean[] = [];
  const write = (value: number, length: number) => {
    for (let bit = length - 1; bit >= 0; bit--) bits.push(bitAt(value, bit));
  };
  write(0b0100, 4); // bytes follow
  write(bytes.length, qrCountBits(version));
  for (const byte of bytes) write(byte, 8);
  write(0, Math.min(4, 8 * capacity - bits.length));
  write(0, -bits.length & 7);

  const codewords: number[] = [];
  for (let at = 0; at < bits.length; at += 8)
    codewords.push(bits.slice(at, at + 8).reduce((byte, bit) => (byte << 1) | Number(bit), 0));
  for (let pad = 0xec; codewords.length < capacity; pad ^= 0xec ^ 0x11) codewords.push(pad);
  return codewords;
}

/** All codewords as they are laid out: blocks are woven together, so that a stain hurts each only a little. */
export function qrInterleaveWithEcc(data: readonly number[], version: number): number[] {
  const count = blockCount(version);
  const eccLength = eccPerBlock(version);
  const generator = rsGenerator(eccLength);
  const total = Math.floor(qrRawModules(version) / 8);
  const shortBlocks = count - (total % count);
  const shortLength = Math.floor(total / count) - eccLength;

  const blocks = Array.from({ length: count }, (_, index) => {
    const start = index * shortLength + Math.max(0, index - shortBlocks);
    return data.slice(start, start + shortLength + (index < shortBlocks ? 0 : 1));
  });
  const corrections = blocks.map((block) => rsRemainder(block, generator));
  return [...weave(blocks, shortLength + 1), ...weave(corrections, eccLength)];
}

/** The first of every block, then the second of every block. Short blocks are passed over at the end. */
const weave = (blocks: number[][], length: number) =>
  Array.from({ length }, (_, at) => blocks.flatMap((block) => block.slice(at, at + 1))).flat();

export function qrBuildMatrix(
  version: number,
  mask: number,
  codewords: readonly number[],
): { modules: QrMatrix; functions: QrMatrix } {
  const side = 4 * version + 17;
  const empty = () => Array.from({ length: side }, () => new Array<boolean>(side).fill(false));
  const modules = empty();
  /** the modules that hold no data */
  const functions = empty();
  const set = (matrix: boolean[][], row: number, column: number, value: boolean) => {
    const line = matrix[row];
    if (line && column in line) line[column] = value;
  };
  const draw = (row: number, column: number, dark: boolean) => {
    set(modules, row, column, dark);
    set(functions, row, column, true);
  };
  /** A square around its centre, in rings; those named are light. */
  const drawRings = (row: number, column: number, radius: number, ...light: number[]) => {
    for (let down = -radius; down <= radius; down++)
      for (let across = -radius; across <= radius; across++)
        draw(row + down, column + across, !light.includes(Math.max(Math.abs(down), Math.abs(across))));
  };

  for (let at = 0; at < side; at++) {
    draw(6, at, at % 2 === 0);
    draw(at, 6, at % 2 === 0);
  }

  drawRings(3, 3, 4, 2, 4);
  drawRings(3, side - 4, 4, 2, 4);
  drawRings(side - 4, 3, 4, 2, 4);

  const centres = qrAlignmentPositions(version);
  const last = centres.at(-1);
  for (const row of centres)
    for (const column of centres) {
      const isInCorner =
        (row === 6 && column === 6) || (row === 6 && column === last) || (row === last && column === 6);
      if (!isInCorner) drawRings(row, column, 2, 1);
    }

  const format = qrFormatBits(mask);
  for (let bit = 0; bit < 15; bit++) {
    const dark = bitAt(format, bit);
    if (bit < 8) {
      draw(bit < 6 ? bit : bit + 1, 8, dark);
      draw(8, side - 1 - bit, dark);
    } else {
      draw(8, bit === 8 ? 7 : 14 - bit, dark);
      draw(side - 15 + bit, 8, dark);
    }
  }
  draw(side - 8, 8, true);

  if (version >= 7) {
    const bits = qrVersionBits(version);
    for (let bit = 0; bit < 18; bit++) {
      const near = Math.floor(bit / 3);
      const far = side - 11 + (bit % 3);
      draw(near, far, bitAt(bits, bit));
      draw(far, near, bitAt(bits, bit));
    }
  }

  let bit = 0;
  for (const [row, column] of dataPath(side)) {
    if (functions[row]?.[column]) continue;
    const dark = bitAt(codewords[bit >> 3] ?? 0, 7 - (bit & 7));
    set(modules, row, column, dark !== QR_MASKS[mask]?.(row, column));
    bit++;
  }
  return { modules, functions };
}

/** Two columns at a time from the right edge, up and down in turn. The column of the timing pattern is left out. */
function* dataPath(side: number): Generator<[row: number, column: number]> {
  for (let pair = side - 1; pair > 0; pair -= 2) {
    const right = pair <= 6 ? pair - 1 : pair;
    const isUpwards = ((right + 1) & 2) === 0;
    for (let step = 0; step < side; step++) {
      const row = isUpwards ? side - 1 - step : step;
      yield [row, right];
      yield [row, right - 1];
    }
  }
}

/** How much there is in a code that a camera may take for something else. */
export function qrPenaltyScore(modules: QrMatrix): number {
  const columns = modules.map((_, column) => modules.map((row) => row[column] ?? false));
  const dark = modules.flat().filter(Boolean).length;
  const all = modules.length ** 2;
  let score = 10 * Math.floor(Math.abs(20 * dark - 10 * all) / all);
  for (const line of [...modules, ...columns]) score += penaltyOfLine(line);
  for (const [index, row] of modules.slice(1).entries())
    for (let column = 1; column < row.length; column++) {
      const above = modules[index];
      const isBlock =
        row[column] === row[column - 1] && row[column] === above?.[column] && row[column] === above?.[column - 1];
      if (isBlock) score += 3;
    }
  return score;
}

/** Beyond the edges all is light. What has light on both sides counts once. */
const FINDER_LIKE = /(?<=0000)(?=1011101)|(?=10111010000)/g;

function penaltyOfLine(line: readonly boolean[]): number {
  const text = line.map(Number).join("");
  const runs = text.match(/0{5,}|1{5,}/g) ?? [];
  const finders = `0000${text}0000`.match(FINDER_LIKE) ?? [];
  return runs.reduce((sum, run) => sum + run.length - 2, 40 * finders.length);
}
