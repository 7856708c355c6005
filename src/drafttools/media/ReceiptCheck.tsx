/*
 * Collects a file, its receipt, an issuer and a public key, and shows what checkPhotoReceipt
 * finds. The check can't start before a file is picked, the three texts are filled in and trust is
 * ticked. Its outcome depends on all five, so a verdict vanishes as soon as one of them changes.
 */
import { useState } from "react";
import { device } from "../../core/app";
import { TickBox } from "../../ui/choosing";
import { Area } from "../kit/draft";
import { Busy, Hint, Next, Reading, Results, Step } from "../kit/face";
import { FileField, FileName } from "../kit/files";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { checkPhotoReceipt, MAX_RECEIPT, type ReceiptResult } from "./receipt";

/**
 * Each possible result needs its line here, or the type check fails. The one for "unknown" also
 * serves as the hint while no check has been made.
 */
const LINES: Record<ReceiptResult, string> = {
  unknown: "المصدر غير معروف. من دون إيصال ومفتاح عام موثوق ما في نتيجة مؤكدة.",
  invalid: "ما قدرنا نثبت صلاحية الإيصال مع المفتاح اللي اخترته.",
  match: "التوقيع صالح والملف مطابق للبصمة الموقّعة. هاد ما بيثبت مين صوّر الملف أو إذا تغير قبل التوقيع.",
  mismatch: "التوقيع صالح، لكن الملف غير مطابق للبصمة الموقّعة.",
};

/** Checks a signed receipt of a file against a key that the person trusts. */
export function ReceiptCheck() {
  const picked = useOutcome<File>();
  const file = picked.is === "done" ? picked.value : undefined;
  const [receipt, setReceipt] = useState("");
  const [issuer, setIssuer] = useState("");
  const [key, setKey] = useState("");
  const [trust, setTrust] = useState(false);
  // Without this list, an old "match" could stay in view beside another file or key.
  const check = useOutcome<ReceiptResult>({ of: [file, receipt, issuer, key, trust] });
  // Fields with nothing but spaces count as empty.
  const isWhole = trust && receipt.trim() !== "" && issuer.trim() !== "" && key.trim() !== "";

  // Trust is in this key of this issuer.
  const change = (set: (text: string) => void) => (text: string) => {
    // Used for issuer and key: the box that was ticked for one pair must not carry over to
    // another. The receipt is set directly, so editing it keeps the tick but still clears the
    // verdict.
    set(text);
    setTrust(false);
  };
  // Only the issuer is trimmed here; receipt and key are passed on exactly as typed.
  const start = (file: File) =>
    check.run(() => checkPhotoReceipt({ file, receipt, issuer: issuer.trim(), key, trust }, device));
  return (
    <>
      <Step>
        <Hint>يتحقق محلياً من إيصال ZORVA Ed25519 ومفتاح عام بتختار تثق فيه. ما بيحلّل مصدر الصورة بدون إيصال.</Hint>
        <FileField label="الملف المراد التحقق منه" outcome={picked} read={(file) => file} failure="" />
        {file && <FileName file={file} />}
        <Area
          label="إيصال التوقيع بصيغة JSON"
          dir="ltr"
          maxLength={MAX_RECEIPT}
          value={receipt}
          onChange={setReceipt}
        />
        <TextField label="معرّف جهة التوقيع" dir="ltr" maxLength={64} value={issuer} onChange={change(setIssuer)} />
        {/* A whole key has 44 signs, and doesn't fill it. */}
        <Area label="المفتاح العام Base64" dir="ltr" rows={2} maxLength={46} value={key} onChange={change(setKey)} />
        <TickBox checked={trust} onChange={setTrust}>
          تحقّقت من المفتاح العام وبثق فيه لهالجهة
        </TickBox>
        <Next disabled={!file || !isWhole || check.is === "busy"} onClick={() => file && start(file)}>
          تحقّق من الإيصال
        </Next>
        {check.is === "none" && <Hint>{LINES.unknown}</Hint>}
      </Step>
      <Results>
        {check.is === "busy" && <Busy>عم تحقّق من البصمة والتوقيع…</Busy>}
        {check.is === "done" && <Reading>{LINES[check.value]}</Reading>}
      </Results>
    </>
  );
}
