/*
 * Asks for consent to the assistant's memory and shows what it holds. Both components read the
 * same assistant.memory store and keep no copy of it: a press calls enable or clear there, and the
 * store's next answer decides what is drawn. The consent card stands only while that answer says
 * nobody has been asked, whereas the panel lets the memory be switched or wiped later.
 */
import { Trash2 } from "lucide-react";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { useConfirm } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { LoadFailed } from "../../ui/LoadFailed";
import { noI18n } from "../../ui/noI18n";
import { Note, Panel, Row, SubHeading } from "../../ui/rows";
import { Skeleton } from "../../ui/states";
import { assistant } from "./app";

const CONSENT =
  "هل تريد أن يتذكر زورفا ما تخبره به عن نفسك (اهتماماتك، لغتك، مشاريعك) ليساعدك أفضل في المرات القادمة؟ لا يحفظ كلمات سر أو أرقاماً حساسة، وترى ما حفظه وتمسحه متى شئت من «ذاكرة المساعد».";
const HAS_NOTES = "لديك ملاحظات محفوظة سابقاً، ولن تُستعمل إلا إن وافقت.";

/** Asks once whether the assistant may remember anything. */
export function MemoryConsent() {
  const { answer: memory } = useStore(assistant.memory);
  // An answer that hasn't arrived gives undefined, which also differs from false, so the card
  // doesn't flash up while the store is still loading.
  if (memory?.asked !== false) return null;
  return (
    <Panel className="ai-ask">
      <p>{CONSENT}</p>
      {memory.notes && <p>{HAS_NOTES}</p>}
      <Actions>
        <Pill kind="main" onClick={() => void assistant.memory.enable(true)}>
          نعم، تذكّر
        </Pill>
        <Pill onClick={() => void assistant.memory.enable(false)}>لا، شكراً</Pill>
      </Actions>
    </Panel>
  );
}

export function MemoryPanel() {
  const { answer: memory, error } = useStore(assistant.memory);
  const confirm = useConfirm();
  // An error is drawn only while there is no answer; with one at hand the panel stays usable. Past
  // this point memory is certain to exist.
  if (!memory)
    return <Panel>{error ? <LoadFailed error={error} load={assistant.memory.load} /> : <Skeleton rows={2} />}</Panel>;
  const { notes, enabled } = memory;
  const clear = async () => {
    const question = { title: "مسح كل ما يتذكره المساعد عنك؟", ok: "مسح الذاكرة", danger: true };
    // Nothing is cleared before the dialog has been answered with yes, and that dialog appears
    // only because confirm.dialog is drawn at the panel's end.
    if (await confirm.ask(question)) await assistant.memory.clear();
  };
  return (
    <Panel>
      <Row
        title="تفعيل الذاكرة"
        hint="بموافقتك فقط. الإيقاف يوقف الحفظ والاستعمال، ويبقى المحفوظ حتى تمسحه."
        checked={enabled}
        onClick={() => void assistant.memory.enable(!enabled)}
      />
      <SubHeading>ما يتذكره المساعد عنك:</SubHeading>
      {notes ? (
        <>
          <pre className="ai-notes" dir="auto" {...noI18n(true)}>
            {notes}
          </pre>
          <Pill kind="danger" icon={<Trash2 />} onClick={() => void clear()}>
            مسح الذاكرة
          </Pill>
        </>
      ) : (
        <Note>لا يوجد شيء محفوظ بعد. يحفظ المساعد أشياء مفيدة تقولها له، بلا كلمات سر أو أرقام حساسة.</Note>
      )}
      {confirm.dialog}
    </Panel>
  );
}
