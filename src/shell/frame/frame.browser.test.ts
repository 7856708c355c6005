/*
 * Checks in a browser that a paragraph keeps its place on the screen while data-keyboard is set on
 * the root element and removed again.
 */
import { expect, it, onTestFinished } from "vitest";
import "../../ui/tokens.css";
import "./frame.css";

it("holds what one reads in its place while the bars make room for the keyboard and come back", async () => {
  const root = document.documentElement;
  const page = document.body.appendChild(document.createElement("div"));
  onTestFinished(() => {
    page.remove();
    root.removeAttribute("data-keyboard");
  });
  page.className = "v2";
  page.innerHTML = `<header class="v2-topbar" style="height: 60px"></header>${"<p>A line to read</p>".repeat(100)}`;
  scrollTo(0, 1_000);
  // The second callback comes one frame after the first, so the changed styles have been laid out
  // before anything is measured.
  const painted = () => new Promise((resume) => requestAnimationFrame(() => requestAnimationFrame(resume)));
  const places: (number | undefined)[] = [];
  for (const isUp of [false, true, false]) {
    root.toggleAttribute("data-keyboard", isUp);
    await painted();
    places.push(page.querySelectorAll("p")[50]?.getBoundingClientRect().top);
  }
  // Comparing with the first measurement avoids a fixed pixel value, which would depend on fonts.
  expect(places).toEqual([places[0], places[0], places[0]]);
});
