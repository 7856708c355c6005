/*
 * Takes a model, a currency and a list of offers as text, has `rankOffers` sort out and order them
 * on a button press, and prints the outcome as a numbered list. Model, currency and offers are all
 * given to `useOutcome` as `of`, because a ranking holds only for the three it was made from.
 * Prices and dates are shown as `rankOffers` returns them.
 */
import { useState } from "react";
import { Select } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { Area } from "../kit/draft";
import { Hint, Made, Next, Pair, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { type Currency, OFFER_CURRENCIES, rankOffers } from "./offers";
import "./practical.css";

/** Puts the prices that one has seen for a model in order. */
export function OfferCompareTool() {
  const [model, setModel] = useState("");
  // The select gives back a plain string, and the cast to `Currency` rests on its options being
  // drawn from `OFFER_CURRENCIES`. An option added by hand would pass the compiler unchecked.
  const [currency, setCurrency] = useState<Currency>("TRY");
  const [offers, setOffers] = useState("");
  const ranked = useOutcome<ReturnType<typeof rankOffers>>({ of: [model, currency, offers] });
  return (
    <>
      <Step>
        <Hint>
          قارن الأسعار اللي كتبتها للموديل والعملة نفسهن. الأسعار والمصادر مدخلة منك، مو مباشرة؛ ما بنعرف رسوم الشحن.
        </Hint>
        <Pair>
          <TextField label="موديل المنتج للمقارنة" maxLength={80} value={model} onChange={setModel} />
          <Select
            label="عملة المقارنة"
            value={currency}
            onChange={({ target }) => setCurrency(target.value as Currency)}
          >
            {OFFER_CURRENCIES.map((code) => (
              <option key={code}>{code}</option>
            ))}
          </Select>
        </Pair>
        <Hint>كل سطر: رابط HTTPS | الموديل | العملة | السعر | تاريخ المشاهدة YYYY-MM-DD.</Hint>
        <Area label="العروض اللي عندك" maxLength={7_500} value={offers} onChange={setOffers} />
        <Next
          disabled={!model.trim() || !offers.trim()}
          onClick={() => ranked.run(() => rankOffers(model, currency, offers))}
        >
          رتّب العروض المدخلة
        </Next>
      </Step>
      <Results>{ranked.is === "done" && <Ranking {...ranked.value} />}</Results>
    </>
  );
}

/**
 * The numbers come from the list element, so the order of `valid` is the ranking and must not be
 * changed here. The sentence for no match and the count of skipped lines are independent: no valid
 * offer and two skipped lines show both. Rows hold no state, so their place will do as key, even
 * for two offers that look the same.
 */
function Ranking({ valid, skipped }: ReturnType<typeof rankOffers>) {
  return (
    <Made title="نتيجة مقارنة العروض">
      <Reading>
        {valid.length === 0 && <p>ما في عروض مطابقة لنفس الموديل والعملة.</p>}
        {valid.length > 0 && (
          <ol className="dt-numbered">
            {valid.map(({ price, currency, date, source }, at) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: an offer is its place
              <li key={at}>
                <b>
                  <bdi {...noI18n(true)}>{`${price} ${currency}`}</bdi>
                </b>{" "}
                بتاريخ <bdi>{date}</bdi>
                <small>
                  المصدر المدخل: <bdi {...noI18n(true)}>{source}</bdi>
                </small>
              </li>
            ))}
          </ol>
        )}
        {skipped > 0 && <p>{`استبعدنا ${skipped} أسطر غير مطابقة أو ناقصة.`}</p>}
      </Reading>
    </Made>
  );
}
