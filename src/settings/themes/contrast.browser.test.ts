/*
 * Applies the catalogue's themes to a real page and measures the contrast of text on its ground as
 * the browser draws it. `unreadable` sets the mode, applies a theme and compares each pair through
 * `drawn`, which needs the probe element and the one-pixel canvas. The tests share the page and
 * run in order: style rules deleted by the second stay deleted for the third.
 */
import { afterAll, expect, test } from "vitest";
import "../../ui/tokens.css";
import "../../ui/dark.css";
import { applyTheme } from "./apply";
import { themeCatalog } from "./catalog";
import { contrastRatio } from "./colors";

const root = document.documentElement;
/**
 * It has to be in the document, since it inherits the root's variables and only then has a
 * computed colour.
 */
const probe = document.body.appendChild(document.createElement("i"));
const context = new OffscreenCanvas(1, 1).getContext("2d", { willReadFrequently: true });
afterAll(() => probe.remove());

/** The drawn colour of a style variable, whatever notation it is written in. */
function drawn(variable: string): string {
  probe.style.color = `var(${variable})`;
  if (!context) throw new Error("no canvas");
  // The canvas takes the colour in any CSS notation and gives back bytes, from which the "#rrggbb"
  // that `contrastRatio` slices up can be built.
  context.fillStyle = getComputedStyle(probe).color;
  context.fillRect(0, 0, 1, 1);
  const [red = 0, green = 0, blue = 0] = context.getImageData(0, 0, 1, 1).data;
  return `#${[red, green, blue].map((value) => value.toString(16).padStart(2, "0")).join("")}`;
}

const textOnGround = [
  ["--text", "--bg"],
  ["--text", "--panel"],
  ["--text", "--surface2"],
  ["--text", "--surface3"],
  ["--muted", "--bg"],
  ["--muted", "--panel"],
  ["--dim", "--panel"],
  ["--dim", "--lift2"],
  ["--accent-ink", "--bg"],
  ["--accent-ink", "--panel"],
  ["--on-accent", "--accent"],
  ["--on-steel", "--steel"],
  ["--sent-ink", "--sent"],
  ["--got-ink", "--got"],
  ["--good", "--panel"],
  ["--good", "--bg"],
  ["--warn", "--panel"],
  ["--bad", "--panel"],
] as const;

/**
 * Dark themes run in both modes because a light page changes their grounds and texts; a light
 * theme makes the page light anyway, so one run is enough.
 */
function unreadable(): string[] {
  return themeCatalog.flatMap((theme) =>
    (theme.scheme === "light" ? ["light"] : ["dark", "light"]).flatMap((mode) => {
      // Must come before `applyTheme`, which reads the mode to choose the variables.
      root.dataset.mode = mode;
      applyTheme(theme);
      return textOnGround
        .filter(([text, ground]) => contrastRatio(drawn(text), drawn(ground)) < 4.5)
        .map(([text, ground]) => `${theme.id} ${mode}: ${text} on ${ground}`);
    }),
  );
}

// The fixed rule for the ink on an accent leaves these two at 4.4.
const known = [
  "pearl light: --on-accent on --accent",
  "violet-blue dark: --on-accent on --accent",
  "violet-blue light: --on-accent on --accent",
];

test("text is readable in every theme", () => {
  // Order counts, and a known pair that becomes readable fails the test too, so the list can't go
  // stale.
  expect(unreadable()).toEqual(known);
});

test("and on web views that know no relative colours", () => {
  for (const sheet of document.styleSheets) {
    const newer = [...sheet.cssRules].findIndex((rule) => rule instanceof CSSSupportsRule);
    if (newer >= 0) sheet.deleteRule(newer);
  }
  expect(unreadable()).toEqual(known);
});

test("and what floats over a film on a phone with a light theme", () => {
  root.dataset.mode = "light";
  probe.className = "zv-dark";
  expect(contrastRatio(drawn("--text"), drawn("--over"))).toBeGreaterThan(4.5);
});
