/*
 * Draws a flag in two forms, and puts the first of them into text in place of its emoji. Both get
 * their stars from `starCorners`: one as polygons, the other as a single path that is worked out
 * once, when the module loads. Only the first has gradients, so it alone needs ids of its own for
 * each drawing.
 */
import { useId } from "react";
import "./flags.css";

export const SYRIAN_FLAG_EMOJI = "\u{1F1F8}\u{1F1FE}";

/** The text with the flag drawn where it holds the emoji, for which many phones have no picture. */
export function FlagText({ text }: { text: string }) {
  // There is one piece more than there are emojis, so a flag goes before each piece but the first.
  // Text without the emoji stays one piece, and an emoji at the very start leaves an empty first
  // piece.
  const [first, ...rest] = text.split(SYRIAN_FLAG_EMOJI);
  // biome-ignore lint/suspicious/noArrayIndexKey: the flags have nothing but their place
  return [first, ...rest.flatMap((piece, index) => [<SyrianFlagIcon key={index} />, piece])];
}

export function SyrianFlagIcon({ size = "1.2em", className = "" }: { size?: number | string; className?: string }) {
  const id = useId().replace(/[^a-zA-Z0-9]/g, "");
  // A number can be worked out here, 100 to 68, while a string such as "1.2em" keeps its unit and
  // leaves the sum to CSS. The box is slightly taller than the drawing's 60 by 90, which stretches
  // to fill it.
  const height = typeof size === "number" ? size * 0.68 : `calc(${size} * 0.68)`;
  return (
    <svg
      className={`syr-flag ${className}`.trim()}
      role="img"
      aria-label="علم سوريا"
      viewBox="0 0 90 60"
      preserveAspectRatio="none"
      style={{
        width: size,
        height,
        verticalAlign: "-0.18em",
        borderRadius: "0.14em",
        outline: "0.5px solid #00000040",
      }}
    >
      <defs>
        <linearGradient id={`${id}green`} x2="0" y2="1">
          <stop offset="0" stopColor="#0a8f4e" />
          <stop offset="1" stopColor="#057a41" />
        </linearGradient>
        <linearGradient id={`${id}shine`} x2="1" y2="1">
          <stop offset="0" stopColor="#fff" stopOpacity="0.35" />
          <stop offset="0.5" stopColor="#fff" stopOpacity="0" />
          <stop offset="0.5" stopColor="#000" stopOpacity="0" />
          <stop offset="1" stopColor="#000" stopOpacity="0.18" />
        </linearGradient>
      </defs>
      <rect width="90" height="20" fill={`url(#${id}green)`} />
      <rect y="20" width="90" height="20" fill="#fff" />
      <rect y="40" width="90" height="20" fill="#0b0b0b" />
      {[25, 45, 65].map((x) => (
        <polygon key={x} points={starPoints(x, 30, 6.4)} fill="#ce1126" />
      ))}
      <rect width="90" height="60" fill={`url(#${id}shine)`} />
    </svg>
  );
}

/** The ten corners of a five-pointed star, from the top one on. */
export function starPoints(cx: number, cy: number, r: number): string {
  return starCorners(cx, cy, r, r * 0.42).join(" ");
}

/**
 * Goes round in ten steps of 36 degrees, with outer and inner corners in turn.
 */
function starCorners(cx: number, cy: number, outer: number, inner: number): string[] {
  return Array.from({ length: 10 }, (_, corner) => {
    // In SVG y runs downwards, so a quarter turn less starts at the top: for the centre 25,30 and
    // the radius 6.4, corner 0 is "25.00,23.60".
    const angle = (corner * Math.PI) / 5 - Math.PI / 2;
    const r = corner % 2 ? inner : outer;
    return `${(cx + r * Math.cos(angle)).toFixed(2)},${(cy + r * Math.sin(angle)).toFixed(2)}`;
  });
}

/**
 * Each star moves to its top corner, "15.00,15.60" for the first, draws lines through the other
 * nine and closes.
 */
export const FLAG_STARS_PATH = [15, 30, 45].map((x) => `M${starCorners(x, 20, 4.4, 4.4 * 0.4).join("L")}Z`).join("");

/** The small flag of the season. */
export function SyrianFlag({ className = "" }: { className?: string }) {
  // Each stripe begins 0.1 before the last one ends, 13.3 against 13.4, so no gap can show between
  // them.
  return (
    <svg className={`syr-flag ${className}`.trim()} role="img" aria-label="علم سوريا" viewBox="0 0 60 40">
      <rect width="60" height="13.4" fill="#007a3d" />
      <rect y="13.3" width="60" height="13.4" fill="#ffffff" />
      <rect y="26.6" width="60" height="13.4" fill="#111111" />
      <path d={FLAG_STARS_PATH} fill="#ce1126" />
    </svg>
  );
}
