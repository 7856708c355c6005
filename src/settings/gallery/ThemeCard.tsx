import { Check } from "lucide-react";
import { memo } from "react";
import type { Theme } from "../themes/theme";
import { ThemePreview } from "./ThemePreview";
import "./caption.css";
import "./ThemeCard.css";

interface ThemeCardProps {
  theme: Theme;
  /** what it is called here, when not by its own name */
  name?: string;
  isPicked: boolean;
  /** the one in use */
  isActive?: boolean;
  onPick(theme: Theme): void;
}

/** One theme of a grid of the class "zv-themes". */
export const ThemeCard = memo(function ThemeCard({ theme, name, isPicked, isActive, onPick }: ThemeCardProps) {
  return (
    <button type="button" aria-pressed={isPicked} onClick={() => onPick(theme)}>
      <ThemePreview theme={theme} />
      <span className="zv-caption">
        {isActive && <Check role="img" aria-label="مفعّل" />}
        <b>{name ?? theme.name}</b>
      </span>
    </button>
  );
});
