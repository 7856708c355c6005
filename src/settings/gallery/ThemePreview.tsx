import { MessageCircle, Play } from "lucide-react";
import { memo } from "react";
import type { Theme } from "../themes/theme";
import { themedProps } from "./preview";
import "./ThemePreview.css";

/** The level bars of a voice message, drawn as one path on a field of 14 by 100. */
const LEVELS = Array.from({ length: 14 }, (_, bar) => {
  const height = 28 + ((37 * bar) % 60);
  return `M${bar + 0.5} ${50 - height / 2}v${height}`;
}).join("");

interface ThemePreviewProps {
  theme: Theme;
  label?: string;
}

/** A small phone screen in the colours of a theme. */
export const ThemePreview = memo(function ThemePreview({ theme, label = "معاينة الثيم" }: ThemePreviewProps) {
  const kinds = [theme.scheme === "light" && "is-light", theme.style === "calm" && "is-calm"];
  return (
    <span
      className={["tp zv-themed", ...kinds].filter(Boolean).join(" ")}
      role="img"
      aria-label={`${label}: ${theme.name}`}
      dir="rtl"
      {...themedProps(theme)}
    >
      <span className="tp-head">
        <i />
        <i />
      </span>
      <span className="tp-in" />
      <span className="tp-out" />
      <span className="tp-voice">
        <Play />
        <svg viewBox="0 0 14 100" preserveAspectRatio="none" aria-hidden="true">
          <path d={LEVELS} />
        </svg>
      </span>
      <span className="tp-bar">
        <i>
          <MessageCircle />
        </i>
      </span>
    </span>
  );
});
