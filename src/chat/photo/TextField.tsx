/*
 * Shows an input while the session has text being written, and hands each change of it and the
 * final submit back to the session.
 */
import { type RefObject, useEffect } from "react";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { useStepBack } from "../../ui/layers";
import { type PhotoSession, TEXT_MAX } from "./session";

/** Takes the text for the place that was touched. */
export function TextField({ session, field }: { session: PhotoSession; field: RefObject<HTMLInputElement | null> }) {
  const writing = useStore(session, ({ writing }) => writing);
  const at = writing?.at;
  // Watches the place and not the text, so a newly touched place brings the focus back to the
  // input.
  useEffect(() => {
    if (at) field.current?.focus({ preventScroll: true });
  }, [at, field]);
  useStepBack(writing !== undefined, session.dropText);
  // This return has to stay below the hooks, which React needs in the same order on each render.
  if (!writing) return null;
  return (
    <form
      className="pe-write"
      onSubmit={(event) => {
        event.preventDefault();
        // A form around the editor would send itself too.
        event.stopPropagation();
        session.placeText();
      }}
    >
      <input
        ref={field}
        dir="auto"
        maxLength={TEXT_MAX}
        autoComplete="off"
        enterKeyHint="done"
        aria-label="النص على الصورة"
        placeholder="اكتب النص"
        value={writing.text}
        onChange={({ target }) => session.write(target.value)}
      />
      <Pill type="submit" mini>
        إضافة
      </Pill>
    </form>
  );
}
