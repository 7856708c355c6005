import { type Call, type Endpoints, refuse, type Sentence } from "../call";
import { messageOf, touch } from "../chats";
import { records, type StoredMessage } from "../state";

/** What people chose in a poll or an event: account to option. */
const answers = records<StoredMessage, Map<string, number>>(() => new Map());

function payloadOf(call: Call) {
  const { desk, me, text } = call;
  for (const chat of desk.state.chats.values()) {
    if (!chat.members.has(me.id) || !chat.messages.some(({ id }) => id === text("id"))) continue;
    const message = messageOf(chat, text("id"));
    if (message.payload) return { chat, message, payload: message.payload };
  }
  return refuse(404, "لم تعد هذه الرسالة موجودة.", "not-found");
}

/** An own message whose live part is still running. */
function ownPayloadOf(call: Call) {
  const found = payloadOf(call);
  return found.message.sender === call.me.id ? found : refuse(403, "هذا متاح لصاحب الرسالة فقط.", "forbidden");
}

function responses({ me }: Call, message: StoredMessage) {
  const { payload } = message;
  const given = answers(message);
  const options = payload?.type === "poll" ? payload.options.length : 3;
  const counts = Array.from({ length: options }, () => 0);
  for (const choice of given.values()) counts[choice] = (counts[choice] ?? 0) + 1;
  return { counts, mine: given.get(me.id) ?? null, total: given.size };
}

const answer = (call: Call, message: StoredMessage) => ({
  payload: message.payload,
  responses: responses(call, message),
});

export const endpoints: Endpoints = {
  "GET /message-response": (call) => answer(call, payloadOf(call).message),

  "POST /message-response vote": (call) => {
    const { message, payload } = payloadOf(call);
    const choice = call.number("choice");
    if (payload.type === "poll" && payload.closed) refuse(409, "انتهى التصويت.", "closed");
    if (!(choice in responses(call, message).counts)) refuse(400, "هذا الخيار غير موجود.", "bad-choice");
    answers(message).set(call.me.id, choice);
    return answer(call, message);
  },

  "POST /message-response close": (call) => {
    const { chat, message, payload } = ownPayloadOf(call);
    if (payload.type === "poll") message.payload = { ...payload, closed: true };
    touch(chat, message, call.desk.now());
    return answer(call, message);
  },

  "POST /message-response update": (call) => {
    const { message, payload } = ownPayloadOf(call);
    const now = call.desk.now();
    if (payload.type !== "location" || !payload.live || payload.stopped || (payload.until ?? 0) <= now)
      return refuse(409, "انتهت مشاركة الموقع.", "over");
    const place = { latitude: call.number("latitude"), longitude: call.number("longitude") };
    message.payload = { ...payload, ...place, accuracy: call.number("accuracy") || undefined, updatedAt: now };
  },

  "POST /message-response stop": (call) => {
    const { chat, message, payload } = ownPayloadOf(call);
    if (payload.type === "location") message.payload = { ...payload, stopped: true, until: call.desk.now() };
    touch(chat, message, call.desk.now());
  },
};

export const sentences: Sentence[] = [
  ["انتهت مشاركة الموقع.", "Location sharing has ended.", "Konum paylaşımı sona erdi."],
  ["انتهى التصويت.", "Voting has ended.", "Oylama sona erdi."],
  ["هذا الخيار غير موجود.", "This choice doesn't exist.", "Böyle bir seçenek yok."],
  ["هذا متاح لصاحب الرسالة فقط.", "Only the message's author can do this.", "Bunu yalnızca mesajın sahibi yapabilir."],
];
