import type { ChatScope } from "./records";

/** One text for a chat: what events, stored rows and the chat list know it by. */
export const chatRef = (scope: ChatScope, id: string): string => `${scope}:${id}`;
