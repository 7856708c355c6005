/*
 * Sends an Android package with its version, build number and notes to the server as a draft, then
 * shows what the server found in it. The controller in the running ref is both the lock against a
 * second upload and the handle by which the cancel button or an unmount aborts it. The percent
 * state also tells whether an upload is under way: undefined means idle. Success empties the
 * fields and leaves the proof standing until the next attempt; failure keeps what was typed so
 * that it can be sent again.
 */
import { PackageCheck, PackagePlus, ShieldCheck, Upload } from "lucide-react";
import { type SubmitEvent, useEffect, useRef, useState } from "react";
import { errorText } from "../../../core/errors/text";
import { holdPage } from "../../../core/restart";
import { uploadReleaseDraft } from "../../../core/uploads";
import { Pill } from "../../../ui/buttons";
import { Actions, Field, TextArea } from "../../../ui/fields";
import { ProgressBar } from "../../../ui/ProgressBar";
import { Note, PanelSection } from "../../../ui/rows";
import { FileField } from "../../kit/FileField";
import { Said } from "../../kit/marks";
import type { AdminSectionContract } from "../section";
import { PackageProof } from "./PackageProof";
import type { PackageFacts } from "./release";
import "./releases.css";

const PACKAGES = ".apk,application/vnd.android.package-archive";
/**
 * Serves as the starting state and as the reset after a success. The build number stays a string
 * while it is typed and becomes a number only in send.
 */
const NOTHING_TYPED = { version: "", versionCode: "", notes: "" };

/**
 * Every field of the answer may be absent; proofOf fills the gaps before anything is shown.
 */
type Uploaded = Partial<PackageFacts> & { id?: string };

/** A new build comes in as a draft; nobody is offered it before it is published. */
export function ReleaseUploadForm({ notify, onChanged }: AdminSectionContract) {
  const [file, setFile] = useState<File>();
  const [typed, setTyped] = useState(NOTHING_TYPED);
  /** while a package is on its way */
  const [percent, setPercent] = useState<number>();
  const [error, setError] = useState("");
  const [proof, setProof] = useState<PackageFacts>();
  // A ref changes at once, whereas state waits for the next render, so a second submit in between
  // already finds the lock taken.
  const running = useRef<AbortController>(undefined);
  // Reads the ref at unmount, not when the effect is set up, and so reaches the upload running at
  // that moment.
  useEffect(() => () => running.current?.abort(), []);

  // Compared with undefined because 0 percent is already an upload under way.
  const isSending = percent !== undefined;
  const field = (name: keyof typeof typed) => ({
    value: typed[name],
    disabled: isSending,
    // Works from the latest state, so changing one field keeps the others.
    onChange: ({ target }: { target: { value: string } }) => setTyped((now) => ({ ...now, [name]: target.value })),
  });

  async function send(event: SubmitEvent) {
    event.preventDefault();
    if (running.current || !file) return;
    const sending = new AbortController();
    running.current = sending;
    // The page is held for the length of the upload. The function it returns must be called on
    // every way out, which is why that happens in finally.
    const letGo = holdPage();
    setPercent(0);
    setError("");
    setProof(undefined);
    try {
      const draft = { version: typed.version, versionCode: Number(typed.versionCode), notes: typed.notes };
      // Rounds down, so 999 of 1000 bytes reads 99 and 100 appears only when everything is sent;
      // the note then changes to waiting for the server. An unknown total of 0 gives 0 instead of
      // a division by zero.
      const onProgress = (loaded: number, total: number) =>
        setPercent(total > 0 ? Math.min(100, Math.floor((loaded * 100) / total)) : 0);
      const answer = (await uploadReleaseDraft(file, draft, onProgress, sending.signal)) as Uploaded | undefined;
      // The cast above checks nothing at run time. Without an id the upload counts as failed, and
      // the fields are kept.
      if (!answer?.id) throw new Error("لم يؤكد الخادم إنشاء المسودة.");
      setProof(proofOf(answer));
      notify(answer.verified ? "تحقق الخادم من الملف وحفظه مسودة؛ لم يُنشر." : "تم رفع مسودة الإصدار؛ لم تُنشر.", "good");
      setFile(undefined);
      setTyped(NOTHING_TYPED);
      // Not awaited: the draft is stored by now, and a list that fails to reload must not end in
      // the catch below as a failed upload.
      onChanged().catch(() => notify("حُفظت المسودة، تعذر تحديث القائمة.", "good"));
    } catch (reason) {
      setError(errorText(reason, "تعذر رفع الإصدار."));
    } finally {
      // Runs after success and failure alike: lets the page go, frees the lock, and enables the
      // fields again.
      letGo();
      running.current = undefined;
      setPercent(undefined);
    }
  }

  return (
    <PanelSection
      className="zv-admin27-release"
      title={
        <>
          <Upload aria-hidden="true" />
          <span>رفع إصدار APK</span>
        </>
      }
      hint="رفع خاص بالإدارة · مسودة فقط"
    >
      <form className="zv-apk-form" onSubmit={send}>
        <FileField
          id="zv-release-apk"
          accept={PACKAGES}
          label="ملف Android (.apk)"
          icon={file ? <PackageCheck /> : <PackagePlus />}
          file={file}
          disabled={isSending}
          onFile={setFile}
        />
        <div className="zv-pair">
          <Field label="رقم الإصدار" dir="ltr" placeholder="3.2.0" required maxLength={30} {...field("version")} />
          <Field
            label="رقم البناء (versionCode)"
            dir="ltr"
            type="number"
            min={1}
            max={2_147_483_647}
            required
            {...field("versionCode")}
          />
        </div>
        <TextArea label="ملاحظات الإصدار" dir="auto" rows={4} maxLength={2000} {...field("notes")} />
        {!isSending && (
          <Said icon={<ShieldCheck />}>
            حزمة com.zorva.app فقط، حتى 40 ميغابايت. يتحقق الخادم من توقيع Android (v2/v3) والحزمة ورقم البناء والشهادة
            المسموحة قبل حفظ المسودة، ويرفض أي ملف لا يطابق.
          </Said>
        )}
        {proof && <PackageProof proof={proof} />}
        {isSending && (
          <>
            <ProgressBar label="رفع إصدار APK" percent={percent} />
            <Note>{percent < 100 ? `جارٍ الرفع: ${percent}%` : "تم إرسال الملف؛ بانتظار تأكيد الخادم…"}</Note>
          </>
        )}
        {error && <Note tone="error">{error}</Note>}
        <Actions>
          <Pill kind="main" type="submit" disabled={isSending || !file}>
            رفع كمسودة
          </Pill>
          {isSending && <Pill onClick={() => running.current?.abort()}>إلغاء الرفع</Pill>}
        </Actions>
      </form>
    </PanelSection>
  );
}

/**
 * Turns a partial answer into complete facts: missing lists become empty and missing flags false,
 * so PackageProof gets real arrays. Package, versionCode and the id pass through in the rest.
 */
const proofOf = ({
  verified,
  schemes = [],
  signers = [],
  lineage = [],
  debuggable,
  ...more
}: Uploaded): PackageFacts => ({
  ...more,
  verified: Boolean(verified),
  schemes,
  signers,
  lineage,
  debuggable: Boolean(debuggable),
});
