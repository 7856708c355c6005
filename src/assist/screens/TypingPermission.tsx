/*
 * Lets the owner allow the helper to type passwords, and take that back. The store's helperTypes
 * decides first; without it, the local isAsking switches between a plain link and the question
 * with its warning. Allowing takes two presses, stopping takes one.
 */
import { KeyboardOff } from "lucide-react";
import { useState } from "react";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { Actions } from "../../ui/fields";
import { assistSession } from "../app";

/** Whether the helper may type passwords in the owner's place. */
export function AssistTypingPermission() {
  const { helperTypes, busy } = useStore(assistSession, ({ helperTypes, busy }) => ({ helperTypes, busy }));
  const [isAsking, setAsking] = useState(false);
  // The store comes before the local state, so a permission that is already on shows its stop
  // button even if a question was open.
  if (helperTypes)
    return (
      <div className="as-typing" role="status">
        <p>
          <b>المساعد يستطيع كتابة كلمات المرور وبيانات الحساب بدلاً منك.</b>{" "}
          <span>رموز التحقق والدفع والبنوك تبقى لك وحدك.</span>
        </p>
        <Pill
          className="is-warn"
          icon={<KeyboardOff />}
          disabled={busy}
          onClick={() => assistSession.allowTyping(false)}
        >
          أوقف كتابة كلمات المرور
        </Pill>
      </div>
    );
  if (!isAsking)
    return (
      <div className="as-typing">
        <button type="button" className="zv-link" onClick={() => setAsking(true)}>
          اسمح للمساعد بكتابة كلمات المرور بدلاً مني
        </button>
      </div>
    );
  // The question closes before the request goes out. Should helperTypes stay false, the link is
  // there again and the owner can ask anew, while busy blocks a second yes in the meantime.
  const allow = () => {
    setAsking(false);
    void assistSession.allowTyping(true);
  };
  return (
    <div className="as-typing" role="alert">
      <p>
        سيكتب المساعد في حقول كلمات المرور وتسجيل الدخول على جهازك وهو يرى الشاشة. رموز التحقق وخطوات الدفع وتطبيقات
        البنوك وإعدادات الحماية تبقى لك وحدك. يتوقف هذا الإذن بانتهاء الجلسة، وتقدر توقفه متى شئت.
      </p>
      <Actions>
        <Pill kind="main" disabled={busy} onClick={allow}>
          نعم، اسمح بالكتابة
        </Pill>
        <Pill onClick={() => setAsking(false)}>لا</Pill>
      </Actions>
    </div>
  );
}
