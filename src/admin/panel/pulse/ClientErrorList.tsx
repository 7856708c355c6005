/*
 * Lists the faults that clients have reported, one folding row for each code, and lets those with
 * `canClear` drop one or all. `drop` posts the deed and, once it has succeeded, takes the same
 * rows out of the answer at hand. Loading, failure and an empty list are told apart, so that "no
 * faults" is said just when the server has answered so.
 */
import { Bug, Check, Trash2 } from "lucide-react";
import { useState } from "react";
import { api } from "../../../core/app";
import { formatCount } from "../../../settings/language/format";
import type { Notify } from "../../../state/actions";
import { Pill } from "../../../ui/buttons";
import { noI18n } from "../../../ui/noI18n";
import { Group, Note, PanelSection, Row } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import { useDeeds } from "../../kit/deeds";
import { Facts } from "../../kit/marks";
import { NotLoaded } from "../../kit/NotLoaded";
import { FoldRow } from "../../kit/rows";
import { timeOrDash } from "../../kit/texts";
import { useMinute } from "../../kit/useMinute";
import "./pulse.css";

/** All that broke in the same way. */
export interface ClientError {
  /** stands on the person's screen, too */
  code: string;
  scope: string;
  message: string;
  count: number;
  /**
   * Seen in the unfolded details, while `last_at` stands on the row itself.
   */
  first_at: number;
  last_at: number;
  /** the build it was last seen in */
  version?: string | undefined;
  component?: string;
  stack?: string;
}

interface ClientErrorListProps {
  canClear: boolean;
  notify: Notify;
}

/** What broke on people's phones. */
export function ClientErrorList({ canClear, notify }: ClientErrorListProps) {
  const { answer, error, load, change } = useQuestion(() => api<{ errors: ClientError[] }>("/client-errors"));
  const { perform, busy } = useDeeds({ notify, onChanged: load });
  // The code of the unfolded row, or "" for none. As there is one value for the whole list,
  // opening a row folds the one before.
  const [open, setOpen] = useState("");
  useMinute();

  // An error without an answer offers another try; with neither, the hint says that it is loading.
  if (!answer)
    return (
      <PanelSection title="أعطال التطبيق" hint={error ? undefined : "جارٍ التحميل…"}>
        {error && <NotLoaded error={error} load={load} />}
      </PanelSection>
    );

  const { errors } = answer;
  if (errors.length === 0) return <PanelSection title="أعطال التطبيق" hint="لا أعطال مسجّلة. ممتاز." />;

  // With a `code` one fault goes, without it the whole list.
  const drop = (fields: { action: string; code?: string }, success: string) =>
    void perform({
      run: () => api("/client-errors", fields),
      success,
      failure: "تعذر الحذف.",
      // For the code "BBBB" the rows with other codes stay. Without a code the condition is
      // undefined for each row, so none stays, which is what clearing needs.
      done: () => change((now) => ({ errors: now.errors.filter(({ code }) => fields.code && code !== fields.code) })),
    });
  // The codes serve as keys and as the value of `open`, so they have to be unique in the list.
  return (
    <Group
      title="أعطال التطبيق"
      hint={`${errors.length} عطل مختلف، الأحدث أولاً. الرمز نفسه يظهر للمستخدم على شاشة الخطأ.`}
    >
      {errors.map((fault) => (
        <FoldRow
          key={fault.code}
          isOpen={open === fault.code}
          onToggle={() => setOpen(open === fault.code ? "" : fault.code)}
          className="zv-fault"
          icon={<Bug />}
          title={fault.code}
          titleDir="ltr"
          hint={[fault.scope, fault.message].filter(Boolean).join(" · ")}
          hintDir="auto"
          noI18n="text"
          badge={formatCount(fault.count)}
          value={timeOrDash(fault.last_at)}
        >
          <Details {...fault} />
          {canClear && (
            <Pill
              mini
              icon={<Check />}
              disabled={busy}
              onClick={() => drop({ action: "resolve", code: fault.code }, "حُذف هذا العطل من القائمة.")}
            >
              تم الإصلاح، احذفه
            </Pill>
          )}
        </FoldRow>
      ))}
      {canClear && (
        <Row
          icon={<Trash2 />}
          tone="danger"
          title="مسح الكل"
          chevron={false}
          disabled={busy}
          onClick={() => drop({ action: "clear" }, "مُسحت قائمة الأعطال.")}
        />
      )}
    </Group>
  );
}

/**
 * The build and the first time share one note, so a fault without a `version` shows neither.
 * `component` and `stack` are left out when missing or empty; each gets a block of its own, read
 * from left to right.
 */
function Details({ version, first_at, component, stack }: ClientError) {
  return (
    <>
      {version && (
        <Note>
          <Facts of={[`بناء ${version}`, `أول ظهور ${timeOrDash(first_at)}`]} />
        </Note>
      )}
      {[component, stack].filter(Boolean).map((text) => (
        <pre key={text} dir="ltr" {...noI18n(true)}>
          {text}
        </pre>
      ))}
    </>
  );
}
