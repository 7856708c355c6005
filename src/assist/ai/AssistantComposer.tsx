/*
 * Takes in a question as text, as a recording or with a photo, and lets one switch to drawing a
 * picture. The draft and the modes live in the assistant store: handlers call its methods, and the
 * store's new state comes back as what is shown. Enter in the box and the form's submit both lead
 * to the same send. The store can also ask for the focus, by way of a number that an effect here
 * watches.
 */
import { ImagePlus, Mic, Palette, RotateCw, SendHorizontal, Trash2, X } from "lucide-react";
import { type CSSProperties, useLayoutEffect, useRef } from "react";
import { autosizeComposer, forgetComposerSize } from "../../chat/conversation/composerSize";
import { VoiceRecorderButton } from "../../chat/voice/VoiceRecorderButton";
import { useStore } from "../../core/store";
import { IconButton } from "../../ui/buttons";
import { FilePicker } from "../../ui/FilePicker";
import { useStepBack } from "../../ui/layers";
import { Note } from "../../ui/rows";
import { assistant } from "./app";
import { IMAGE_SIZES, IMAGE_STYLES } from "./choices";
import type { AssistantView } from "./createAssistant";
import { lengthError } from "./thread";
import "../../chat/conversation/Composer.css";
import "./AssistantComposer.css";

/**
 * Picks the part of the store that the composer shows. Defined outside the component, it stays the
 * same function across renders.
 */
const composing = ({ draft, photo, notes, level, isDrawing, isBusy, isHearing, focus }: AssistantView) => ({
  draft,
  photo,
  notes,
  level,
  isDrawing,
  isBusy,
  isHearing,
  focus,
});

