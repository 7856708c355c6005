import { type Call, type Endpoints, refuse } from "../call";
import { messageOf, touch } from "../chats";
import type { StoredMessage } from "../state";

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

function responses({ me }: Call, { payload, answers }: StoredMessage) {
  const options = payload?.type === "poll" ? payload.options.length : 3;
  const counts = Array.from({ length: options }, () => 0);
  for (const choice of answers.values()) counts[choice] = (counts[choice] ?? 0) + 1;
  return { counts, mine: answers.get(me.id) ?? null, total: answers.size };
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
    message.answers.set(call.me.id, choice);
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
