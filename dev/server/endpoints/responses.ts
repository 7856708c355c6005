import type { MessagePayload } from "../../../src/core/records";
import { type Call, type Endpoints, phoneOf, refuse, type Sentence } from "../call";
import { messageOf, touch } from "../chats";
import type { Town } from "../families";
import { idOf } from "../seed/people";
import { type Chat, records, type StoredMessage } from "../state";

/** What people chose in a poll or an event: account to option. */
const answers = records<StoredMessage, Map<string, number>>(() => new Map());

interface Responses {
  /** how many chose each option */
  counts: number[];
  mine: number | null;
  total: number;
}

/** "I'll come", "maybe" and "I won't" */
const EVENT_CHOICES = 3;

/** Where people meet, and who comes along. */
export function seed({ state }: Town): void {
  const choices = { layla: 2, omar: 2, ahmad: 1, tariq: 2, heba: 0 };
  for (const { members, messages } of state.chats.values())
    for (const message of messages.filter(({ payload }) => payload?.type === "poll" || payload?.type === "event"))
      for (const [username, choice] of Object.entries(choices))
        if (members.has(idOf(username))) answers(message).set(idOf(username), choice);
}

/** A structured message that the person can see. */
export function payloadOf(call: Call, id = call.text("id")) {
  for (const chat of call.desk.state.chats.values()) {
    if (!chat.members.has(call.me.id) || !chat.messages.some((message) => message.id === id)) continue;
    const message = messageOf(chat, id, call.desk.now());
    if (message.payload) return { chat, message, payload: message.payload };
  }
  return refuse(404, "لم تعد هذه الرسالة موجودة.", "not-found");
}

function ownPayloadOf(call: Call) {
  const found = payloadOf(call);
  return found.message.sender === call.me.id ? found : refuse(403, "هذا متاح لصاحب الرسالة فقط.", "forbidden");
}

/** Ends the live places in a chat that aren't over. */
export function stopPlaces(chat: Chat, now: number): void {
  for (const message of chat.messages) {
    const { payload } = message;
    if (payload?.type !== "location" || !payload.live || payload.stopped || (payload.until ?? 0) <= now) continue;
    message.payload = { ...payload, stopped: true, until: now };
    touch(chat, message, now);
  }
}

function answer({ me }: Call, message: StoredMessage): { payload: MessagePayload | null; responses: Responses } {
  const { payload } = message;
  const options = payload?.type === "poll" ? payload.options.length : payload?.type === "event" ? EVENT_CHOICES : 0;
  const given = answers(message);
  const chosen = [...given.values()];
  const counts = Array.from({ length: options }, (_, option) => chosen.filter((choice) => choice === option).length);
  return { payload, responses: { counts, mine: given.get(me.id) ?? null, total: given.size } };
}

export const endpoints: Endpoints = {
  "GET /message-response": (call) => answer(call, payloadOf(call).message),

  "POST /message-response vote": (call) => {
    const { message, payload } = payloadOf(call);
    const choice = call.field("choice");
    if (payload.type === "poll" && payload.closed) refuse(409, "انتهى التصويت.", "closed");
    if (typeof choice !== "number" || answer(call, message).responses.counts[choice] === undefined)
      return refuse(400, "هذا الخيار غير موجود.", "bad-choice");
    answers(message).set(call.me.id, choice);
    return answer(call, message);
  },

  "POST /message-response close": (call) => {
    const { chat, message, payload } = ownPayloadOf(call);
    if (payload.type !== "poll") return refuse(400, "هذه الرسالة ليست استطلاعاً.", "bad-payload");
    message.payload = { ...payload, closed: true };
    touch(chat, message, call.desk.now());
    return answer(call, message);
  },

  "POST /message-response update": (call) => {
    const { message, payload } = ownPayloadOf(call);
    const now = call.desk.now();
    // Another phone of theirs lies at home, with the chat open.
    const isElsewhere = message.phone !== "" && message.phone !== phoneOf(call);
    if (payload.type !== "location" || !payload.live || payload.stopped || (payload.until ?? 0) <= now || isElsewhere)
      return refuse(409, "انتهت مشاركة الموقع.", "over");
    const latitude = call.number("latitude");
    const longitude = call.number("longitude");
    const accuracy = Math.round(call.number("accuracy")) || undefined;
    if (Math.abs(latitude) > 90 || Math.abs(longitude) > 180) refuse(400, "موقع غير صالح.", "bad-place");
    message.payload = { ...payload, latitude, longitude, accuracy, updatedAt: now };
  },

  "POST /message-response stop": (call) => {
    const { chat, message, payload } = ownPayloadOf(call);
    if (payload.type !== "location" || !payload.live) return refuse(409, "انتهت مشاركة الموقع.", "over");
    const now = call.desk.now();
    message.payload = { ...payload, stopped: true, until: Math.min(payload.until ?? now, now) };
    touch(chat, message, now);
  },
};

export const sentences: Sentence[] = [
  ["انتهت مشاركة الموقع.", "Location sharing has ended.", "Konum paylaşımı sona erdi."],
  ["انتهى التصويت.", "Voting has ended.", "Oylama sona erdi."],
  ["هذا الخيار غير موجود.", "This choice doesn't exist.", "Böyle bir seçenek yok."],
  ["هذا متاح لصاحب الرسالة فقط.", "Only the message's author can do this.", "Bunu yalnızca mesajın sahibi yapabilir."],
  ["هذه الرسالة ليست استطلاعاً.", "This message isn't a poll.", "Bu mesaj bir anket değil."],
  ["موقع غير صالح.", "This isn't a valid place.", "Geçersiz konum."],
];