/** Where a question is written, said or shown. */
export function AssistantComposer() {
  // Kept whole as well as taken apart, since placeholderOf takes the view itself.
  const view = useStore(assistant, composing);
  const { draft, photo, notes, level, isDrawing, isBusy, isHearing, focus } = view;
  const box = useRef<HTMLTextAreaElement>(null);
  // Spaces alone count as no text: without a photo such a draft shows no send button, and spaces
  // at either end are left out of the length check.
  const text = draft.trim();
  // An empty string means that the length is fine. Anything else is the message shown above the
  // form, and it disables the send button.
  const tooLong = lengthError(text, level, photo);

  // A layout effect runs before the browser paints, so the box isn't seen at its old height after
  // the draft has changed. An emptied draft gives up the size instead of having it measured.
  useLayoutEffect(() => {
    if (!box.current) return;
    if (draft) autosizeComposer(box.current);
    else forgetComposerSize(box.current);
  }, [draft]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each wish for the focus grows the number
  useLayoutEffect(() => {
    // 0 means that no one has asked for the focus yet, so a first render with it leaves the focus
    // where it is.
    if (focus === 0 || !box.current) return;
    // An ellipsis in the draft marks a gap to fill in. In "a … b" it stands at 2, so 2 to 3 is
    // selected and the first key typed replaces it. Without one indexOf gives -1, and the caret
    // goes to the end of the draft.
    const gap = draft.indexOf("…");
    box.current.focus();
    box.current.setSelectionRange(gap < 0 ? draft.length : gap, gap < 0 ? draft.length : gap + 1);
  }, [focus]);

  return (
    <div className="ai-dock">
      {photo && (
        <div className="ai-photo">
          <img src={`data:image/jpeg;base64,${photo}`} alt="الصورة المرفقة" />
          <button type="button" aria-label="إزالة الصورة" onClick={assistant.detach}>
            <X />
          </button>
        </div>
      )}
      {isDrawing && !photo && <Drawing />}
      {notes.some(({ hasFailed }) => hasFailed) && !isHearing && <HeldNotes />}
      {tooLong && <Note tone="error">{tooLong}</Note>}
      <form
        className="v2-compose"
        onSubmit={(event) => {
          // The browser's own submit would load the page anew.
          event.preventDefault();
          // The button that was pressed by key goes with the text.
          if (event.currentTarget.contains(document.activeElement)) box.current?.focus();
          void assistant.send();
        }}
      >
        {/* biome-ignore lint/a11y/noStaticElementInteractions: the buttons in it are what is pressed */}
        <div
          className="v2-compose-box"
          // Without the focus the text has less room: the button would be gone before the press on it has ended.
          onMouseDown={(event) => event.target !== box.current && event.preventDefault()}
        >
          <FilePicker
            accept="image/jpeg,image/png,image/webp"
            label="إرفاق صورة مشكلة"
            onFiles={([picture]) => void assistant.attach(picture)}
          >
            {(open) => (
              <button type="button" aria-label="إرفاق صورة مشكلة" disabled={isBusy} onClick={open}>
                <ImagePlus />
              </button>
            )}
          </FilePicker>
          <button
            type="button"
            aria-label="رسم صورة بالذكاء الاصطناعي"
            aria-pressed={isDrawing}
            disabled={isBusy}
            onClick={() => assistant.choose({ isDrawing: !isDrawing })}
          >
            <Palette />
          </button>
          <textarea
            ref={box}
            rows={1}
            dir="auto"
            aria-label="سؤالك"
            placeholder={placeholderOf(view)}
            value={draft}
            onChange={({ target }) => assistant.type(target.value)}
            onKeyDown={(event) => {
              // Shift+Enter stays a line break, and an Enter that confirms a word in an input
              // method belongs to that method, so neither sends.
              if (event.key !== "Enter" || event.shiftKey || event.nativeEvent.isComposing) return;
              // Otherwise the same Enter would also put a line break into the box.
              event.preventDefault();
              void assistant.send();
            }}
          />
        </div>
        <VoiceRecorderButton compact disabled={isBusy || isHearing} onRecorded={(file) => void assistant.hear(file)} />
        {(text || photo) && (
          <button
            type="submit"
            className="v2-chat-send"
            aria-label="إرسال"
            disabled={isBusy || tooLong !== ""}
            // The keyboard stays open for the next question.
            onMouseDown={(event) => event.preventDefault()}
          >
            <SendHorizontal />
          </button>
        )}
      </form>
    </div>
  );
}

/**
 * The first case that holds wins: hearing, then a photo, then drawing, then the level. With a
 * photo attached while drawing is on, the photo's text shows, just as the drawing choices are
 * hidden then.
 */
function placeholderOf({
  isHearing,
  isDrawing,
  photo,
  level,
}: Pick<AssistantView, "isHearing" | "isDrawing" | "photo" | "level">) {
  if (isHearing) return "جارٍ تحويل الصوت إلى نص…";
  if (photo) return "اكتب وصف المشكلة (اختياري)…";
  if (isDrawing) return "صف الصورة التي تريد رسمها…";
  return level === "code" ? "اكتب طلب البرمجة أو الصق الخطأ…" : "اكتب سؤالك أو سجّل صوتك…";
}

/**
 * Lets one choose the style and the shape of the picture. Each press goes straight into the store,
 * and the pressed state is read back from there, so nothing is kept here.
 */
function Drawing() {
  const { style, size } = useStore(assistant, ({ style, size }) => ({ style, size }));
  // Leaving drawing mode is a step back of its own. It clears isDrawing, and with that the
  // composer stops rendering these choices.
  useStepBack(true, () => assistant.choose({ isDrawing: false }));
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
    <div className="ai-draw" role="group" aria-label="نمط الصورة">
      <div className="zv-chips">
        {IMAGE_STYLES.map(([id, label]) => (
          <button
            key={id}
            type="button"
            className={id === style ? "zv-chip is-on zv-lean" : "zv-chip"}
            aria-pressed={id === style}
            onClick={() => assistant.choose({ style: id })}
          >
            {label}
          </button>
        ))}
      </div>
      <div className="ai-sizes">
        {IMAGE_SIZES.map(({ id, label, shape: [width, height] }) => (
          <button
            key={id}
            type="button"
            aria-pressed={id === size}
            onClick={() => assistant.choose({ size: id })}
            style={{ "--w": width, "--h": height } as CSSProperties}
          >
            <i aria-hidden="true" />
            {label}
          </button>
        ))}
      </div>
    </div>
  );
}

/** What was said, while it can't be turned into text. */
function HeldNotes() {
  // Appears when at least one note has failed, and is hidden while isHearing is set. One strip
  // stands for all the notes: its buttons name none of them, so trying again and deleting are not
  // offered for a single recording.
  return (
    <div className="ai-held">
      <Mic aria-hidden="true" />
      <span>تسجيلك محفوظ ولم يصبح نصاً بعد.</span>
      <IconButton icon={<RotateCw />} label="إعادة المحاولة" onClick={() => void assistant.hearAgain()} />
      <IconButton icon={<Trash2 />} label="حذف التسجيل" onClick={assistant.forgetNotes} />
    </div>
  );
}
