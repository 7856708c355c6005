/*
 * Unfolds a compact table of colour rows into full themes, once when the module loads. `read`
 * names a row's colours by their position and turns its kind into scheme and style; the default
 * theme is then put in front of the results. `resolveTheme` checks what was stored and looks up
 * its id in that list, so the id is the only link between a saved choice and the colours a
 * built-in theme has now. Ids must therefore stay unique and unchanged, while colours may be
 * edited freely.
 */
import { defaultTheme, isValidTheme, type Theme } from "./theme";

/**
 * Names scheme and style in one string; what it doesn't mention stays unset, which means dark and
 * lux. The empty kind holds the place where a wallpaper follows, as in "neon-violet".
 */
type Kind = "" | "calm" | "light" | "light calm";
/** The colours stand in the order of `fields`. */
type Row = [id: string, name: string, colors: string, kind?: Kind, wall?: string];

/**
 * Reordering this list would recolour all the rows. Each row gives at least the first four; one
 * that stops there, such as "ocean", has no text or bubble colours of its own, and
 * `themeVariables` then falls back to the style sheet or the light palette.
 */
const fields = ["accent", "accent2", "bg", "panel", "text", "muted", "out", "inc"];

/**
 * Renaming an id cuts off whoever has it stored: they keep the colours saved back then. Of two
 * rows with the same id, only the first would ever be found.
 */
const rows: Row[] = [
  ["zorva-red-neon", "الأحمر النيون", "#e11d3f #ff6b81 #060406 #160a0e"],
  ["neon-blue", "الأزرق النيون", "#2b7bff #52d6ff #040813 #0b1426"],
  ["royal-gold", "الذهبي الملكي", "#e0a526 #ffd873 #080604 #17120a"],
  ["violet", "بنفسجي", "#a855f7 #d28bff #08040f #150c24"],
  ["emerald", "أخضر زمردي", "#10c97a #5ff0b0 #030a07 #0a1b13"],
  ["ocean", "سماوي", "#38bdf8 #8be4ff #04101a #0a1f2f"],
  ["silver", "فضي", "#cbd5e1 #ffffff #0a0b0d #17191d"],
  ["orange", "برتقالي", "#fb7a1e #ffb25c #0c0603 #1d1108"],
  ["rose", "وردي", "#ff4fa3 #ff9ccb #0d0409 #200c17"],
  ["onyx", "أسود فاخر", "#d4d4d8 #8b8b94 #000000 #0f0f11"],
  ["pearl", "أبيض لؤلؤي", "#7a5cf0 #c43a95 #f3f0ee #ffffff", "light"],
  ["navy", "أزرق بحري", "#1e6fd9 #4aa3ff #030a16 #0a1a30"],
  ["turquoise", "تركوازي", "#14d6c4 #6ff7e8 #03100f #0a2220"],
  ["crimson", "الأحمر والأسود", "#c8102e #ff3d55 #000000 #120708"],
  ["black-gold", "الأسود والذهبي", "#c9a227 #f5e08a #000000 #0f0d07"],
  ["violet-blue", "البنفسجي والأزرق", "#6d5cff #3aa0ff #05051a #0e0f2e"],
  ["green-black", "الأخضر والأسود", "#22c55e #86efac #000000 #07120a"],
  ["pink-violet", "الوردي والبنفسجي", "#e040fb #ff6ec7 #0b0412 #1d0a2a"],
  ["deep-crimson", "قرمزي", "#dc143c #ff4d6d #0a0306 #1a070d"],
  ["arctic", "جليدي", "#9be7ff #e0f7ff #050e14 #0e2230"],
  ["ruby", "ياقوت", "#f43f5e #fb7185 #130b10 #21131b"],
  ["amber", "كهرمان", "#fbbf24 #fde68a #171108 #292011"],
  ["cobalt", "أزرق", "#60a5fa #bfdbfe #0a1020 #141e33"],
  ["lime", "ليموني", "#a3e635 #d9f99d #111609 #202a13"],
  ["zorva", "زورفا الأخضر", "#00a884 #5eead4 #0b141a #111b21"],
  [
    "classic-light",
    "الأخضر الكلاسيكي الفاتح",
    "#075e54 #128c7e #f7f8fa #ffffff #18251f #53655c #dcf8c6 #ffffff",
    "light calm",
    "w31",
  ],
  [
    "classic-dark",
    "الأخضر الكلاسيكي الداكن",
    "#00a884 #25d366 #0b141a #202c33 #e9edef #aebac1 #005c4b #202c33",
    "calm",
    "w34",
  ],
  ["pure-white", "أبيض نقي", "#3e6fe1 #2f57b8 #fafafa #ffffff #20232a #676c76 #dfe8ff #f0f1f3", "light calm", "w02"],
  ["amoled", "أسود AMOLED", "#b1b8c1 #e6e9ee #000000 #111111 #f2f2f2 #b9b9b9 #252525 #151515", "calm", "w16"],
  ["simple-light", "أبيض هادئ", "#198c64 #12704f #f4f6f5 #ffffff #172b24 #586a62 #d7f4e3 #ffffff", "light calm", "w32"],
  ["simple-dark", "داكن هادئ", "#38c695 #7be0bb #101719 #1d292d #eff8f5 #a7bab4 #164f43 #233337", "calm", "w28"],
  ["sky-light", "سماوي فاتح", "#245a86 #2f77b0 #e7eff7 #ffffff #20364c #526578 #d6e8f8 #ffffff", "light calm", "w33"],
  ["royal-blue", "أزرق ملكي", "#9cbdf1 #c9dcfa #10192f #1d2b48 #f1f5ff #b7c6df #314d7c #1d2b48", "calm", "w55"],
  ["sage", "أخضر طبيعي", "#3e6855 #4f846c #e8efe6 #fafcf9 #263a30 #53685a #dce9d9 #fafcf9", "light calm", "w05"],
  ["forest", "أخضر الغابة", "#75c79a #a6e0bf #12221b #21382b #f2f7ee #adc3ae #31583d #283e32", "calm", "w28"],
  ["lavender", "لافندر", "#654d86 #8559c7 #f0ecf7 #ffffff #322740 #6a5a79 #e5ddf6 #ffffff", "light calm", "w09"],
  ["neon-violet", "بنفسجي نيون", "#b18aff #e0d0ff #160d2b #281a45 #f6f0ff #c4b2e7 #482d72 #36234d", "", "w58"],
  ["rose-light", "وردي هادئ", "#934b64 #c74e80 #f8ecef #ffffff #472d36 #795d67 #f6dce4 #ffffff", "light calm", "w10"],
  ["noir-gold", "أسود وذهبي هادئ", "#d5b77c #f0dcae #15181e #25282d #fff3db #cabdab #51412b #25282d", "calm", "w53"],
  ["sand", "بيج رملي", "#795d3f #976536 #f3ede4 #fffcf7 #403428 #746454 #e9dbc5 #fffcf7", "light calm", "w31"],
  [
    "teal-light",
    "تركوازي فاتح",
    "#0f766e #0d9488 #e6f4f3 #ffffff #12302d #4f6b68 #cfedea #ffffff",
    "light calm",
    "w20",
  ],
  [
    "orange-light",
    "برتقالي فاتح",
    "#b4530a #c2610a #fbf1e7 #ffffff #40260f #7a5e46 #fce0c4 #ffffff",
    "light calm",
    "w24",
  ],
  ["grey", "رمادي", "#aeb6c2 #d7dce3 #1b1d21 #2a2d33 #eceef1 #a3a9b3 #3a3f48 #2a2d33", "calm", "w15"],
  ["grey-light", "رمادي فاتح", "#4b5563 #374151 #eceef0 #ffffff #1f2933 #5d6875 #dde1e6 #ffffff", "light calm", "w04"],
  [
    "zorva-red-calm",
    "زورفا الأحمر الهادئ",
    "#e7354d #ff7a8a #10080d #231017 #f9f0f3 #c1a6af #4b1c2a #24151d",
    "calm",
    "w57",
  ],
  ["aurora", "متعدد الألوان", "#8b5cf6 #22d3ee #0a0a14 #15152a #f4f2ff #b4b0cf #3b2a78 #1c1c36", "", "w29"],
  ["sunset", "غروب متدرج", "#ff6b6b #ffc14d #130a0c #24141a #fff3ee #d0b2ac #6a2a33 #2a1a20", "", "w57"],
];

