import { themeCatalog } from "../themes/catalog";
import { contrastRatio } from "../themes/colors";
import { CUSTOM_THEME_ID, customTheme } from "../themes/custom";
import { DEFAULT_THEME_ID, type Theme } from "../themes/theme";

export type ColorField = Exclude<keyof Theme, "id" | "name" | "scheme" | "style" | "wall">;

/** Every colour that a person can give a theme of their own. */
export const CUSTOM_COLOR_FIELDS: readonly [field: ColorField, label: string][] = [
  ["accent", "الأزرار واللون الرئيسي"],
  ["accent2", "اللون المكمّل (للتدرج والتوهج)"],
  ["bg", "الخلفية"],
  ["panel", "البطاقات"],
  ["text", "النص"],
  ["muted", "النص الثانوي"],
  ["out", "رسائلك"],
  ["outText", "نص رسائلك"],
  ["inc", "الرسائل المستلمة"],
  ["incText", "نص الرسائل المستلمة"],
  ["nav", "شريط التنقل"],
  ["edge", "الحدود والفواصل"],
  ["glow", "التوهج"],
  ["rooms", "لون الغرف الصوتية"],
  ["store", "لون المتجر"],
  ["admin", "لون لوحة الإدارة"],
];

/** The colour that stands for one the theme leaves out. */
export function editorDefaultColor(theme: Theme, field: ColorField): string {
  const light = theme.scheme === "light";
  switch (field) {
    case "text":
      return light ? "#1b1f24" : "#f5f5fa";
    case "muted":
      return light ? "#5d6672" : "#92929f";
    case "inc":
    case "nav":
      return theme.panel;
    case "outText":
    case "incText":
      return light ? "#1b1f24" : "#ffffff";
    case "glow":
      return theme.accent2 ?? theme.accent;
    default:
      return theme.accent;
  }
}

export const editorColor = (theme: Theme, field: ColorField): string =>
  theme[field] ?? editorDefaultColor(theme, field);

/** The places where a theme's text is hard to read. */
export function lowContrast(theme: Theme): string[] {
  const checks: [place: string, text: ColorField, ground: ColorField, applies?: boolean][] = [
    ["النص على الخلفية", "text", "bg"],
    ["النص على البطاقات", "text", "panel"],
    ["نص رسائلك", "outText", "out", Boolean(theme.out)],
    ["نص الرسائل المستلمة", "incText", "inc", Boolean(theme.inc)],
  ];
  return checks
    .filter(([, text, ground, applies = true]) => {
      return applies && contrastRatio(editorColor(theme, text), editorColor(theme, ground)) < 4.5;
    })
    .map(([place]) => place);
}

/** Where one's own theme begins: the main colours of the one in use. */
export const firstDraft = (theme: Theme): Theme =>
  theme.id === CUSTOM_THEME_ID ? theme : customTheme(theme.accent, theme.bg, theme.panel, theme.accent2);

/** Turning a draft over to the other scheme keeps its accents only: the rest was chosen for the pages it had. */
export function turnedOver({ accent, accent2, style, scheme }: Theme): Theme {
  if (scheme === "light") return customTheme(accent, "#0b0b10", "#17171d", accent2, { style });
  const light = { scheme: "light", style, text: "#1b1f24", muted: "#5d6672" } as const;
  return customTheme(accent, "#f5f6f8", "#ffffff", accent2, light);
}

/** Whether two themes look alike; their names don't matter. */
export function isSameTheme(one: Theme, other: Theme): boolean {
  const fields = new Set([...Object.keys(one), ...Object.keys(other)]) as Set<keyof Theme>;
  fields.delete("name");
  return [...fields].every((field) => one[field] === other[field]);
}

const QUICK_PICK_IDS = [DEFAULT_THEME_ID, "classic-dark", "classic-light", "green-black"];

const isLight = ({ scheme }: Theme) => scheme === "light";
const isCalm = ({ style }: Theme) => style === "calm";

export const THEME_GROUPS: readonly { title: string; hint?: string; themes: readonly Theme[] }[] = [
  {
    title: "اختيارات سريعة",
    hint: "الأحمر الملكي الافتراضي، والأسود والأخضر الهادئ للمحادثات",
    themes: QUICK_PICK_IDS.flatMap((id) => themeCatalog.find((theme) => theme.id === id) ?? []),
  },
  {
    title: "زورفا الأصلي والثيمات الفخمة",
    hint: "زجاج وتوهج ونيون",
    themes: themeCatalog.filter((theme) => !isLight(theme) && !isCalm(theme)),
  },
  {
    title: "ثيمات هادئة داكنة",
    hint: "بسيطة بلا توهج",
    themes: themeCatalog.filter((theme) => !isLight(theme) && isCalm(theme)),
  },
  { title: "ثيمات فاتحة", themes: themeCatalog.filter(isLight) },
];
