import type { Clock } from "../../core/device";
import { isInChatBubble, isTranslationExcluded, TRANSLATION_SKIP_SELECTOR } from "../../ui/noI18n";
import {
  applyTemplates,
  compileTemplates,
  hasSameValues,
  type Lookup,
  type Pairs,
  type TemplateRule,
  withTemplates,
} from "./templates";
import { type Passes, TEXT_ATTRIBUTES, TEXT_SKIP_SELECTOR, type TextAttribute } from "./watch";

const ARABIC = /[\u0600-\u06ff]/;
const HEADING = "h1, h2, h3";
const LONGEST_SENT_TEXT = 240;
const BATCH = 40;
const FIRST_DELAY = 150;
const NEXT_DELAY = 300;
const PAUSE_AFTER_FAILURE = 20_000;

/** Arabic source → translation */
export type Table = Record<string, string>;

interface TranslationParts {
  clock: Clock;
  /** Lets the server translate Arabic texts. The answer holds what it could do. */
  ask(sources: string[]): Promise<unknown>;
  stored: Table;
  store(table: Table): void;
  /** The server is asked nothing before: the app's own dictionary may be on its way. */
  ready?(): Promise<unknown>;
}

export interface Translation extends Passes {
  /**
   * Texts that the app brings along: nothing from the server replaces them. `isKept`: the next start has them before
   * their file is read. The page has to be walked after it.
   */
  addDictionary(pairs: Pairs, isKept?: boolean): void;
  /** Takes the server's dictionary. */
  merge(answer: unknown): void;
  /** Writes the table down if it has changed. */
  save(): void;
  /** What the server was asked for may tell of the account that leaves: only what both dictionaries have stays. */
  forget(): void;
}

