/*
 * Holds one question for each kind of chat and reads the answer from what the server returns: the
 * social graph, a group's setting and role, a channel's role or a ticket's status.
 */
import { peerIn } from "../../core/chatRef";
import { canMessage } from "../../core/people/social";
import type { ChatScope, GroupRole, SocialGraph } from "../../core/records";
import { isRefusal } from "../../core/server/answer";
import type { Api } from "../../core/server/server";
import type { ChatKey } from "./pending";

type Ask = (id: string, userId: string) => Promise<boolean>;

/** Asks the server whether one may write in a chat that isn't open. Nothing when it doesn't answer. */
export function createMayWrite(api: Api) {
  const about = <Answer>(path: string, id: string) => api<Answer>(`${path}?id=${encodeURIComponent(id)}`);

  const asks: Record<ChatScope, Ask> = {
    async dm(id, userId) {
      // The id of a private chat covers both people, so the user's own id is needed to find the
      // other one.
      return canMessage(await api<SocialGraph>("/social"), peerIn(id, userId));
    },
    async group(id) {
      const { group } = await about<{ group: { perm_send?: string; role?: GroupRole } }>("/groups", id);
      // Only "admins" restricts a group; without perm_send, members may write.
      return group.perm_send !== "admins" || group.role !== "member";
    },
    async channel(id) {
      const { channel } = await about<{ channel: { role?: string } }>("/channels", id);
      return channel.role === "owner" || channel.role === "admin";
    },
    async ticket(id) {
      const { ticket } = await about<{ ticket: { status: string } }>("/tickets", id);
      return ticket.status === "open";
    },
  };

  return async ({ scope, scopeId }: ChatKey, userId: string): Promise<boolean | undefined> => {
    try {
      // The await keeps a rejection inside this try.
      return await asks[scope](scopeId, userId);
    } catch (error) {
      // False is a firm no, undefined means not known; callers must tell them apart.
      return isRefusal(error) ? false : undefined;
    }
  };
}
