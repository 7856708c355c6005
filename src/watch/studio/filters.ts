// nothing here is translated: the studio speaks its three languages itself
import type { StudioLanguage } from "./texts";

/**
 * The id is what an edit stores and studioFilter looks up. The first three factors leave a picture
 * as it is at 1, sepia at 0.
 */
interface StudioFilter {
  id: string;
  names: Record<StudioLanguage, string>;
  brightness: number;
  contrast: number;
  saturation: number;
  sepia: number;
}

/**
 * The order carries the meaning: names in Arabic, English and Turkish, then brightness, contrast,
 * saturation and sepia. Two swapped numbers would still compile.
 */
const filter = (id: string, [ar, en, tr]: [string, string, string], ...factors: [number, number, number, number]) => {
  const [brightness, contrast, saturation, sepia] = factors;
  return { id, names: { ar, en, tr }, brightness, contrast, saturation, sepia };
};

/**
 * It changes nothing at any strength, and studioFilter falls back on it for an unknown id.
 */
export const PLAIN_FILTER: StudioFilter = filter("clean", ["أصلي", "Original", "Orijinal"], 1, 1, 1, 0);

/** In the order of their buttons. */
export const STUDIO_FILTERS: readonly StudioFilter[] = [
  PLAIN_FILTER,
  filter("cinema", ["سينمائي", "Cinema", "Sinema"], 0.92, 1.25, 1.18, 0.12),
  filter("soft", ["ناعم", "Soft", "Yumuşak"], 1.12, 0.85, 0.82, 0.12),
  filter("night", ["ليلي", "Night", "Gece"], 0.7, 1.24, 1.44, 0),
  filter("mono", ["أبيض وأسود", "Mono", "Siyah beyaz"], 1, 1.16, 0, 0),
  filter("vintage", ["قديم", "Vintage", "Klasik"], 1.04, 0.93, 0.75, 0.7),
  filter("vivid", ["زاهي", "Vivid", "Canlı"], 1.05, 1.14, 1.75, 0),
  filter("cool", ["بارد", "Cool", "Soğuk"], 0.94, 1.19, 0.74, 0),
  filter("matte", ["مطفي", "Matte", "Mat"], 1.07, 0.73, 0.68, 0.2),
  filter("portrait", ["بورتريه", "Portrait", "Portre"], 1.13, 1.04, 0.92, 0.08),
  filter("deep", ["درامي", "Dramatic", "Dramatik"], 0.88, 1.44, 1.04, 0.16),
  filter("gold", ["ذهبي", "Golden", "Altın"], 1.12, 1.07, 1.36, 0.38),
];
