/*
 * Keeps the choice of pen or eraser and gives the pen its current style on request. Picking an ink
 * or changing the colour leaves the eraser; `show` then brings the button texts and pressed states
 * in line.
 */
import { byId, write } from "../dom";
import { offer } from "./offer";
import type {} from "./text";

const PAPER = "#fffdf7";
/**
 * Lower case, as a colour input reports its value, because `show` compares the two as text.
 */
const INKS = ["#172033", "#c8102e", "#2f7fc4", "#2f8f4e", "#e0a100", "#8a5a2b"];

/** What the pen draws with: the colour, the thickness and the eraser, which draws in the colour of the paper. */
export function createTools() {
  const { t } = window.ZorvaText;
  const color = byId<HTMLInputElement>("color");
  const width = byId<HTMLInputElement>("width");
  const eraser = byId("eraser");
  const inks = byId("inks");
  let isErasing = false;

  const show = () => {
    write(eraser, t(isErasing ? "عودة للقلم" : "ممحاة"));
    eraser.setAttribute("aria-pressed", String(isErasing));
    for (const ink of inks.querySelectorAll("button"))
      ink.setAttribute("aria-pressed", String(!isErasing && ink.value === color.value));
  };
  const erase = (next: boolean) => {
    isErasing = next;
    show();
  };
  // Setting the value from a script fires no "input" event, so the eraser is put away here
  // explicitly.
  const pick = (ink: string) => {
    color.value = ink;
    erase(false);
  };

  const pots = INKS.map((ink): [string] => [ink]);
  offer(inks, pots, pick);
  for (const ink of inks.querySelectorAll("button")) {
    ink.style.setProperty("--ink", ink.value);
    ink.setAttribute("aria-label", ink.value);
  }
  eraser.addEventListener("click", () => erase(!isErasing));
  color.addEventListener("input", () => erase(false));
  show();

  return {
    show,
    // The width is a fraction: a slider at 12 gives 12 / 960 = 0.0125.
    style: () =>
      isErasing ? { color: PAPER, width: 0.035 } : { color: color.value, width: Number(width.value) / 960 },
  };
}
