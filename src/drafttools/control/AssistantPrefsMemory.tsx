/*
 * Lets a person choose the assistant's tone and density and keeps the choice in this device's
 * storage under a key for the account. Picks are held apart from what is stored until the button
 * saves them, whereas the tick box saves at once. The greeting at the end shows the stored
 * preferences, or the defaults while the memory is off.
 */
import { Trash2 } from "lucide-react";
import { useState } from "react";
import { device } from "../../core/app";
import { tryForgetLocal, tryLocalJson } from "../../core/storage/localJson";
import { TickBox } from "../../ui/choosing";
import { Aside } from "../kit/asides";
import type { ToolHost } from "../kit/contract";
import { type Answer, Hint, Made, Next, Results, Step, Told } from "../kit/face";
import { Choice, Group } from "../kit/group";
import { type AssistantPrefs, assistantPrefsKey, DEFAULT_PREFS, readAssistantPrefs } from "./prefs";

const TONES = [
  ["levantine", "شامي"],
  ["formal", "فصحى"],
] as const;
const DENSITIES = [
  ["normal", "عادي"],
  ["compact", "مدمج"],
] as const;

/** Remembers how one likes to be spoken to, on this phone. */
export function AssistantPrefsMemory({ accountId }: Pick<ToolHost, "accountId">) {
  const key = assistantPrefsKey(accountId);
  // Storage is read once, when the component mounts. Batch46Control puts the account in its key,
  // so another account gets a fresh mount and its own preferences.
  const [stored, setStored] = useState(() => readAssistantPrefs(accountId, device.storage));
  // What is picked in the form, which may be ahead of what is stored.
  const [choice, setChoice] = useState(stored);
  const [answer, setAnswer] = useState<Answer>();
  // The stored value decides, since `choice` may carry an older one. That is why the save button
  // writes `enabled` over the choice, and why the tick box spreads `stored`: switching the memory
  // off doesn't save a tone that was only picked.
  const { enabled } = stored;

  const choose = (changes: Partial<AssistantPrefs>) => {
    setChoice({ ...choice, ...changes });
    setAnswer(undefined);
  };
  // State changes only after the write has succeeded, so the greeting doesn't show preferences
  // that the device failed to keep.
  const store = (prefs: AssistantPrefs, text: string) => {
    if (!tryLocalJson(key, prefs)) return setAnswer({ is: "failed", text: "ما قدرنا نحفظ الإعدادات بهالجلسة." });
    setStored(prefs);
    setAnswer({ is: "said", text });
  };
  // Resets the form along with the stored preferences. If removal fails both stay as they were.
  const forget = () => {
    if (!tryForgetLocal(key)) return setAnswer({ is: "failed", text: "ما قدرنا نمسح التفضيلات." });
    setStored(DEFAULT_PREFS);
    setChoice(DEFAULT_PREFS);
    setAnswer({ is: "said", text: "انمسحت التفضيلات." });
  };
  return (
    <>
      <Step>
        <Hint>بتنحفظ للحساب على هالجهاز بس. الذاكرة هون للتفضيلات، ما بتقرأ النصوص أو الصور.</Hint>
        <TickBox
          checked={enabled}
          onChange={(next) =>
            store({ ...stored, enabled: next }, next ? "تفعّلت الذاكرة." : "توقّفت الذاكرة وبطّل التطبيق يستخدمها هون.")
          }
        >
          تفعيل ذاكرة التفضيلات
        </TickBox>
        <Group title="عدّل التفضيلات">
          <Choice
            label="لهجة المساعد"
            value={choice.tone}
            options={TONES}
            disabled={!enabled}
            onChange={(tone) => choose({ tone })}
          />
          <Choice
            label="عرض المساعد"
            value={choice.density}
            options={DENSITIES}
            disabled={!enabled}
            onChange={(density) => choose({ density })}
          />
        </Group>
        <Next disabled={!enabled} onClick={() => store({ ...choice, enabled }, "انحفظت التفضيلات على الجهاز.")}>
          تذكّر اختياراتي
        </Next>
      </Step>
      <Results>{answer && <Told {...answer} />}</Results>
      <Greeting {...(enabled ? stored : DEFAULT_PREFS)} />
      <Step>
        <Aside icon={<Trash2 aria-hidden="true" />} onClick={forget}>
          امسح التفضيلات المحفوظة
        </Aside>
      </Step>
    </>
  );
}

/** How the assistant would speak. */
const Greeting = ({ tone, density }: AssistantPrefs) => (
  <Made title="العرض الحالي للمساعد">
    <div className={density === "compact" ? "dt-greeting is-compact" : "dt-greeting"}>
      <p>{tone === "formal" ? "مرحباً، كيف يمكنني مساعدتك؟" : "أهلاً، كيف فيني ساعدك؟"}</p>
      {density === "normal" && <small>اختر العرض المدمج إذا بتحب نص أقصر.</small>}
    </div>
  </Made>
);
