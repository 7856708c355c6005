/*
 * Offers the active badge types as a radio group and, once one is chosen, asks for a term and a
 * reason. It keeps no state: a choice or a keystroke goes up as a whole new GrantForm through
 * onForm and comes back as form. The grant itself is left to onGrant, which gets no arguments, so
 * the parent has to build the request from the form it holds.
 */
import { BadgeArt } from "../../../people/badges/BadgeArt";
import type { BadgeType } from "../../../people/badges/badgeTypes";
import { TabBar } from "../../../ui/bars";
import { Pill } from "../../../ui/buttons";
import { TextArea } from "../../../ui/fields";
import { noI18n } from "../../../ui/noI18n";
import { Panel, Section } from "../../../ui/rows";
import { Second } from "../../kit/blocks";
import { type GrantForm, isGrantable } from "./office";
import { BADGE_KIND_WORDS, BADGE_TERMS } from "./tables";
import "./badges.css";

interface GrantBadgeProps {
  types: readonly BadgeType[];
  form: GrantForm;
  /**
   * Adds to the form's own check: the button also stays off while isGrantable says no, as for a
   * verification whose trimmed reason has under 3 characters.
   */
  disabled: boolean;
  onForm(form: GrantForm): void;
  onGrant(): void;
}

export function GrantBadge({ types, form, disabled, onForm, onGrant }: GrantBadgeProps) {
  const active = types.filter((type) => type.active);
  // Searched among the active types only, so an empty id, or one whose type has since been
  // switched off, hides the term, the reason and the button. Being an element of the same array,
  // it can be compared by identity for aria-checked.
  const chosen = active.find(({ id }) => id === form.badge);
  return (
    <>
      <Section title="منح شارة">
        <div className="zv-medals" role="radiogroup" aria-label="اختر الشارة">
          {active.map((type) => (
            // biome-ignore lint/a11y/useSemanticElements: a drawn card is the choice
            <button
              key={type.id}
              type="button"
              role="radio"
              aria-checked={type === chosen}
              disabled={!type.canGrant}
              onClick={() => onForm({ ...form, badge: type.id })}
            >
              <BadgeArt type={type} size={34} />
              <b {...noI18n(true)}>{type.name.ar}</b>
              <small>{BADGE_KIND_WORDS[type.kind]}</small>
            </button>
          ))}
        </div>
      </Section>
      {chosen && (
        <Section title="المدة والسبب" hint={chosen.meaning.ar && <bdi {...noI18n(true)}>{chosen.meaning.ar}</bdi>}>
          <Panel>
            <Second>
              <TabBar
                label="مدة الشارة"
                tabs={BADGE_TERMS.map(({ id, label }) => [id, label] as const)}
                value={form.term}
                onChange={(term) => onForm({ ...form, term })}
              />
            </Second>
            <TextArea
              label={chosen.kind === "verification" ? "سبب التوثيق وما الذي تحققت منه (مطلوب)" : "السبب (اختياري)"}
              dir="auto"
              rows={3}
              maxLength={200}
              value={form.reason}
              onChange={({ target }) => onForm({ ...form, reason: target.value })}
            />
            <Pill kind="main" disabled={disabled || !isGrantable(form, chosen)} onClick={onGrant}>
              منح الشارة
            </Pill>
          </Panel>
        </Section>
      )}
    </>
  );
}
