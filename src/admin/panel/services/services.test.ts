/*
 * Checks the pure helpers of the services without a page or a server: the sentences on usage, the
 * lines of an edit, the rounds of indexing and the limits of a number field. Each is called with
 * plain values and its whole result is compared.
 */
import { expect, it, vi } from "vitest";
import { isUpTo } from "./aiPlans";
import type { ProviderUsage } from "./credentials";
import { diffLines, indexProject } from "./devAgent";
import { usageTexts } from "./usage";

const row = (day: string, provider: string, requests: number, usd = 0, failures = 0) => ({
  ...{ day, provider, requests, usd, failures },
});

// In the last case today's 10 requests and yesterday's 1,000 make 1,010. The row of groq is from
// yesterday, so it appears neither among today's sentences nor in the sum.
it.each<[string, ProviderUsage["rows"], string]>([
  ["nothing used", [], "اليوم: DeepSeek 0 من 4,000 طلباً، ≈ 0.000$ من 2.5$."],
  [
    "one day: no sum",
    [row("d2", "deepseek", 1284, 0.6141, 3), row("d2", "workers", 212), row("d2", "other", 1)],
    "اليوم: DeepSeek 1,284 من 4,000 طلباً، ≈ 0.614$ من 2.5$، وفشل 3. Workers AI: 212. other: 1.",
  ],
  [
    "several days",
    [row("d2", "deepseek", 10, 0.1), row("d1", "deepseek", 1000, 0.2), row("d1", "groq", 5)],
    "اليوم: DeepSeek 10 من 4,000 طلباً، ≈ 0.100$ من 2.5$. آخر 7 أيام: 1,010 طلباً، ≈ 0.300$.",
  ],
])("tells what the providers did: %s", (_, rows, told) => {
  expect(usageTexts({ limits: { requests: 4000, usd: 2.5 }, today: "d2", rows }).join(" ")).toBe(told);
});

it("shows an edit as what goes and what comes", () => {
  const lines = (search: string, replace: string) => diffLines({ search, replace }).map(({ text }) => text);
  expect(lines("a\nb", "c")).toEqual(["- a", "- b", "+ c"]);
  // A line break at the end leaves an empty last line, which is shown as a bare plus sign.
  expect(lines("", "c\n")).toEqual(["+ c", "+ "]);
});

it("indexes in rounds, and says what is left when it gives up or nobody waits any more", async () => {
  // Each call leaves one file fewer: from 3 it answers 2, 1, 0 and stops after three calls. From
  // 70 the limit of 60 rounds ends it with 10 left.
  const index = (rounds: number, isWanted = () => true) => {
    const next = vi.fn(async () => ({ left: --rounds, total: 100 }));
    return indexProject(next, () => {}, isWanted).then((left) => [left, next.mock.calls.length]);
  };
  expect(await index(3)).toEqual([0, 3]);
  expect(await index(70)).toEqual([10, 60]);
  let rounds = 0;
  // The question is put before each round: true twice, then false, so two calls are made and 68
  // are left.
  expect(await index(70, () => ++rounds <= 2)).toEqual([68, 2]);
});

it("takes numbers from nothing to the most", () => {
  // An empty text becomes 0 and passes; "x" becomes NaN, which fails both comparisons.
  expect(["", "0", "2.5", "100", "-1", "101", "x"].filter((typed) => isUpTo(100, typed))).toEqual([
    "",
    "0",
    "2.5",
    "100",
  ]);
});
