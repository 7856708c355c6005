/*
 * Runs rooms in which several people watch the same film. The rooms live in a map reached through
 * the server's state, and requests that name a room pass through roomOf, which settles who may
 * enter; controlled and owned build on it with stricter demands. Setting a film or moving the
 * playback ends in play, which replaces the shared playback record and raises its sequence. People
 * come in through the room's invitation token, and the room lasts until its owner closes it or
 * their account goes.
 */
import { EVENING_TOKEN, FILMS_ORIGIN } from "../../films/films";
import { type Call, type Desk, type Endpoints, newToken, refuse, type Sentence, siteOf } from "../call";
import type { Town } from "../families";
import { hasBlocked } from "../people";
import { idOf } from "../seed/people";
import { appSettings } from "../settings";
import { records, type State } from "../state";

/**
 * Longer names are cut to this length, not refused.
 */
const MAX_NAME = 60;

/**
 * Holds either a fileId, for an upload, or a url, for a link, depending on whether uploaded or
 * linked made it.
 */
interface Medium {
  id: string;
  platform: string;
  fileId?: string;
  url?: string;
  title: string;
}

/**
 * The owner is normally among the members too, but their access doesn't depend on it.
 */
interface WatchRoom {
  id: string;
  name: string;
  owner: string;
  /** every member may control it */
  everyone: boolean;
  /**
   * Leaving takes an account out. A block by the owner doesn't: isIn checks that separately, so
   * the entry stays.
   */
  members: Set<string>;
  /** what its invitation holds */
  token: string;
  /**
   * The position is the one at updatedAt, not the current one. While playing, the time since then
   * has to be added.
   */
  playback: { state: "playing" | "paused"; position: number; updatedAt: number; sequence: number };
  media?: Medium;
}

export const watchRooms = records<State, Map<string, WatchRoom>>(() => new Map());

/**
 * Being a member isn't enough: the block is looked up at each check, so it works at once on people
 * already inside.
 */
const isIn = (state: State, { owner, members }: WatchRoom, account: string) =>
  members.has(account) && !hasBlocked(state, owner, account);

/**
 * The owner may enter even after leaving, when the set no longer holds them.
 */
const mayEnter = (state: State, room: WatchRoom, account: string) =>
  room.owner === account || isIn(state, room, account);

/** The room that a request names. Its owner comes back without an invitation. */
function roomOf({ desk, me, text }: Call): WatchRoom {
  // An unknown id and a closed room look the same, since closing removes the room from the map.
  const room = watchRooms(desk.state).get(text("id")) ?? refuse(404, "أُغلقت غرفة المشاهدة هذه.", "not-found");
  if (!mayEnter(desk.state, room, me.id)) refuse(403, "لست في غرفة المشاهدة هذه.", "not-inside");
  // Changes nothing for those already in the set. It matters for an owner who had left: any
  // request that names the room puts them back.
  room.members.add(me.id);
  return room;
}

/**
 * For changes to what is playing: everyone inside, or the owner alone, as the room is set up.
 */
function controlled(call: Call): WatchRoom {
  const room = roomOf(call);
  return room.everyone || room.owner === call.me.id ? room : refuse(403, "التحكم لصاحب الغرفة.", "forbidden");
}

function owned(call: Call): WatchRoom {
  const room = roomOf(call);
  return room.owner === call.me.id ? room : refuse(403, "هذا لصاحب الغرفة وحده.", "forbidden");
}

/**
 * Replaces the whole record, so position, time and sequence always belong together. Any state but
 * "playing" pauses, and a position of -5 becomes 0. The sequence goes from 3 to 4, say, even if
 * nothing else differs.
 */
function play(desk: Desk, room: WatchRoom, state: string, position: number): void {
  room.playback = {
    state: state === "playing" ? "playing" : "paused",
    position: Math.max(0, position),
    updatedAt: desk.now(),
    sequence: room.playback.sequence + 1,
  };
}

/**
 * The token isn't renewed here, so each invitation to a room is the same link and works until the
 * room is gone.
 */
const invitationTo = (call: Call, { token }: WatchRoom) => `${siteOf(call)}/?watch=${token}`;

/** A film that somebody uploaded for the room opens to whoever is in it, as long as it stands. */
function uploaded({ desk, me, text }: Call, room: WatchRoom): Omit<Medium, "id"> {
  const file = desk.state.files.get(text("fileId"));
  // The file must be the caller's own, uploaded for this room, and a video. A missing file fails
  // the first check.
  if (file?.owner !== me.id || file.target !== `watch:${room.id}` || !file.mime.startsWith("video/"))
    return refuse(400, "اختر فيديو رُفع إلى هذه الغرفة.", "bad-file");
  // Asked anew whenever somebody wants the file. It holds only while this same room object is in
  // the map and the person is in the room, so closing, leaving or a block ends the access without
  // touching the file.
  file.isOpenTo = (account) => watchRooms(desk.state).get(room.id) === room && isIn(desk.state, room, account);
  return { platform: "upload", fileId: file.id, title: file.name };
}

function linked({ field }: Call): Omit<Medium, "id"> {
  // Object() turns a missing value into an empty object, so a request without media ends in the
  // refusal below and not in an exception.
  const { platform, url, title } = Object(field("media")) as Record<string, unknown>;
  if (typeof url !== "string" || !url.startsWith("https://")) return refuse(400, "الرابط غير صالح.", "bad-link");
  return { platform: String(platform), url, title: String(title ?? "") };
}

