/*
 * Two dialogs around the same ReportForm, one about a message and one about a person. Each keeps
 * `isSent`, which the form sets through `onSent` when it sent a report without a block; the form
 * then gives way to a confirmation. If the person was blocked along with the report, the form
 * calls `onBlocked` and `onClose` itself and no confirmation appears.
 */
import { useState } from "react";
import { blockPerson } from "../../core/people/report";
import type { Message, Person } from "../../core/records";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import { useTask } from "../../ui/useTask";
import { ReportForm } from "./ReportForm";
import { senderName } from "./sender";
import "./ReportDialogs.css";

/**
 * Cuts only the quote on screen, in UTF-16 units as slice counts them. The report carries the
 * message's id, not this text.
 */
const QUOTE_MAX = 160;

interface ReportProps {
  onClose(): void;
  /** receives the name shown */
  onBlocked(name: string): void;
}

export function ReportMessageDialog({ message, onClose, onBlocked }: ReportProps & { message: Message }) {
  const [isSent, setSent] = useState(false);
  const person = { id: message.sender ?? "", name: senderName(message) };
  // The form and the confirmation call `onBlocked` without arguments, so the name is bound here
  // for the caller, who expects it.
  const ends = { onClose, onBlocked: () => onBlocked(person.name) };
  if (isSent) return <MessageReported person={person} {...ends} />;
  return (
    <Dialog title="الإبلاغ عن رسالة" onClose={onClose}>
      <ReportForm
        about={{ messageId: message.id }}
        person={person}
        quote={
          <blockquote className="v2-report-quote" dir="auto" {...noI18n(Boolean(message.text))}>
            {message.text ? message.text.slice(0, QUOTE_MAX) : "مرفق"}
          </blockquote>
        }
        onSent={() => setSent(true)}
        {...ends}
      />
    </Dialog>
  );
}

interface MessageReportedProps {
  person: { id: string; name: string };
  onClose(): void;
  onBlocked(): void;
}

/**
 * Thanks for a report on a message and offers the block that wasn't chosen in the form. The report
 * is already out by now, so declining or a failed block takes nothing back.
 */
function MessageReported({ person: { id, name }, onClose, onBlocked }: MessageReportedProps) {
  const { busy, error, run } = useTask();
  const block = async () => {
    const done = await run(async () => {
      await blockPerson(id);
      onBlocked();
    }, "تعذر الحظر. حاول مرة أخرى.");
    // Only a block that went through closes the dialog; after a failure the error stays and the
    // button can be pressed again.
    if (done) onClose();
  };
  return (
    <Dialog title="تم إرسال البلاغ" onClose={onClose}>
      <Note>{`وصل بلاغك إلى فريق زورفا وسيراجع الرسالة. لن يعرف ${name} من أبلغ عنه.`}</Note>
      <Note>{`هل تريد أيضاً حظر ${name}؟ لن تصلك رسائله أو مكالماته.`}</Note>
      {error && <Note tone="error">{error}</Note>}
      <Actions>
        <Pill kind="danger" disabled={busy} onClick={block}>
          <span data-tpl="">{`حظر ${name}`}</span>
        </Pill>
        <Pill disabled={busy} onClick={onClose}>
          لا، شكراً
        </Pill>
      </Actions>
    </Dialog>
  );
}

export function ReportPersonDialog({ person, onClose, onBlocked }: ReportProps & { person: Person }) {
  // The confirmation for a person has a single button and, unlike the one for a message, offers no
  // block.
  const [isSent, setSent] = useState(false);
  if (isSent)
    return (
      <Dialog title="تم إرسال البلاغ" onClose={onClose}>
        <Note>{`وصل بلاغك إلى فريق زورفا. لن يعرف ${person.name} من أبلغ عنه، وسنخبرك بالنتيجة.`}</Note>
        <Actions>
          <Pill kind="main" onClick={onClose}>
            تم
          </Pill>
        </Actions>
      </Dialog>
    );
  return (
    <Dialog title={`الإبلاغ عن ${person.name}`} onClose={onClose}>
      <ReportForm
        about={{ targetUser: person.id }}
        person={person}
        onSent={() => setSent(true)}
        onBlocked={() => onBlocked(person.name)}
        onClose={onClose}
      />
    </Dialog>
  );
}
