import type { AssistDescription } from "../../../../src/assist/session/record";
import { type Call, type Desk, type Endpoints, phoneOf, refuse, type Sentence } from "../../call";
import type { Town } from "../../families";
import { accountOf } from "../../people";
import { idOf } from "../../seed/people";
import { DAY_MS, MINUTE_MS } from "../../spans";
import { type Account, records } from "../../state";
import { otherSide, placedCalls } from "../calls/placed";
import { changed, endHelp, type Help, helpOf, helps, isHere, isLive, recordFor, type Side, sideOf, take } from "./help";

const CODE_MS = 10 * MINUTE_MS;
const MOST_WRONG_CODES = 10;
const ANSWER_MS = 5 * MINUTE_MS;
const SILENT_MS = 5 * MINUTE_MS;
const SILENT_SHARED_MS = MINUTE_MS;
const LONGEST_MS = 120 * MINUTE_MS;

/** when an account typed wrong codes: who goes on trying finds somebody's in the end */
export const wrongCodes = records<Account, number[]>(() => []);

const newSide = (account: string, now: number): Side => ({ account, phone: "", askedAt: now });

function newHelp(id: string, owner: Side, now: number, more: Partial<Help>): Help {
  const times = { codeExpiresAt: 0, createdAt: now, joinedAt: 0, startedAt: 0, endedAt: 0 };
  return {
    id,
    status: "waiting",
    code: "",
    owner,
    mode: "view",
    isServiceOn: false,
    isShared: false,
    ...times,
    ...more,
  };
}

/** Sara has been helped before. */
export function seed({ state, now, newId }: Town): void {
  const times = (daysAgo: number, joined: number, started: number, ended: number) => {
    const day = now - daysAgo * DAY_MS;
    const at = (minutes: number) => (minutes ? day + minutes * MINUTE_MS : 0);
    return { createdAt: day, joinedAt: at(joined), startedAt: at(started), endedAt: at(ended) };
  };
  const past = (helper: string, more: Partial<Help>) =>
    newHelp(newId(), newSide(idOf("sara"), 0), 0, { status: "ended", helper: newSide(idOf(helper), 0), ...more });
  helps(state).push(
    past("adel", {
      ...times(40, 1, 0, 2),
      status: "declined",
      scope: "device",
      perms: { control: false, voice: false },
      endReason: "owner-declined",
    }),
    past("layla", {
      ...times(12, 4, 5, 20),
      scope: "app",
      appLabel: "صور",
      perms: { control: false, voice: false },
      endReason: "idle",
    }),
    past("ahmad", {
      ...times(3, 1, 3, 28),
      scope: "device",
      perms: { control: true, voice: true },
      endReason: "ended-by-user",
    }),
  );
}

export function due(desk: Desk): void {
  const now = desk.now();
  for (const help of helps(desk.state).filter(isLive)) {
    const { status, owner, helper, isShared } = help;
    const isSilent = (side: Side) => now - side.askedAt >= (isShared ? SILENT_SHARED_MS : SILENT_MS);
    const isAsked = status === "requested" || status === "joined";
    if (status === "waiting" && now >= help.codeExpiresAt)
      endHelp(desk, help, { status: "expired", endReason: "code-expired" });
    else if (isAsked && now - help.joinedAt >= ANSWER_MS) endHelp(desk, help, { endReason: "no-answer" });
    else if (now - help.createdAt >= LONGEST_MS) endHelp(desk, help, { endReason: "max-duration" });
    else if (isSilent(owner)) endHelp(desk, help, { endReason: "owner-silent" });
    else if (helper && isSilent(helper)) endHelp(desk, help, { endReason: "helper-silent" });
  }
}

export function forget(desk: Desk, account: string): void {
  for (const help of helps(desk.state))
    if (sideOf(help, account)) endHelp(desk, help, { endReason: "ended-by-user", endedBy: account });
  const others = helps(desk.state).filter((help) => !sideOf(help, account));
  helps(desk.state).splice(0, Number.POSITIVE_INFINITY, ...others);
}

/** A person is in one session at a time. A new one takes the place of this phone's last one, and of any code. */
function makeRoom(call: Call): void {
  const { desk, me } = call;
  for (const help of helps(desk.state)) {
    const mine = sideOf(help, me.id);
    if (!mine || !isLive(help)) continue;
    if (help.status === "waiting") endHelp(desk, help, { endReason: "replaced", endedBy: me.id });
    else if (mine.phone === phoneOf(call)) endHelp(desk, help, { endReason: "ended-by-user", endedBy: me.id });
    else if (mine.phone) refuse(409, "لديك جلسة مساعدة على جهاز آخر. أنهِها أولاً.", "busy");
  }
}

function open(call: Call, help: Help, mine: Side): { id: string; expiresAt: number } {
  take(call, mine);
  helps(call.desk.state).push(help);
  changed(call.desk, help);
  return { id: help.id, expiresAt: help.codeExpiresAt || help.createdAt + ANSWER_MS };
}

