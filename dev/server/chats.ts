import type { ChatScope, Message } from "../../src/core/records";
import { type Call, type Desk, refuse } from "./call";
import { areApart, areFriends, hasAsked, hasBlocked } from "./people";
import {
  type Chat,
  type Mark,
  type Member,
  newChat,
  newMember,
  newMessage,
  pairOf,
  type State,
  type StoredMessage,
} from "./state";

/** The chat that a request names, if its sender may read it. A private chat begins with its first message. */
export function chatOf({ desk, me, text }: Call, scope = text("scope"), id = text("scopeId") || text("id")): Chat {
  const known = desk.state.chats.get(`${scope}:${id}`);
  if (known?.members.has(me.id)) return known;
  const others = id.split("~").filter((member) => member !== me.id);
  const isOwnPair = scope === "dm" && others.length === 1 && pairOf(me.id, others[0] ?? "") === id;
  if (known || !isOwnPair || !desk.state.accounts.has(others[0] ?? ""))
    return refuse(403, "لا تملك صلاحية الوصول إلى هذه المحادثة.", "forbidden");
  return newChat("dm", id, new Map([me.id, ...others].map((member) => [member, newMember()])));
}

/** The same for writing: the chat is kept from now on. */
export function writableChatOf(call: Call, scope?: string, id?: string): Chat {
  const chat = chatOf(call, scope, id);
  const { state } = call.desk;
  const me = call.me.id;
  const peer = peerOf(call, chat);
  if (peer && !areFriends(state, me, peer) && !hasAsked(state, me, peer))
    refuse(403, "أضف هذا الشخص إلى أصدقائك لتراسله.", "not-friends");
  if (chat.group?.send === "admins" && memberOf(chat, me).role === "member")
    refuse(403, "الكتابة في هذه المجموعة للمشرفين فقط.", "forbidden");
  if (chat.scope === "channel" && memberOf(chat, me).role === "member")
    refuse(403, "النشر في هذه القناة للمالك والمشرفين فقط.", "forbidden");
  if (chat.isClosed) refuse(409, "أُغلقت هذه المحادثة.", "closed");
  state.chats.set(`${chat.scope}:${chat.id}`, chat);
  return chat;
}

/** The other one of two, if there is one and neither has blocked the other. */
export function peerOf({ desk, me }: Call, chat: Chat): string {
  const [peer = ""] = chat.scope === "dm" ? othersOf(chat, me.id) : [];
  if (peer && areApart(desk.state, peer, me.id)) refuse(403, "لا يمكنك مراسلة هذا الشخص.", "blocked");
  return peer;
}

/** Lets somebody into a group or a channel. */
export const enter = (chat: Chat, id: string) =>
  chat.members.set(id, { ...newMember(), joinedAt: chat.messages.at(-1)?.created_at ?? 0 });

/** The chat of two people, whoever of them may write in it. */
export function privateChatOf(state: State, one: string, other: string): Chat {
  const id = pairOf(one, other);
  const chat = state.chats.get(`dm:${id}`) ?? newChat("dm", id, new Map([one, other].map((who) => [who, newMember()])));
  state.chats.set(`dm:${id}`, chat);
  return chat;
}

/** Every message of a chat has a time of its own, so that "after this one" means the same to everyone. */
export function addMessage(desk: Desk, chat: Chat, sender: string, content: Partial<StoredMessage>): StoredMessage {
  const now = desk.now();
  const at = Math.max(now, (chat.messages.at(-1)?.created_at ?? 0) + 1);
  const expires_at = chat.disappear ? at + chat.disappear * 1000 : 0;
  const message = { ...newMessage(desk.newId(), sender, at), changed_at: now, expires_at, ...content };
  chat.messages.push(message);
  tellChat(desk, chat, "message", sender);
  return message;
}

/** Nobody learns who follows a channel. */
export const isAnonymous = (chat: Chat, member: string) =>
  chat.scope === "channel" && chat.members.get(member)?.role === "member";

export function tellChat(desk: Desk, chat: Chat, t: "message" | "read", from: string): void {
  const frame = { t, scope: chat.scope, scopeId: chat.id };
  if (!isAnonymous(chat, from)) desk.tell(chat.members.keys(), { ...frame, from });
  else if (t === "message") desk.tell(chat.members.keys(), frame);
}

export const othersOf = (chat: Chat, me: string) => [...chat.members.keys()].filter((id) => id !== me);

export const memberOf = (chat: Chat, id: string): Member =>
  chat.members.get(id) ?? refuse(403, "لست عضواً في هذه المحادثة.", "forbidden");

export const reached = (marks: Mark[]) => marks.at(-1)?.upTo ?? 0;

export function mark(marks: Mark[], upTo: number, at: number): void {
  if (upTo > reached(marks)) marks.push({ upTo, at });
}

/** What has disappeared is there for nobody, whatever they still have on their screen. */
export const hasDisappeared = ({ expires_at }: StoredMessage, now: number) => expires_at > 0 && expires_at <= now;

/** Whether a member still finds the message in the chat. */
export function sees(state: State, chat: Chat, member: string, now: number): (message: StoredMessage) => boolean {
  const { clearedAt } = memberOf(chat, member);
  const blocked = new Set(state.blocks.filter(({ by }) => by === member).map(({ whom }) => whom));
  return (message) =>
    message.created_at > clearedAt &&
    !message.hidden.has(member) &&
    !hasDisappeared(message, now) &&
    !blocked.has(message.sender);
}

