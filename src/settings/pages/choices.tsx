/*
 * Holds the option lists that the settings pages offer, with their titles, hints and icons.
 * ChoicesOf ties a list to one preference field, so an id that the field doesn't allow fails to
 * compile. A value missing from a list still compiles, but then can't be picked on the page.
 * Nothing is computed here; an option takes effect where its preference is read.
 */
import { FileText, Image, type LucideIcon, Monitor, Moon, Music, Sun, Video } from "lucide-react";
import type { Choice } from "../../ui/rows";
import type { MediaKind, Preferences } from "../prefs/rules";

/** What a person can choose for each preference, in the order in which it is shown. */
type ChoicesOf<Field extends keyof Preferences> = readonly Choice<Extract<Preferences[Field], string>>[];

export const THEME_MODES: ChoicesOf<"mode"> = [
  { id: "system", title: "النظام", icon: <Monitor /> },
  { id: "light", title: "فاتح", icon: <Sun /> },
  { id: "dark", title: "داكن", icon: <Moon /> },
];

export const FONTS: ChoicesOf<"font"> = [
  { id: "cairo", title: "Cairo", hint: "خط زورفا الأساسي" },
  { id: "system", title: "خط النظام" },
];

/**
 * The rates in these hints are plain text tied to no constant, so they must be kept in step by
 * hand.
 */
export const PERFORMANCE: ChoicesOf<"perf"> = [
  {
    id: "auto",
    title: "تلقائي",
    hint: "يبدأ كاملاً ثم يخفف وحده إذا تقطّع الأداء أو سخن الهاتف أو فُعّل توفير الطاقة، ويعيد كل شيء عند الاستقرار",
  },
  {
    id: "saver",
    title: "اقتصادي",
    hint: "للهواتف الضعيفة: بلا حركة ولا توهج، والشاشة على 60 هرتز: أقل استهلاك للبطارية",
  },
  { id: "balanced", title: "متوازن", hint: "مؤثرات خفيفة مع حركة عادية، والشاشة حتى 90 هرتز" },
  { id: "high", title: "فائق", hint: "كل المؤثرات والحركة وأعلى معدل تحديث (حتى 120 هرتز): للهواتف القوية" },
];

export const SCREEN_SPEEDS: ChoicesOf<"refresh"> = [
  { id: "max", title: "الأسرع", hint: "أعلى معدّل تحديث تدعمه الشاشة" },
  { id: "standard", title: "عادية", hint: "60 هرتز: أقل استهلاكاً للبطارية" },
];

export const MOTION: ChoicesOf<"motion"> = [
  { id: "auto", title: "تلقائي" },
  { id: "on", title: "مفعّلة" },
  { id: "off", title: "متوقفة" },
];

export const EFFECTS: ChoicesOf<"effects"> = [
  { id: "auto", title: "تلقائي" },
  { id: "full", title: "كاملة" },
  { id: "lite", title: "خفيفة" },
  { id: "off", title: "متوقفة" },
];

/**
 * The third entry is the icon component itself, not a finished element as in THEME_MODES, so
 * whoever draws the row creates the element.
 */
export const AUTO_DOWNLOAD_KINDS: readonly [kind: MediaKind, title: string, Icon: LucideIcon][] = [
  ["image", "الصور", Image],
  ["audio", "الصوتيات", Music],
  ["video", "الفيديو", Video],
  ["doc", "المستندات", FileText],
];
