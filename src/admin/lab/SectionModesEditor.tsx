import { useState } from "react";
import { api } from "../../core/app";
import { Pill } from "../../ui/buttons";
import { TextArea } from "../../ui/fields";
import { Group, Note, Panel, PanelSection, Row, Section } from "../../ui/rows";
import { useQuestion } from "../../ui/useQuestion";
import { ChoiceRow } from "./ChoiceRow";
import { type AdminSections, readIds, SECTION_MODES } from "./sections";
import { useSaving } from "./useSaving";

interface SectionModesEditorProps {
  /** awaited after every save */
  onChange(): Promise<void>;
}

type Change = Partial<Pick<AdminSections, "modes" | "testerGroups" | "testers">>;

/** Pauses, hides or tries out parts of the app, for everybody at once. */
export function SectionModesEditor({ onChange }: SectionModesEditorProps) {
  const { answer, error, load, change } = useQuestion(() => api<AdminSections>("/admin-sections"), {
    failure: "تعذر تحميل الأقسام.",
  });
  const { save, busy, outcome } = useSaving(async () => {
    await load();
    await onChange();
  });
  /** not saved yet */
  const [typed, setTyped] = useState<string>();
  /** what was changed last: how that went stands right below it */
  const [changed, setChanged] = useState<keyof Change>();
  if (!answer)
    return (
      <PanelSection title="أقسام التطبيق">
        {error ? <Note tone="error">{error}</Note> : <Note>جارٍ التحميل…</Note>}
      </PanelSection>
    );

  const { sections, modes, canChange, groups, testerGroups, testers } = answer;
  const text = typed ?? testers.join("\n");
  const locked = busy || !canChange;
  const send = (what: Change) => {
    setChanged(Object.keys(what)[0] as keyof Change);
    void save({
      run: () => api("/admin-sections", what),
      success: "حُفظ. يصل التغيير إلى كل الهواتف خلال نصف دقيقة.",
      failure: "تعذر الحفظ.",
      done() {
        change((now) => ({ ...now, ...what, modes: { ...now.modes, ...what.modes } }));
        if (what.testers) setTyped(undefined);
      },
    });
  };
  const switchGroup = (group: string) => {
    const others = testerGroups.filter((one) => one !== group);
    send({ testerGroups: others.length < testerGroups.length ? others : [...others, group] });
  };

  return (
    <Section
      title="أقسام التطبيق"
      hint="مفعّل، أو متوقف مؤقتاً (يظهر ولا يعمل)، أو مخفي عن العامة، أو للمختبرين فقط. لا يُحذف شيء؛ إعادة التفعيل تعيد القسم كما كان."
    >
      {!canChange && <Note>تغيير المفاتيح للمالك، أو لنائب المالك بإذن منه.</Note>}
      <Group>
        {Object.entries(sections).map(([key, label]) => (
          <ChoiceRow
            key={key}
            title={label}
            label={`حالة ${label}`}
            value={modes[key] ?? "on"}
            options={SECTION_MODES}
            disabled={locked}
            onChange={(mode) => send({ modes: { [key]: mode } })}
          />
        ))}
      </Group>
      {changed === "modes" && outcome}
      {groups && (
        <Group>
          {Object.entries(groups).map(([key, label]) => (
            <Row
              key={key}
              title={`المختبرون: ${label}`}
              checked={testerGroups.includes(key)}
              disabled={locked}
              onClick={() => switchGroup(key)}
            />
          ))}
        </Group>
      )}
      {changed === "testerGroups" && outcome}
      <Panel>
        <TextArea
          label="المختبرون (معرّف حساب في كل سطر)"
          aria-label="معرّفات المختبرين"
          dir="ltr"
          rows={3}
          spellCheck={false}
          disabled={locked}
          value={text}
          onChange={({ target }) => setTyped(target.value)}
        />
        {canChange && (
          <Pill kind="main" disabled={busy} onClick={() => send({ testers: readIds(text) })}>
            حفظ المختبرين
          </Pill>
        )}
      </Panel>
      {changed === "testers" && outcome}
    </Section>
  );
}