export function seed({ state, now }: Town): void {
  // Id and token are fixed, so the room and its invitation are the same after each start.
  watchRooms(state).set("watch-evening", {
    id: "watch-evening",
    name: "سهرة أفلام الحارة",
    owner: idOf("heba"),
    everyone: true,
    members: new Set([idOf("heba"), idOf("layla")]),
    token: EVENING_TOKEN,
    playback: { state: "paused", position: 12, updatedAt: now, sequence: 3 },
    media: { id: "evening-film", platform: "link", url: `${FILMS_ORIGIN}/rooftop.webm`, title: "عود على السطح" },
  });
}

export function forget({ state }: Desk, account: string): void {
  // Rooms of others only lose a member, while the account's own rooms disappear for everyone in
  // them. The values are copied because the loop deletes from the map.
  for (const room of [...watchRooms(state).values()]) {
    room.members.delete(account);
    if (room.owner === account) watchRooms(state).delete(room.id);
  }
}

export const endpoints: Endpoints = {
  "GET /watch": (call) => {
    const { desk, me, text } = call;
    // Without an id the answer is the list of rooms that this person could enter now.
    if (!text("id")) {
      const mine = [...watchRooms(desk.state).values()].filter((room) => mayEnter(desk.state, room, me.id));
      return { rooms: mine.map(({ id, name, members }) => ({ id, name, memberCount: members.size })) };
    }
    // The token is left out; it is handed out only as a link. The server's time goes along so that
    // a client whose clock is off can still compare it with updatedAt.
    const { name, owner, everyone, members, playback, media } = roomOf(call);
    return { room: { name, owner, everyone, memberCount: members.size, serverTime: desk.now(), playback, media } };
  },

  "POST /watch create": (call) => {
    const { desk, me, text, field } = call;
    // Only an explicit false stops new rooms; a missing setting doesn't. Existing rooms carry on.
    if (appSettings(desk.state.settings).watch === false) refuse(403, "غرف المشاهدة متوقفة مؤقتاً.", "watch-off");
    // Trimmed before it is cut, so a name of nothing but spaces is refused as empty.
    const name = text("name").trim().slice(0, MAX_NAME) || refuse(400, "اكتب اسم الغرفة.", "empty");
    const room: WatchRoom = {
      id: desk.newId(),
      name,
      owner: me.id,
      everyone: field("everyone") === true,
      members: new Set([me.id]),
      token: newToken(desk),
      playback: { state: "paused", position: 0, updatedAt: desk.now(), sequence: 1 },
    };
    watchRooms(desk.state).set(room.id, room);
    return { id: room.id, url: invitationTo(call, room) };
  },

  "POST /watch media": (call) => {
    const room = controlled(call);
    // The new film gets a new id even if the link is the same. If uploaded or linked refuses, the
    // assignment never happens and the old film stays.
    room.media = { id: call.desk.newId(), ...(call.text("fileId") ? uploaded(call, room) : linked(call)) };
    // The old position means nothing in a new film, so it starts paused at 0.
    play(call.desk, room, "paused", 0);
  },

  "POST /watch playback": (call) => play(call.desk, controlled(call), call.text("state"), call.number("position")),

  "POST /watch invite": (call) => ({ url: invitationTo(call, roomOf(call)) }),

  "POST /watch join": ({ desk, me, text }) => {
    const room = [...watchRooms(desk.state).values()].find(({ token }) => token === text("token"));
    // Somebody blocked gets the same answer as somebody with a dead link.
    if (!room || hasBlocked(desk.state, room.owner, me.id))
      return refuse(404, "انتهت هذه الدعوة أو أُغلقت غرفتها.", "not-found");
    room.members.add(me.id);
    return { id: room.id };
  },

  "POST /watch leave": (call) => void roomOf(call).members.delete(call.me.id),

  "POST /watch close": (call) => void watchRooms(call.desk.state).delete(owned(call).id),
};

/**
 * Arabic, English and Turkish for the refusals above; the first column has to match them word for
 * word.
 */
export const sentences: Sentence[] = [
  ["أُغلقت غرفة المشاهدة هذه.", "This watch room was closed.", "Bu izleme odası kapatıldı."],
  ["اختر فيديو رُفع إلى هذه الغرفة.", "Choose a video uploaded to this room.", "Bu odaya yüklenmiş bir video seç."],
  ["غرف المشاهدة متوقفة مؤقتاً.", "Watch rooms are paused for now.", "İzleme odaları şimdilik durduruldu."],
  ["اكتب اسم الغرفة.", "Write the room's name.", "Odanın adını yaz."],
  ["الرابط غير صالح.", "The link isn't valid.", "Bağlantı geçerli değil."],
  ["التحكم لصاحب الغرفة.", "Only the room's owner can control it.", "Odayı yalnızca sahibi yönetebilir."],
  [
    "انتهت هذه الدعوة أو أُغلقت غرفتها.",
    "This invitation has expired, or its room was closed.",
    "Bu davetin süresi doldu veya odası kapatıldı.",
  ],
  ["لست في غرفة المشاهدة هذه.", "You aren't in this watch room.", "Bu izleme odasında değilsin."],
  ["هذا لصاحب الغرفة وحده.", "Only the room's owner can do this.", "Bunu yalnızca odanın sahibi yapabilir."],
];
