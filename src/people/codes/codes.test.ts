/*
 * Checks the encoder from two sides. The first cases go the whole way round: `read` renders the
 * component to markup, paints its dark squares into a pixel buffer and has jsQR decode them, so an
 * independent decoder judges the result. The later ones call single steps of the encoder, to check
 * the choice of mask and penalties counted by hand on small patterns.
 */
import jsQR from "jsqr";
import { createElement } from "react";
import { renderToStaticMarkup } from "react-dom/server";
import { expect, it } from "vitest";
import { encodeQr, qrBuildMatrix, qrDataCodewords, qrInterleaveWithEcc, qrPenaltyScore } from "./encodeQr";
import { QrCode } from "./QrCode";
import { QR_MASKS } from "./standard";

const PIXELS = 3;

/** What a camera makes of the picture. */
function read(text: string, quiet?: number) {
  const markup = renderToStaticMarkup(createElement(QrCode, { text, label: "code", quiet }));
  // The viewBox counts the rim too: version 3 has 29 modules, a rim of 4 on both sides makes 37,
  // and the picture is 111 pixels wide.
  const side = Number(/viewBox="0 0 (\d+)/.exec(markup)?.[1]) * PIXELS;
  const pixels = new Uint8ClampedArray(side * side * 4).fill(255);
  for (const [, x, y] of markup.matchAll(/M(\d+) (\d+)h1v1h-1z/g))
    for (let down = 0; down < PIXELS; down++) {
      const start = (Number(y) * PIXELS + down) * side + Number(x) * PIXELS;
      for (let at = start; at < start + PIXELS; at++) pixels.set([0, 0, 0], at * 4);
    }
  return jsQR(pixels, side, side);
}

// Several lengths sit on the edge between versions: 14 bytes fit version 1, 15 need version 2.
// Bytes count, not letters: 106 Arabic letters of two bytes and one sign make 213, all that
// version 10 holds.
it.each([
  ["https://zorva.example/?friend=sara", 3],
  ["رمز دعوتي: ألف صباح", 3],
  ["x", 1],
  ["x".repeat(14), 1],
  ["x".repeat(15), 2],
  ["x".repeat(62), 4],
  ["x".repeat(84), 5],
  ["x".repeat(106), 6],
  ["x".repeat(107), 7],
  ["x".repeat(152), 8],
  ["x".repeat(180), 9],
  ["x".repeat(181), 10],
  [`${"س".repeat(106)}!`, 10],
])("a camera reads %s off version %i", (text, version) => {
  expect(read(text)).toMatchObject({ data: text, version });
  expect(read(text, 2)?.data).toBe(text);
});

it("draws nothing for a text that no code holds", () => {
  expect(() => encodeQr("س".repeat(107))).toThrow("النص أطول من أن يُرمَّز.");
  expect(renderToStaticMarkup(createElement(QrCode, { text: "x".repeat(214), label: "code" }))).toBe("");
});

it.each([
  ["https://zorva.example/?friend=sara", 3],
  // two masks are equally good
  ["a123", 1],
])("takes the first of the best masks for %s", (text, version) => {
  const codewords = qrInterleaveWithEcc(qrDataCodewords(new TextEncoder().encode(text), version), version);
  const penalties = QR_MASKS.map((_, mask) => qrPenaltyScore(qrBuildMatrix(version, mask, codewords).modules));
  // indexOf finds the first of equal minima, so a tie has to go to the lower mask.
  expect(encodeQr(text).mask).toBe(penalties.indexOf(Math.min(...penalties)));
});

const matrix = (...rows: string[]) => rows.map((row) => [...row].map((module) => module === "#"));
const chequered = (side: number, ...first: string[]) =>
  matrix(
    ...first,
    ...Array.from({ length: side - first.length }, (_, row) => "#.".repeat(side).slice(row % 2, side + (row % 2))),
  );

it.each([
  ["a chequered square", chequered(12), 0],
  // 12 lines of six in a row, 25 blocks, and 50 % off the balance
  ["an empty square", matrix(...Array.from({ length: 6 }, () => "......")), 12 * 4 + 25 * 3 + 100],
  // runs of 4 and less cost nothing; the light before the edge counts, and both sides count once
  ["a finder in the first row", chequered(7, "#.###.#"), 40],
])("weighs %s", (_, modules, penalty) => {
  expect(qrPenaltyScore(modules)).toBe(penalty);
});
