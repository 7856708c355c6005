/*
 * Lets the person pick a time for the current draft and lists the messages already waiting in the
 * same chat. A preset or the typed date ends up in schedule(), which calls the message store
 * through useTask and, on success, tells the parent and closes. The waiting list comes from that
 * same store, and each entry can be cancelled there. One busy flag covers scheduling and
 * cancelling: while it is set, the buttons are disabled and the dialog refuses to close.
 */
import { Clock, X } from "lucide-react";
import { useEffect, useState } from "react";
import { api, device } from "../../core/app";
import type { ChatScope } from "../../core/records";
import { useStore } from "../../core/store";
import { formatScheduleTime, parseLocalInputValue, toLocalInputValue } from "../../drafttools/composer/times";
import { serverNow } from "../../state/app";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Field } from "../../ui/fields";
import { noI18n } from "../../ui/noI18n";
import { Note, SubHeading } from "../../ui/rows";
import { useTask } from "../../ui/useTask";
import { createScheduledMessages, type ScheduledMessage, scheduleSendPresets } from "./scheduledMessages";
import "./ScheduleSendDialog.css";

/**
 * Used only as the earliest choice that the date field offers. The form has noValidate, so the
 * browser doesn't hold back an earlier time on submit.
 */
const SOONEST_MS = 2 * 60_000;

interface Props {
  scope: ChatScope;
  scopeId: string;
  /** the draft */
  text: string;
  onScheduled(): void;
  /** takes the text of a message that isn't to be sent any more; false where something else is being written */
  onCancelled(text: string): boolean;
  onClose(): void;
}

/** Leaves a message with the server for later, and shows what waits there. */
export function ScheduleSendDialog({ scope, scopeId, text, onScheduled, onCancelled, onClose }: Props) {
  // The function form builds the store once per mount. A new store with every render would make
  // the effect below run again each time.
  const [messages] = useState(() =>
    createScheduledMessages({ api, storage: device.storage, now: serverNow }, scope, scopeId),
  );
  const waiting = useStore(messages);
  const [chosen, setChosen] = useState("");
  const { busy, error, run, setError } = useTask();
  // What open() returns becomes the effect's cleanup. An onCancelled that is a new function on
  // each render would close and reopen the store every time, so the parent should keep it stable.
  useEffect(() => messages.open(onCancelled), [messages, onCancelled]);

  const draft = text.trim();
  const schedule = async (at: number | undefined) => {
    // No usable time, for instance a date that couldn't be parsed: the message is shown and
    // nothing is sent to the server.
    if (!at) return setError("اختر تاريخاً ووقتاً صحيحين.");
    // A falsy result leaves the dialog open and skips onScheduled, so the parent is told only of
    // messages that were really scheduled.
    if (!(await run(() => messages.schedule(draft, at), "تعذرت الجدولة."))) return;
    onScheduled();
    onClose();
  };

  // Read anew with each render, and from the server's clock rather than the phone's, so that the
  // presets and the field's minimum start from the same moment.
  const now = serverNow();
  return (
    // Who closed it now could not know whether the message is to be sent.
    <Dialog title="إرسال لاحقاً" className="is-later" onClose={() => busy || onClose()}>
      {draft ? (
        <>
          <blockquote className="later-draft" {...noI18n(true)}>
            <bdi>{cut(draft, 140)}</bdi>
          </blockquote>
          <div className="later-times">
            {scheduleSendPresets(now).map(({ id, label, at }) => (
              <button key={id} type="button" disabled={busy} onClick={() => void schedule(at)}>
                <b>{label}</b>
                <time>{formatScheduleTime(at)}</time>
              </button>
            ))}
          </div>
          <form
            className="later-other"
            // A time too early is the server's to judge.
            noValidate
            onSubmit={(event) => {
              event.preventDefault();
              void schedule(parseLocalInputValue(chosen));
            }}
          >
            <Field
              label="وقت آخر"
              type="datetime-local"
              dir="ltr"
              min={toLocalInputValue(now + SOONEST_MS)}
              value={chosen}
              onChange={({ target }) => setChosen(target.value)}
            />
            <Pill type="submit" icon={<Clock />} disabled={busy || !chosen}>
              جدولة الرسالة
            </Pill>
          </form>
        </>
      ) : (
        <Note>اكتب الرسالة في شريط الكتابة أولاً، ثم اضغط على الساعة لتحديد وقت إرسالها.</Note>
      )}
      {error && <Note tone="error">{error}</Note>}
      {waiting.length > 0 && (
        <>
          <SubHeading>مجدولة في هذه المحادثة</SubHeading>
          <div className="later-list">
            {waiting.map((message) => (
              <Waiting
                key={message.id}
                message={message}
                disabled={busy}
                onCancel={() => void run(() => messages.cancel(message), "تعذر الإلغاء.")}
              />
            ))}
          </div>
        </>
      )}
    </Dialog>
  );
}

interface WaitingProps {
  message: ScheduledMessage;
  disabled: boolean;
  onCancel(): void;
}

function Waiting({ message: { text, sendAt, status, error }, disabled, onCancel }: WaitingProps) {
  // A failed message shows its reason instead of its time. Its button is labelled as hiding rather
  // than cancelling, but calls the same onCancel.
  const hasFailed = status === "failed";
  return (
    <div className={hasFailed ? "is-failed" : undefined}>
      <span>
        <b dir="auto" {...noI18n(true)}>
          {cut(text, 80)}
        </b>
        {hasFailed ? (
          <small data-tpl="">{error ? `لم تُرسل: ${error}` : "لم تُرسل: تعذر الإرسال."}</small>
        ) : (
          <time>{formatScheduleTime(sendAt)}</time>
        )}
      </span>
      <button
        type="button"
        className="v2-icon-button"
        aria-label={hasFailed ? "إخفاء" : "إلغاء الإرسال"}
        disabled={disabled}
        onClick={onCancel}
      >
        <X />
      </button>
    </div>
  );
}

function cut(text: string, length: number): string {
  // Splits by code points, so an emoji made of a surrogate pair is never halved. The ellipsis
  // comes on top of the limit: 141 letters cut to 140 give 141 again.
  const letters = Array.from(text);
  return letters.length > length ? `${letters.slice(0, length).join("")}…` : text;
}
