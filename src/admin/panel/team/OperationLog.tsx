/*
 * Keeps the staff's audit entries behind one row that folds them out, closed at first. Once open,
 * each entry becomes a memoized row: its action is looked up in `AUDIT_LABELS`, its actor's id
 * becomes a name through a map built from `users`, and its time is turned into text by the parent.
 * The entries are drawn in the order in which they come; nothing here sorts them.
 */
import { ScrollText } from "lucide-react";
import { memo, useMemo, useState } from "react";
import type { AdminUserRow, AuditEntry } from "../../../state/fresh/overview";
import { LongList } from "../../../ui/LongList";
import { noI18n } from "../../../ui/noI18n";
import { Group, Note, Panel } from "../../../ui/rows";
import { Facts } from "../../kit/marks";
import { FactRow } from "../../kit/rows";
import { timeOrDash } from "../../kit/texts";
import { useMinute } from "../../kit/useMinute";
import { AUDIT_LABELS } from "./tables";

interface OperationLogProps {
  audit: readonly AuditEntry[];
  users: readonly AdminUserRow[];
}

/** What the staff did, the latest first. */
export function OperationLog({ audit, users }: OperationLogProps) {
  const [isShown, setShown] = useState(false);
  useMinute();
  // One lookup per entry instead of a search through all users. An id that isn't among them gives
  // undefined, and the row then shows the general word for staff.
  const names = useMemo(() => new Map(users.map(({ id, name }) => [id, name])), [users]);
  return (
    <Group title="سجل العمليات">
      <FactRow
        icon={<ScrollText />}
        title={isShown ? "إخفاء" : `عرض آخر ${audit.length} عملية`}
        expanded={isShown}
        onClick={() => setShown(!isShown)}
      />
      {isShown && audit.length === 0 && (
        <Panel>
          <Note>لا شيء في السجل بعد.</Note>
        </Panel>
      )}
      {isShown && (
        <LongList items={audit}>
          {(entry) => (
            <Operation
              key={entry.id}
              entry={entry}
              actor={names.get(entry.actor)}
              time={timeOrDash(entry.created_at)}
            />
          )}
        </LongList>
      )}
    </Group>
  );
}

interface OperationProps {
  entry: AuditEntry;
  actor: string | undefined;
  /**
   * Text and not a timestamp, so that memo compares what is read: the row stays as it is while the
   * words are the same.
   */
  time: string;
}

/** Drawn anew when it says something else, and not for everybody who comes online. */
const Operation = memo(function Operation({ entry: { action, detail }, actor, time }: OperationProps) {
  // An action without a label shows its raw code instead of an empty title.
  return (
    <FactRow
      title={AUDIT_LABELS[action] ?? action}
      hint={<Facts of={[words(actor) ?? "مسؤول", words(detail)]} />}
      value={time}
    />
  );
});

/**
 * Gives undefined for missing or empty text, which is what lets `??` put another word in its
 * place. The `bdi` keeps a Latin name from reordering the Arabic around it.
 */
const words = (text: string | undefined) =>
  text ? (
    <bdi dir="auto" {...noI18n(true)}>
      {text}
    </bdi>
  ) : undefined;
