/*
 * Handles what people do with messages: send, forward, edit, pin, delete, hide, react and mark as
 * read. Sending and forwarding first look for an earlier try of the same request, then go through
 * post. Changes to an existing message go through alter, which finds it, applies the change,
 * touches it and tells the chat. A check that fails calls refuse, which ends the request, so
 * checks stand before the first write. Most state lives in the chat itself: its messages, its
 * members' marks and the client ids already posted.
 */
import { drawnKind } from "../../../src/chat/cards/drawable";
import { LONGEST_MESSAGE, type MessagePayload } from "../../../src/core/records";
import { type Call, type Endpoints, phoneOf, refuse, type Sentence } from "../call";
import {
  addMessage,
  chatOf,
  erase,
  hasDisappeared,
  isAnonymous,
  mark,
  memberOf,
  messageOf,
  messageRow,
  othersOf,
  peerOf,
  tellChat,
  touch,
  writableChatOf,
} from "../chats";
import { accountOf } from "../people";
import type { Chat, Mark, StoredMessage } from "../state";

/**
 * 172,800,000 ms, two days from when the message was sent.
 */
const EDIT_WINDOW_MS = 48 * 3_600_000;

const tell = ({ desk, me }: Call, chat: Chat, t: "message" | "read") => tellChat(desk, chat, t, me.id);

function checkLength(text: string): void {
  if (text.length > LONGEST_MESSAGE) refuse(413, "الرسالة طويلة جداً.", "too-long");
}

/** Of what people send: the cards of calls come from the server alone. */
function checkCard(payload: MessagePayload | null | undefined): void {
  // No payload is fine; one that drawnKind doesn't know is refused.
  if (payload && !drawnKind(payload)) refuse(400, "محتوى الرسالة غير معروف.", "bad-payload");
}

/** The message that an earlier try of the same request became, whatever has changed since. */
function postedBefore({ desk, me, text }: Call): { id: string } | undefined {
  const chat = desk.state.chats.get(`${text("scope")}:${text("scopeId")}`);
  // The sender is part of the key, so the same client id from two people doesn't clash. Without a
  // client id nothing is found, since post stores none.
  const id = chat?.posted.get(`${me.id} ${text("clientId")}`);
  return id ? { id } : undefined;
}

function post({ desk, me, text }: Call, chat: Chat, content: Partial<StoredMessage>): { id: string } {
  const { id } = addMessage(desk, chat, me.id, content);
  // Remembered only after the message exists, so a refused try can be repeated with the same
  // client id.
  if (text("clientId")) chat.posted.set(`${me.id} ${text("clientId")}`, id);
  return { id };
}

/** Where somebody was stays where it was: only they can share where they are. */
function passedOn(payload: MessagePayload | null): MessagePayload | null {
  if (payload?.type === "location") {
    // Built anew from these four fields, so anything else in the payload stays behind with the
    // original.
    const { type, latitude, longitude, label } = payload;
    return { type, latitude, longitude, label };
  }
  // A forwarded poll starts open, even if the original was closed.
  return payload?.type === "poll" ? { ...payload, closed: undefined } : payload;
}

/** Changes one message and lets everyone know. */
function alter(call: Call, change: (message: StoredMessage, chat: Chat) => void): void {
  const chat = chatOf(call, call.text("scope"), call.text("scopeId"));
  const message = messageOf(chat, call.text("id"), call.desk.now());
  // When the change refuses, the two steps below don't run: the message isn't touched and nobody
  // is told.
  change(message, chat);
  touch(chat, message, call.desk.now());
  tell(call, chat, "message");
}

function checkMayPin({ me }: Call, chat: Chat): void {
  // Somebody who is anonymous in this chat can neither pin nor unpin.
  if (isAnonymous(chat, me.id)) refuse(403, "هذا متاح للمشرفين فقط.", "forbidden");
}

function moveMark(call: Call, kind: "delivered" | "read"): void {
  const chat = chatOf(call);
  // Nobody can mark beyond what exists: with the last message at 3000, a timestamp of 5000 becomes
  // 3000. In an empty chat it becomes 0.
  const upTo = Math.min(call.number("timestamp"), chat.messages.at(-1)?.created_at ?? 0);
  mark(memberOf(chat, call.me.id)[kind], upTo, call.desk.now());
  tell(call, chat, "read");
}

