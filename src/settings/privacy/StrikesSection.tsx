/*
 * Lists the moderators' warnings and lets the person object to each one that has no appeal yet.
 * The section owns the list and remembers which warning has its form open; the form sends the
 * text, closes itself and has the list loaded again, so the new appeal status comes from the
 * server.
 */
import { TriangleAlert } from "lucide-react";
import { Fragment, useCallback, useState } from "react";
import { api } from "../../core/app";
import { Pill } from "../../ui/buttons";
import { Actions, TextArea } from "../../ui/fields";
import { Group, Note, Panel, Row } from "../../ui/rows";
import { useLoading } from "../../ui/useLoading";
import { useTask } from "../../ui/useTask";
import { formatDate } from "../language/format";

/** A warning of the moderators. */
export interface Strike {
  id: string;
  reason: string;
  /**
   * Handed to `formatDate` in either form.
   */
  created_at: number | string;
  /** empty when the person never objected */
  appeal_status: string;
}

/**
 * Keyed by the `appeal_status` the server sends; the lookup can be undefined, hence `Partial`.
 */
export const APPEAL_STATUS_TEXTS: Partial<Record<string, string>> = {
  pending: "اعتراضك قيد المراجعة",
  accepted: "قُبل اعتراضك وأُزيل التنبيه",
  rejected: "رُفض الاعتراض",
};

/** Warnings of the moderators, and the way to object to each. Who has none sees nothing. */
export function StrikesSection() {
  const [strikes, setStrikes] = useState<Strike[]>([]);
  const [hasFailed, setHasFailed] = useState(false);
  // Id of the warning whose form is open, or empty for none. One value for the whole list means
  // that opening a form closes another.
  const [appealing, setAppealing] = useState("");

  const load = useCallback(async () => {
    const answer = await api<{ strikes?: Strike[] }>("/my-strikes").catch(() => undefined);
    // A failed load leaves the warnings already shown in place; an answer without `strikes` counts
    // as none.
    if (answer) setStrikes(answer.strikes ?? []);
    setHasFailed(!answer);
  }, []);
  useLoading(load, hasFailed);

  // Also the case while loading and after a first load that failed. It has to stay below the
  // hooks, which React needs to run in the same order on each render.
  if (strikes.length === 0) return null;
  return (
    <Group title="تنبيهات من فريق زورفا">
      {strikes.map(({ id, reason, created_at, appeal_status }) => (
        <Fragment key={id}>
          <Row
            icon={<TriangleAlert />}
            title={reason || "مخالفة قواعد الاستخدام"}
            noI18n={reason ? "title" : undefined}
            hint={
              <>
                {formatDate(created_at)}
                {appeal_status && <span> · {APPEAL_STATUS_TEXTS[appeal_status]}</span>}
              </>
            }
            trailing={
              !appeal_status &&
              appealing !== id && (
                <Pill mini onClick={() => setAppealing(id)}>
                  اعتراض
                </Pill>
              )
            }
          />
          {appealing === id && <AppealForm strike={id} onClose={() => setAppealing("")} onSent={load} />}
        </Fragment>
      ))}
    </Group>
  );
}

/**
 * The minimum applies to the trimmed text, the maximum to the field as typed. Four letters with
 * spaces around them are still 4, so the button stays disabled.
 */
const TEXT_MIN = 5;
const TEXT_MAX = 500;

function AppealForm({ strike, onClose, onSent }: { strike: string; onClose(): void; onSent(): Promise<void> }) {
  const [typed, setTyped] = useState("");
  const { busy, error, run } = useTask();
  const text = typed.trim();
  const send = async () => {
    const isSent = await run(() => api("/my-strikes", { action: "appeal", id: strike, text }), "تعذر إرسال الاعتراض.");
    // After a failure the form stays open with its text, ready for another try.
    if (!isSent) return;
    // Closes before the reload, so the form does not stay open while the list is fetched. `onSent`
    // belongs to the parent and runs on after this form is gone.
    onClose();
    await onSent();
  };
  return (
    <Panel>
      <TextArea
        label="سبب الاعتراض"
        rows={3}
        maxLength={TEXT_MAX}
        placeholder="اشرح لماذا ترى أن التنبيه في غير محله"
        value={typed}
        onChange={({ target }) => setTyped(target.value)}
      />
      {error && <Note tone="error">{error}</Note>}
      <Actions>
        <Pill kind="main" disabled={busy || text.length < TEXT_MIN} onClick={() => void send()}>
          {busy ? "جارٍ الإرسال…" : "إرسال الاعتراض"}
        </Pill>
        <Pill onClick={onClose}>إلغاء</Pill>
      </Actions>
    </Panel>
  );
}
