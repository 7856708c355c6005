/*
 * Holds messages back until their time and then sends them in their sender's name. Creating one
 * stores it in a map that belongs to the state; due goes through that map, posts what is ripe by
 * way of writeAs and removes it. A message that is refused stays in the map as failed, with the
 * reason, so that its sender can see it in the chat's list and cancel it.
 */
import type { ScheduledMessage } from "../../../src/chat/compose/scheduledMessages";
import type { ChatScope } from "../../../src/core/records";
import { type Call, type Desk, type Endpoints, Refusal, refuse, type Sentence } from "../call";
import { chatOf, writableChatOf } from "../chats";
import { type Account, records, type State } from "../state";
import { endpoints as messages } from "./messageActions";

interface Scheduled extends ScheduledMessage {
  sender: string;
  scope: ChatScope;
  scopeId: string;
}

const scheduled = records<State, Map<string, Scheduled>>(() => new Map());

/** Writes a text in somebody's name, with all that they may and may not. */
export function writeAs(desk: Desk, me: Account, fields: Record<string, string>): void {
  // A ban that came after the message was scheduled still stops it; the field holds the text that
  // is shown as the reason.
  if (me.banned) refuse(403, me.banned, "banned");
  const text = (name: string) => fields[name] ?? "";
  // Stands in for the parts of a request that a text message has no use for. Fields that aren't
  // given read as empty text, and numbers as 0.
  const nothing = { rest: "", headers: {}, body: new Uint8Array(), number: () => 0 };
  // Going through the ordinary endpoint applies its rules at the time of sending, not only those
  // checked when the message was created.
  messages["POST /messages"]?.({ ...nothing, desk, me, text, field: (name) => fields[name] });
}

export function due(desk: Desk): void {
  const waiting = scheduled(desk.state);
  for (const message of waiting.values()) {
    const { id, sender, scope, scopeId, text, sendAt, status } = message;
    const me = desk.state.accounts.get(sender);
    // Failed messages are passed over, so a refusal is final and isn't tried again.
    if (status !== "waiting" || sendAt > desk.now() || !me) continue;
    try {
      writeAs(desk, me, { scope, scopeId, text, clientId: id });
      // Reached only if the writing didn't throw.
      waiting.delete(id);
    } catch (error) {
      // Only a refusal counts as the message's own failure. Any other error is passed on and ends
      // the run, and the message stays waiting.
      if (!(error instanceof Refusal)) throw error;
      Object.assign(message, { status: "failed", error: error.message });
    }
  }
}

const own = ({ desk, me }: Call) => [...scheduled(desk.state).values()].filter(({ sender }) => sender === me.id);

export const endpoints: Endpoints = {
  "GET /scheduled": (call) => {
    const chat = chatOf(call);
    const here = own(call).filter(({ scope, scopeId }) => scope === chat.scope && scopeId === chat.id);
    const rows = here.map(({ id, text, sendAt, status, error }) => ({ id, text, sendAt, status, error }));
    return { scheduled: rows.sort((one, other) => one.sendAt - other.sendAt) };
  },

  "POST /scheduled create": (call) => {
    const { desk, me, number } = call;
    const { scope, id: scopeId } = writableChatOf(call);
    const text = call.text("text").trim() || refuse(400, "الرسالة فارغة.", "empty");
    const sendAt = number("sendAt");
    if (sendAt <= desk.now()) refuse(400, "اختر وقتاً لم يمضِ بعد.", "bad-time");
    const id = desk.newId();
    scheduled(desk.state).set(id, { id, sender: me.id, scope, scopeId, text, sendAt, status: "waiting" });
    return { id };
  },

  "POST /scheduled cancel": (call) => {
    // Searching among the person's own messages gives somebody else's id the same answer as an
    // unknown one.
    const message = own(call).find(({ id }) => id === call.text("id"));
    if (!message) return refuse(404, "أُرسلت هذه الرسالة أو أُلغيت.", "not-found");
    scheduled(call.desk.state).delete(message.id);
  },
};

export const sentences: Sentence[] = [
  ["اختر وقتاً لم يمضِ بعد.", "Choose a time in the future.", "Gelecekte bir zaman seç."],
  ["أُرسلت هذه الرسالة أو أُلغيت.", "This message was sent or cancelled.", "Bu mesaj gönderildi ya da iptal edildi."],
];
