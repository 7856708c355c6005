/*
 * Sends an automatic reply in a private chat for somebody who is busy by their own timetable. The
 * endpoints store one wish per chat and account, and `due` goes through them all and looks at the
 * last message of each chat. A reply needs both sides: the busy person has `sends` on, the writer
 * has `accepts` on in a wish of their own for the same chat, and the two are friends.
 */
import type { AutoApologySettings } from "../../../src/chat/compose/autoApology";
import { type Call, type Desk, type Endpoints, refuse, type Sentence } from "../call";
import { chatOf, othersOf } from "../chats";
import { areFriends } from "../people";
import { MINUTE_MS } from "../spans";
import { records, type State } from "../state";
import { writeAs } from "./scheduled";

const DAY_MINUTES = 24 * 60;
/**
 * Eight hours, the least time between an apology and the next message in that chat that gets one.
 */
const REST_MS = 8 * 60 * MINUTE_MS;

interface Wish {
  settings: AutoApologySettings;
  savedAt: number;
  /** when the last apology went out */
  saidAt: number;
}

/** by chat and account */
const wishes = records<State, Map<string, Wish>>(() => new Map());
/**
 * `due` splits this key at the space again, so the order of the two parts matters.
 */
const keyOf = (chat: string, account: string) => `${chat} ${account}`;

// Part of a message: it says the same to everyone.
const APOLOGIES: Record<AutoApologySettings["locale"], Record<AutoApologySettings["style"], string>> = {
  ar: {
    brief: "رد تلقائي: مشغول الآن، أرد لاحقاً.",
    warm: "رد تلقائي: وصلتني رسالتك، لكني مشغول الآن. أرد عليك حالما أفرغ 🌷",
    formal: "رد تلقائي: أعتذر عن عدم الرد حالياً، وسأجيبك في أقرب وقت.",
  },
  en: {
    brief: "Automatic reply: busy right now, back later.",
    warm: "Automatic reply: got your message! I'm busy right now, talk soon 🌷",
    formal: "Automatic reply: I am unavailable at the moment and will answer as soon as I can.",
  },
};

function isBusyAt(settings: AutoApologySettings, at: number): boolean {
  const { days, startMinute, endMinute, offsetMinute } = settings;
  // The offset is added first so that the UTC methods below read local time. 23:00 UTC on a
  // Thursday with an offset of 180 becomes minute 120 of Friday.
  const local = Math.floor(at / MINUTE_MS) + offsetMinute;
  const minute = local % DAY_MINUTES;
  const day = new Date(local * MINUTE_MS).getUTCDay();
  // The start belongs to the span and the end doesn't: with 540 to 1020, 9:00 is busy and 17:00 is
  // not.
  if (startMinute < endMinute) return days.includes(day) && minute >= startMinute && minute < endMinute;
  // The span runs past midnight and belongs to the day on which it began. With 22:00 to 6:00 on
  // day 5, 1:00 on day 6 is busy, because (6 + 6) % 7 is 5. An equal start and end cover 24 hours
  // from the start.
  return minute >= startMinute ? days.includes(day) : minute < endMinute && days.includes((day + 6) % 7);
}

/** Answers what was written to somebody who is busy. */
export function due(desk: Desk): void {
  const all = wishes(desk.state);
  for (const [key, wish] of all) {
    const [scopeId = "", account = ""] = key.split(" ");
    const { settings, savedAt, saidAt } = wish;
    const chat = desk.state.chats.get(`dm:${scopeId}`);
    const me = desk.state.accounts.get(account);
    const last = chat?.messages.at(-1);
    // Messages from before the settings were saved get no reply, so switching this on doesn't
    // answer old ones. A chat whose last message is the person's own needs none.
    if (!settings.sends || !me || me.banned || !last || last.sender === account || last.created_at <= savedAt) continue;
    const accepts =
      all.get(keyOf(scopeId, last.sender))?.settings.accepts && areFriends(desk.state, account, last.sender);
    // The time of the message decides, not the time of this run, so something written in the busy
    // span is still answered shortly after it. `saidAt` is 0 before the first apology, which lets
    // that one through.
    if (!accepts || last.created_at - saidAt < REST_MS || !isBusyAt(settings, last.created_at)) continue;
    wish.saidAt = desk.now();
    writeAs(desk, me, { scope: "dm", scopeId, text: APOLOGIES[settings.locale][settings.style] });
  }
}

/**
 * Gives the id of the chat if everybody else in it is a friend, and refuses otherwise. Both people
 * get the same id, which is how `due` finds the wish of the other side.
 */
function friendChatOf(call: Call): string {
  const chat = chatOf(call, "dm", call.text("scopeId"));
  const isOpen = othersOf(chat, call.me.id).every((other) => areFriends(call.desk.state, call.me.id, other));
  return isOpen ? chat.id : refuse(403, "هذا متاح بين الأصدقاء فقط.", "not-friends");
}

export const endpoints: Endpoints = {
  "GET /auto-apology": (call) => {
    const wish = wishes(call.desk.state).get(keyOf(friendChatOf(call), call.me.id));
    return { configured: wish !== undefined, settings: wish?.settings };
  },

  "POST /auto-apology": (call) => {
    const { desk, me, field } = call;
    const key = keyOf(friendChatOf(call), me.id);
    const settings = field("settings") as AutoApologySettings;
    // Each switch needs its own consent, and only when it is on; switching off needs none.
    const isAgreed = (!settings.sends || field("confirmSending")) && (!settings.accepts || field("confirmReceiving"));
    if (!isAgreed) refuse(400, "أكّد موافقتك أولاً.", "consent");
    // Kept from the earlier wish, so that saving again doesn't cut short the pause between two
    // apologies. `savedAt` does start anew.
    const saidAt = wishes(desk.state).get(key)?.saidAt ?? 0;
    wishes(desk.state).set(key, { settings, savedAt: desk.now(), saidAt });
    return { configured: true, settings };
  },
};

export const sentences: Sentence[] = [
  ["أكّد موافقتك أولاً.", "Give your consent first.", "Önce onay ver."],
  ["هذا متاح بين الأصدقاء فقط.", "This is only for friends.", "Bu yalnızca arkadaşlar arasında kullanılabilir."],
];
