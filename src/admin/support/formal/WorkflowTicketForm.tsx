/*
 * Draws the form for a formal ticket, with fields that depend on its kind and with attached files.
 * Words, files, progress and errors live in the shared ticketDraft store rather than here, so they
 * outlast the form; inputs write to the store and are drawn from it. The kinds' extra fields and
 * the attachment rules come from the server's config, without which the form can't be submitted.
 * Sending and cancelling run in the store, and the form reports their outcome to its parent just
 * while it is mounted.
 */
import { CloudCheck, Paperclip } from "lucide-react";
import { useEffect, useEffectEvent, useRef } from "react";
import { api } from "../../../core/app";
import type { Ticket } from "../../../core/records";
import { useStore } from "../../../core/store";
import { Pill } from "../../../ui/buttons";
import { Select } from "../../../ui/choosing";
import { FilePicker } from "../../../ui/FilePicker";
import { Actions, Field, TextArea } from "../../../ui/fields";
import { noI18n } from "../../../ui/noI18n";
import { Note, PanelSection, SubHeading } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import { Said } from "../../kit/marks";
import { ticketDraft } from "../app";
import type { WorkflowConfig, WorkflowField } from "../records";
import { attachmentProblem, mostAttachments, ruleText } from "./attachments";
import type { TicketWords } from "./draft";
import "../../kit/FileField.css";
import "./WorkflowTicketForm.css";

/**
 * The ids staff_misconduct and ticket_appeal are also compared in Words, so a changed id here has
 * to change there too.
 */
const WORKFLOW_KINDS: readonly (readonly [id: string, label: string])[] = [
  ["technical", "مشكلة تقنية"],
  ["account", "الحساب والدخول"],
  ["development", "التطوير"],
  ["payment", "المدفوعات"],
  ["suggestion", "اقتراح"],
  ["abuse", "إساءة أو تهديد"],
  ["security", "أمان التطبيق"],
  ["staff_misconduct", "شكوى ضد الإدارة"],
  ["ticket_appeal", "اعتراض على تذكرة"],
  ["other", "أخرى"],
];

/**
 * Guides the file dialog; what may be attached is decided by attachmentProblem with the server's
 * rules.
 */
const ACCEPTED = "image/*,audio/*,video/*,application/pdf,text/plain";

interface WorkflowTicketFormProps {
  onCreated(ticket: Ticket): void;
  onCancel(): void;
}

/** A ticket with what its kind asks for, and evidence. */
export function WorkflowTicketForm({ onCreated, onCancel }: WorkflowTicketFormProps) {
  const config = useQuestion(() => api<WorkflowConfig>("/ticket-workflow"), { failure: "تعذر تحميل النموذج." });
  // Once draft is set, the fieldset is disabled so that words and files stay as they are, and the
  // buttons turn into resuming the send or discarding the draft. The missing count then refers to
  // files that the ticket will go without; before that it asks the person to choose again.
  const { words, draft, missing, busy, step, error } = useStore(ticketDraft);

  // A ref, since the async functions below must read the value at the moment they resume, and a
  // change needs no redraw.
  const shows = useRef(false);

  const send = async () => {
    const ticket = await ticketDraft.send();
    // Who has turned to something else finds it in the list.
    if (ticket && shows.current) onCreated(ticket);
  };
  // If the form opens while the store is already busy, this mount calls send too, so that it can
  // get the ticket and report it. As an effect event it reads busy without making the effect
  // depend on it; otherwise a change of busy would run the effect again.
  const follow = useEffectEvent(() => {
    if (busy) void send();
  });
  useEffect(() => {
    // Set before follow, and set again on each mount, because the cleanup turns it off.
    shows.current = true;
    follow();
    return () => {
      shows.current = false;
    };
  }, []);
  const cancel = async () => {
    // shows is read after the wait: the person may have left the form meanwhile, and onCancel
    // would then lead them away from where they are.
    if ((await ticketDraft.cancel()) && shows.current) onCancel();
  };
  return (
    <form
      className="zv-desk"
      onSubmit={(event) => {
        event.preventDefault();
        if (config.answer && !busy) void send();
      }}
    >
      <PanelSection title="تذكرة زورفا" hint="تُوجّه إلى الفريق المختص تلقائياً">
        <fieldset className="zv-formal-fields" disabled={busy || draft !== undefined}>
          <Words words={words} fields={config.answer?.forms?.[words.kind] ?? []} />
          <Evidence config={config.answer} />
        </fieldset>
        {missing > 0 && (
          <Note tone="error">
            {draft
              ? `لم يستطع هذا الجهاز حفظ كل المرفقات، وتُرسل التذكرة بدون ما ينقص منها. الناقص: ${missing}`
              : `لم يستطع هذا الجهاز حفظ المرفقات التي اخترتها. اخترها من جديد. العدد: ${missing}`}
          </Note>
        )}
        {step && <Note>{step}</Note>}
        {(error || config.error) && <Note tone="error">{error || config.error}</Note>}
        {draft && !busy && (
          <Said icon={<CloudCheck />}>
            {`تم حفظ مسودة خاصة بك على الخادم (${draft.number}). أعد المحاولة لإكمال المرفقات والإرسال، أو ألغها.`}
          </Said>
        )}
        <Actions>
          <Pill kind="main" type="submit" disabled={busy || !config.answer}>
            {draft ? "متابعة الإرسال" : "إرسال التذكرة"}
          </Pill>
          <Pill disabled={busy} onClick={() => void cancel()}>
            {draft ? "إلغاء المسودة" : "إلغاء"}
          </Pill>
        </Actions>
      </PanelSection>
    </form>
  );
}

const write = (words: Partial<TicketWords>) => ticketDraft.write(words);

