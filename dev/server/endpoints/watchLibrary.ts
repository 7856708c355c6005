/*
 * Keeps what an account has watched, likes and has put into lists, each account seeing only its
 * own. In all three collections the link identifies an entry: adding one again replaces it in the
 * history and the favourites, while a playlist turns the duplicate down. Entries come from the
 * client through itemOf, which insists on an https link, and lists are found through listOf, which
 * searches only the caller's. The general answer gives counts and a short excerpt, and the full
 * collections are asked for by part.
 */
import { FILMS_ORIGIN, townLinks } from "../../films/films";
import { type Call, type Endpoints, refuse, type Sentence } from "../call";
import type { Town } from "../families";
import { accountOf } from "../people";
import { idOf } from "../seed/people";
import { HOUR_MS } from "../spans";
import { type Account, records } from "../state";
import { tellOperations } from "./admin/operations";

const RECENT = 12;
/**
 * The history drops its oldest entries at the limit. The other three refuse with 409 until
 * something is deleted.
 */
const LIMITS = { history: 300, favorites: 500, playlists: 50, items: 200 };

/**
 * position is where the film was left, while watchedSeconds adds up over all viewings, so it can
 * exceed the duration.
 */
interface Entry {
  url: string;
  title: string;
  thumb: string;
  provider: string;
  kind: string;
  position: number;
  duration: number;
  watchedSeconds: number;
}

interface Playlist {
  id: string;
  name: string;
  kind: "later" | "custom";
  updatedAt: number;
  /**
   * Items have ids of their own, by which list-remove and list-order name them.
   */
  items: (Entry & { id: string })[];
}

interface Library {
  /** newest first, as the favourites */
  history: (Entry & { watchedAt: number })[];
  favorites: (Entry & { createdAt: number })[];
  playlists: Playlist[];
}

const libraryOf = records<Account, Library>(() => ({ history: [], favorites: [], playlists: [] }));

/**
 * A missing item becomes an empty object, has no url and is refused like a bad link.
 */
function itemOf({ field }: Call): Entry {
  const item = Object(field("item")) as Entry;
  return item.url?.startsWith("https://") ? item : refuse(400, "الرابط غير صالح.", "bad-link");
}

/**
 * Another account's list id gives the same 404 as an unknown one. The result is the stored list
 * itself, so callers change it in place.
 */
const listOf = ({ me, text }: Call): Playlist =>
  libraryOf(me).playlists.find(({ id }) => id === text("id")) ?? refuse(404, "القائمة غير موجودة.", "not-found");

/**
 * Returns a new array and leaves the old one alone, so callers have to assign the result. A link
 * that isn't there changes nothing.
 */
const without = <One extends { url: string }>(entries: One[], url: string) =>
  entries.filter((entry) => entry.url !== url);

/**
 * hours is how long before the start of the town it was watched.
 */
type Past = [link: string, provider: string, kind: string, hours: number, position: number];

/**
 * Sorted from newest to oldest, which seed relies on: it copies this order into the history
 * without sorting.
 */
const past: Past[] = [
  ["https://www.youtube.com/watch?v=k3Xq9sLmW0a", "youtube", "video", 0.2, 0],
  [`${FILMS_ORIGIN}/souk.webm`, "direct", "video", 2, 24],
  ["https://open.spotify.com/episode/4rOoJ6Egrf8K2IrywzwOMk", "spotify", "podcast", 24, 0],
  ["https://vimeo.com/81234567", "vimeo", "video", 26, 0],
  ["https://www.instagram.com/p/Cabc12-xYz/", "instagram", "post", 70, 0],
  ["https://www.tiktok.com/@_/video/7312345678901234567", "tiktok", "short", 95, 0],
  [`${FILMS_ORIGIN}/harbour.webm`, "direct", "video", 120, 58],
];

/**
 * The gap in the pattern skips the hours, which only seed needs. A link that townLinks doesn't
 * know gets empty texts and a duration of 0. One viewing is assumed, so a position of 24 also
 * means 24 watched seconds.
 */
