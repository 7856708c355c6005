/*
 * Asks the server about one message and lists when it was sent and edited, and how far it has come
 * with each recipient. A single state holds the whole course: undefined while loading, "failed"
 * after an error, otherwise the server's answer, from which the rows and the group's counts are
 * worked out on each render. deliveredText and readText turn a recipient's flags into words, so
 * Fact only lays out a name and a value.
 */
import { useState } from "react";
import { api } from "../../core/app";
import type { ChatScope } from "../../core/records";
import { formatFullTime } from "../../drafttools/composer/times";
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import { LoadingIndicator } from "../../ui/states";
import { useLoading } from "../../ui/useLoading";
import "./MessageInfo.css";

interface Recipient {
  id: string;
  name: string;
  delivered: boolean;
  read: boolean;
  /** the times were recorded for this very message */
  exact: boolean;
  deliveredAt?: number;
  readAt?: number;
  /** shows nobody what was read */
  readHidden: boolean;
}

interface Info {
  sentAt: number;
  /**
   * Missing or 0 leaves the row out; the double negation where it is used keeps React from
   * printing a bare 0.
   */
  editedAt?: number;
  recipients: Recipient[];
}

interface Props {
  scope: ChatScope;
  scopeId: string;
  messageId: string;
}

/** Whom an own message has reached, and when. */
export function MessageInfo({ scope, scopeId, messageId }: Props) {
  const [answer, setAnswer] = useState<Info | "failed">();
  const load = () => {
    // Back to undefined first, so that a new try shows the loading sign instead of the old error.
    setAnswer(undefined);
    api<Info>("/messages", { action: "info", scope, scopeId, id: messageId }).then(setAnswer, () =>
      setAnswer("failed"),
    );
  };
  useLoading(load, answer === "failed");

  if (!answer) return <LoadingIndicator label="جارٍ التحميل…" />;
  if (answer === "failed") return <Note tone="error">تعذر تحميل المعلومات. تحقق من الاتصال وأعد المحاولة.</Note>;
  const { sentAt, editedAt, recipients } = answer;
  // A group with a single recipient still gets the name and the summary; a dm with one gets
  // neither.
  const isGroup = recipients.length > 1 || scope === "group";
  const delivered = recipients.filter((one) => one.delivered).length;
  const read = recipients.filter((one) => one.read).length;
  return (
    <dl className="v2-message-info">
      <Fact name="أُرسلت" value={formatFullTime(sentAt)} />
      {!!editedAt && <Fact name="عُدّلت" value={formatFullTime(editedAt)} />}
      {isGroup && <Fact name="الملخص" value={`وصلت ${delivered} من ${recipients.length} · قرأها ${read}`} />}
      {recipients.map((recipient) => (
        <div key={recipient.id} className={isGroup ? "v2-info-person" : undefined}>
          {isGroup && (
            <b dir="auto" {...noI18n(true)}>
              {recipient.name}
            </b>
          )}
          <Fact name="وصلت" value={deliveredText(recipient)} />
          <Fact name="قُرئت" value={readText(recipient)} />
        </div>
      ))}
    </dl>
  );
}

function Fact({ name, value }: { name: string; value: string }) {
  return (
    <div className="v2-info-fact">
      <dt>{name}</dt>
      <dd data-tpl="">{value}</dd>
    </div>
  );
}

function deliveredText({ delivered, exact, deliveredAt }: Recipient): string {
  if (!delivered) return "لم تصل بعد";
  // Both are needed: a time that is there but not exact belongs to no known moment of this
  // message, so words stand in for it.
  return exact && deliveredAt ? formatFullTime(deliveredAt) : "وصلت (الوقت غير مسجل لهذه الرسالة)";
}

function readText({ read, exact, readAt, readHidden }: Recipient): string {
  // Comes before the look at `read`, so the row of someone who hides it says the same whether they
  // have read or not.
  if (readHidden) return "مؤشرات القراءة متوقفة";
  if (!read) return "لم تُقرأ بعد";
  return exact && readAt ? formatFullTime(readAt) : "قُرئت (الوقت غير مسجل لهذه الرسالة)";
}
