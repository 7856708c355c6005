import { useEffect, useEffectEvent, useState } from "react";
import { chatRef } from "../../core/chatRef";
import type { ChatScope } from "../../core/records";
import { useCover } from "../../ui/layers";
import { openThread } from "../app";
import { takeFound } from "./found";
import type { Thread, ThreadRights } from "./types";

interface Options extends ThreadRights {
  scope: ChatScope;
  scopeId: string;
  profile: { id: string; name: string };
}

/** The thread of a chat, open while its screen is. Another chat needs a component of its own: give it the chat as key. */
export function useThread({ scope, scopeId, profile, closed, canModerate }: Options): Thread {
  const [thread] = useState(() => openThread({ scope, scopeId, me: { id: profile.id, name: profile.name } }));
  useEffect(() => thread.setRights({ closed, canModerate }), [thread, closed, canModerate]);
  useEffect(() => thread.open(takeFound(chatRef(thread.chat.scope, thread.chat.scopeId))), [thread]);
  const watchCover = useEffectEvent(useCover());
  useEffect(() => watchCover(thread.setCovered), [thread]);
  return thread;
}
