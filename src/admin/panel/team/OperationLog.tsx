import { ScrollText } from "lucide-react";
import { useMemo, useState } from "react";
import type { AdminUserRow, AuditEntry } from "../../../state/fresh/overview";
import { LongList } from "../../../ui/LongList";
import { noI18n } from "../../../ui/noI18n";
import { Group, Note, Panel } from "../../../ui/rows";
import { Facts } from "../../kit/marks";
import { FactRow } from "../../kit/rows";
import { timeOrDash } from "../../kit/texts";
import { AUDIT_LABELS } from "./tables";

interface OperationLogProps {
  audit: readonly AuditEntry[];
  users: readonly AdminUserRow[];
}

/** What the staff did, the latest first. */
export function OperationLog({ audit, users }: OperationLogProps) {
  const [isShown, setShown] = useState(false);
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
          {({ id, action, actor, detail, created_at }) => (
            <FactRow
              key={id}
              title={AUDIT_LABELS[action] ?? action}
              hint={<Facts of={[words(names.get(actor)) ?? "مسؤول", words(detail)]} />}
              value={timeOrDash(created_at)}
            />
          )}
        </LongList>
      )}
    </Group>
  );
}

const words = (text: string | undefined) =>
  text ? (
    <bdi dir="auto" {...noI18n(true)}>
      {text}
    </bdi>
  ) : undefined;
