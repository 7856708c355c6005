/*
 * Draws a theme as one small SVG whose shapes carry classes instead of colours. The colours come
 * from the variables that `themedProps` puts on the svg element, so the shapes are the same for
 * each theme. The voice bars are joined into a single path once, when the module loads.
 */
import { memo } from "react";
import type { Theme } from "../themes/theme";
import { themedProps } from "./preview";
import "./ThemePreview.css";

/** The level bars of a voice message. */
const LEVELS = Array.from({ length: 14 }, (_, bar) => {
  // The remainder scatters the heights without chance, so the picture never changes: bar 0 gives
  // 28 * 0.13 = 3.64, bar 1 gives 65 * 0.13 = 8.45, bar 2 gives 42 * 0.13 = 5.46.
  const height = (28 + ((37 * bar) % 60)) * 0.13;
  // Starting half a height above y = 84 centres each bar on the panel. Bar 0 becomes "M25.0
  // 82.2v3.6".
  return `M${(25 + bar * 3.9).toFixed(1)} ${(84 - height / 2).toFixed(1)}v${height.toFixed(1)}`;
}).join("");

interface ThemePreviewProps {
  theme: Theme;
  label?: string;
}

/** A small phone screen in the colours of a theme. One drawing each: dozens of them stand on a page. */
export const ThemePreview = memo(function ThemePreview({ theme, label = "معاينة الثيم" }: ThemePreviewProps) {
  const kinds = [theme.scheme === "light" && "is-light", theme.style === "calm" && "is-calm"];
  return (
    <svg
      className={["tp zv-themed", ...kinds].filter(Boolean).join(" ")}
      viewBox="0 0 90 140"
      role="img"
      aria-label={`${label}: ${theme.name}`}
      {...themedProps(theme)}
    >
      <circle className="tp-accent" cx="75.5" cy="14.5" r="6.5" />
      <rect className="tp-text" x="30" y="12" width="34" height="5" rx="2" />
      <path
        className="tp-in"
        d="M32 31h44a6 6 0 0 1 6 6v8.5a1.5 1.5 0 0 1 -1.5 1.5H32a6 6 0 0 1 -6 -6v-4a6 6 0 0 1 6 -6z"
      />
      <path
        className="tp-out"
        d="M14 51h35a6 6 0 0 1 6 6v4a6 6 0 0 1 -6 6H9.5a1.5 1.5 0 0 1 -1.5 -1.5V57a6 6 0 0 1 6 -6z"
      />
      <path className="tp-lit" d="M14 51h9l-5.2 16H9.5a1.5 1.5 0 0 1 -1.5 -1.5V57a6 6 0 0 1 6 -6z" />
      <rect className="tp-panel" x="8" y="74" width="74" height="20" rx="6" />
      <path className="tp-play" d="M14.5 80.2v7.6l6 -3.8z" />
      <path className="tp-voice" d={LEVELS} />
      <path className="tp-bar" d="M-1 115h92v26h-92z" />
      <circle className="tp-accent" cx="45" cy="127.5" r="8" />
      <path className="tp-icon" d="M41.6 130.8a4.6 4.6 0 1 1 1.9 1.2l-2.5 .6z" />
    </svg>
  );
});
