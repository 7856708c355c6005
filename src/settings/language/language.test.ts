/*
 * Checks how a stored code turns into the interface's language, its base and the target of a
 * translation, and how the server's dictionary is fetched. Each case stubs storage for itself and
 * the stubs go after each test, because the language is read from storage anew at every call.
 */
import { afterEach, expect, it, vi } from "vitest";
import { inOwnLanguage } from "./builtIn";
import { languageBase, storedLanguage, translationTarget } from "./language";
import { learnFromServer } from "./serverDictionary";

afterEach(() => vi.unstubAllGlobals());

it.each([
  ["en", "en", "en"],
  ["ar-123", "ar-123", "ar"],
  ["en-GB", "ar", "ar"],
  [null, "ar", "ar"],
])("a stored %j means %s", (stored, code, base) => {
  // Gives the same answer for any key. A code that isn't offered, such as `en-GB`, falls back to
  // `ar`, just as an empty storage does.
  vi.stubGlobal("localStorage", { getItem: () => stored });
  expect([storedLanguage(), languageBase()]).toEqual([code, base]);
});

it.each([
  ["ar-123", "رجوع"],
  ["tr", "Geri"],
  ["de", "Back"],
])("the phone itself says it in %s: %s", async (stored, said) => {
  vi.stubGlobal("localStorage", { getItem: () => stored });
  expect(await inOwnLanguage("رجوع")).toBe(said);
});

it.each([
  ["كيف حالك؟", "ar-123", "en"],
  ["How are you?", "ar", "ar"],
  ["كيف حالك؟", "fr", "fr"],
])("%j, read in %s, is wanted in %s", (text, reader, target) => {
  expect(translationTarget(text, reader)).toBe(target);
});

it.each([
  { known: 90, total: 100, calls: ["/ai/dict"] },
  { known: 0, total: 0, calls: ["/ai/dict"] },
  {
    known: 89,
    total: 100,
    calls: ["/ai/dict", "/ai/warm", "/ai/warm", "/ai/warm", "/ai/dict", "/ai/warm", "/ai/dict"],
  },
])("lets the server fill the gaps of its dictionary: $known of $total", async ({ known, total, calls }) => {
  // 90 distinct texts of 100 reach the share of 0.9 and end it after one fetch; 89 don't.
  const out = Object.fromEntries(Array.from({ length: known }, (_, index) => [`نص ${index}`, "text"]));
  const asked: string[] = [];
  const kept: boolean[] = [];
  await learnFromServer({
    async ask(path) {
      asked.push(path);
      // The fourth warming call reports the end: three calls, a fetch in between, the fourth call,
      // the last fetch.
      return path === "/ai/dict" ? { out, total } : { done: asked.filter((call) => call === "/ai/warm").length === 4 };
    },
    clock: {
      now: () => 0,
      after(_, run) {
        run();
        return () => {};
      },
      every: () => () => {},
    },
    isVisible: () => true,
    take: (_, keep) => kept.push(keep),
  });
  expect(asked).toEqual(calls);
  expect(kept.at(0)).toBe(true);
  expect(kept.at(-1)).toBe(true);
});
