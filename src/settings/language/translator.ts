import { api, device } from "../../core/app";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";
import { loadDictionary } from "./builtIn";
import { digitPasses } from "./digitPasses";
import { languageBase, storedLanguage, UI_LANGUAGES } from "./language";
import { learnFromServer } from "./serverDictionary";
import { createTranslation, type Table } from "./translation";
import { watchTexts } from "./watch";

/** Sets the page's language and direction and keeps its texts in that language from now on. */
export function startTranslator(): void {
  const code = storedLanguage();
  const base = languageBase(code);
  document.documentElement.lang = base;
  document.documentElement.dir = UI_LANGUAGES.find((language) => language.code === code)?.dir ?? "rtl";
  forgetOldTable(base);

  if (base === "ar") {
    watchTexts(document.body, digitPasses(code === "ar"));
    return;
  }
  let ready = () => {};
  const translation = createTranslation({
    ready: new Promise<void>((resolve) => {
      ready = resolve;
    }),
    clock: device.clock,
    ask: async (strings) => (await api<{ out?: unknown }>("/ai/ui", { to: base, strings })).out,
    ...storedTable(base),
  });
  const { walk } = watchTexts(document.body, translation);
  void loadDictionary(base, (pairs) => {
    translation.addDictionary(pairs);
    walk();
  }).then(ready, ready);
  void learnFromServer({
    ask: (path) => api(path, { to: base }),
    clock: device.clock,
    isVisible: device.page.visible,
    take(answer, keep) {
      translation.merge(answer);
      if (keep) translation.save();
      walk();
    },
  }).catch(() => {
    // what the server does not know stays Arabic
  });
}

function storedTable(base: string): { stored: Table; store(table: Table): void } {
  const key = `zorva-i18n:v2:${base}`;
  return { stored: (readLocalJson(key) as Table | null) ?? {}, store: (table) => void tryLocalJson(key, table) };
}

function forgetOldTable(base: string): void {
  try {
    localStorage.removeItem(`zorva-i18n:${base}`);
  } catch {
    // storage refused: nothing to forget
  }
}
