/*
 * Joins the panel of draft tools to one chat: it reads the draft and the messages from the
 * thread's store, and hands the panel's results back through the thread's actions.
 */
import { useMemo } from "react";
import { chatRef } from "../../core/chatRef";
import { useStore } from "../../core/store";
import { DraftToolsPanel } from "../../drafttools/panel/DraftToolsPanel";
import type { Thread } from "../thread/types";

interface Props {
  thread: Thread;
  accountId: string;
  peerName: string;
  isOpen: boolean;
  byKey: boolean;
  onClose(): void;
  onFile(file: File): void;
  onNavigateVoice: ((target: string) => void) | undefined;
}

/** The small tools for a draft, with what this chat does for them. */
export function DraftTools({ thread, peerName, ...panel }: Props) {
  const { actions, chat } = thread;
  const draft = useStore(thread, (view) => view.composer.draft);
  const messages = useStore(thread, thread.plainMessages);
  // Typing draws this component anew. The memo keeps this object the same meanwhile, until the
  // messages or the actions change.
  const scheduleReview = useMemo(() => {
    const texts = new Map(messages.map(({ id, text }) => [id, text]));
    return {
      readVisible: () => messages,
      // A message that was edited has another text by now, and one that is gone yields undefined;
      // neither counts as current.
      isCurrent: ({ id, text }: { id: string; text: string }) => texts.get(id) === text,
      jump: actions.jumpToMessage,
    };
  }, [messages, actions]);
  return (
    <DraftToolsPanel
      {...panel}
      scopeKey={chatRef(chat.scope, chat.scopeId)}
      draft={draft}
      onAdd={actions.addText}
      onReplace={actions.takeText}
      scheduleReview={scheduleReview}
      handoffRecipient={chat.scope === "dm" ? peerName.trim() : undefined}
      groupTopics={chat.scope === "group"}
    />
  );
}