const entryOf = ([url, provider, kind, , position]: Past): Entry => {
  const { title = "", thumbnail: thumb = "", duration = 0 } = townLinks[url] ?? {};
  return { url, title, thumb, provider, kind, position, duration, watchedSeconds: position };
};

export function seed({ state, now, newId }: Town): void {
  const library = libraryOf(accountOf(state, idOf("sara")));
  library.history = past.map((one) => ({ ...entryOf(one), watchedAt: now - one[3] * HOUR_MS }));
  // The three newest entries are favourites too, added at the hour they were watched.
  library.favorites = past.slice(0, 3).map((one) => ({ ...entryOf(one), createdAt: now - one[3] * HOUR_MS }));
  // Items get fresh ids in each list, since the same entry can stand in several.
  const list = (name: string, kind: Playlist["kind"], days: number, entries: Past[]): Playlist => ({
    id: newId(),
    name,
    kind,
    updatedAt: now - days * 24 * HOUR_MS,
    items: entries.map((one) => ({ ...entryOf(one), id: newId() })),
  });
  // The first list receives the four entries of kind "video", the second a podcast and a video,
  // and the third stays empty.
  library.playlists = [
    list(
      "أفلام لليلة الخميس",
      "custom",
      1,
      past.filter(([, , kind]) => kind === "video"),
    ),
    list("شاهد لاحقاً", "later", 3, past.slice(2, 4)),
    list("للمطبخ", "custom", 9, []),
  ];
}

