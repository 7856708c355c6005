/*
 * Keeps a text and a picture in component state, and swaps the form that shows them for a code
 * prompt while a lock is set. The parent holds both the preview and the lock, so the preview
 * outlives the form, which is unmounted on locking, and comes back when the lock is cleared.
 * Locking keeps a salt and a hash derived from the code; opening derives again with that salt and
 * compares the two hashes. The preview itself is not encrypted, and it goes when the parent is
 * unmounted.
 */
import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { useObjectUrl } from "../../media/files/useObjectUrl";
import type { ToolHost } from "../kit/contract";
import { cut } from "../kit/cut";
import { DraftTextField } from "../kit/draft";
import { Alert, Hint, Next, Results, Said, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { PictureField } from "./PictureField";
import { deriveCodeHash, randomHex, readCode } from "./secrets";
import "./identity.css";

interface Preview {
  text: string;
  picture?: File | undefined;
}

interface CodeLock {
  salt: string;
  hash: string;
}

const LONGEST_TEXT = 1_200;
const MOST_TRIES = 3;
const PAUSE_MS = 30_000;

/** Hides a text and a picture behind a code, for as long as the tool is open. */
export function SensitivePreviewLock({ draft }: Pick<ToolHost, "draft">) {
  const [preview, setPreview] = useState<Preview>({ text: "" });
  const [lock, setLock] = useState<CodeLock>();
  return (
    <>
      <Hint>
        إخفاء المعاينات المختارة داخل هالأداة بس. ما بيقفل التطبيق أو الإشعارات أو المسودة الأصلية، ومو تشفيراً للبيانات.
        المعاينة بتنحذف عند الإغلاق.
      </Hint>
      {lock ? (
        <Hidden lock={lock} onOpen={() => setLock(undefined)} />
      ) : (
        <Open draft={draft} preview={preview} onChange={setPreview} onLock={setLock} />
      )}
    </>
  );
}

interface OpenProps extends Pick<ToolHost, "draft"> {
  preview: Preview;
  onChange(preview: Preview): void;
  onLock(lock: CodeLock): void;
}

function Open({ draft, preview, onChange, onLock }: OpenProps) {
  const { text, picture } = preview;
  const [typed, setTyped] = useState("");
  // Undefined unless the text reads as six digits, so it both disables the button and guards the
  // click.
  const code = readCode(typed);
  const hiding = useOutcome<void>({ of: [preview, typed] });
  const url = useObjectUrl(picture);

  // Locks as the last step, so a derivation that fails leaves the form and the preview as they
  // were.
  const hide = (code: string) =>
    hiding.run(async (signal) => {
      // A new salt for each lock, so the same code gives another hash the next time.
      const salt = randomHex();
      const hash = await deriveCodeHash(code, salt);
      // The derivation takes time, and a run that was aborted meanwhile must not lock the form.
      if (!signal.aborted) onLock({ salt, hash });
    });
  return (
    <>
      <section className="dt-step" aria-label="الأسطح المختارة">
        <DraftTextField
          label="نص للمعاينة الخاصة"
          maxLength={LONGEST_TEXT}
          draft={draft}
          take={cut(draft, LONGEST_TEXT)}
          takeLabel="انسخ المسودة لهالمعاينة"
          value={text}
          onChange={(text) => onChange({ text, picture })}
        />
        <PictureField
          label="صورة للمعاينة الخاصة"
          failure="اختَر صورة مدعومة حتى ٨ ميغابايت."
          onChange={(picture) => onChange({ text, picture })}
        />
        {url && <img className="dt-private" src={url} alt="معاينة الصورة الخاصة" />}
      </section>
      <Step>
        <CodeField label="رمز إخفاء من ست خانات" value={typed} onChange={setTyped} />
        <Next disabled={!code || !(text.trim() || picture) || hiding.is === "busy"} onClick={() => code && hide(code)}>
          اخفِ المعاينات
        </Next>
      </Step>
      <Results>{hiding.is === "failed" && <Alert>الرمز الآمن غير متاح بهالواجهة.</Alert>}</Results>
    </>
  );
}

function Hidden({ lock, onOpen }: { lock: CodeLock; onOpen(): void }) {
  const [typed, setTyped] = useState("");
  const [misses, setMisses] = useState(0);
  const code = readCode(typed);
  const opening = useOutcome<void>();
  const isPaused = misses >= MOST_TRIES;
  // Depends on isPaused and not on the count, so one timer starts with the third miss. After 30
  // seconds the count is 0 again and the button can be used. What the clock returns stops the
  // timer, and serves as the cleanup when the component goes first.
  useEffect(() => (isPaused ? device.clock.after(PAUSE_MS, () => setMisses(0)) : undefined), [isPaused]);

  const open = (code: string) =>
    opening.run(async (signal) => {
      // Needs the salt that the lock was made with; with another one even the right code would
      // give a different hash.
      const hash = await deriveCodeHash(code, lock.salt);
      if (signal.aborted) return;
      // Returns at once, because opening clears the lock and takes this component away.
      if (hash === lock.hash) return onOpen();
      setMisses(misses + 1);
      // An empty field reads as no code, so the button stays disabled until six digits are typed
      // again.
      setTyped("");
    });
  return (
    <>
      <Said>المعاينات مخفية الآن.</Said>
      <Step>
        <CodeField label="رمز فتح المعاينة" value={typed} onChange={setTyped} />
        <Next disabled={!code || isPaused || opening.is === "busy"} onClick={() => code && open(code)}>
          افتح المعاينات
        </Next>
      </Step>
      <Results>
        {opening.is === "failed" && <Alert>ما أمكن فتح المعاينة.</Alert>}
        {opening.is !== "failed" && misses > 0 && (
          <Alert key={misses}>{isPaused ? "توقّفت المحاولات لثلاثين ثانية." : "الرمز غير مطابق."}</Alert>
        )}
      </Results>
    </>
  );
}

interface CodeFieldProps {
  label: string;
  value: string;
  onChange(text: string): void;
}

/**
 * The limit of six counts characters of any sort; whether they are digits is decided by readCode.
 */
const CodeField = ({ label, value, onChange }: CodeFieldProps) => (
  <TextField
    code
    label={label}
    type="password"
    inputMode="numeric"
    autoComplete="off"
    maxLength={6}
    value={value}
    onChange={onChange}
  />
);
