/*
 * Lets the helper write a text and send it as one command to the owner's phone. A submit remembers
 * the accepted text in a ref, and the store's isTyping and typeNote later tell how it went. The
 * effect then empties the field or leaves the text for another try.
 */
import { Delete, SendHorizontal } from "lucide-react";
import { type SyntheticEvent, useEffect, useRef, useState } from "react";
import { useStore } from "../../core/store";
import { assistSession } from "../app";
import { ASSIST_TEXT_MAX } from "../session/limits";
import { Key } from "./VoiceKeys";

/** Types into the field that is chosen on the owner's phone. */
export function TypingBox() {
  const { typeNote, isTyping } = useStore(assistSession, ({ typeNote, isTyping }) => ({ typeNote, isTyping }));
  const [text, setText] = useState("");
  const sent = useRef("");
  const field = useRef<HTMLInputElement>(null);
  useEffect(() => field.current?.focus(), []);
  useEffect(() => {
    if (isTyping) return;
    // An empty note means that the text has arrived. With "abc" sent and still in the field, the
    // field is emptied; if it holds "abcd" by now, it stays. With a note, arrived is "" and
    // nothing is cleared.
    const arrived = typeNote ? "" : sent.current;
    // What hasn't arrived stays, whatever becomes of the next key, and so does what was written meanwhile.
    sent.current = "";
    setText((now) => (now === arrived ? "" : now));
  }, [isTyping, typeNote]);

  const send = (event: SyntheticEvent) => {
    event.preventDefault();
    // The ref is set only for a command that was accepted, so a refused text is never taken for an
    // arrived one.
    if (text && assistSession.sendCommand({ k: "text", value: text })) sent.current = text;
  };
  return (
    <form
      className="as-type"
      onSubmit={send}
      // The keyboard stays.
      onMouseDown={(event) => event.target !== field.current && event.preventDefault()}
    >
      <input
        ref={field}
        className="zv-field"
        dir="auto"
        maxLength={ASSIST_TEXT_MAX}
        placeholder="اكتب ما تريد إدخاله في الحقل المحدد"
        aria-label="نص"
        autoComplete="off"
        value={text}
        onChange={({ target }) => setText(target.value)}
      />
      <button type="submit" className="as-key is-main" aria-label="إرسال النص">
        <SendHorizontal className="zv-flip" />
      </button>
      <Key icon={<Delete />} label="حذف حرف" onClick={() => assistSession.sendCommand({ k: "erase" })} />
      {typeNote && <p role="status">{typeNote}</p>}
    </form>
  );
}
