/*
 * Opens a support ticket from a kind, a subject and optional details. The ticket is created first
 * with kind and subject alone; the details follow as the first chat message, because they need the
 * id from the server's answer. The form then hands a complete ticket to `onCreated`, pieced
 * together from the input and the answer, so that it can be shown without another request.
 */
import { SendHorizontal } from "lucide-react";
import { type ReactNode, useState } from "react";
import { sendQueue } from "../../chat/app";
import { api, device } from "../../core/app";
import type { AppUser, Ticket } from "../../core/records";
import type { Notify } from "../../state/actions";
import { Pill } from "../../ui/buttons";
import { Actions, Field, TextArea } from "../../ui/fields";
import { Choices, Note, Section } from "../../ui/rows";
import { useTask } from "../../ui/useTask";
import { categories } from "./categories";
import "./NewTicketForm.css";

const SUBJECT_MIN = 3;
const SUBJECT_MAX = 100;
const DETAILS_MAX = 1_500;

interface NewTicketFormProps {
  profile: AppUser;
  onCreated(ticket: Ticket): void;
  onCancel(): void;
  notify: Notify;
}

export function NewTicketForm({ profile, onCreated, onCancel, notify }: NewTicketFormProps) {
  const [category, setCategory] = useState("technical");
  const [subject, setSubject] = useState("");
  const [details, setDetails] = useState("");
  const { busy, error, run, setError } = useTask();
  // Length check, button and request all use the trimmed text, so three blanks don't pass as a
  // subject.
  const title = subject.trim();

  const send = async () => {
    // A second submit while the first is under way would create a second ticket.
    if (busy) return;
    if (title.length < SUBJECT_MIN) return setError("اكتب عنواناً واضحاً من 3 أحرف على الأقل.");
    let ticket: Ticket | undefined;
    const isOpened = await run(async () => {
      const answer = await api<Partial<Ticket> & Pick<Ticket, "id" | "number">>("/tickets", {
        action: "create",
        subject: title,
        category,
      });
      // An answer without an id counts as a failure: `ticket` stays unset, no details are queued,
      // and `onCreated` isn't called.
      if (!answer.id) throw new Error("تعذر فتح التذكرة.");
      // Order matters: what the server answers replaces the typed values and the assumed "open",
      // while `created_at` comes last and is always this device's time.
      ticket = { subject: title, status: "open", category, ...answer, created_at: device.clock.now() };
      // Not awaited, so the ticket opens at once and slow details don't hold it up. Details of
      // nothing but blanks send no message.
      if (details.trim()) sendDetails(answer.id, details.trim(), profile);
    }, "تعذر فتح التذكرة.");
    // After a failure the form stays as it is, with its text, for another try.
    if (!isOpened || !ticket) return;
    notify("فُتحت تذكرتك. سنتابعها معك.", "good");
    onCreated(ticket);
  };

  return (
    <form
      className="zv-support-form"
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page anew.
        event.preventDefault();
        void send();
      }}
    >
      <Section title="ما نوع طلبك؟">
        <Choices
          label="نوع التذكرة"
          value={category}
          options={categories.map(({ label, ...more }) => ({ ...more, title: label }))}
          onChange={setCategory}
        />
      </Section>
      <Field
        label={
          <Counted count={subject.length} most={SUBJECT_MAX}>
            عنوان الطلب
          </Counted>
        }
        dir="auto"
        maxLength={SUBJECT_MAX}
        placeholder="مثال: لا أستطيع إرسال الرسائل الصوتية"
        value={subject}
        onChange={({ target }) => setSubject(target.value)}
      />
      <TextArea
        label={
          <Counted count={details.length} most={DETAILS_MAX}>
            اشرح التفاصيل
          </Counted>
        }
        dir="auto"
        rows={5}
        maxLength={DETAILS_MAX}
        placeholder="ماذا حدث؟ ومتى؟ وما الخطوات التي جرّبتها؟ يمكنك إرفاق صورة من داخل التذكرة بعد فتحها."
        value={details}
        onChange={({ target }) => setDetails(target.value)}
      />
      {error && <Note tone="error">{error}</Note>}
      <Actions>
        <Pill kind="main" type="submit" icon={<SendHorizontal />} disabled={busy || title.length < SUBJECT_MIN}>
          {busy ? "جارٍ الإرسال…" : "إرسال التذكرة"}
        </Pill>
        <Pill onClick={onCancel}>إلغاء</Pill>
      </Actions>
    </form>
  );
}

/** The queue keeps them until the server has them, and the ticket's chat shows them meanwhile. */
function sendDetails(scopeId: string, text: string, { id: sender, name }: AppUser): void {
  // The same id goes into the message twice, plain as `clientId` and prefixed as its provisional
  // `id`, so the two can be matched.
  const clientId = device.uuid();
  const message = { id: `pending-${clientId}`, clientId, text, sender, name, created_at: device.clock.now() };
  void sendQueue.send({ scope: "ticket", scopeId }, { ...message, phase: "sending" });
}

/**
 * Counts what is in the field, blanks included, because `maxLength` does too. "  ab " reads 5/100,
 * though only 2 characters count towards the minimum and the button stays disabled.
 */
function Counted({ count, most, children }: { count: number; most: number; children: ReactNode }) {
  return (
    <span className="zv-support-counted">
      {children}
      <small dir="ltr">{`${count}/${most}`}</small>
    </span>
  );
}
