/*
 * Draws the choices of theme mode, accent colour, font and text size. Mode, font and size are read
 * from the preferences and written back there, whereas the accent belongs to the theme that the
 * parent passes in and gets back through onTheme. Tapping a colour therefore produces a custom
 * theme and writes no preference here.
 */
import { Check } from "lucide-react";
import { noI18n } from "../../ui/noI18n";
import { Choices, Group, Section } from "../../ui/rows";
import { Slider } from "../../ui/Slider";
import { updatePrefs, usePrefs } from "../prefs/prefs";
import { inkOn } from "../themes/colors";
import { CUSTOM_ACCENTS, CUSTOM_THEME_ID, CUSTOM_THEME_NAME } from "../themes/custom";
import type { Theme } from "../themes/theme";
import { FONTS, THEME_MODES } from "./choices";
import "./appearance.css";

interface AppearanceSettingsProps {
  /**
   * Its accent decides which swatch is checked.
   */
  theme: Theme;
  /**
   * Receives a complete theme, not just the fields that changed.
   */
  onTheme(theme: Theme): void;
}

/** The upper part of the theme page; the gallery follows it. */
export function AppearanceSettings({ theme, onTheme }: AppearanceSettingsProps) {
  const { mode, font, textSize } = usePrefs();
  // The other fields of the current theme are kept, so a colour picked on top of a ready-made
  // theme changes only its accent. Id and name are replaced, because the result no longer matches
  // the theme it started from.
  const chooseAccent = (accent: string) => onTheme({ ...theme, accent, id: CUSTOM_THEME_ID, name: CUSTOM_THEME_NAME });
  return (
    <>
      <Section title="الوضع">
        <Choices label="الوضع" options={THEME_MODES} value={mode} onChange={(id) => updatePrefs({ mode: id })} />
      </Section>
      <Group title="لون التطبيق">
        <div className="zv-swatches" role="radiogroup" aria-label="لون التطبيق">
          {CUSTOM_ACCENTS.map((color) => {
            // Only the theme's accent is lowercased, so CUSTOM_ACCENTS must list its colours in
            // lower case; one with capitals would never show as chosen. With an accent outside the
            // list, no swatch is checked.
            const isChosen = color === theme.accent.toLowerCase();
            return (
              // biome-ignore lint/a11y/useSemanticElements: drawn as one round colour
              <button
                key={color}
                type="button"
                role="radio"
                aria-checked={isChosen}
                aria-label={color}
                style={{ color: inkOn(color) }}
                // A colour is written with Western digits in every language.
                {...noI18n(true)}
                onClick={() => chooseAccent(color)}
              >
                <span style={{ background: color }}>{isChosen && <Check />}</span>
              </button>
            );
          })}
        </div>
      </Group>
      <Section
        title="الخط"
        hint="«خط النظام» يستعمل خط هاتفك العربي (Noto Sans Arabic على أغلب هواتف أندرويد) ويفتح أسرع."
      >
        <Choices label="الخط" options={FONTS} value={font} onChange={(id) => updatePrefs({ font: id })} />
      </Section>
      <Group title="حجم الخط" hint="يكبّر أو يصغّر نصوص التطبيق كله.">
        <Slider
          label="حجم الخط"
          unit="%"
          min={85}
          max={130}
          step={5}
          value={textSize}
          onChange={(percent) => updatePrefs({ textSize: percent })}
        />
        <p className="zv-sample" dir="auto">
          هكذا تظهر النصوص: أهلاً بك في زورفا · ZORVA 2027
        </p>
      </Group>
    </>
  );
}
