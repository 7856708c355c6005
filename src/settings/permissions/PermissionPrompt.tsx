/*
 * Shows permission questions from `permissions` in a dialog and passes the answer back to whoever
 * asked. A question comes in one of two phases: asking beforehand, with a yes and a no, or telling
 * that the permission is off, with a way to the settings inside the app. Closing the dialog in
 * whatever way counts as a no, so that the asker gets an answer.
 */
import { Settings } from "lucide-react";
import { useEffect, useRef, useState } from "react";
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { Note } from "../../ui/rows";
import { type PermissionQuestion, showPermissionQuestions } from "./permissions";
import { PERMISSION_ICONS, permissionTexts } from "./texts";
import "./PermissionPrompt.css";

/** The one place where permissions are explained; mounted as long as the app shows its frame. */
export function PermissionPrompt() {
  const [question, setQuestion] = useState<PermissionQuestion | null>(null);
  // The same question as in the state, but readable from the effect's callbacks. The effect runs
  // once, so they would see the state of the first render forever.
  const open = useRef<PermissionQuestion | null>(null);

  useEffect(() => {
    const stop = showPermissionQuestions((next) => {
      open.current = next;
      setQuestion(next);
      return () => {
        // Taking back an older question must not close a newer one that has replaced it.
        if (open.current !== next) return;
        open.current = null;
        setQuestion(null);
      };
    });
    return () => {
      // Stops listening first, so that no new question arrives while the open one is being
      // answered.
      stop();
      // whoever asked must not wait for a dialog that is gone
      open.current?.answer(false);
    };
  }, []);

  if (!question) return null;
  const { kind, context, phase } = question;
  const Icon = PERMISSION_ICONS[kind];
  const texts = permissionTexts(kind, context);
  const isAsking = phase === "ask";
  const inApp = isNativeShell();

  const answer = (accepted: boolean) => {
    // Both are cleared before answering. Unmounting then finds nothing left to answer a second
    // time, and a question that the answer brings up at once is not wiped away.
    open.current = null;
    setQuestion(null);
    question.answer(accepted);
  };
  const openSettings = () => {
    ZorvaRuntime.openSettings().catch(() => {
      // the note says where to look
    });
    // Doesn't wait for what is changed in the settings; the person tries again after coming back.
    answer(false);
  };

  return (
    <Dialog
      fromAfar
      title={isAsking ? texts.title : "الإذن غير مفعّل"}
      className="permission-dialog"
      onClose={() => answer(false)}
    >
      <span className="permission-mark">
        <Icon size={28} aria-hidden="true" />
      </span>
      <p>{isAsking ? texts.reason : texts.denied}</p>
      {isAsking && <Note>{texts.denied}</Note>}
      <Note>{nextStep(isAsking, inApp)}</Note>
      {isAsking ? (
        <Actions>
          <Pill kind="main" onClick={() => answer(true)}>
            حسناً
          </Pill>
          <Pill onClick={() => answer(false)}>ليس الآن</Pill>
        </Actions>
      ) : (
        <Actions>
          {inApp && (
            <Pill kind="main" icon={<Settings />} onClick={openSettings}>
              فتح الإعدادات
            </Pill>
          )}
          <Pill onClick={() => answer(false)}>إغلاق</Pill>
        </Actions>
      )}
    </Dialog>
  );
}

function nextStep(isAsking: boolean, inApp: boolean): string {
  if (isAsking)
    return inApp
      ? "سيظهر بعد هذه النافذة طلب الإذن من أندرويد؛ اختر «السماح»."
      : "إذا طلب المتصفح الإذن، اختر «السماح».";
  return inApp
    ? "اضغط «فتح الإعدادات» ثم الأذونات، فعّل الإذن وارجع إلى زورفا وأعد المحاولة."
    : "فعّله من إعدادات المتصفح للموقع ثم أعد المحاولة.";
}