/** The other one in a call that the two are in now, if that one is free. */
function callPeer({ desk, me, text }: Call): string {
  const found = placedCalls(desk.state).find(({ id }) => id === text("callId"));
  const isIn = found && [found.caller, found.callee].includes(me.id);
  if (!isIn || !found.acceptedAt || found.endedAt) return refuse(409, "هذه المكالمة لم تعد جارية.", "no-call");
  const peer = otherSide(found, me.id);
  const isBusy = helps(desk.state).some((help) => isLive(help) && sideOf(help, peer));
  return isBusy ? refuse(409, "لدى الطرف الآخر جلسة مساعدة الآن.", "peer-busy") : peer;
}

function newCode({ state }: Desk, id: string): string {
  const taken = new Set(helps(state).flatMap((help) => (isLive(help) ? help.code : [])));
  let code = 100_000 + (Number.parseInt(id.slice(0, 8), 16) % 900_000);
  while (taken.has(String(code))) code = code === 999_999 ? 100_000 : code + 1;
  return String(code);
}

/** The session that the owner's phone names, which only the owner may change so. */
function ownHelp(call: Call): Help {
  const help = helpOf(call);
  return help.owner.account === call.me.id ? help : refuse(403, "هذا لصاحب الجهاز وحده.", "forbidden");
}

function activeHelp(help: Help): Help {
  return help.status === "active" ? help : refuse(409, "لم تبدأ جلسة المساعدة بعد.", "not-active");
}

function descriptionIn({ field }: Call, type: AssistDescription["type"]): AssistDescription {
  const sdp = field("sdp") as AssistDescription | undefined;
  const isWhole = sdp?.type === type && typeof sdp.sdp === "string" && Number.isInteger(sdp.gen);
  return isWhole ? sdp : refuse(400, "طلب مساعدة غير مفهوم.", "bad-description");
}

/** A late copy takes nothing newer's place. */
const newest = (held: AssistDescription | undefined, next: AssistDescription) =>
  held && held.gen > next.gen ? held : next;

/** What a person is told of who was on their phone. */
function historyRow({ state }: Desk, help: Help) {
  const { id, helper, scope = "device", appLabel, perms = { control: false, voice: false }, endReason } = help;
  const { name, username } = accountOf(state, helper?.account ?? "");
  const times = {
    joinedAt: help.joinedAt || undefined,
    startedAt: help.startedAt || undefined,
    endedAt: help.endedAt || undefined,
  };
  return { id, helper: { name, username }, scope, appLabel, perms, ...times, endReason };
}

export const endpoints: Endpoints = {
  "GET /assist": (call) => {
    const { desk, me, text } = call;
    const all = helps(desk.state);
    if (text("history")) {
      const past = all.filter((help) => help.owner.account === me.id && help.joinedAt && !isLive(help));
      return { history: past.reverse().map((help) => historyRow(desk, help)) };
    }
    const mine = all.filter((help) => isHere(call, help));
    const found = text("id") ? mine.find(({ id }) => id === text("id")) : mine.filter(isLive).at(-1);
    if (!found) return { session: null };
    const side = sideOf(found, me.id);
    if (side) side.askedAt = desk.now();
    return { session: recordFor(call, found) };
  },

  "POST /assist create": (call) => {
    const { desk, me, text } = call;
    const now = desk.now();
    const id = `${desk.newId()}_help`;
    const owner = newSide(me.id, now);
    if (text("origin") === "call") {
      const helper = newSide(callPeer(call), now);
      makeRoom(call);
      return open(call, newHelp(id, owner, now, { status: "joined", helper, joinedAt: now }), owner);
    }
    makeRoom(call);
    const code = newCode(desk, id);
    return { ...open(call, newHelp(id, owner, now, { code, codeExpiresAt: now + CODE_MS }), owner), code };
  },

  "POST /assist request": (call) => {
    const { desk, me } = call;
    const now = desk.now();
    const owner = newSide(callPeer(call), now);
    const helper = newSide(me.id, now);
    makeRoom(call);
    return open(
      call,
      newHelp(`${desk.newId()}_help`, owner, now, { status: "requested", helper, joinedAt: now }),
      helper,
    );
  },

  "POST /assist join": (call) => {
    const { desk, me, text } = call;
    const wrong = wrongCodes(me);
    while (desk.now() - (wrong[0] ?? Number.POSITIVE_INFINITY) >= CODE_MS) wrong.shift();
    if (wrong.length >= MOST_WRONG_CODES) refuse(429, "أكواد خاطئة كثيرة. حاول بعد عشر دقائق.", "too-many-codes");
    const help = helps(desk.state).find((one) => isLive(one) && one.code !== "" && one.code === text("code"));
    // The answer to the first try may have been lost.
    const isAgain = help?.helper?.account === me.id && help.helper.phone === phoneOf(call);
    if (help?.owner.account === me.id) return refuse(409, "هذا كودك أنت. أعطه لمن سيساعدك.", "own-code");
    if (!help || (help.status !== "waiting" && !isAgain)) {
      wrong.push(desk.now());
      return refuse(404, "الكود غير صحيح أو انتهت صلاحيته.", "bad-code");
    }
    if (!isAgain) {
      makeRoom(call);
      const helper = newSide(me.id, desk.now());
      take(call, helper);
      Object.assign(help, { status: "joined", helper, joinedAt: desk.now() });
      changed(desk, help);
    }
    return { id: help.id, expiresAt: help.joinedAt + ANSWER_MS };
  },

  "POST /assist cancel-code": (call) => {
    const help = ownHelp(call);
    endHelp(call.desk, help, { status: "cancelled", endReason: "code-cancelled", endedBy: call.me.id });
  },

  "POST /assist decline": (call) => {
    const help = ownHelp(call);
    take(call, help.owner);
    endHelp(call.desk, help, { status: "declined", endReason: "owner-declined", endedBy: call.me.id });
  },

  "POST /assist consent": (call) => {
    const { desk, text, field } = call;
    const help = ownHelp(call);
    if (help.status === "waiting") refuse(409, "لم ينضم أحد بعد.", "nobody");
    if (help.status === "active") return;
    take(call, help.owner);
    const { control, voice } = (field("perms") ?? {}) as Record<string, unknown>;
    Object.assign(help, {
      status: "active",
      scope: text("scope") === "app" ? "app" : "device",
      appLabel: text("appLabel") || undefined,
      appPackage: text("appPackage") || undefined,
      perms: { control: control === true, voice: voice === true },
      startedAt: desk.now(),
    });
    changed(desk, help);
  },

  "POST /assist offer": (call) => {
    const help = activeHelp(ownHelp(call));
    help.offer = newest(help.offer, descriptionIn(call, "offer"));
    changed(call.desk, help);
  },

  "POST /assist answer": (call) => {
    const help = activeHelp(helpOf(call));
    if (help.helper?.account !== call.me.id) return refuse(403, "هذا للمساعد وحده.", "forbidden");
    help.answer = newest(help.answer, descriptionIn(call, "answer"));
    take(call, help.helper);
    changed(call.desk, help);
  },

  "POST /assist os-state": (call) => {
    const help = activeHelp(ownHelp(call));
    Object.assign(help, { isShared: call.field("screen") === true, isServiceOn: call.field("control") === true });
    changed(call.desk, help);
  },

  "POST /assist grant-control": (call) => {
    const help = activeHelp(ownHelp(call));
    if (!help.perms?.control) refuse(403, "اختار صاحب الجهاز المشاهدة فقط.", "view-only");
    help.mode = "control";
    changed(call.desk, help);
  },

  "POST /assist stop-control": (call) => {
    const help = helpOf(call);
    help.mode = "view";
    changed(call.desk, help);
  },

  "POST /assist end": (call) =>
    endHelp(call.desk, helpOf(call), { endReason: call.text("reason") || "idle", endedBy: call.me.id }),
};

