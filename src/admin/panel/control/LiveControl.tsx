import { useMemo, useState } from "react";
import { api, whileSignedIn } from "../../../core/app";
import type { RemoteAppConfig } from "../../../core/records";
import { wasUnanswered } from "../../../core/server/answer";
import { createStore, useStore } from "../../../core/store";
import { fresh } from "../../../state/app";
import type { AdminSetting } from "../../../state/fresh/overview";
import { Pill } from "../../../ui/buttons";
import { Select } from "../../../ui/choosing";
import { keepsInSight } from "../../../ui/edges";
import { Actions } from "../../../ui/fields";
import { Group, Note, PanelSection, Row } from "../../../ui/rows";
import { useDeeds } from "../../kit/deeds";
import type { AdminSectionContract } from "../section";
import { AnnouncementForm } from "./AnnouncementForm";
import { addEdits, type ConfigEdits, openEdits, storedConfig, withEdits } from "./config";
import { Interruptions } from "./Interruptions";
import { StaffLook } from "./StaffLook";
import { FEATURE_SWITCHES, SECTION_SWITCHES } from "./tables";
import "./control.css";

interface LiveControlProps extends AdminSectionContract {
  settings: readonly AdminSetting[];
}

/** Changes the app on every phone at once, without a new build. Most of it only waits here until it is saved. */
export function LiveControl({ settings, notify, onChanged }: LiveControlProps) {
  const { config, edits, edit, saved } = useConfigForm(settings);
  const deeds = useDeeds({ notify, onChanged });
  const { perform, dialog } = deeds;
  const busy = useStore(sent) === "on its way" || deeds.busy;
  const save = () =>
    void perform({
      async run() {
        let end: "unanswered" | undefined;
        sent.set("on its way");
        try {
          // The whole record is saved: what a colleague has just changed in it would be undone.
          await onChanged();
          const now = fresh.get().admin?.settings ?? settings;
          const config = withEdits(storedConfig(now), edits ?? {});
          await api("/admin", { action: "appconfig", config }).catch((error) => {
            if (wasUnanswered(error)) end = "unanswered";
            throw error;
          });
          return { config, over: now };
        } finally {
          sent.set(end);
        }
      },
      success: "حُفظت — تصل للمستخدمين خلال دقيقة تقريباً.",
      failure: "تعذر الحفظ.",
      done: saved,
    });
  const drop = () =>
    void perform({
      question: { title: "تجاهل كل التغييرات؟", ok: "تجاهل التغييرات", cancel: "متابعة التعديل", danger: true },
      // The page is loaded anew then: it shows what a save without an answer has changed.
      run: async () => forget(),
      failure: "تعذر التنفيذ.",
    });

  return (
    <>
      {dialog}
      <StaffLook theme={config.theme} onEdit={(theme) => edit({ theme })} />
      <Group title="إيقاف أقسام التطبيق">
        {SECTION_SWITCHES.map(([key, title, hint]) => {
          const isHidden = config.hiddenSections.includes(key);
          return (
            <Row
              key={key}
              title={title}
              hint={hint}
              checked={!isHidden}
              onClick={() => edit({ hidden: { [key]: !isHidden } })}
            />
          );
        })}
      </Group>
      <PanelSection title="الشارات بجانب الاسم">
        <Select
          label="أقصى عدد شارات يظهر بجانب اسم الشخص"
          value={config.badgesShown}
          onChange={({ target }) => edit({ fields: { badgesShown: Number(target.value) } })}
        >
          <option value={1}>شارة واحدة</option>
          <option value={2}>شارتان</option>
          <option value={3}>ثلاث شارات</option>
        </Select>
        <Note>كل شارات الشخص تبقى في ملفه. منح الشارات وسحبها وحذف أنواعها من قسم «الشارات».</Note>
      </PanelSection>
      <Interruptions settings={settings} deeds={deeds} />
      <Group title="مفاتيح الميزات">
        {FEATURE_SWITCHES.map(([key, title, hint]) => (
          <Row
            key={key}
            title={title}
            hint={hint}
            checked={config[key] !== false}
            onClick={() => edit({ fields: { [key]: config[key] === false } })}
          />
        ))}
      </Group>
      <AnnouncementForm
        announcement={config.announcement}
        supportNote={config.supportNote}
        onAnnouncement={(announcement) => edit({ announcement })}
        onSupportNote={(supportNote) => edit({ fields: { supportNote } })}
      />
      <div ref={edits && keepsInSight} className={edits ? "zv-savebar is-waiting" : "zv-savebar"}>
        <Actions>
          <Pill kind="main" disabled={busy || !edits} onClick={save}>
            {edits ? "حفظ التغييرات" : "لا تغييرات"}
          </Pill>
          {edits && (
            <Pill disabled={busy} onClick={drop}>
              إلغاء
            </Pill>
          )}
        </Actions>
      </div>
    </>
  );
}

interface Taken {
  config: RemoteAppConfig;
  /** what the server told before it */
  over: readonly AdminSetting[];
}

/** They are still there when one comes back from another tab. */
const unsaved = createStore<ConfigEdits | undefined>(undefined);
/** A save goes on while one looks at another tab. Without an answer it may have reached everybody all the same. */
const sent = createStore<"on its way" | "unanswered" | undefined>(undefined);
const forget = () => {
  unsaved.set(undefined);
  sent.set(undefined);
};
whileSignedIn(() => forget);

/** The server's record with one's own edits over it, so that these outlast whatever else changes. */
function useConfigForm(settings: readonly AdminSetting[]) {
  const edits = useStore(unsaved);
  /** what the server has taken, until it shows it itself */
  const [taken, setTaken] = useState<Taken>();
  const stored = useMemo(() => storedConfig(settings), [settings]);
  const base = taken?.over === settings ? taken.config : stored;
  const config = edits ? withEdits(base, edits) : base;
  return {
    config,
    edits,
    edit(more: ConfigEdits) {
      const next = addEdits(unsaved.get() ?? {}, more);
      // What may be there already has to be set back there, too.
      unsaved.set(sent.get() ? next : openEdits(base, next));
    },
    saved(now: Taken) {
      setTaken(now);
      // What was typed while it was on its way is still to be saved.
      unsaved.set((edits) => edits && openEdits(now.config, edits));
    },
  };
}
