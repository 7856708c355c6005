/*
 * Keeps the short-lived statuses that friends show each other. Both seed and "create" go through
 * post, which appends to one list per state, so the list stays in order of time and the newest is
 * at the end. Nothing removes a status when its day is over: each reader leaves it out by asking
 * isLive. Requests about a single status go through statusOf, and those meant for its author
 * through ownStatusOf.
 */
import { type Call, type Endpoints, refuse, type Sentence } from "../call";
import type { Town } from "../families";
import { accountOf, areFriends, avatarUrl, friendsOf } from "../people";
import { idOf } from "../seed/people";
import { HOUR_MS } from "../spans";
import { records, type State, type StoredBytes } from "../state";

const LIFE_MS = 24 * 3_600_000;
const MAX_TEXT = 280;
const BACKGROUNDS = ["g1", "g2", "g3", "g4", "g5", "g6"];

interface Status {
  id: string;
  author: string;
  kind: "text" | "image" | "video";
  text: string;
  /**
   * A text status has a background, a picture or video has a file.
   */
  bg?: string;
  file_id?: string;
  created_at: number;
  /** who saw it, and when */
  views: Map<string, number>;
  /** its author no longer wants to see it */
  isHidden: boolean;
}

/** Oldest first; those that are over a day old are nobody's any more. */
const statuses = records<State, Status[]>(() => []);

/**
 * At exactly 24 hours a status is already over.
 */
const isLive = ({ created_at }: Status, now: number) => now - created_at < LIFE_MS;

function post(state: State, status: Omit<Status, "views" | "isHidden">, file?: StoredBytes): Status {
  const posted: Status = { ...status, views: new Map(), isHidden: false };
  statuses(state).push(posted);
  // The file is opened to the author's friends only as long as the status lives. The check runs at
  // each request and looks for this very object in the list, so deleting the status or ending the
  // friendship closes the file too.
  if (file)
    file.isOpenTo = (account, now) =>
      statuses(state).includes(posted) && isLive(posted, now) && areFriends(state, account, posted.author);
  return posted;
}

/**
 * The look is either the name of a background or the id of a seeded file.
 */
type Moment = [who: string, hours: number, text: string, look: string, seenBy: string[]];

/**
 * Listed from the oldest to the newest, as the list of statuses expects.
 */
const today: Moment[] = [
  ["omar", 21, "مين بدّو قطة صغيرة؟ 🐈", "g4", ["sara", "ahmad"]],
  ["souad", 15, "اللهم بارك لنا في يومنا 🌹", "g3", []],
  ["sara", 9, "القهوة أولاً، ثم العالم ☕", "g1", ["ahmad", "layla", "heba"]],
  ["ahmad", 6, "يوم طويل، بس خلص الشغل ✅", "g2", ["sara"]],
  ["yazan", 5, "برلين بالليل", "view-city", []],
  ["layla", 4, "أول ورد السنة", "view-flowers", []],
  ["ahmad", 3, "", "view-lake", []],
  ["yazan", 2, "ثلاثون ثانية من الطريق إلى البيت", "film-night", []],
  ["layla", 1, "خمس دقايق بحر", "film-beach", []],
];

export function seed({ state, now, newId }: Town): void {
  for (const [who, hours, text, look, seenBy] of today) {
    // Whether a file of that name exists decides between a text and a media status; names that
    // start with "film" are videos.
    const file = state.files.get(look);
    const content = file
      ? { kind: look.startsWith("film") ? ("video" as const) : ("image" as const), file_id: look }
      : { kind: "text" as const, bg: look };
    const created_at = now - hours * HOUR_MS;
    const status = post(state, { id: newId(), author: idOf(who), text, created_at, ...content }, file);
    // Viewers follow each other ten minutes apart: for Sara's status, Ahmad saw it after 10
    // minutes, Layla after 20 and Heba after 30.
    for (const [index, viewer] of seenBy.entries()) status.views.set(idOf(viewer), created_at + (index + 1) * 600_000);
  }
}

function statusOf({ desk, text }: Call): Status {
  const status = statuses(desk.state).find(({ id }) => id === text("id"));
  // An expired status gets the same answer as one that never existed.
  return status && isLive(status, desk.now()) ? status : refuse(404, "انتهت هذه الحالة.", "not-found");
}

function ownStatusOf(call: Call): Status {
  const status = statusOf(call);
  return status.author === call.me.id ? status : refuse(403, "هذه ليست حالتك.", "forbidden");
}

