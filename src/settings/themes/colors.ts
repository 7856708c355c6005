const COLOR = /^#[0-9a-f]{6}$/i;

/** Every colour of the app's own records is written "#rrggbb". */
export const isColor = (value: unknown): value is string => typeof value === "string" && COLOR.test(value);

type Channels = [red: number, green: number, blue: number];

const channels = (color: string): Channels => [
  Number.parseInt(color.slice(1, 3), 16),
  Number.parseInt(color.slice(3, 5), 16),
  Number.parseInt(color.slice(5, 7), 16),
];

/** 0 for black, 1 for white, as WCAG 2 defines it. */
export function relativeLuminance(color: string): number {
  const [red, green, blue] = channels(color).map((value) => {
    const part = value / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  }) as Channels;
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** 1 for equal colours up to 21 for black on white; running text needs 4.5. */
export function contrastRatio(one: string, other: string): number {
  const [darker, lighter] = [relativeLuminance(one), relativeLuminance(other)].sort((a, b) => a - b) as [
    number,
    number,
  ];
  return (lighter + 0.05) / (darker + 0.05);
}

/** A colour darker than this takes white text. */
export const DARK_BELOW = 0.179;

export const inkOn = (color: string): "#09090d" | "#ffffff" =>
  relativeLuminance(color) > DARK_BELOW ? "#09090d" : "#ffffff";

export function mixColors(from: string, to: string, fraction: number): string {
  const target = channels(to);
  const mixed = channels(from).map((value, at) => {
    const channel = Math.round(value + ((target[at] ?? value) - value) * fraction);
    return Math.min(255, Math.max(0, channel)).toString(16).padStart(2, "0");
  });
  return `#${mixed.join("")}`;
}