/**
 * Choosing another kind empties fields, because their ids belong to the kind chosen before. The
 * kind is part of the key as well, so two kinds with a field of the same id don't share one input.
 * An absent value becomes an empty string, which keeps the input controlled.
 */
function Words({ words, fields }: { words: TicketWords; fields: readonly WorkflowField[] }) {
  return (
    <>
      <Field
        label="الاسم (اختياري)"
        dir="auto"
        maxLength={80}
        value={words.displayName}
        onChange={({ target }) => write({ displayName: target.value })}
      />
      <Select
        label="نوع المشكلة"
        value={words.kind}
        onChange={({ target }) => write({ kind: target.value, fields: {} })}
      >
        {WORKFLOW_KINDS.map(([id, label]) => (
          <option key={id} value={id}>
            {label}
          </option>
        ))}
      </Select>
      <Field
        label="عنوان المشكلة"
        dir="auto"
        required
        minLength={3}
        maxLength={100}
        value={words.subject}
        onChange={({ target }) => write({ subject: target.value })}
      />
      <TextArea
        label="شرح المشكلة"
        dir="auto"
        rows={5}
        required
        minLength={10}
        maxLength={4_000}
        value={words.description}
        onChange={({ target }) => write({ description: target.value })}
      />
      {fields.map((field) => (
        <KindField
          key={`${words.kind} ${field.id}`}
          field={field}
          value={words.fields[field.id] ?? ""}
          onChange={(value) => write({ fields: { ...words.fields, [field.id]: value } })}
        />
      ))}
      {words.kind === "staff_misconduct" && (
        <>
          <Field
            label="اسم المستخدم أو الرقم الإداري للموظف"
            dir="ltr"
            autoCapitalize="none"
            required
            maxLength={128}
            value={words.reportedStaff}
            onChange={({ target }) => write({ reportedStaff: target.value })}
          />
          <Note>تُحال شكواك إلى فريق مستقل، ولا يُسمح للموظف المعني برؤيتها أو مراجعتها.</Note>
        </>
      )}
      {words.kind === "ticket_appeal" && (
        <>
          <Field
            label="رقم التذكرة السابقة"
            dir="ltr"
            autoCapitalize="characters"
            required
            maxLength={128}
            value={words.previousTicket}
            onChange={({ target }) => write({ previousTicket: target.value })}
          />
          <Note>الاعتراض متاح من إغلاق التذكرة حتى 30 يوماً، ويراجعه موظف غير صاحب القرار.</Note>
        </>
      )}
    </>
  );
}

interface KindFieldProps {
  field: WorkflowField;
  value: string;
  onChange(value: string): void;
}

/** One of the fields that the server asks for with a kind. */
function KindField({ field, value, onChange }: KindFieldProps) {
  // Options default to an empty list, so a select without them still draws its blank choice.
  const { type, required, min, options = [] } = field;
  const label = (
    <span className="zv-formal-label">
      <span>{field.label}</span>
      {!required && <span> (اختياري)</span>}
    </span>
  );
  const common = { label, value, required: required === true };
  if (type === "select")
    return (
      <Select {...common} onChange={({ target }) => onChange(target.value)}>
        <option value="">—</option>
        {options.map(([id, name]) => (
          <option key={id} value={id}>
            {name}
          </option>
        ))}
      </Select>
    );
  const text = { ...common, dir: "auto", minLength: min };
  if (type === "textarea")
    return (
      <TextArea {...text} rows={3} maxLength={field.max ?? 1_000} onChange={({ target }) => onChange(target.value)} />
    );
  return (
    <Field
      {...text}
      type={type === "date" ? "date" : "text"}
      maxLength={field.max ?? 120}
      onChange={({ target }) => onChange(target.value)}
    />
  );
}

function Evidence({ config }: { config: WorkflowConfig | undefined }) {
  // The selector picks files alone, for this part draws nothing else of the draft.
  const files = useStore(ticketDraft, ({ files }) => files);
  const title = `الأدلة: صور وفيديو ورسائل صوتية وملفات (حتى ${mostAttachments(config ?? {})} مرفقات)`;
  const rules = config?.attachmentRules ?? [];
  // A choice is taken whole or not at all. If the config names no maximum, mostAttachments gives
  // 10, so 11 chosen files yield a problem text, and attach receives an empty list along with it.
  // Without a problem the text is empty and the chosen files are passed on.
  const choose = (chosen: File[]) => {
    const problem = attachmentProblem(chosen, config ?? {});
    ticketDraft.attach(problem ? [] : chosen, problem);
  };
  return (
    <div className="zv-formal-evidence">
      <SubHeading>{title}</SubHeading>
      <FilePicker accept={ACCEPTED} label={title} multiple onFiles={choose}>
        {(open) => (
          <button
            type="button"
            className={files.length > 0 ? "zv-apk has-file" : "zv-apk"}
            disabled={!config}
            onClick={open}
          >
            <Paperclip aria-hidden="true" />
            <span data-tpl="">{files.length > 0 ? `الملفات المختارة: ${files.length}` : "اختر الملفات"}</span>
          </button>
        )}
      </FilePicker>
      {rules.length > 0 && (
        <Note>
          {rules.map((rule, index) => (
            <span key={rule.pattern}>{`${index > 0 ? " · " : ""}${ruleText(rule)}`}</span>
          ))}
        </Note>
      )}
      {files.length > 0 && (
        <ul className="zv-formal-names" dir="ltr" {...noI18n(true)}>
          {files.map(({ name, lastModified }, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two files may have one name, and they never change places
            <li key={`${index} ${lastModified}`}>{name}</li>
          ))}
        </ul>
      )}
    </div>
  );
}
