/*
 * Encrypts a draft text into a downloadable file, or decrypts such a file back into text for the
 * draft. The chosen mode mounts one of two forms, and both get a context string made from the
 * account and the chat. Each form owns its outcome and passes it, with the work to do, to a shared
 * wrapper that holds the passphrase and the consent. The wrapper runs the work, and the form shows
 * the result or the failure.
 */
import { Download } from "lucide-react";
import { type ReactNode, useState } from "react";
import { device } from "../../core/app";
import { download } from "../../media/files/exportAttachment";
import { ChoiceBar, TickBox } from "../../ui/choosing";
import type { ToolHost } from "../kit/contract";
import { DraftTextField } from "../kit/draft";
import { Alert, Hint, Made, Next, Results, Said, Step } from "../kit/face";
import { FileField, FileName } from "../kit/files";
import { type Outcome, useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { AddToDraftButton } from "./AddToDraftButton";
import {
  isPassphrase,
  MAX_FILE,
  MAX_TEXT,
  openRecoveryCopy,
  PASSPHRASE,
  recoveryContext,
  sealRecoveryCopy,
} from "./recovery";

const MODES = [
  ["seal", "تشفير نسخة"],
  ["open", "استرجاع نسخة"],
] as const;

/**
 * Serves reading, sealing and opening alike, so it names every likely cause and doesn't say which
 * one applied.
 */
const FAILURE = "تعذّر تجهيز النسخة. تأكّد من الملف والعبارة والحساب والمحادثة.";

interface Props extends Pick<ToolHost, "draft" | "onAdd"> {
  context: string;
}

/** Keeps a text in a file that only its passphrase opens, and only in this chat. */
export function RecoveryCopy(host: Pick<ToolHost, "accountId" | "scopeKey" | "draft" | "onAdd">) {
  const { accountId, scopeKey, draft, onAdd } = host;
  const [mode, setMode] = useState<"seal" | "open">("seal");
  // The two modes are different component types, so switching unmounts the old form. Its text,
  // picked file, passphrase and consent go with it.
  const Mode = mode === "seal" ? Sealing : Opening;
  return (
    <>
      <Hint>
        اختر النص أو ملف النسخة بإيدك. الاسترجاع بهالحساب والمحادثة فقط، ونفس العبارة مطلوبة. ما منخزّن العبارة أو النص.
      </Hint>
      <ChoiceBar label="نسخة مسودة مشفّرة" value={mode} options={MODES} onChange={setMode} />
      <Mode draft={draft} onAdd={onAdd} context={recoveryContext(accountId, scopeKey)} />
    </>
  );
}

function Sealing({ draft, context }: Props) {
  const [text, setText] = useState("");
  const [isSaved, setSaved] = useState(false);
  const copy = useOutcome<string>({ of: [text] });
  // Takes the finished JSON string as it is; nothing is encrypted again when the user downloads
  // the same copy twice.
  const save = (file: string) => {
    download(new Blob([file], { type: "application/json" }), "draft.zorva");
    setSaved(true);
  };
  return (
    <>
      <Secured
        label="شفّر النسخة"
        isReady={text.trim() !== ""}
        outcome={copy}
        work={(passphrase) => {
          // Without this, the message about an earlier download would show up beside a copy that
          // hasn't been downloaded yet.
          setSaved(false);
          return sealRecoveryCopy(text, passphrase, context, device.randomBytes);
        }}
      >
        <DraftTextField
          label="النص اللي بدك تشفّره"
          maxLength={MAX_TEXT}
          draft={draft}
          takeLabel="اختر مسودتي الحالية"
          value={text}
          onChange={setText}
        />
      </Secured>
      <Results>
        {copy.is === "failed" && <Alert>{FAILURE}</Alert>}
        {copy.is === "done" && (
          <section className="dt-made">
            <Next icon={<Download aria-hidden="true" />} onClick={() => save(copy.value)}>
              نزّل النسخة المشفّرة
            </Next>
            {isSaved && <Said>النسخة جاهزة للتنزيل المشفّر.</Said>}
          </section>
        )}
      </Results>
    </>
  );
}

interface PickedCopy {
  file: File;
  content: string;
}

function Opening({ draft, onAdd, context }: Props) {
  const picked = useOutcome<PickedCopy>();
  // Undefined until a file has been read. The button stays disabled until then, so the empty
  // fallback given to the work below only satisfies the types.
  const copy = picked.is === "done" ? picked.value : undefined;
  const opened = useOutcome<string>({ of: [copy] });
  return (
    <>
      <Secured
        label="افتح النسخة المشفّرة"
        isReady={copy !== undefined && copy.content.trim() !== ""}
        outcome={opened}
        work={(passphrase) => openRecoveryCopy(copy?.content ?? "", passphrase, context)}
      >
        <FileField label="ملف نسخة مشفّرة" outcome={picked} read={readCopy} failure={FAILURE} />
        {copy && <FileName file={copy.file} />}
      </Secured>
      <Results>
        {opened.is === "failed" && <Alert>{FAILURE}</Alert>}
        {opened.is === "done" && (
          <Made title="نص مسترجع">
            <AddToDraftButton value={opened.value} draft={draft} onAdd={onAdd} />
          </Made>
        )}
      </Results>
    </>
  );
}

/**
 * The size is checked before reading, so an oversized file is never loaded as text. The limit
 * counts bytes here and characters when the copy is opened; decoding UTF-8 yields no more
 * characters than bytes, so a file that passes here passes there too.
 */
async function readCopy(file: File): Promise<PickedCopy> {
  if (file.size > MAX_FILE) throw new Error("too-large");
  return { file, content: await file.text() };
}

interface SecuredProps {
  /** on the button */
  label: string;
  isReady: boolean;
  outcome: Outcome<string>;
  /**
   * Called once for each press of the button, with the passphrase as typed. A rejection leaves the
   * passphrase in its field.
   */
  work(passphrase: string): Promise<string>;
  /** where the text comes from */
  children: ReactNode;
}

/** Works with a passphrase that is forgotten right after. */
function Secured({ label, isReady, outcome, work, children }: SecuredProps) {
  const [passphrase, setPassphrase] = useState("");
  const [isAgreed, setAgreed] = useState(false);
  // The passphrase is the one from the render in which the button was pressed, even if the field
  // changes during the work.
  const start = () =>
    outcome.run(async (signal) => {
      const result = await work(passphrase);
      // Reached only when the work succeeds, so after a failure the user can correct the
      // passphrase instead of typing it all again. An aborted run leaves the field alone, as it
      // may hold newer input. Setting the state directly also bypasses the field's change handler,
      // which would clear the outcome being made.
      if (!signal.aborted) setPassphrase("");
      return result;
    });
  return (
    <Step>
      {children}
      <TextField
        label="عبارة التشفير"
        type="password"
        autoComplete="off"
        placeholder="١٢ حرفاً على الأقل"
        maxLength={PASSPHRASE.max}
        value={passphrase}
        onChange={(text) => {
          // A result or failure that came from the former passphrase must not stand beside a
          // different one.
          outcome.clear();
          setPassphrase(text);
        }}
      />
      <TickBox
        checked={isAgreed}
        onChange={(next) => {
          // Changing the consent in either direction also drops the result, so going on takes
          // another press of the button.
          outcome.clear();
          setAgreed(next);
        }}
      >
        موافق أتابع محلياً
      </TickBox>
      <Next disabled={!isReady || !isAgreed || !isPassphrase(passphrase) || outcome.is === "busy"} onClick={start}>
        {label}
      </Next>
    </Step>
  );
}
