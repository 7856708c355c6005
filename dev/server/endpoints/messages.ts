import type { MessageChange, MessagesAnswer, Receipt } from "../../../src/core/records";
import { searchText } from "../../../src/core/searchText";
import type { Call, Endpoints } from "../call";
import { chatOf, hasDisappeared, isAnonymous, memberOf, messageRow, othersOf, reached, readUpTo, sees } from "../chats";
import type { Chat, StoredMessage } from "../state";

const PAGE = 100;
/** With more changes than this, a client is told to load its older messages again. */
const MAX_CHANGES = 200;

/** The last `limit` messages that a member sees, and whether there are more. */
function newest(messages: StoredMessage[], isSeen: (message: StoredMessage) => boolean, before = messages.length) {
  const found: StoredMessage[] = [];
  let index = before - 1;
  for (; index >= 0 && found.length <= PAGE; index--) {
    const message = messages[index];
    if (message && isSeen(message)) found.push(message);
  }
  const hasMore = found.length > PAGE;
  return { found: found.slice(0, PAGE).reverse(), hasMore };
}

function changesSince(chat: Chat, member: string, since: number): MessageChange[] {
  if (!since) return [];
  return chat.messages.flatMap(({ id, deleted_at, hidden }): MessageChange[] => {
    if ((hidden.get(member) ?? 0) >= since) return [{ id, kind: "hide" }];
    return deleted_at >= since ? [{ id, kind: "delete" }] : [];
  });
}

/** How far everyone has come. Whoever hides their reading doesn't see that of others either. */
function receiptsOf({ desk, me }: Call, chat: Chat): Receipt[] {
  const known = [...chat.members].filter(([id]) => id === me.id || !isAnonymous(chat, id));
  return known.map(([id, member]) => {
    const isHidden = id !== me.id && (me.hideReadReceipts || desk.state.accounts.get(id)?.hideReadReceipts);
    const read = readUpTo(member);
    return { user_id: id, delivered_at: Math.max(reached(member.delivered), read), read_at: isHidden ? 0 : read };
  });
}

export const endpoints: Endpoints = {
  "GET /messages": (call) => {
    const { desk, me, text, number } = call;
    const chat = chatOf(call, text("scope"), text("id"));
    const isSeen = sees(desk.state, chat, me.id, desk.now());
    const rows = (messages: StoredMessage[]) => messages.map((one) => messageRow(desk, chat, me.id, one));

    if (text("q").trim()) {
      const query = searchText(text("q"));
      // Of vowel marks alone nothing is left.
      if (!query) return { results: [] };
      const found = rows(chat.messages.filter((message) => !message.deleted_at && isSeen(message)))
        .filter((row) => searchText(`${row.text} ${row.file_name ?? ""}`).includes(query))
        .map(({ id, name, text, file_name, created_at }) => ({ id, name, text, file_name, created_at }));
      return { results: found.slice(-50).reverse() };
    }

    if (text("before")) {
      const at = number("before");
      const start = chat.messages.findIndex(
        ({ created_at, id }) => created_at > at || (created_at === at && id >= text("beforeId")),
      );
      const { found, hasMore } = newest(chat.messages, isSeen, start < 0 ? undefined : start);
      return { messages: rows(found), hasMore };
    }

    const since = number("since");
    const changes = changesSince(chat, me.id, since);
    const common: Omit<MessagesAnswer, "messages"> = {
      serverTime: desk.now(),
      receipts: receiptsOf(call, chat),
      recipientCount: othersOf(chat, me.id).length,
      pinned: rows(chat.messages.filter((message) => message.pinned_at && isSeen(message))),
      disappear: chat.disappear,
      cleared: memberOf(chat, me.id).clearedAt,
    };

    if (text("sync") && changes.length <= MAX_CHANGES) {
      const after = number("afterCreated");
      // An answer also changes when what it quotes disappears.
      const gone = chat.messages.filter((one) => hasDisappeared(one, desk.now()) && one.expires_at >= since);
      const goneIds = new Set<string | null>(gone.map(({ id }) => id));
      const isNews = ({ created_at, changed_at, reply_to }: StoredMessage) =>
        created_at > after || changed_at >= since || goneIds.has(reply_to);
      const news = chat.messages.filter((message) => isNews(message) && isSeen(message));
      const blocked = desk.state.blocks.filter(({ by, whom }) => by === me.id && chat.members.has(whom));
      if (news.length <= PAGE)
        return { ...common, sync: true, messages: rows(news), changes, blocked: blocked.map(({ whom }) => whom) };
    }

    const { found, hasMore } = newest(chat.messages, isSeen);
    const changesOverflow = changes.length > MAX_CHANGES;
    return { ...common, messages: rows(found), hasMore, changes: changesOverflow ? [] : changes, changesOverflow };
  },
};
