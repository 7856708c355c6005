/*
 * Shows the form for a new or existing badge type, with a preview that follows each change. It
 * keeps no copy of the values: the caller owns `form`, every input hands a whole new one to
 * `onForm`, and the result comes back as a prop. Saving, removing and closing are left to the
 * caller too. An empty `form.id` means a badge that doesn't exist yet, which changes the title and
 * hides the button for removal.
 */
import { Check } from "lucide-react";
import { type CSSProperties, useEffect, useRef } from "react";
import { BadgeArt } from "../../../people/badges/BadgeArt";
import { BADGE_COLOR_NAMES, BADGE_EMBLEM_NAMES } from "../../../people/badges/badgeNames";
import {
  BADGE_COLOR_IDS,
  BADGE_COLORS,
  BADGE_EMBLEM_IDS,
  BADGE_RAINBOW_STOPS,
  type BadgeColor,
} from "../../../people/badges/badgeTypes";
import { TabBar } from "../../../ui/bars";
import { Pill } from "../../../ui/buttons";
import { Actions, Field, TextArea } from "../../../ui/fields";
import { Group, Panel, Row } from "../../../ui/rows";
import { Second } from "../../kit/blocks";
import { type TypeForm, withKind } from "./office";
import { BADGE_GRANTER_OPTIONS, BADGE_KIND_WORDS } from "./tables";
import "./badges.css";

/**
 * Pairs of value and label, as `TabBar` takes them. `as const` keeps the two kinds as literal
 * types, so `onChange` gives back a kind and not just any string.
 */
const KINDS = (["verification", "rank"] as const).map((kind) => [kind, BADGE_KIND_WORDS[kind]] as const);
/**
 * The seal can't be picked by hand, and the choice of emblems is shown for ranks alone.
 */
const EMBLEMS = BADGE_EMBLEM_IDS.filter((id) => id !== "seal").map((id) => [id, BADGE_EMBLEM_NAMES[id]] as const);
const STYLES = [
  ["flat", "بسيط"],
  ["premium", "فخم"],
] as const;

/**
 * The rainbow isn't a single colour, so it becomes a gradient of its stops. Whatever uses the
 * result has to accept an image as well as a colour: `background` does, `background-color`
 * doesn't.
 */
const fillOf = (color: BadgeColor) =>
  color === "rainbow" ? `linear-gradient(135deg, ${BADGE_RAINBOW_STOPS.join(", ")})` : BADGE_COLORS[color];

interface BadgeTypeFormProps {
  form: TypeForm;
  /**
   * Holds back saving and removing while a deed is under way. The inputs and the button for
   * closing stay usable, so the form may change or be gone before a save ends.
   */
  busy: boolean;
  onForm(form: TypeForm): void;
  onSave(): void;
  onRemove(): void;
  onClose(): void;
}

export function BadgeTypeForm({ form, busy, onForm, onSave, onRemove, onClose }: BadgeTypeFormProps) {
  // The effect below has no dependencies, so it scrolls once when the form is mounted and not with
  // each letter. A form for another badge scrolls into sight only if it is mounted anew, for
  // instance under another `key`.
  const top = useRef<HTMLDivElement>(null);
  // It opens above the list, whose end may be all that is in sight.
  useEffect(() => void top.current?.scrollIntoView({ block: "start" }), []);
  // Gives a text field its direction, value and handler by the name of its property. The type
  // admits only keys that begin with "name" or "meaning", so a misspelt one doesn't compile.
  // `text("nameAr")` gets the direction "auto", since an Arabic name may hold Latin letters;
  // `text("nameEn")` is always "ltr".
  const text = (name: keyof TypeForm & `${"name" | "meaning"}${string}`) => ({
    dir: name.endsWith("Ar") ? "auto" : "ltr",
    value: form[name],
    // Copies the form of the current drawing and replaces one property. Two changes made from the
    // same drawing would both start from the old form, and the later would undo the earlier.
    onChange: ({ target }: { target: { value: string } }) => onForm({ ...form, [name]: target.value }),
  });
  // The kind is the one choice that goes through `withKind` instead of replacing its own property;
  // a plain spread there would skip whatever that function does to the rest of the form.
  return (
    <div ref={top} className="zv-badge-form">
      <Group title={form.id ? "تعديل الشارة" : "شارة جديدة"}>
        <Panel>
          <div className="zv-desk-preview">
            <BadgeArt type={form} size={64} />
          </div>
          <TabBar label="نوع الشارة" tabs={KINDS} value={form.kind} onChange={(kind) => onForm(withKind(form, kind))} />
          {form.kind === "rank" && (
            <Second>
              <TabBar label="الرمز" tabs={EMBLEMS} value={form.icon} onChange={(icon) => onForm({ ...form, icon })} />
            </Second>
          )}
          <Colors value={form.color} onChange={(color) => onForm({ ...form, color })} />
          <Second>
            <TabBar label="النمط" tabs={STYLES} value={form.style} onChange={(style) => onForm({ ...form, style })} />
          </Second>
          <Field label="الاسم بالعربية" maxLength={30} {...text("nameAr")} />
          <Field label="الاسم بالإنجليزية" maxLength={30} {...text("nameEn")} />
          <Field label="الاسم بالتركية" maxLength={30} {...text("nameTr")} />
          <TextArea
            label="المعنى بالعربية: ماذا تقول الشارة عن صاحبها"
            rows={2}
            maxLength={160}
            {...text("meaningAr")}
          />
          <TextArea label="المعنى بالإنجليزية" rows={2} maxLength={160} {...text("meaningEn")} />
          <TextArea label="المعنى بالتركية" rows={2} maxLength={160} {...text("meaningTr")} />
          <Second>
            <TabBar
              label="من يحق له منحها"
              tabs={BADGE_GRANTER_OPTIONS}
              value={form.minRole}
              onChange={(minRole) => onForm({ ...form, minRole })}
            />
          </Second>
        </Panel>
        <Row
          title="مفعّلة"
          hint="الشارة الموقوفة لا تظهر لأحد ولا تُمنح"
          checked={form.active}
          onClick={() => onForm({ ...form, active: !form.active })}
        />
        <Panel>
          <Actions>
            <Pill kind="main" disabled={busy} onClick={onSave}>
              حفظ
            </Pill>
            <Pill onClick={onClose}>إلغاء</Pill>
          </Actions>
          {form.id && (
            <Pill kind="danger" className="zv-badge-off" disabled={busy} onClick={onRemove}>
              إيقاف أو حذف
            </Pill>
          )}
        </Panel>
      </Group>
    </div>
  );
}

/**
 * A row of coloured buttons that acts as a group of radio buttons. It has no state: the checked
 * one is whichever equals `value`.
 */
function Colors({ value, onChange }: { value: BadgeColor; onChange(color: BadgeColor): void }) {
  // The buttons hold no text, so their names reach a screen reader through `aria-label` alone, and
  // the check mark shows the choice to those who can't tell the colours apart. The colour is
  // passed as the custom property `--fill` for the stylesheet to use; `CSSProperties` doesn't know
  // such names, hence the cast.
  return (
    <div className="zv-badge-colors" role="radiogroup" aria-label="اللون">
      {BADGE_COLOR_IDS.map((color) => (
        // biome-ignore lint/a11y/useSemanticElements: the colour itself is the choice
        <button
          key={color}
          type="button"
          role="radio"
          aria-checked={color === value}
          aria-label={BADGE_COLOR_NAMES[color]}
          style={{ "--fill": fillOf(color) } as CSSProperties}
          onClick={() => onChange(color)}
        >
          {color === value && <Check />}
        </button>
      ))}
    </div>
  );
}
