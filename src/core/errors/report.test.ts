import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { type ErrorReport, errorFingerprint, installErrorHandlers, reportError } from "./report";

const stored = new Map<string, string>();
const sent: ErrorReport[] = [];
const page = new EventTarget();

beforeEach(() => {
  vi.stubGlobal("window", page);
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  });
});
afterEach(() => vi.unstubAllGlobals());

it("gives one code to a fault whatever its numbers, addresses and lines", () => {
  // With no stack the hashed text is "abc|"; the code is "E" and the first six of eight hex
  // digits.
  expect(errorFingerprint("abc")).toBe("ED63486");
  // The fourth line holds a bare number, which would survive the clean-up: the codes match only
  // because three lines count.
  const stack = (host: string, line: number) =>
    `TypeError: x\n    at draw (https://${host}/assets/a.js:${line}:7)\n    at run https://${host}/b.js:${line}\n    at ${line}`;
  expect(errorFingerprint("row 12 of https://a.app/x", stack("a.app", 3))).toBe(
    errorFingerprint("row 7 of http://b.app/long/path", stack("b.app", 99)),
  );
  expect(errorFingerprint("row 12", stack("a.app", 3))).not.toBe(errorFingerprint("column 12", stack("a.app", 3)));
});

it.each([
  ["Failed to fetch", false],
  ["Failed to fetch dynamically imported module", true],
  ["Script error.", false],
  ["In a Script error", true],
  ["ResizeObserver loop completed", false],
  [new DOMException("signal is aborted without reason", "AbortError"), false],
])("reports %s: %s", (error, isReported) => {
  // The aborted request is recognised by its name, as its message matches nothing in the pattern.
  expect(reportError("app", error) !== "").toBe(isReported);
});

it("sends each fault once and eight at most, and remembers the last five", async () => {
  const send = vi.fn(async (report: ErrorReport) => {
    sent.push(report);
    throw new Error("the server is away");
  });
  installErrorHandlers(send);
  const names = ["one", "two", "three", "four", "five", "six", "seven", "eight", "nine"];
  // The second report of each name isn't sent, though the first failed: a code counts before its
  // delivery.
  for (const name of names) for (const _ of [1, 2]) reportError("app", { name }, "  in Page ");
  expect(sent.map(({ message }) => message)).toEqual(names.slice(0, 8).map((name) => `{"name":"${name}"}`));
  expect(sent[0]).toMatchObject({ scope: "app", component: "in Page" });

  // Cut to 300 characters for the report, then to 120 for storage. It is remembered although the
  // eight sends are used up.
  page.dispatchEvent(Object.assign(new Event("unhandledrejection"), { reason: "x".repeat(400) }));
  const remembered = JSON.parse(stored.get("zorva-last-errors") ?? "");
  expect(remembered).toHaveLength(5);
  expect(remembered[0]).toMatchObject({ scope: "promise", message: "x".repeat(120) });
});