export const endpoints: Endpoints = {
  "GET /watch-library": (call) => {
    const { history, favorites, playlists } = libraryOf(call.me);
    // An unknown part isn't refused; it gets the general answer at the end.
    const part = call.text("part");
    if (part === "history") return { items: history };
    if (part === "favorites") return { items: favorites };
    if (part === "playlist") {
      const { items, id, name, kind } = listOf(call);
      return { playlist: { id, name, kind }, items };
    }
    // The items themselves stay out, only their number goes along. This also makes a new array, so
    // sorting it doesn't disturb the stored order.
    const lists = playlists.map(({ items, ...list }) => ({ ...list, count: items.length }));
    // The "later" list comes first, then the most recently changed. Of the seeded lists, the one
    // for later, 3 days old, stands before the custom ones of 1 and 9 days.
    lists.sort(
      (one, other) => Number(other.kind === "later") - Number(one.kind === "later") || other.updatedAt - one.updatedAt,
    );
    const counts = { history: history.length, favorites: favorites.length };
    return { playlists: lists, counts, recent: history.slice(0, RECENT) };
  },

  "POST /watch-library history-add": (call) => {
    const library = libraryOf(call.me);
    const item = itemOf(call);
    // Must be looked up before the entry is taken out below, or the time watched so far would be
    // lost.
    const old = library.history.find(({ url }) => url === item.url);
    // The new report wins, but an empty title, picture or duration is filled from the old entry.
    // Watched time is added: 30 seconds stored and 12 reported make 42, so the client has to send
    // only what is new. The position is simply replaced.
    const merged = {
      ...item,
      title: item.title || old?.title || "",
      thumb: item.thumb || old?.thumb || "",
      duration: item.duration || old?.duration || 0,
      watchedSeconds: item.watchedSeconds + (old?.watchedSeconds ?? 0),
      watchedAt: call.desk.now(),
    };
    // The entry moves to the front. With 300 others already there, the last and oldest falls off.
    library.history = [merged, ...without(library.history, item.url)].slice(0, LIMITS.history);
  },
  "POST /watch-library history-remove": ({ me, text }) => {
    const library = libraryOf(me);
    library.history = without(library.history, text("url"));
  },
  "POST /watch-library history-clear": ({ me }) => {
    libraryOf(me).history = [];
  },

  "POST /watch-library fav-add": (call) => {
    const library = libraryOf(call.me);
    const item = itemOf(call);
    // The link's own old entry doesn't count towards the limit, so with 500 favourites one of them
    // can still be added again, which moves it to the front.
    const others = without(library.favorites, item.url);
    if (others.length >= LIMITS.favorites) refuse(409, "المفضلة ممتلئة. احذف بعض العناصر أولاً.", "full");
    library.favorites = [{ ...item, createdAt: call.desk.now() }, ...others];
  },
  "POST /watch-library fav-remove": ({ me, text }) => {
    const library = libraryOf(me);
    library.favorites = without(library.favorites, text("url"));
  },

  "POST /watch-library list-create": ({ desk, me, text }) => {
    const { playlists } = libraryOf(me);
    const kind = text("kind") === "later" ? "later" : "custom";
    // There is one list for later at most. Asking for it again returns the existing id, and
    // because this precedes the limit it works even with 50 lists.
    const later = kind === "later" && playlists.find((list) => list.kind === "later");
    if (later) return { id: later.id };
    if (playlists.length >= LIMITS.playlists) refuse(409, "وصلت إلى الحد الأقصى من القوائم.", "full");
    const list: Playlist = { id: desk.newId(), name: text("name"), kind, updatedAt: desk.now(), items: [] };
    playlists.unshift(list);
    return { id: list.id };
  },
  "POST /watch-library list-rename": (call) => {
    // The new updatedAt also moves the list up in the overview.
    Object.assign(listOf(call), { name: call.text("name"), updatedAt: call.desk.now() });
  },
  "POST /watch-library list-delete": (call) => {
    const { playlists } = libraryOf(call.me);
    // listOf refuses an unknown id before splice runs. Otherwise an index of -1 would delete the
    // last list.
    playlists.splice(playlists.indexOf(listOf(call)), 1);
  },
  "POST /watch-library list-add": (call) => {
    const list = listOf(call);
    const item = itemOf(call);
    // Checked before the limit, so a full list still reports a duplicate as such.
    if (list.items.some(({ url }) => url === item.url)) return { duplicate: true };
    if (list.items.length >= LIMITS.items) refuse(409, "القائمة ممتلئة.", "full");
    // The id comes after the spread, so one sent along by the client can't replace it.
    list.items.push({ ...item, id: call.desk.newId() });
    list.updatedAt = call.desk.now();
    return { duplicate: false };
  },
  "POST /watch-library list-remove": (call) => {
    const list = listOf(call);
    list.items = list.items.filter(({ id }) => id !== call.text("itemId"));
  },
  "POST /watch-library list-order": (call) => {
    const list = listOf(call);
    // Accepts a single id as well as an array. Without the field no item is named, and the order
    // stays as it was.
    const order = [call.field("order")].flat();
    // What another phone has added meanwhile isn't named, and stays at the end.
    const place = (id: string) => (order.includes(id) ? order.indexOf(id) : order.length);
    // With items a, b, c, d and the order c, a, the places are 1, 2, 0, 2 and the result is c, a,
    // b, d. Items of equal place keep their order because the sort is stable.
    list.items.sort((one, other) => place(one.id) - place(other.id));
  },

  "POST /watch-library report": ({ desk, text }) => {
    if (!text("url") || !text("reason")) refuse(400, "اختر سبب البلاغ.", "empty");
    // Only the first 200 characters of the link go into the message.
    tellOperations(desk, "report", `بلاغ عن رابط: ${text("url").slice(0, 200)}`);
  },
};

/**
 * The refusals above in Arabic, English and Turkish, matched by the Arabic wording.
 */
export const sentences: Sentence[] = [
  ["اختر سبب البلاغ.", "Choose a reason for the report.", "Şikayet için bir neden seç."],
  [
    "المفضلة ممتلئة. احذف بعض العناصر أولاً.",
    "Your favourites are full. Delete some items first.",
    "Favorilerin dolu. Önce bazı öğeleri sil.",
  ],
  ["القائمة غير موجودة.", "This list doesn't exist.", "Böyle bir liste yok."],
  ["القائمة ممتلئة.", "The list is full.", "Liste dolu."],
  ["وصلت إلى الحد الأقصى من القوائم.", "You have as many lists as you can have.", "En fazla liste sayısına ulaştın."],
];
