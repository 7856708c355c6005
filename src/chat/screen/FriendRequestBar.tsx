/*
 * Shows who sent a friend request, with buttons to accept, reject or block. An answer goes to the
 * server and then to onAnswered, both in one task, whose busy state disables all three buttons.
 * Blocking is left to the caller.
 */
import { api } from "../../core/app";
import type { Person } from "../../core/records";
import { Pill } from "../../ui/buttons";
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import { useTask } from "../../ui/useTask";

interface Props {
  person: Person;
  onAnswered?: ((answer: "accept" | "reject") => unknown) | undefined;
  onBlock(): void;
}

/** In the place of the composer, until a friend request is answered. */
export function FriendRequestBar({ person, onAnswered, onBlock }: Props) {
  const { busy, error, run } = useTask();
  // Gives back a handler, since answer("accept") is already called while drawing.
  const answer = (action: "accept" | "reject") => () =>
    run(async () => {
      // If this throws, the next line isn't reached, so onAnswered never hears of an answer that
      // failed.
      await api("/social", { action, target: person.id });
      await onAnswered?.(action);
    }, "تعذر إرسال ردك. حاول مرة أخرى.");
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
    <div className="v2-request-bar" role="group" aria-label="طلب صداقة">
      <p>
        <b dir="auto" {...noI18n(true)}>
          {person.name}
        </b>
        <span>أضافك. اقبل لتردّ عليه وتتصلا ببعض.</span>
      </p>
      {error && <Note tone="error">{error}</Note>}
      <div>
        <Pill kind="main" disabled={busy} onClick={answer("accept")}>
          قبول
        </Pill>
        <Pill disabled={busy} onClick={answer("reject")}>
          رفض
        </Pill>
        <Pill kind="danger" disabled={busy} onClick={onBlock}>
          حظر
        </Pill>
      </div>
    </div>
  );
}
