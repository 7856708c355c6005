import { useEffect, useEffectEvent, useState } from "react";
import type { ChatScope } from "../../core/records";
import { useCover } from "../../ui/layers";
import { openThread } from "../app";
import type { Thread, ThreadRights } from "./types";

interface Options extends ThreadRights {
  scope: ChatScope;
  scopeId: string;
  /** for which the chat is opened */
  message?: string | undefined;
  profile: { id: string; name: string };
}

/** The thread of a chat, open while its screen is. Another chat needs a component of its own: give it the chat as key. */
export function useThread({ scope, scopeId, message, profile, closed, canModerate }: Options): Thread {
  const [thread] = useState(() => openThread({ scope, scopeId, me: { id: profile.id, name: profile.name } }));
  useEffect(() => thread.setRights({ closed, canModerate }), [thread, closed, canModerate]);
  const open = useEffectEvent(() => thread.open(message));
  useEffect(() => open(), []);
  const watchCover = useEffectEvent(useCover());
  useEffect(() => watchCover(thread.setCovered), [thread]);
  return thread;
}
