import { type Endpoints, refuse, type Sentence } from "../call";

/** Where the dictionary has a language. */
const COLUMNS: Record<string, 1 | 2 | undefined> = { en: 1, tr: 2 };

/** Enough to see in the app that something was translated. */
const WORDS: readonly Sentence[] = [
  ["مرحبا", "hello", "merhaba"],
  ["شكراً", "thanks", "teşekkürler"],
  ["كيف", "how", "nasıl"],
  ["اليوم", "today", "bugün"],
  ["غداً", "tomorrow", "yarın"],
  ["نعم", "yes", "evet"],
  ["لا", "no", "hayır"],
  ["البيت", "home", "ev"],
  ["القهوة", "coffee", "kahve"],
];

/** Word by word; what it doesn't know stays. */
function translate(text: string, to: string): string {
  const column = COLUMNS[to] ?? 0;
  const translated = text.replace(/[\p{L}\p{M}]+/gu, (word) => {
    const row = WORDS.find((words) => words.includes(word.toLowerCase()));
    return row?.[column] ?? word;
  });
  return `(${to}) ${translated}`;
}

/** There is no language model behind this server, and an invented answer would be taken for a real one. */
const unavailable = () => refuse(503, "خدمة الذكاء الاصطناعي غير متاحة على هذا الخادم.", "unavailable");

export const endpoints: Endpoints = {
  "POST /ai/*": unavailable,
  "POST /ai/translate": ({ text }) => ({ text: translate(text("text"), text("to")) }),
  "POST /ai/dict"({ desk, text }) {
    const column = COLUMNS[text("to")];
    const out = column ? Object.fromEntries(desk.sentences.map((row) => [row[0], row[column]])) : {};
    return { out, total: Object.keys(out).length };
  },
};

export const sentences: Sentence[] = [
  [
    "خدمة الذكاء الاصطناعي غير متاحة على هذا الخادم.",
    "This server has no AI service.",
    "Bu sunucuda yapay zekâ hizmeti yok.",
  ],
];
