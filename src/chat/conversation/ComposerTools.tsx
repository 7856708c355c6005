import { serverHas } from "../../core/app";
import type { AppUser } from "../../core/records";
import { QuickRepliesDialog } from "../compose/QuickRepliesDialog";
import { type SensitiveReview, SensitiveReviewWarning } from "../compose/SensitiveReview";
import { type WrongRecipientReview, WrongRecipientWarning } from "../compose/WrongRecipientReview";
import type { Thread } from "../thread/types";

interface Props {
  thread: Thread;
  profile: AppUser;
  peerName: string;
  draft: string;
  isEditing: boolean;
  isRecording: boolean;
  wrongRecipient: WrongRecipientReview;
  sensitive: SensitiveReview;
  /** sends what a review has held */
  onSend(): void;
  /** goes on with a text that the first of the two has held */
  onContinue(): void;
  /** one of them was pressed */
  onUsed(): void;
}

/** What helps with writing: chips that show while the row is open, and what they have opened. */
export function ComposerTools(props: Props) {
  const { thread, profile, peerName, draft, isEditing, isRecording, wrongRecipient, sensitive } = props;
  const { actions, chat } = thread;
  const canApologise = chat.scope === "dm" && peerName !== "" && serverHas("autoApology");
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only follows the presses of the chips in it
    // biome-ignore lint/a11y/useKeyWithClickEvents: a key press on a chip clicks it
    <div className="v2-composer-tools" onClick={props.onUsed}>
      {!isEditing && canApologise && (
        <button
          type="button"
          className="v2-draft-tools-trigger"
          onClick={() => actions.openDialog({ kind: "apology" })}
        >
          الاعتذار التلقائي
        </button>
      )}
      {!isEditing && <QuickRepliesDialog accountId={profile.id} draft={draft} onInsert={actions.takeText} />}
      {!isEditing && !isRecording && <WrongRecipientWarning review={wrongRecipient} onSend={props.onSend} />}
      {!isRecording && (
        <SensitiveReviewWarning review={sensitive} onContinue={props.onContinue} showToggle={!isEditing} />
      )}
    </div>
  );
}
