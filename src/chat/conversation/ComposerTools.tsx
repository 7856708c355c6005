import { type Ref, useCallback, useImperativeHandle, useState } from "react";
import { serverHas } from "../../core/app";
import { chatRef } from "../../core/chatRef";
import type { AppUser, Person } from "../../core/records";
import { useStore } from "../../core/store";
import { Dialog } from "../../ui/Dialog";
import { Late } from "../../ui/Late";
import { lazyScreen } from "../../ui/lazy";
import type { Recipient } from "../compose/conversationMismatch";
import { QuickRepliesDialog } from "../compose/QuickRepliesDialog";
import { SensitiveReviewWarning, useSensitiveReview } from "../compose/SensitiveReview";
import { useWrongRecipientReview, WrongRecipientWarning } from "../compose/WrongRecipientReview";
import type { Thread } from "../thread/types";

const DraftTools = lazyScreen(async () => (await import("./DraftTools")).DraftTools);
const AutoApologyForm = lazyScreen(async () => (await import("../compose/AutoApologyForm")).AutoApologyForm);

/** What the composer has of the tools. */
export interface Tools {
  /** Sends the draft now, or once the person has confirmed what a switched-on look has found. */
  send(): void;
  /** whether a text addresses somebody else; only while that is looked at */
  captionNeedsReview: ((text: string) => boolean) | undefined;
}

interface Props {
  ref: Ref<Tools>;
  thread: Thread;
  profile: AppUser;
  peerName: string;
  reviewRecipient: Recipient | undefined;
  reviewContacts: Person[] | undefined;
  isRecording: boolean;
  onNavigateVoice: ((target: string) => void) | undefined;
  /** opens the review of a file that is to be sent */
  onFile(file: File): void;
  /** one of the chips was pressed */
  onUsed(): void;
}

/** What helps with writing: chips that show while the row is open, and what they have switched on or opened. */
export function ComposerTools(props: Props) {
  const { ref, thread, profile, peerName, reviewRecipient, reviewContacts, isRecording, onUsed } = props;
  const [drawer, setDrawer] = useState<"open" | "closed">();
  const [isByKey, setByKey] = useState(false);
  const closeDrawer = useCallback(() => setDrawer("closed"), []);
  const { actions, chat } = thread;
  const { scope, scopeId, me } = chat;
  const { draft, purpose } = useStore(thread, (view) => view.composer);
  const isEditing = purpose.kind === "edit";
  const isPersonal = scope === "dm" || scope === "group";
  // An edit ends what was being prepared for the draft.
  if (drawer && isEditing) setDrawer(undefined);

  const reviewKey = `${me.id}:${chatRef(scope, scopeId)}`;
  const wrongRecipient = useWrongRecipientReview(reviewKey, draft, reviewRecipient, reviewContacts);
  const sensitive = useSensitiveReview(reviewKey, draft, isPersonal, isEditing);
  const sendDraft = () => actions.sendFromComposer();
  const sendToRecipient = () => (isEditing ? sendDraft() : wrongRecipient.request(sendDraft));
  useImperativeHandle(ref, () => ({
    send: () => sensitive.request(sendToRecipient),
    captionNeedsReview: wrongRecipient.enabled ? wrongRecipient.captionNeedsReview : undefined,
  }));
  const openApology = () =>
    actions.openDialog(() => (
      <Dialog title="إعداد الاعتذار التلقائي" onClose={actions.closeDialog}>
        <AutoApologyForm scopeId={scopeId} />
      </Dialog>
    ));

  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it only follows the presses of the chips in it */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: a key press on a chip clicks it */}
      <div className="v2-composer-tools" onClick={onUsed}>
        {!isEditing && scope === "dm" && peerName && serverHas("autoApology") && (
          <button type="button" className="v2-draft-tools-trigger" onClick={openApology}>
            الاعتذار التلقائي
          </button>
        )}
        {!isEditing && isPersonal && (
          <button
            type="button"
            className="v2-draft-tools-trigger"
            aria-expanded={drawer === "open"}
            onPointerDown={() => void DraftTools.preload()}
            onClick={({ detail }) => {
              setDrawer(drawer === "open" ? "closed" : "open");
              // Only a finger or a mouse counts its clicks.
              setByKey(detail === 0);
            }}
          >
            أدوات المسودة
          </button>
        )}
        {!isEditing && <QuickRepliesDialog accountId={profile.id} draft={draft} onInsert={actions.takeText} />}
        {!isEditing && !isRecording && <WrongRecipientWarning review={wrongRecipient} onSend={sendDraft} />}
        {!isRecording && (
          <SensitiveReviewWarning review={sensitive} onContinue={sendToRecipient} showToggle={!isEditing} />
        )}
      </div>
      {drawer && isPersonal && (
        <Late scope="draft tools" onClose={closeDrawer}>
          <DraftTools
            {...{ thread, peerName, onFile: props.onFile, onNavigateVoice: props.onNavigateVoice }}
            accountId={profile.id}
            isOpen={drawer === "open"}
            byKey={isByKey}
            onClose={closeDrawer}
          />
        </Late>
      )}
    </>
  );
}
