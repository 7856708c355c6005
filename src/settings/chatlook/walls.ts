/*
 * Holds the wallpaper library as a compact table and expands it once, when the module loads, into
 * the entries that the rest of the program uses. Each row's optional last part decides whether a
 * wall is a plain colour, a live drawing or a picture, and how its darkness is found. Saved looks
 * keep only a wall's id, which the lookup at the end turns back into an entry.
 */
import { DARK_BELOW, relativeLuminance } from "../themes/colors";

export const WALL_CATEGORIES = [
  { id: "solid", label: "ألوان سادة" },
  { id: "bw", label: "أبيض وأسود" },
  { id: "classic", label: "بسيطة كلاسيكية" },
  { id: "pattern", label: "نقوش خفيفة" },
  { id: "gradient", label: "تدرجات" },
  { id: "nature", label: "طبيعة هادئة" },
  { id: "scenes", label: "بحار وجبال وغابات ومدن" },
  { id: "space", label: "فضاء" },
  { id: "romantic", label: "رومانسية" },
  { id: "lux", label: "فخمة" },
  { id: "neon", label: "نيون" },
  { id: "live", label: "متحركة" },
] as const;
/**
 * Taken from the list above, so a row with a misspelt category doesn't compile.
 */
export type WallCategory = (typeof WALL_CATEGORIES)[number]["id"];

type LiveWallKind = "aurora" | "tide" | "dusk";

/** A wallpaper of the library: a plain colour, one that the app draws, or else the picture /walls/<id>.webp. */
export interface Wall {
  /**
   * Saved looks refer to this id, and a picture's file is named after it. Renaming one makes
   * normalizeWall drop it from the looks that chose it.
   */
  id: string;
  name: string;
  /**
   * Only a grouping, which doesn't tell the kind of wall: w02 and w16 are plain colours but stand
   * under "bw".
   */
  cat: WallCategory;
  /**
   * Decides the ground under the messages as long as the veil stays within 44 percent of black or
   * white; a stronger veil overrules it.
   */
  dark: boolean;
  /**
   * Set only for plain colours. An entry with neither this nor a live drawing is a picture.
   */
  color?: string;
  live?: LiveWallKind;
}

/** The last part is the colour, the drawing, or "dark" for a dark picture. */
type Row = [id: string, cat: WallCategory, name: string, kind?: `#${string}` | LiveWallKind | "dark"];

/**
 * Ids and names must both be unique, since the lookup stops at the first match and the tests count
 * distinct names. A new picture also needs its full-size file and its thumbnail, and "dark" has to
 * agree with the brightness measured from that thumbnail.
 */
