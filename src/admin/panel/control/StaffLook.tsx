/*
 * Shows the staff theme it is given and turns each click or picked colour into a partial edit for
 * `onEdit`. It keeps no state: LiveControl lays the edit over the stored theme and passes the
 * result back as `theme`, so nothing moves on screen unless the parent takes the edit.
 */
import type { CSSProperties } from "react";
import type { StaffTheme } from "../../../core/records";
import { Note, PanelSection, Row } from "../../../ui/rows";
import { THEME_COLORS, THEME_PRESETS, type ThemeColors } from "./tables";
import "../../../ui/swatch.css";

interface StaffLookProps {
  theme: StaffTheme;
  /**
   * Gets only the fields that change. A preset hands over its six colours without `enabled`, so
   * choosing one doesn't switch the look on.
   */
  onEdit(theme: Partial<StaffTheme>): void;
}

export function StaffLook({ theme, onEdit }: StaffLookProps) {
  // Compares the exact text of all six colours and leaves `enabled` out, so a preset can look
  // pressed while the theme is off. Changing one colour by hand releases it.
  const isWorn = (colors: ThemeColors) => THEME_COLORS.every(([field]) => theme[field] === colors[field]);
  return (
    <PanelSection
      title="مظهر التطبيق أونلاين"
      hint="يغيّر ألوان التطبيق والموقع عند كل المستخدمين خلال دقيقة، بلا تحديث APK"
    >
      <Row
        title="تفعيل مظهر الإدارة"
        hint="يغلب ثيم كل مستخدم؛ إيقافه يعيد ثيمات المستخدمين"
        checked={theme.enabled === true}
        onClick={() => onEdit({ enabled: theme.enabled !== true })}
      />
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields */}
      <div className="zv-presets" role="group" aria-label="ألوان جاهزة">
        {THEME_PRESETS.map(([name, colors]) => (
          <button key={name} type="button" aria-pressed={isWorn(colors)} onClick={() => onEdit(colors)}>
            <i style={{ "--ground": colors.bg, "--mark": colors.accent } as CSSProperties} />
            {name}
          </button>
        ))}
      </div>
      <div className="zv-hues">
        {THEME_COLORS.map(([field, label]) => (
          <label key={field}>
            <input type="color" value={theme[field]} onChange={({ target }) => onEdit({ [field]: target.value })} />
            {label}
          </label>
        ))}
      </div>
      <Note>اختر لوناً جاهزاً أو عدّل الألوان الستة، ثم اضغط «حفظ التغييرات» في الأسفل.</Note>
    </PanelSection>
  );
}