export const messageOf = (chat: Chat, id: string, now: number): StoredMessage =>
  chat.messages.find((message) => message.id === id && !hasDisappeared(message, now)) ??
  refuse(404, "لم تعد هذه الرسالة موجودة.", "not-found");

/** Takes a message away from everyone. Only its place stays. */
export function erase(message: StoredMessage, now: number): void {
  const gone = { text: "", payload: null, file_id: null, reactions: [], pinned_at: 0 };
  Object.assign(message, gone, { deleted_at: message.deleted_at || now });
}

/** Marks a message, and those that quote it, as news for everyone. */
export function touch(chat: Chat, message: StoredMessage, now: number): void {
  for (const one of chat.messages) if (one === message || one.reply_to === message.id) one.changed_at = now;
}

/** The message as a member gets it. */
export function messageRow({ state, now }: Desk, chat: Chat, viewer: string, message: StoredMessage): Message {
  const file = message.file_id ? state.files.get(message.file_id) : undefined;
  const quoted = message.reply_to ? chat.messages.find(({ id }) => id === message.reply_to) : undefined;
  const isQuoteGone =
    !quoted ||
    quoted.deleted_at > 0 ||
    hasDisappeared(quoted, now()) ||
    quoted.hidden.has(viewer) ||
    hasBlocked(state, viewer, quoted.sender);
  const sender = state.accounts.get(message.sender);
  return {
    id: message.id,
    sender: message.sender,
    name: sender?.name ?? "حساب محذوف",
    staffIdentity: sender?.staffIdentity,
    created_at: message.created_at,
    text: message.text,
    payload: message.payload ?? undefined,
    ...(file && { file_id: file.id, file_name: file.name, file_mime: file.mime, file_size: file.bytes.length }),
    ...(message.reply_to && {
      reply_to: message.reply_to,
      reply_name: quoted && state.accounts.get(quoted.sender)?.name,
      reply_text: quoted && !isQuoteGone ? describe(state, quoted).text.slice(0, 160) : "",
      reply_deleted: isQuoteGone ? 1 : undefined,
    }),
    forwarded: message.forwarded ? 1 : undefined,
    reactions: message.reactions.map(({ e, u }, index) => {
      return { e, u: u !== viewer && isAnonymous(chat, u) ? `follower-${index}` : u };
    }),
    edited_at: message.edited_at || undefined,
    deleted_at: message.deleted_at || undefined,
    pinned_at: message.pinned_at || undefined,
    expires_at: message.expires_at || undefined,
  };
}

const FILE_WORDS: Record<string, string> = { image: "صورة", video: "فيديو", audio: "رسالة صوتية" };
const CALL_WORDS = { completed: "مكالمة", missed: "مكالمة فائتة", declined: "مكالمة مرفوضة", busy: "مشغول" };

/** A message in a few words, for lists and quotes. */
export function describe(state: State, message: StoredMessage): { text: string; kind?: string } {
  if (message.deleted_at) return { text: "حُذفت هذه الرسالة" };
  const { payload } = message;
  const file = message.file_id && state.files.get(message.file_id);
  if (file) {
    const family = file.mime.split("/")[0] ?? "";
    const kind = family in FILE_WORDS ? family : "file";
    return { kind, text: message.text || (FILE_WORDS[family] ?? file.name) };
  }
  if (payload?.type === "location") return { text: `📍 ${payload.label}` };
  if (payload?.type === "contact") return { text: `👤 ${payload.name}` };
  if (payload?.type === "poll") return { text: `📊 ${payload.question}` };
  if (payload?.type === "event") return { text: `📅 ${payload.title}` };
  if (payload)
    return { text: `${CALL_WORDS[payload.outcome ?? "missed"]} ${payload.mode === "video" ? "فيديو" : "صوتية"}` };
  return { text: message.text };
}

/** Whoever has taken or declined a call knows of it: its card is no news to them. */
export const isKnownCall = ({ payload }: StoredMessage) =>
  payload?.type === "call" && (payload.outcome === "completed" || payload.outcome === "declined");

/** What was there before somebody joined counts as read. */
export const readUpTo = ({ read, joinedAt }: Member): number => Math.max(reached(read), joinedAt);

/** What is news to a member, the latest first. */
export function unreadOf(state: State, chat: Chat, member: string, now: number): StoredMessage[] {
  const isSeen = sees(state, chat, member, now);
  const known = readUpTo(memberOf(chat, member));
  const found: StoredMessage[] = [];
  for (let index = chat.messages.length - 1; index >= 0; index--) {
    const message = chat.messages[index];
    if (!message || message.created_at <= known) break;
    if (message.sender !== member && !message.deleted_at && !isKnownCall(message) && isSeen(message))
      found.push(message);
  }
  return found;
}

export const unreadBy = (...of: Parameters<typeof unreadOf>): number => unreadOf(...of).length;

export const chatsOf = (state: State, member: string, ...scopes: ChatScope[]) =>
  [...state.chats.values()].filter((chat) => scopes.includes(chat.scope) && chat.members.has(member));
