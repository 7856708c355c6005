import { api, device, onSessionWipe, whileSignedIn } from "../../core/app";
import { untilHad } from "../../core/parts";
import { readLocalJson, tryForgetLocal, tryLocalJson } from "../../core/storage/localJson";
import { loadTexts, type TextPart } from "./builtIn";
import { digitPasses } from "./digitPasses";
import { languageBase, storedLanguage, UI_LANGUAGES } from "./language";
import { learnFromServer } from "./serverDictionary";
import type { Pairs } from "./templates";
import { createTranslation, type Table } from "./translation";
import { watchTexts } from "./watch";

/** Comes back when a part's texts are there, or after the first try: what was lost is asked for again. */
let bringTexts = async (_part: TextPart): Promise<void> => {};

/** A screen with its family's texts, as in `lazyScreen(withTexts("watch", …))`. It opens without them if they are lost. */
export const withTexts =
  <Screen>(family: TextPart, load: () => Promise<Screen>) =>
  async (): Promise<Screen> => {
    const [screen] = await Promise.all([load(), bringTexts(family)]);
    return screen;
  };

/** Sets the page's language and direction and keeps its texts in that language from now on. */
export function startTranslator(): void {
  const code = storedLanguage();
  const base = languageBase(code);
  document.documentElement.lang = base;
  document.documentElement.dir = UI_LANGUAGES.find((language) => language.code === code)?.dir ?? "rtl";
  tryForgetLocal(`zorva-i18n:${base}`);
  onSessionWipe(() => forgetOtherTables(base));

  if (base === "ar") {
    watchTexts(document.body, digitPasses(code === "ar"));
    return;
  }
  /** by part: until it is there, however often it was lost */
  const arriving: Promise<void>[] = [];
  const translation = createTranslation({
    async ready() {
      await ownTexts;
      await Promise.all(arriving);
    },
    clock: device.clock,
    ask: async (strings) => (await api<{ out?: unknown }>("/ai/ui", { to: base, strings })).out,
    ...storedTable(base),
  });
  const { walk } = watchTexts(document.body, translation);

  const learn = (part: TextPart, pairs: Pairs) => {
    if (pairs.length === 0) return;
    translation.addDictionary(pairs, part === "first");
    translation.save();
    walk();
  };
  const bring = (part: TextPart) =>
    new Promise<void>((goOn) => {
      const had = untilHad(device.clock, () => loadTexts(base, part), goOn).then((pairs) => learn(part, pairs));
      arriving.push(had);
      had.then(goOn, () => {
        // Only a new start can bring them.
      });
    });
  const brought = new Map<TextPart, Promise<void>>();
  bringTexts = (part) => {
    const bringing = brought.get(part) ?? bring(part);
    brought.set(part, bringing);
    return bringing;
  };
  const ownTexts = bringTexts("first").then(() => bringTexts("later"));
  void learnFromServer({
    ask: (path) => api(path, { to: base }),
    clock: device.clock,
    isVisible: device.page.visible,
    take(answer, keep) {
      translation.merge(answer);
      // The server's dictionary repeats the app's own, which isn't kept.
      if (keep) void ownTexts.then(translation.save);
      walk();
    },
  }).catch(() => {
    // what the server does not know stays Arabic
  });
  onSessionWipe(translation.forget);
  // A sign-out in another tab wipes nothing here.
  whileSignedIn(() => translation.forget);
}

const TABLE = "zorva-i18n:v2:";

function storedTable(base: string): { stored: Table; store(table: Table): void } {
  const key = `${TABLE}${base}`;
  return { stored: (readLocalJson(key) as Table | null) ?? {}, store: (table) => void tryLocalJson(key, table) };
}

/** Those of languages that were used before: nobody knows any more what in them a person wrote. */
function forgetOtherTables(base: string): void {
  for (const key of device.storage.keys())
    if (key.startsWith(TABLE) && key !== `${TABLE}${base}`) device.storage.removeItem(key);
}
