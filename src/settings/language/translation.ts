import type { Clock } from "../../core/device";
import { isInChatBubble, isTranslationExcluded, TRANSLATION_SKIP_SELECTOR } from "../../ui/noI18n";
import {
  applyTemplates,
  compileTemplates,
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
  ready?: Promise<unknown>;
}

export interface Translation extends Passes {
  /**
   * Texts that the app brings along: nothing from the server replaces them. `keep`: the next start has them before
   * their file is read.
   */
  addDictionary(pairs: Pairs, keep?: boolean): void;
  merge(answer: unknown): void;
  /** Writes the table down if it has changed. */
  save(): void;
}

/** Translates texts where they stand, into one language for the life of the page. */
export function createTranslation({ clock, ask, stored, store, ready }: TranslationParts): Translation {
  /** what is stored: from the server, and what the next start needs at once */
  const table = new Map(entries(stored));
  const builtIn = new Map<string, string>();
  let templates: TemplateRule[] = [];
  let withValues: Pairs = [];
  let isSaved = true;

  const pending = new Set<string>();
  const waiting = new Map<string, Set<Text | Element>>();
  let isFlushPlanned = false;
  let failedAt = Number.NEGATIVE_INFINITY;

  // what was written here last: it can itself be Arabic script
  const writtenTexts = new WeakMap<Text, string>();
  const writtenAttributes = new WeakMap<Element, Partial<Record<TextAttribute, string>>>();

  const known: Lookup = (source) => builtIn.get(source) ?? table.get(source);
  const unknown: Lookup = () => undefined;

  const fillTemplate = (source: string, element: Element | null, isTitle: boolean) =>
    applyTemplates(templates, source, isInChatBubble(element) ? unknown : withTemplates(templates, known), isTitle);

  function text(node: Text): void {
    const { data, parentElement } = node;
    if (!ARABIC.test(data) || data === writtenTexts.get(node)) return;
    if (isTranslationExcluded(parentElement, TEXT_SKIP_SELECTOR)) return;
    const source = data.trim();
    const translation =
      known(source) ??
      (parentElement?.closest("[data-tpl]") &&
        fillTemplate(source, parentElement, parentElement.closest(HEADING) !== null));
    if (translation) {
      const translated = data.replace(source, () => translation);
      writtenTexts.set(node, translated);
      if (translated !== data) node.data = translated;
    } else if (source.length <= LONGEST_SENT_TEXT) queue(source, node);
  }

  function attribute(element: Element, name: TextAttribute): void {
    const value = element.getAttribute(name) ?? "";
    const written = writtenAttributes.get(element);
    if (!ARABIC.test(value) || value === written?.[name]) return;
    if (isTranslationExcluded(element, TRANSLATION_SKIP_SELECTOR)) return;
    const source = value.trim();
    const translation = known(source) ?? fillTemplate(source, element, true);
    if (translation) {
      writtenAttributes.set(element, { ...written, [name]: translation });
      if (translation !== value) element.setAttribute(name, translation);
    } else queue(source, element);
  }

  function queue(source: string, place: Text | Element): void {
    if (clock.now() - failedAt < PAUSE_AFTER_FAILURE) return;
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
    await ready;
    const sources = [...pending].slice(0, BATCH);
    if (sources.length === 0) return;
    for (const source of sources) pending.delete(source);
    try {
      const answer = await ask(sources);
      merge(answer);
      save();
      for (const [source] of entries(answer)) settle(source);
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

  function learn(source: string, translation: string): void {
    if (table.get(source) === translation) return;
    table.set(source, translation);
    isSaved = false;
  }

  function merge(answer: unknown): void {
    for (const [source, translation] of entries(answer)) if (!builtIn.has(source)) learn(source, translation);
  }

  function save(): void {
    if (isSaved) return;
    isSaved = true;
    store(Object.fromEntries(table));
  }

  return {
    text,
    attribute,
    merge,
    save,
    addDictionary(pairs, keep = false) {
      for (const [source, target] of pairs) {
        builtIn.set(source, target);
        if (keep) learn(source, target);
        else if (table.delete(source)) isSaved = false;
      }
      withValues = [...withValues, ...pairs.filter(([source]) => source.includes("{}"))];
      templates = compileTemplates(withValues);
      // What a template fills in one place only is asked for anew from the others.
      const isKnown = (source: string) => known(source) ?? applyTemplates(templates, source, known, true);
      for (const source of pending) if (isKnown(source)) pending.delete(source);
    },
  };
}

function entries(answer: unknown): [source: string, translation: string][] {
  return Object.entries(answer ?? {}).filter(
    ([, translation]) => typeof translation === "string" && translation !== "",
  );
}