export const endpoints: Endpoints = {
  "GET /statuses": ({ desk, me }) => {
    const live = statuses(desk.state).filter((status) => isLive(status, desk.now()));
    const by = (author: string) => live.filter((status) => status.author === author);
    // Copies only what a phone may have; the map of viewers and isHidden stay here.
    const shown = ({ id, kind, text, bg, file_id, created_at }: Status) => ({
      id,
      kind,
      text,
      bg,
      file_id,
      created_at,
    });
    const people = friendsOf(desk.state, me.id).flatMap((friend) => {
      const items = by(friend.id).map((status) => ({ ...shown(status), seen: status.views.has(me.id) }));
      const user = { id: friend.id, name: friend.name, avatarUrl: avatarUrl(friend) };
      // An empty array vanishes in flatMap, so friends without a live status don't appear.
      return items.length > 0 ? { user, items, allSeen: items.every(({ seen }) => seen) } : [];
    });
    // The items are oldest first, so the last is the newest.
    const newest = ({ items }: (typeof people)[number]) => items.at(-1)?.created_at ?? 0;
    // Friends with something unseen come first, as false counts 0 and true 1. Within each group
    // the latest status leads.
    people.sort((one, other) => Number(one.allSeen) - Number(other.allSeen) || newest(other) - newest(one));
    // Hiding takes a status only out of its author's own list; friends still get it above.
    const mine = by(me.id).filter(({ isHidden }) => !isHidden);
    return { mine: mine.map((status) => ({ ...shown(status), views: status.views.size })), people };
  },

  "POST /statuses create": ({ desk, me, text }) => {
    const { state } = desk;
    const common = { id: desk.newId(), author: me.id, text: text("text"), created_at: desk.now() };
    // The limit holds for the words under a picture or video as well, so it is checked before the
    // two ways part.
    if (common.text.length > MAX_TEXT) refuse(413, "النص طويل. الحد ٢٨٠ حرفاً.", "too-long");
    if (!text("fileId")) {
      if (!common.text.trim()) refuse(400, "اكتب حالتك أولاً.", "empty");
      // An unknown background falls back to the first one.
      const bg = BACKGROUNDS.includes(text("bg")) ? text("bg") : "g1";
      return { id: post(state, { ...common, kind: "text", bg }).id };
    }
    const file = state.files.get(text("fileId"));
    const kind = file?.mime.startsWith("video/") ? "video" : "image";
    // The file has to belong to the person, have been uploaded for a status, and be an image or a
    // video. A missing file fails here too.
    const isMine = file?.owner === me.id && file.target.startsWith("status:") && /^(image|video)\//.test(file.mime);
    // The kind that the phone names must also match what the file's type says.
    if (!isMine || text("kind") !== kind) refuse(400, "اختر صورة أو فيديو.", "bad-file");
    return { id: post(state, { ...common, kind, file_id: file?.id }, file).id };
  },

  "POST /statuses view": (call) => {
    const { id } = call.me;
    const status = statusOf(call);
    // Somebody who isn't a friend is told the same as if the status were over.
    if (!areFriends(call.desk.state, id, status.author)) refuse(404, "انتهت هذه الحالة.", "not-found");
    // Only the first look counts, so the map stays in the order in which people first saw it.
    if (!status.views.has(id)) status.views.set(id, call.desk.now());
  },

  "POST /statuses viewers": (call) => {
    // Viewers whose account is gone are left out before their names are looked up.
    const views = [...ownStatusOf(call).views].filter(([id]) => call.desk.state.accounts.has(id));
    const viewers = views.map(([id, at]) => {
      const account = accountOf(call.desk.state, id);
      return { id, name: account.name, avatarUrl: avatarUrl(account), at };
    });
    // The latest viewer comes first.
    return { viewers: viewers.reverse() };
  },

  "POST /statuses delete": (call) => {
    const all = statuses(call.desk.state);
    // ownStatusOf refuses before anything is removed. What it returns comes from this same list,
    // so indexOf finds it.
    all.splice(all.indexOf(ownStatusOf(call)), 1);
  },

  "POST /statuses hide": (call) => {
    ownStatusOf(call).isHidden = true;
  },
};

/**
 * Each row holds the Arabic text given to refuse, then English and Turkish.
 */
export const sentences: Sentence[] = [
  ["اختر صورة أو فيديو.", "Choose a photo or a video.", "Bir fotoğraf veya video seç."],
  ["اكتب حالتك أولاً.", "Write your status first.", "Önce durumunu yaz."],
  ["النص طويل. الحد ٢٨٠ حرفاً.", "The text is too long: 280 letters at most.", "Metin çok uzun: en fazla 280 harf."],
  ["انتهت هذه الحالة.", "This status is over.", "Bu durumun süresi doldu."],
  ["هذه ليست حالتك.", "This isn't your status.", "Bu senin durumun değil."],
];