/** Translates texts where they stand, into one language for the life of the page. */
export function createTranslation({ clock, ask, stored, store, ready }: TranslationParts): Translation {
  /** what is stored: from the server, and what the next start needs at once */
  const table = new Map(entries(stored));
  /** what a dictionary has, and so no person wrote; empty where the table holds the translation, or will */
  const official = new Map<string, string>();
  let templates: TemplateRule[] = [];
  let withValues: Pairs = [];
  let isSaved = true;

  const pending = new Set<string>();
  /** Their translation came without a place for each value: asked again, it would come so again. */
  const unusable = new Set<string>();
  const waiting = new Map<string, Set<Text | Element>>();
  let isFlushPlanned = false;
  /** another one after what was asked is to be forgotten */
  let asker = {};
  let failedAt = Number.NEGATIVE_INFINITY;

  // what was written here last: it can itself be Arabic script
  const writtenTexts = new WeakMap<Text, string>();
  const writtenAttributes = new WeakMap<Element, Partial<Record<TextAttribute, string>>>();

  const known: Lookup = (source) => official.get(source) || table.get(source);

  /** Nothing while the server has to be asked. Of a text with values it hears the template alone. */
  function translate(source: string, place: Text | Element): string | undefined {
    const found = known(source);
    if (found) return found;
    const isAttribute = place instanceof Element;
    const element = isAttribute ? place : place.parentElement;
    if (!official.has(source) && (isAttribute || element?.closest("[data-tpl]"))) {
      const missing = new Set<string>();
      const lookup: Lookup = (text) => {
        if (official.has(text) && !known(text)) missing.add(text);
        return known(text);
      };
      // In a bubble the values stay as they were written.
      const fill: Lookup = isInChatBubble(element)
        ? (text) => (text.includes("{}") ? lookup(text) : undefined)
        : withTemplates(templates, lookup);
      const filled = applyTemplates(templates, source, fill, isAttribute || element?.closest(HEADING) !== null);
      for (const template of missing) queue(template, place);
      if (missing.size > 0) return;
      if (filled) return filled;
    }
    if (isAttribute || source.length <= LONGEST_SENT_TEXT) queue(source, place);
  }

  function text(node: Text): void {
    const { data, parentElement } = node;
    if (!ARABIC.test(data) || data === writtenTexts.get(node)) return;
    if (isTranslationExcluded(parentElement, TEXT_SKIP_SELECTOR)) return;
    const source = data.trim();
    const translation = translate(source, node);
    if (!translation) return;
    const translated = data.replace(source, () => translation);
    writtenTexts.set(node, translated);
    if (translated !== data) node.data = translated;
  }

  function attribute(element: Element, name: TextAttribute): void {
    const value = element.getAttribute(name) ?? "";
    const written = writtenAttributes.get(element);
    if (!ARABIC.test(value) || value === written?.[name]) return;
    if (isTranslationExcluded(element, TRANSLATION_SKIP_SELECTOR)) return;
    const translation = translate(value.trim(), element);
    if (!translation) return;
    writtenAttributes.set(element, { ...written, [name]: translation });
    if (translation !== value) element.setAttribute(name, translation);
  }

  function queue(source: string, place: Text | Element): void {
    if (unusable.has(source) || clock.now() - failedAt < PAUSE_AFTER_FAILURE) return;
    waiting.set(source, (waiting.get(source) ?? new Set()).add(place));
    pending.add(source);
    planFlush(FIRST_DELAY);
  }

  function planFlush(delay: number): void {
    if (isFlushPlanned) return;
    isFlushPlanned = true;
    clock.after(delay, () => {
      isFlushPlanned = false;
      void flush();
    });
  }

  async function flush(): Promise<void> {
    const own = asker;
    try {
      await ready?.();
    } catch {
      // A part of the dictionary is gone until the next start: what stands in it must not be asked for.
      return pending.clear();
    }
    try {
      const sources = [...pending].slice(0, BATCH);
      if (sources.length === 0) return;
      for (const source of sources) pending.delete(source);
      const answer = entries(await ask(sources));
      if (own !== asker) return;
      for (const [source, translation] of answer) learn(source, translation);
      save();
      for (const [source] of answer) settle(source);
    } catch {
      failedAt = clock.now();
    }
    forgetRemovedPlaces();
    if (pending.size > 0) planFlush(NEXT_DELAY);
  }

  /** A place that has changed meanwhile is translated as it stands now. */
  function settle(source: string): void {
    const places = waiting.get(source) ?? [];
    waiting.delete(source);
    for (const place of places) {
      if (!place.isConnected) continue;
      if (place instanceof Element) for (const name of TEXT_ATTRIBUTES) attribute(place, name);
      else text(place);
    }
  }

  function forgetRemovedPlaces(): void {
    for (const [source, places] of waiting) {
      for (const place of places) if (!place.isConnected) places.delete(place);
      if (places.size === 0) waiting.delete(source);
    }
  }

  /** From the server, which replaces nothing of the app's own. */
  function learn(source: string, translation: string): void {
    if (official.get(source)) return;
    if (hasSameValues(source, translation)) keep(source, translation);
    else unusable.add(source);
  }

  function keep(source: string, translation: string): void {
    if (table.get(source) === translation) return;
    table.set(source, translation);
    isSaved = false;
  }

  function save(): void {
    if (isSaved) return;
    isSaved = true;
    store(Object.fromEntries(table));
  }

  return {
    text,
    attribute,
    save,
    merge(answer) {
      for (const [source, translation] of entries(answer)) {
        learn(source, translation);
        if (!official.has(source)) official.set(source, "");
      }
    },
    addDictionary(pairs, isKept = false) {
      for (const [source, target] of pairs) {
        official.set(source, target);
        if (!target) continue;
        if (isKept) keep(source, target);
        else if (table.delete(source)) isSaved = false;
      }
      withValues = [...withValues, ...pairs.filter(([source]) => source.includes("{}"))];
      templates = compileTemplates(withValues);
      // The page is walked now, and asks for what it still lacks.
      pending.clear();
    },
    forget() {
      asker = {};
      pending.clear();
      for (const source of table.keys()) if (!official.has(source) && table.delete(source)) isSaved = false;
      save();
    },
  };
}

function entries(answer: unknown): [source: string, translation: string][] {
  return Object.entries(answer ?? {}).filter(
    ([, translation]) => typeof translation === "string" && translation !== "",
  );
}