export const endpoints: Endpoints = {
  "POST /messages": (call) => {
    const { desk, me, text, field } = call;
    // Before any other check, so a retry gets its id back even if the chat has since closed to the
    // sender.
    const known = postedBefore(call);
    if (known) return known;
    const chat = writableChatOf(call);
    const file = desk.state.files.get(text("fileId"));
    const payload = field("payload") as MessagePayload | undefined;
    // The file must be the sender's own and uploaded for this very chat. An unknown id fails the
    // owner comparison and gets the same answer.
    if (text("fileId") && (file?.owner !== me.id || file.target !== `${chat.scope}:${chat.id}`))
      refuse(400, "المرفق غير موجود. ارفعه من جديد.", "bad-file");
    checkCard(payload);
    // Blanks alone are empty, unless a file or a card goes with them.
    if (!file && !payload && !text("text").trim()) refuse(400, "الرسالة فارغة.", "empty");
    checkLength(text("text"));
    // Looked for in this chat only; a reply to anything else is sent as an ordinary message.
    const replied = chat.messages.find(({ id }) => id === text("replyTo"));
    return post(call, chat, {
      text: text("text"),
      payload: payload ?? null,
      file_id: file?.id ?? null,
      reply_to: replied?.id ?? null,
      phone: phoneOf(call),
    });
  },

  "POST /messages forward": (call) => {
    const known = postedBefore(call);
    if (known) return known;
    const chat = writableChatOf(call);
    // The request names only the message, so all chats are searched. One that is deleted, has
    // disappeared or lies in a chat the caller isn't in ends in the same 404 as one that never
    // existed.
    for (const source of call.desk.state.chats.values()) {
      const message = source.messages.find(({ id }) => id === call.text("sourceId"));
      if (!message || message.deleted_at || !source.members.has(call.me.id)) continue;
      if (hasDisappeared(message, call.desk.now())) continue;
      // Checked again, because the source may hold a card that people can't send themselves.
      checkCard(message.payload);
      const { text, file_id } = message;
      // The attachment is shared by its id, not uploaded again.
      return post(call, chat, { text, payload: passedOn(message.payload), file_id, forwarded: true });
    }
    return refuse(404, "لم تعد هذه الرسالة موجودة.", "not-found");
  },

  "POST /messages delivered": (call) => moveMark(call, "delivered"),
  "POST /messages read": (call) => moveMark(call, "read"),

  /** Who may no longer write says nothing new in an old message either. */
  "POST /messages edit": (call) => {
    // Called only for its refusal; alter finds the chat again without asking whether the caller
    // may write.
    writableChatOf(call, call.text("scope"), call.text("scopeId"));
    alter(call, (message) => {
      const now = call.desk.now();
      const text = call.text("text").trim();
      if (message.deleted_at) refuse(404, "لم تعد هذه الرسالة موجودة.", "not-found");
      if (message.sender !== call.me.id) refuse(403, "لا يمكنك تعديل هذه الرسالة.", "forbidden");
      // At exactly 48 hours an edit still passes.
      if (now - message.created_at > EDIT_WINDOW_MS) refuse(409, "انتهت مهلة تعديل هذه الرسالة.", "too-late");
      if (!text) refuse(400, "الرسالة فارغة.", "empty");
      checkLength(text);
      Object.assign(message, { text, edited_at: now });
    });
  },

  "POST /messages pin": (call) =>
    alter(call, (message, chat) => {
      checkMayPin(call, chat);
      message.pinned_at = call.desk.now();
    }),
  "POST /messages unpin": (call) =>
    alter(call, (message, chat) => {
      checkMayPin(call, chat);
      // Zero stands for not pinned.
      message.pinned_at = 0;
    }),

  "POST /messages delete": (call) =>
    alter(call, (message, chat) => {
      // Authors may delete their own; for others' messages any role but "member" will do.
      const isAllowed = message.sender === call.me.id || memberOf(chat, call.me.id).role !== "member";
      if (!isAllowed) refuse(403, "لا يمكنك حذف هذه الرسالة للجميع.", "forbidden");
      erase(message, call.desk.now());
    }),

  "POST /messages hide": (call) =>
    alter(call, (message) => {
      // Kept per person, so the message stays in place for the others.
      message.hidden.set(call.me.id, call.desk.now());
    }),

  "POST /messages react": (call) =>
    alter(call, (message, chat) => {
      // Cut to 16 UTF-16 units first, then tested: a letter is refused unless it is an emoji too,
      // as ℹ is.
      const emoji = call.text("emoji").slice(0, 16);
      // What is written there would be a message that no block keeps away.
      if (/(?!\p{Emoji})\p{L}/u.test(emoji)) refuse(400, "محتوى الرسالة غير معروف.", "bad-payload");
      // Asked only when a reaction is set; taking one back must work without it.
      if (emoji) peerOf(call, chat);
      const others = message.reactions.filter(({ u }) => u !== call.me.id);
      // One reaction per person: a new one replaces the old and goes to the end, an empty one just
      // removes it.
      message.reactions = emoji ? [...others, { e: emoji, u: call.me.id }] : others;
    }),

  "POST /messages info": (call) => {
    const { desk, me } = call;
    const chat = chatOf(call, call.text("scope"), call.text("scopeId"));
    const message = messageOf(chat, call.text("id"), call.desk.now());
    // The time of the first mark that reaches this message. Sent at 150, with marks up to 100 at
    // 110 and up to 200 at 250, it was reached at 250.
    const reachedAt = (marks: Mark[]) => marks.find(({ upTo }) => upTo >= message.created_at)?.at;
    // Whoever joined later isn't listed, nor is anyone anonymous.
    const isFor = (id: string) => !isAnonymous(chat, id) && memberOf(chat, id).joinedAt < message.created_at;
    const known = othersOf(chat, message.sender).filter(isFor);
    const recipients = known.map((id) => {
      const { name, hideReadReceipts } = accountOf(desk.state, id);
      const member = memberOf(chat, id);
      // Works both ways: whoever hides their own receipts doesn't see those of others.
      const readHidden = hideReadReceipts || me.hideReadReceipts;
      const readAt = reachedAt(member.read);
      // Having read it implies having received it, even without a delivery mark that reaches so
      // far.
      const deliveredAt = reachedAt(member.delivered) ?? readAt;
      // When hidden, readAt is left out altogether and read is false, whatever the marks say.
      const shown = readHidden ? { read: false } : { read: readAt !== undefined, readAt };
      return { id, name, delivered: deliveredAt !== undefined, deliveredAt, exact: true, readHidden, ...shown };
    });
    const { sender, created_at, edited_at } = messageRow(desk, chat, me.id, message);
    // Compares the sender as the caller's own row shows it, and comes before anything is returned.
    if (sender !== me.id) refuse(403, "هذه المعلومات لصاحب الرسالة فقط.", "forbidden");
    return { sentAt: created_at, editedAt: edited_at, recipients };
  },

  "POST /messages disappear": (call) => {
    const chat = writableChatOf(call);
    // Negative values count as 0.
    chat.disappear = Math.max(0, call.number("seconds"));
    tell(call, chat, "message");
  },

  "POST /messages clear": (call) => {
    const chat = chatOf(call);
    // Nothing is deleted: only this member's boundary moves to the newest message, and the others
    // aren't told. In an empty chat it is 0.
    memberOf(chat, call.me.id).clearedAt = chat.messages.at(-1)?.created_at ?? 0;
  },
};

