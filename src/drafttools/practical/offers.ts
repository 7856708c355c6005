import { parseCents } from "../kit/money";
import { matchKey, readRecords, validDate, validHttpsSource } from "./fields";

export const OFFER_CURRENCIES = ["TRY", "USD", "EUR", "SAR", "AED", "SYP"] as const;
export type Currency = (typeof OFFER_CURRENCIES)[number];

export interface Offer {
  source: string;
  model: string;
  currency: Currency;
  /** as it was typed */
  price: string;
  date: string;
  /** the price in hundredths */
  minor: number;
}

const MAX_OFFERS = 16;

/** Offers of one model in one currency: the cheapest first, of two that cost the same the newer one. */
export function rankOffers(model: string, currency: Currency, offers: string): { valid: Offer[]; skipped: number } {
  const wanted = matchKey(model);
  if (!wanted) return { valid: [], skipped: 0 };
  const valid: Offer[] = [];
  let skipped = 0;
  for (const [address = "", name = "", money, price = "", on = "", ...more] of readRecords(offers, MAX_OFFERS)) {
    const [source, date, minor] = [validHttpsSource(address), validDate(on), parseCents(price, 8)];
    const isWanted = matchKey(name) === wanted && money === currency;
    if (source && date && minor !== undefined && isWanted && more.length === 0)
      valid.push({ source, model: name, currency, price, date, minor });
    else skipped++;
  }
  valid.sort((a, b) => a.minor - b.minor || b.date.localeCompare(a.date));
  return { valid, skipped };
}