/**
 * Spreading false, "" or undefined adds nothing, so a missing part leaves no key behind. "light
 * calm" contains both words and sets scheme and style; pearl's "light" sets the scheme alone.
 */
function read([id, name, colors, kind = "", wall]: Row): Theme {
  // The split is on single spaces: "#38bdf8 #8be4ff #04101a #0a1f2f" becomes accent, accent2, bg
  // and panel. A doubled space would produce an empty part and shift the colours after it.
  const named = Object.fromEntries(colors.split(" ").map((color, at) => [fields[at], color]));
  return {
    id,
    name,
    ...(named as Pick<Theme, "accent" | "bg" | "panel">),
    ...(kind.includes("light") && { scheme: "light" }),
    ...(kind.includes("calm") && { style: "calm" }),
    ...(wall && { wall }),
  };
}

/** The built-in themes in the order of the gallery. */
export const themeCatalog: readonly Theme[] = [defaultTheme, ...rows.map(read)];

/** A stored built-in theme gets its present colours; one of the user's own stays as it is. */
export function resolveTheme(stored: unknown): Theme {
  // The check comes before the search, so a damaged record gives the default theme even when its
  // id is a known one.
  if (!isValidTheme(stored)) return defaultTheme;
  // The result is the catalogue's own object or the stored one, not a copy; changing it would
  // change the catalogue for everyone.
  return themeCatalog.find(({ id }) => id === stored.id) ?? stored;
}
