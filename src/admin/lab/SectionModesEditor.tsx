/*
 * Lets those with the right set each section's mode, switch groups of testers and edit the
 * testers' ids. Every save goes through `send`, which asks the server for the present state, works
 * out the change from it, posts that alone and merges it into the answer on screen. Text typed
 * into the testers' field is held apart from the answer, together with the list it started from,
 * so it outlasts saves of other parts and reloads.
 */
import { useState } from "react";
import { api } from "../../core/app";
import { Pill } from "../../ui/buttons";
import { TextArea } from "../../ui/fields";
import { Group, Note, Panel, PanelSection, Row, Section } from "../../ui/rows";
import { useQuestion } from "../../ui/useQuestion";
import { NotLoaded } from "../kit/NotLoaded";
import { ChoiceRow } from "./ChoiceRow";
import { type AdminSections, readIds, SECTION_MODES, withChanges } from "./sections";
import { useSaving } from "./useSaving";

interface SectionModesEditorProps {
  /** awaited after every save */
  onChange(): Promise<void>;
}

/**
 * Serves both the first load and the reading just before each save. It stands outside the
 * component, so it is the same function at every render.
 */
const ask = () => api<AdminSections>("/admin-sections");

/**
 * What one save posts. Each control sends a single one of these, so the others aren't touched on
 * the server.
 */
type Change = Partial<Pick<AdminSections, "modes" | "testerGroups" | "testers">>;

/** Pauses, hides or tries out parts of the app, for everybody at once. */
export function SectionModesEditor({ onChange }: SectionModesEditorProps) {
  const { answer, error, load, change } = useQuestion(ask, {
    failure: "تعذر تحميل الأقسام.",
  });
  // The editor's own answer is loaded first, then the parent refreshes. Neither touches `typed`.
  const { save, busy, outcome } = useSaving(async () => {
    await load();
    await onChange();
  });
  /** not saved yet, with the list that it was made of */
  const [typed, setTyped] = useState<{ text: string; from: readonly string[] }>();
  /** what was changed last: how that went stands right below it */
  const [changed, setChanged] = useState<keyof Change>();
  // Stands below all the hooks, because React needs them called in the same order at every render.
  // An error is drawn here just as long as there is no answer.
  if (!answer)
    return (
      <PanelSection title="أقسام التطبيق">
        {error ? <NotLoaded error={error} load={load} /> : <Note>جارٍ التحميل…</Note>}
      </PanelSection>
    );

  const { sections, modes, canChange, groups, testerGroups, testers } = answer;
  // Without a draft the ids stand one to a line. `??` keeps a field that was emptied by hand
  // empty; `||` would fill it with the saved ids again.
  const text = typed?.text ?? testers.join("\n");
  const locked = busy || !canChange;
  // `name` says under which control the outcome is drawn, and `changeOf` gets the state just read
  // from the server, not the one on screen.
  const send = (name: keyof Change, changeOf: (now: AdminSections) => Change) => {
    setChanged(name);
    void save({
      async run() {
        // Whole lists are saved: what a colleague has just changed in them would be undone.
        const what = changeOf(await ask());
        await api("/admin-sections", what);
        return what;
      },
      success: "حُفظ. يصل التغيير إلى كل الهواتف خلال نصف دقيقة.",
      failure: "تعذر الحفظ.",
      done(what) {
        // A change of mode names one section, so the modes are merged key by key: { ai: "off" }
        // with { rooms: "testers" } keeps both. Spreading `what` alone would lose ai until the
        // next load.
        change((now) => ({ ...now, ...what, modes: { ...now.modes, ...what.modes } }));
        // Only a save of the testers ends the draft. An emptied list counts too, since an empty
        // array is truthy.
        if (what.testers) setTyped(undefined);
      },
    });
  };
  const switchGroup = (group: string) => {
    // Says the switch as a difference of one group, so `withChanges` leaves the other groups as
    // the server has them. Switching staff off goes from [staff] to [].
    const [from, wanted] = testerGroups.includes(group) ? [[group], []] : [[], [group]];
    send("testerGroups", (now) => ({ testerGroups: withChanges(now.testerGroups, from, wanted) }));
  };
  // The draft is compared with the list it was begun from, as `testers` may have been reloaded
  // since. Begun from [a1], typed as "a1, b2" and with [d4] on the server, it saves [d4, b2];
  // compared with a reloaded [d4], it would drop d4 and bring a1 back.
  const saveTesters = () =>
    send("testers", (now) => ({ testers: withChanges(now.testers, typed?.from ?? testers, readIds(text)) }));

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
            onChange={(mode) => send("modes", () => ({ modes: { [key]: mode } }))}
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
          onChange={({ target }) => setTyped({ text: target.value, from: typed?.from ?? testers })}
        />
        {canChange && (
          <Pill kind="main" disabled={busy} onClick={saveTesters}>
            حفظ المختبرين
          </Pill>
        )}
      </Panel>
      {changed === "testers" && outcome}
    </Section>
  );
}
