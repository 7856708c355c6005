/*
 * Checks which outcome each error of a share sheet is turned into, and that a second sheet is
 * refused while the first is open.
 */
import { expect, it } from "vitest";
import { createShareOnce } from "./share";

it.each([
  [new DOMException("", "AbortError"), "cancelled"],
  [new Error("Share canceled"), "cancelled"],
  [new Error(" CANCELLED "), "cancelled"],
  [new Error("The network cancelled it"), "unavailable"],
  [undefined, "unavailable"],
])("a share sheet that ends with %s", async (error, outcome) => {
  expect(await createShareOnce()({}, () => Promise.reject(error))).toBe(outcome);
});

it("opens one share sheet at a time", async () => {
  const share = createShareOnce();
  // The first call runs up to its sheet at once, so `close` already holds its resolver when the
  // second call comes.
  let close = () => {};
  const first = share({}, () => new Promise<void>((resolve) => (close = resolve)));
  expect(await share({}, async () => {})).toBe("cancelled");
  close();
  expect(await first).toBe("shared");
  expect(await share({}, async () => {})).toBe("shared");
});
