import type { ReactNode } from "react";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { onTestFinished } from "vitest";
import { page } from "vitest/browser";

/** Draws for one test. `redraw` shows something else in the same place, `leave` takes it away before the test ends. */
export function show(element: ReactNode) {
  const host = document.body.appendChild(document.createElement("div"));
  const root = createRoot(host);
  const redraw = (next: ReactNode) => flushSync(() => root.render(next));
  const leave = () => flushSync(() => root.unmount());
  onTestFinished(() => {
    leave();
    host.remove();
  });
  redraw(element);
  return { host, redraw, leave };
}

export const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true });
