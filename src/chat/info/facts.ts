import { useEffect, useState } from "react";
import { api } from "../../core/app";
import { chatRef, messagesPath } from "../../core/chatRef";
import { listen, undoAll } from "../../core/events";
import type { MessagesAnswer } from "../../core/records";
import { fileKindOf } from "../../media/files/kinds";
import { useLoading } from "../../ui/useLoading";

export type InfoScope = "dm" | "group";

export interface ChatInfoFacts {
  /** attachments among the chat's newest messages; voice messages aren't counted */
  shared: number;
  /** there are older messages than those */
  more: boolean;
  pins: number;
  /** seconds until a new message disappears, 0 for never */
  disappear: number;
}

const NOTHING: ChatInfoFacts = { shared: 0, more: false, pins: 0, disappear: 0 };

function factsOf({ messages, hasMore, pinned, disappear }: MessagesAnswer): ChatInfoFacts {
  const shared = messages.filter(
    ({ deleted_at, file_id, file_name, file_mime }) =>
      !deleted_at && file_id && fileKindOf(file_name ?? "", file_mime ?? "") !== "audio",
  );
  return { shared: shared.length, more: Boolean(hasMore), pins: pinned?.length ?? 0, disappear: disappear ?? 0 };
}

/** What a chat's information screen counts, read once and then kept by what happens in the chat. */
export function useChatInfoFacts(scope: InfoScope, scopeId: string): ChatInfoFacts {
  const [answered, setAnswered] = useState(NOTHING);
  /** what happened after the question, which the answer doesn't know */
  const [since, setSince] = useState<Partial<ChatInfoFacts>>({});
  const [hasFailed, setHasFailed] = useState(false);
  const load = async () => {
    setSince({});
    const answer = await api<MessagesAnswer>(messagesPath(scope, scopeId)).catch(() => undefined);
    // Without an answer the rows say that there is nothing.
    if (answer) setAnswered(factsOf(answer));
    setHasFailed(!answer);
  };
  useLoading(load, hasFailed);
  useEffect(() => {
    const key = chatRef(scope, scopeId);
    const change = (part: Partial<ChatInfoFacts>) => setSince((now) => ({ ...now, ...part }));
    return undoAll([
      listen("chat-cleared", (cleared) => cleared === key && change({ shared: 0, more: false, pins: 0 })),
      listen("chat-action", (done) => {
        if (done.key === key && done.action === "disappear") change({ disappear: done.seconds ?? 0 });
      }),
    ]);
  }, [scope, scopeId]);
  return { ...answered, ...since };
}