export const sentences: Sentence[] = [
  [
    "أكواد خاطئة كثيرة. حاول بعد عشر دقائق.",
    "Too many wrong codes. Try again in ten minutes.",
    "Çok fazla yanlış kod. On dakika sonra yeniden dene.",
  ],
  [
    "اختار صاحب الجهاز المشاهدة فقط.",
    "The phone's owner chose viewing only.",
    "Telefonun sahibi yalnızca izlemeyi seçti.",
  ],
  ["الكود غير صحيح أو انتهت صلاحيته.", "This code is wrong or has expired.", "Bu kod yanlış ya da süresi dolmuş."],
  ["انتهت جلسة المساعدة.", "The help session has ended.", "Yardım oturumu sona erdi."],
  [
    "جلسة المساعدة على جهاز آخر لك.",
    "The help session is on another device of yours.",
    "Yardım oturumu başka bir cihazında.",
  ],
  ["جلسة المساعدة هذه غير موجودة.", "This help session doesn't exist.", "Böyle bir yardım oturumu yok."],
  ["طلب مساعدة غير مفهوم.", "This help request can't be read.", "Bu yardım isteği okunamadı."],
  [
    "لديك جلسة مساعدة على جهاز آخر. أنهِها أولاً.",
    "You have a help session on another device. End it first.",
    "Başka bir cihazında yardım oturumun var. Önce onu bitir.",
  ],
  [
    "لدى الطرف الآخر جلسة مساعدة الآن.",
    "The other person is in a help session right now.",
    "Karşı tarafın şu an bir yardım oturumu var.",
  ],
  ["لم تبدأ جلسة المساعدة بعد.", "The help session hasn't started yet.", "Yardım oturumu henüz başlamadı."],
  ["لم ينضم أحد بعد.", "Nobody has joined yet.", "Henüz kimse katılmadı."],
  [
    "هذا كودك أنت. أعطه لمن سيساعدك.",
    "This is your own code. Give it to whoever helps you.",
    "Bu senin kodun. Sana yardım edecek kişiye ver.",
  ],
  ["هذا لصاحب الجهاز وحده.", "Only the phone's owner can do this.", "Bunu yalnızca telefonun sahibi yapabilir."],
  ["هذا للمساعد وحده.", "Only the helper can do this.", "Bunu yalnızca yardımcı yapabilir."],
  ["هذه المكالمة لم تعد جارية.", "This call is no longer running.", "Bu görüşme artık sürmüyor."],
];
