/*
 * Translates the page and the scripts' own texts from Arabic into English or Turkish, and
 * publishes this as `window.ZorvaText`. `set` changes the language, rewrites the text nodes and
 * labels in the document, then calls the listeners so that scripts can redraw what they wrote. A
 * text without a translation stays Arabic.
 */
import { ROWS, WORDS } from "./dictionary";

export type Language = "ar" | "en" | "tr";

/** The page's texts: the Arabic text is the key, in the page and in its scripts alike. */
interface PageText {
  /** The text in the page's language, with each "{0}" replaced by the argument at that place. */
  t(text: string, ...values: unknown[]): string;
  word(id: string, fallback: string): string;
  set(code: string): void;
  readonly lang: Language;
  onChange(listener: (lang: Language) => void): void;
}

declare global {
  var ZorvaText: PageText;
}

/**
 * Places in a row of translations. Arabic has none, because it is the key itself.
 */
const COLUMN = { en: 0, tr: 1 } as const;

/**
 * "tr-TR" gives "tr" and "fr" gives "en", while an empty or missing code gives null, which `set`
 * ignores.
 */
function normalise(code: unknown): Language | null {
  const base = String(code ?? "")
    .toLowerCase()
    .split("-")[0];
  if (!base) return null;
  return base === "ar" || base === "tr" ? base : "en";
}

function createText(): PageText {
  const rows = new Map(Object.entries(ROWS));
  const words = new Map(Object.entries(WORDS));
  // The text each node had when first seen. Without it, a page already turned into English could
  // no longer be matched with its Arabic key. The weak map lets removed nodes go.
  const firstSeen = new WeakMap<Node, string>();
  const listeners: ((lang: Language) => void)[] = [];
  let lang: Language = "ar";

  const translate = (text: string) => (lang === "ar" ? text : (rows.get(text)?.[COLUMN[lang]] ?? text));

  const translatePage = () => {
    const nodes = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    for (let node = nodes.nextNode(); node; node = nodes.nextNode()) {
      if (node.parentElement?.closest("script, style")) continue;
      const first = firstSeen.get(node) ?? node.nodeValue ?? "";
      firstSeen.set(node, first);
      const key = first.trim();
      // Only the trimmed part is replaced, so the spaces around it survive. The function keeps a
      // "$" in a translation from being read as a pattern.
      if (rows.has(key)) node.nodeValue = first.replace(key, () => translate(key));
    }
    for (const element of document.body.querySelectorAll<HTMLElement>("[aria-label]")) {
      element.dataset.label ??= element.getAttribute("aria-label") ?? "";
      element.setAttribute("aria-label", translate(element.dataset.label));
    }
  };

  return {
    get lang() {
      return lang;
    },
    t(text, ...values) {
      const translated = translate(text);
      if (values.length === 0) return translated;
      return translated.replace(/\{(\d)\}/g, (_, place) => String(values[place]));
    },
    word: (id, fallback) => (lang === "ar" ? fallback : (words.get(id)?.[COLUMN[lang]] ?? fallback)),
    set(code) {
      const next = normalise(code);
      if (!next || next === lang) return;
      lang = next;
      document.documentElement.lang = lang;
      document.documentElement.dir = lang === "ar" ? "rtl" : "ltr";
      // Must come before the listeners: it can put a node that a script has since rewritten back
      // to its first text, which the listeners then correct.
      translatePage();
      for (const listener of listeners) {
        // One failing listener doesn't keep the others from hearing of the change.
        try {
          listener(lang);
        } catch (error) {
          console.error(error);
        }
      }
    },
    onChange: (listener) => void listeners.push(listener),
  };
}

window.ZorvaText = createText();

try {
  window.ZorvaText.set(localStorage.getItem("zorva-lang") ?? "");
} catch {
  // Without storage the page stays Arabic until the host names a language.
}