/**
 * Arabic, English, Turkish. The Arabic is word for word what refuse is given above, so a change to
 * one belongs in both.
 */
export const sentences: Sentence[] = [
  ["الرسالة طويلة جداً.", "The message is too long.", "Mesaj çok uzun."],
  ["الرسالة فارغة.", "The message is empty.", "Mesaj boş."],
  ["المرفق غير موجود. ارفعه من جديد.", "The attachment is missing. Upload it again.", "Ek bulunamadı. Yeniden yükle."],
  ["انتهت مهلة تعديل هذه الرسالة.", "It's too late to edit this message.", "Bu mesajı düzenlemek için artık çok geç."],
  ["لا يمكنك تعديل هذه الرسالة.", "You can't edit this message.", "Bu mesajı düzenleyemezsin."],
  [
    "لا يمكنك حذف هذه الرسالة للجميع.",
    "You can't delete this message for everyone.",
    "Bu mesajı herkesten silemezsin.",
  ],
  ["محتوى الرسالة غير معروف.", "This kind of message is unknown.", "Bu mesaj türü bilinmiyor."],
  [
    "هذه المعلومات لصاحب الرسالة فقط.",
    "Only the message's author can see this.",
    "Bunu yalnızca mesajın sahibi görebilir.",
  ],
];
