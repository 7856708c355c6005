/*
 * Turns the rows of usage into short Arabic texts that the caller joins or lays out. DeepSeek
 * comes first and is measured against the limits, the other providers of today follow with their
 * requests alone, and a sum over several days ends the list.
 */
import { formatCount } from "../../../settings/language/format";
import type { ProviderUsage } from "./credentials";

const PROVIDER_LABELS: Record<string, string> = { deepseek: "DeepSeek", workers: "Workers AI", groq: "Groq" };

const dollars = (usd: number) => usd.toFixed(3);

/** What the providers did today and in the last days, a sentence or half of one at a time. */
export function usageTexts({ limits, today, rows }: ProviderUsage): string[] {
  const ofToday = rows.filter(({ day }) => day === today);
  // Without a row for today the zeros stand in, so the first sentence is there even when nothing
  // was used.
  const { requests, usd, failures } = ofToday.find(({ provider }) => provider === "deepseek") ?? NOTHING_USED;
  const ofDeepSeek = rows.filter(({ provider }) => provider === "deepseek");
  // Adds up DeepSeek's rows only. The result is shown when they cover more than one day; with a
  // single day it would repeat what was said before.
  const sum = (of: "requests" | "usd") => ofDeepSeek.reduce((total, row) => total + row[of], 0);
  return [
    `اليوم: DeepSeek ${formatCount(requests)} من ${formatCount(limits.requests)} طلباً،`,
    failures > 0
      ? `≈ ${dollars(usd)}$ من ${limits.usd}$، وفشل ${formatCount(failures)}.`
      : `≈ ${dollars(usd)}$ من ${limits.usd}$.`,
    ...ofToday
      .filter(({ provider }) => provider !== "deepseek")
      .map(({ provider, requests }) => `${PROVIDER_LABELS[provider] ?? provider}: ${formatCount(requests)}.`),
    ...(new Set(ofDeepSeek.map(({ day }) => day)).size > 1
      ? [`آخر 7 أيام: ${formatCount(sum("requests"))} طلباً، ≈ ${dollars(sum("usd"))}$.`]
      : []),
  ];
}

/**
 * Declared after the function that reads it, which works because the function is called once the
 * module has loaded.
 */
const NOTHING_USED = { requests: 0, usd: 0, failures: 0 };
