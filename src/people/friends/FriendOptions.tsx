/*
 * Shows what can be done with one person from the friends list: write, call, remove or block.
 * Writing and calling close the dialog and go on elsewhere. Removing and blocking first swap the
 * rows for a confirmation, chosen by the ending kept in state; going back clears it and shows the
 * rows again. On a yes the server is asked, then the people are read again, the notice is given
 * and the dialog closes. A failed request keeps the dialog open with its error.
 */
import { Ban, MessageCircle, Phone, UserRoundMinus, Video } from "lucide-react";
import { useState } from "react";
import { api } from "../../core/app";
import { startVoiceCall } from "../../core/media";
import type { FriendEntry } from "../../core/people/entries";
import { blockPerson } from "../../core/people/report";
import { usesAddedList } from "../../core/people/social";
import type { SocialGraph } from "../../core/records";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { FlatGroup, Note, Row } from "../../ui/rows";
import { useTask } from "../../ui/useTask";

/**
 * Everything the confirmation needs to know about one way to part, so Confirmation itself has no
 * cases. A further way is one more entry in ENDINGS and a row that chooses it.
 */
interface Ending {
  question: string;
  button: string;
  done: string;
  run(userId: string): Promise<unknown>;
}

/**
 * Serves both "added" and "friend": the request is the same, and only the words around it differ.
 */
const removePerson = (target: string) => api("/social", { action: "remove", target });

/** The ways to part from a person, each with its words. */
const ENDINGS = {
  block: {
    question: "لن يستطيع مراسلتك أو الاتصال بك، ويخرج من أصدقائك. يمكنك إلغاء الحظر لاحقاً من الإعدادات ثم الخصوصية.",
    button: "حظر",
    done: "تم الحظر.",
    run: blockPerson,
  },
  added: {
    question: "يخرج من أصدقائك ولا تصله رسائل جديدة منك. يمكنك إضافته من جديد متى شئت.",
    button: "سحب الإضافة",
    done: "سُحبت الإضافة.",
    run: removePerson,
  },
  friend: {
    question: "يخرج من أصدقائك وتتوقف المراسلة والمكالمات بينكما. رسائلكما تبقى محفوظة وتعود إذا أضفته من جديد وقبل.",
    button: "إزالة",
    done: "أُزيل من أصدقائك.",
    run: removePerson,
  },
} satisfies Record<string, Ending>;

interface FriendOptionsProps extends FriendEntry {
  social: SocialGraph;
  ring: boolean;
  film: boolean;
  onMessage(): void;
  onChanged(): Promise<unknown>;
  onClose(): void;
  notify(text: string): void;
}

/**
 * The row for removing looks up ENDINGS by relation, so the keys "added" and "friend" there must
 * match the relations of an entry. It is left out where usesAddedList says no; blocking is offered
 * in either case.
 */
export function FriendOptions(props: FriendOptionsProps) {
  const { person, relation, social, ring, film, onMessage, onChanged, onClose, notify } = props;
  // Undefined means that the rows are shown, anything else that its question is being asked.
  const [ending, setEnding] = useState<Ending>();
  // Makes a click handler that closes first, so the dialog doesn't lie over the chat or the call
  // that opens next. The handler keeps its own hold on the person, so it still works after the
  // parent has forgotten who was chosen.
  const closeAnd = (next: () => void) => () => {
    onClose();
    next();
  };
  return (
    <Dialog title={person.name} titleRaw onClose={onClose}>
      {ending ? (
        <Confirmation
          ending={ending}
          userId={person.id}
          onBack={() => setEnding(undefined)}
          onDone={async () => {
            // A failure of the reload is swallowed because the person is already removed or
            // blocked by now. Passed on, it would show an error for something that worked, and
            // invite a second try.
            await onChanged().catch(() => {}); // the next turn reads the people again
            notify(ending.done);
          }}
          onClose={onClose}
        />
      ) : (
        <>
          {relation === "added" && <Note>أضفته وهو لم يقبل بعد. تصله رسائلك الآن، وتُفتح المكالمات عند قبوله.</Note>}
          <FlatGroup>
            <Row icon={<MessageCircle />} title="مراسلة" chevron={false} onClick={closeAnd(onMessage)} />
            {ring && (
              <Row
                icon={<Phone />}
                title="اتصال صوتي"
                chevron={false}
                onClick={closeAnd(() => startVoiceCall(person))}
              />
            )}
            {film && (
              <Row
                icon={<Video />}
                title="مكالمة فيديو"
                chevron={false}
                onClick={closeAnd(() => startVoiceCall(person, "video"))}
              />
            )}
            {usesAddedList(social) && (
              <Row
                icon={<UserRoundMinus />}
                title={relation === "added" ? "سحب الإضافة" : "إزالة من أصدقائي"}
                tone="danger"
                chevron={false}
                onClick={() => setEnding(ENDINGS[relation])}
              />
            )}
            <Row icon={<Ban />} title="حظر" tone="danger" chevron={false} onClick={() => setEnding(ENDINGS.block)} />
          </FlatGroup>
        </>
      )}
    </Dialog>
  );
}

interface ConfirmationProps {
  ending: Ending;
  userId: string;
  onBack(): void;
  onDone(): Promise<void>;
  onClose(): void;
}

/**
 * Both buttons are disabled while the request runs, so it can't be sent twice or left halfway by
 * going back. The harmless button has the focus at first, so pressing Enter straight away parts
 * from nobody.
 */
function Confirmation({ ending, userId, onBack, onDone, onClose }: ConfirmationProps) {
  const { busy, error, run } = useTask();
  const confirm = async () => {
    // The order matters: if ending.run fails, onDone is skipped, so no notice claims success.
    const done = await run(async () => {
      await ending.run(userId);
      await onDone();
    }, "تعذر تنفيذ الطلب.");
    // A failed task gives nothing truthy here, and the dialog stays with the error and its buttons
    // for another try.
    if (done) onClose();
  };
  return (
    <>
      <Note>{ending.question}</Note>
      {error && <Note tone="error">{error}</Note>}
      <Actions>
        <Pill kind="danger" disabled={busy} onClick={confirm}>
          {ending.button}
        </Pill>
        <Pill autoFocus disabled={busy} onClick={onBack}>
          {/* the mark \u200f, which nobody sees, tells it from undoing: other languages have two words */}
          {"تراجع\u200f"}
        </Pill>
      </Actions>
    </>
  );
}
