interface UiLanguage {
  code: string;
  /** in the language's own words */
  name: string;
  dir: "rtl" | "ltr";
}

const STORAGE_KEY = "zorva-lang";
const DEFAULT_CODE = "ar";

// not translated: a person looks for the own language
export const UI_LANGUAGES: readonly UiLanguage[] = [
  { code: "ar", name: "العربية (أرقام عربية ٠١٢)", dir: "rtl" },
  { code: "ar-123", name: "العربية (أرقام إنجليزية 123)", dir: "rtl" },
  { code: "en", name: "English", dir: "ltr" },
  { code: "tr", name: "Türkçe", dir: "ltr" },
  { code: "fr", name: "Français", dir: "ltr" },
  { code: "de", name: "Deutsch", dir: "ltr" },
  { code: "es", name: "Español", dir: "ltr" },
  { code: "it", name: "Italiano", dir: "ltr" },
  { code: "pt", name: "Português", dir: "ltr" },
  { code: "ru", name: "Русский", dir: "ltr" },
  { code: "fa", name: "فارسی", dir: "rtl" },
  { code: "ur", name: "اردو", dir: "rtl" },
  { code: "he", name: "עברית", dir: "rtl" },
  { code: "hi", name: "हिन्दी", dir: "ltr" },
  { code: "bn", name: "বাংলা", dir: "ltr" },
  { code: "id", name: "Bahasa Indonesia", dir: "ltr" },
  { code: "ms", name: "Bahasa Melayu", dir: "ltr" },
  { code: "zh", name: "中文", dir: "ltr" },
  { code: "ja", name: "日本語", dir: "ltr" },
  { code: "ko", name: "한국어", dir: "ltr" },
  { code: "nl", name: "Nederlands", dir: "ltr" },
  { code: "pl", name: "Polski", dir: "ltr" },
  { code: "uk", name: "Українська", dir: "ltr" },
  { code: "sv", name: "Svenska", dir: "ltr" },
  { code: "el", name: "Ελληνικά", dir: "ltr" },
  { code: "th", name: "ไทย", dir: "ltr" },
  { code: "vi", name: "Tiếng Việt", dir: "ltr" },
  { code: "sw", name: "Kiswahili", dir: "ltr" },
];

export function storedLanguage(): string {
  try {
    const code = localStorage.getItem(STORAGE_KEY);
    if (UI_LANGUAGES.some((language) => language.code === code)) return code as string;
  } catch {
    // storage refused: the default holds
  }
  return DEFAULT_CODE;
}

/** The whole page is drawn anew: language, direction and translation are set once per page life. */
export function setLanguage(code: string): void {
  try {
    localStorage.setItem(STORAGE_KEY, code);
  } catch {
    // storage refused: the page comes back as it was
  }
  location.reload();
}

/** "ar-123" is Arabic with Western digits: its base is "ar". */
export function languageBase(code = storedLanguage()): string {
  return code.split("-", 1)[0] ?? code;
}

/** What dates, numbers and units are written in. */
export function intlLocale(base = languageBase()): string {
  try {
    return Intl.DateTimeFormat.supportedLocalesOf(base).length > 0 ? base : DEFAULT_CODE;
  } catch {
    return DEFAULT_CODE;
  }
}

const ARABIC = /[\u0600-\u06ff]/g;

/** The language a person wants a text in: an Arabic one, read in the Arabic interface, in English. */
export function translationTarget(text: string, reader: string): string {
  const target = languageBase(reader);
  const isArabic = (text.match(ARABIC)?.length ?? 0) > text.length / 3;
  return target === "ar" && isArabic ? "en" : target;
}