const rows: Row[] = [
  ["w01", "solid", "عاجي", "#f9f6ee"],
  ["w02", "bw", "أبيض", "#ffffff"],
  ["w03", "solid", "رملي", "#e8ddca"],
  ["w04", "solid", "رمادي فاتح", "#e6e8ec"],
  ["w05", "solid", "نعناعي", "#dbede3"],
  ["w06", "solid", "أخضر هادئ", "#bccfbd"],
  ["w07", "solid", "سماوي", "#d9e9f6"],
  ["w08", "solid", "أزرق هادئ", "#b7cde0"],
  ["w09", "solid", "لافندر", "#e5dff1"],
  ["w10", "solid", "وردي هادئ", "#f1dee2"],
  ["w11", "solid", "خوخي", "#f5e1d1"],
  ["w12", "solid", "أصفر ناعم", "#f5edc9"],
  ["w13", "solid", "طيني", "#ccaba4"],
  ["w14", "solid", "زيتوني", "#c8cdb0"],
  ["w15", "solid", "فحمي", "#22262b"],
  ["w16", "bw", "أسود", "#101213"],
  ["w17", "solid", "كحلي", "#192c43"],
  ["w18", "solid", "أخضر داكن", "#193c35"],
  ["w19", "gradient", "ضباب الصباح"],
  ["w20", "gradient", "نسيم البحر"],
  ["w21", "gradient", "غيمة زرقاء"],
  ["w22", "gradient", "خزامى وورد"],
  ["w23", "gradient", "ندى أخضر"],
  ["w24", "gradient", "مشمش"],
  ["w25", "gradient", "قطن وردي"],
  ["w26", "gradient", "رمال الشاطئ"],
  ["w27", "gradient", "ليل أزرق", "dark"],
  ["w28", "gradient", "ليل الغابة", "dark"],
  ["w29", "gradient", "ليل الشفق", "dark"],
  ["w30", "gradient", "ليل خمري", "dark"],
  ["w31", "classic", "رسوم على عاجي"],
  ["w32", "classic", "رسوم على نعناعي"],
  ["w33", "classic", "رسوم على سماوي"],
  ["w34", "classic", "رسوم على فحمي", "dark"],
  ["w35", "classic", "رسوم على وردي"],
  ["w36", "classic", "رسوم على لافندر"],
  ["w37", "classic", "رسوم على خوخي"],
  ["w38", "classic", "رسوم على رمادي"],
  ["w39", "classic", "رسوم على أصفر"],
  ["w40", "classic", "رسوم على زيتوني"],
  ["w41", "classic", "رسوم على أزرق"],
  ["w42", "classic", "رسوم على أبيض"],
  ["w43", "scenes", "شاطئ هادئ"],
  ["w44", "nature", "حقل قمح"],
  ["w45", "nature", "أوراق خضراء"],
  ["w46", "nature", "تلال خضراء"],
  ["w47", "nature", "بحيرة صافية"],
  ["w48", "nature", "أزهار برية"],
  ["w49", "scenes", "جبال عند الفجر"],
  ["w50", "scenes", "مدينة في الليل", "dark"],
  ["w51", "scenes", "غابة في الضباب"],
  ["w52", "nature", "كثبان رملية"],
  ["w53", "lux", "رخام أسود وذهبي", "dark"],
  ["w54", "lux", "حرير خمري", "dark"],
  ["w55", "lux", "مخمل أزرق ملكي", "dark"],
  ["w56", "lux", "حرير زمردي", "dark"],
  ["w57", "lux", "مخمل أحمر", "dark"],
  ["w58", "neon", "نيون بنفسجي", "dark"],
  ["w59", "neon", "نيون أزرق", "dark"],
  ["w60", "lux", "رخام أبيض وذهبي"],
  ["u09", "solid", "أخضر رمادي سادة", "#c9dad4"],
  ["u11", "solid", "رمادي سادة", "#c0c0cb"],
  ["u12", "solid", "طيني سادة", "#cdbab5"],
  ["u18", "solid", "خمري سادة", "#302226"],
  ["u19", "gradient", "سماء وورد"],
  ["u20", "gradient", "خوخ وعسل"],
  ["u21", "gradient", "نعناع وليمون"],
  ["u22", "gradient", "بحر وسماء"],
  ["u23", "gradient", "لافندر وثلج"],
  ["u24", "gradient", "رمل وورد"],
  ["u25", "gradient", "زيتون وضوء"],
  ["u26", "gradient", "فضة وضباب"],
  ["u27", "gradient", "توت وكريمة"],
  ["u28", "gradient", "مرجان"],
  ["u29", "gradient", "فيروز"],
  ["u30", "gradient", "ذهب الصباح"],
  ["u31", "classic", "رسوم على أسود", "dark"],
  ["u32", "classic", "رسوم على كحلي", "dark"],
  ["u33", "classic", "رسوم على أخضر داكن", "dark"],
  ["u34", "classic", "رسوم على خمري", "dark"],
  ["u35", "classic", "رسوم على بنفسجي داكن", "dark"],
  ["u36", "classic", "رسوم على بني", "dark"],
  ["u37", "pattern", "نجوم ثمانية"],
  ["u38", "pattern", "نقاط صغيرة"],
  ["u39", "pattern", "أمواج رفيعة"],
  ["u40", "pattern", "مثلثات"],
  ["u41", "pattern", "خلايا النحل"],
  ["u42", "pattern", "أرابيسك"],
  ["u43", "pattern", "خطوط مائلة"],
  ["u44", "pattern", "دوائر متداخلة"],
  ["u45", "pattern", "أغصان"],
  ["u46", "pattern", "معيّنات"],
  ["u47", "pattern", "غيوم صغيرة"],
  ["u48", "pattern", "ورق مربّعات"],
  ["u49", "lux", "خطوط ذهبية", "dark"],
  ["u50", "lux", "ألماس أسود", "dark"],
  ["u51", "lux", "نحاس داكن", "dark"],
  ["u52", "lux", "أوراق ذهبية", "dark"],
  ["u53", "lux", "فولاذ مصقول", "dark"],
  ["u54", "lux", "شبكة ذهبية", "dark"],
  ["u55", "lux", "حرير بنفسجي", "dark"],
  ["u56", "lux", "ياقوت أحمر", "dark"],
  ["u57", "lux", "لؤلؤ أسود", "dark"],
  ["u58", "lux", "أقواس أندلسية", "dark"],
  ["u59", "lux", "نجمة شرقية", "dark"],
  ["u60", "lux", "غبار ذهبي", "dark"],
  ["g01", "space", "درب التبانة", "dark"],
  ["g02", "space", "كوكب بعيد", "dark"],
  ["g03", "space", "سديم", "dark"],
  ["g04", "scenes", "ميناء في الليل", "dark"],
  ["g05", "scenes", "جبال تحت القمر", "dark"],
  ["g06", "romantic", "بتلات ورد"],
  ["g07", "romantic", "قلوب ناعمة"],
  ["g08", "romantic", "ضوء الشموع", "dark"],
  ["g09", "neon", "شارع النيون", "dark"],
  ["g10", "neon", "شبكة نيون", "dark"],
  ["l01", "live", "شفق متحرك", "aurora"],
  ["l02", "live", "موج هادئ متحرك", "tide"],
  ["l03", "live", "غروب متحرك", "dusk"],
];

/**
 * Turns a row into an entry by ruling out one kind after another; the order also lets the compiler
 * narrow what is left.
 */
function read([id, cat, name, kind]: Row): Wall {
  // A row without a last part is a light picture, so w31 gets dark false and w27, marked "dark",
  // gets true.
  if (!kind || kind === "dark") return { id, name, cat, dark: kind === "dark" };
  // Darkness of a plain colour is calculated, not written in the row, so it can't drift from the
  // colour: white in w02 gives false.
  if (isColorKind(kind)) return { id, name, cat, dark: relativeLuminance(kind) < DARK_BELOW, color: kind };
  // Only the live kinds are left here, and they all count as dark: l02 becomes dark true with live
  // "tide".
  return { id, name, cat, dark: true, live: kind };
}

/**
 * A type guard, so that the colour can be stored as such and the remaining kinds are known to be
 * live ones. It must stand above the library: the rows are read while the module loads, and a
 * const can't be used before its line has run.
 */
const isColorKind = (kind: string): kind is `#${string}` => kind.startsWith("#");

/**
 * Keeps the order of the rows.
 */
export const WALL_LIBRARY: readonly Wall[] = rows.map(read);

/**
 * Gives undefined for an unknown id, which normalizeWall relies on to discard a stored wallpaper
 * that the library doesn't have.
 */
export const wallById = (id: string): Wall | undefined => WALL_LIBRARY.find((wall) => wall.id === id);
