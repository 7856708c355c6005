import { type Device, withinTime } from "../../core/device";
import { errorText } from "../../core/errors/text";
import type { Undo } from "../../core/events";
import { wasCancelled } from "../../core/people/share";
import type { Api } from "../../core/server/server";
import { createStore, type Readable } from "../../core/store";
import { ATTACHMENT_SIZE_LIMIT } from "../../media/files/kinds";
import type { PlaybackReport } from "../../media/player/playback";
import type { WatchPlayerSettings } from "../../media/player/settings";
import type { Notify } from "../../state/actions";
import {
  deviceFileItem,
  enrichWatchItem,
  itemFromLink,
  itemFromLinkResult,
  type LocalMedium,
  newItemId,
  releaseItem,
  type WatchLinkMeta,
  type WatchMediaItem,
} from "../items/item";
import type { QueueMode } from "../items/queue";
import type { EntryDraft, WatchLibrary, WatchLibraryEntry } from "../library/entry";
import { libraryEntryOf, resumePoint } from "../library/entry";
import { classifyWatchLink, type WatchLinkResult } from "../links/classify";
import { openExternal } from "../links/openExternal";
import { givenTitle } from "../links/providers";
import type { Together, TogetherHost } from "../rooms/room";
import {
  type EntryList,
  FIRST_STATE,
  isStream,
  leftBehind,
  nextPlace,
  playsInStage,
  previousPlace,
  reduceWatch,
  type WatchEvent,
  type WatchState,
} from "./state";

export interface Question {
  title: string;
  text?: string;
  ok: string;
  cancel?: string;
  danger?: boolean;
}

interface Options {
  device: Pick<Device, "clock" | "network">;
  api: Api;
  library: WatchLibrary;
  together: Together;
  /** Finds out whether the phone's own player is there. */
  detect(): Promise<unknown>;
  notify: Notify;
  /** where the history says that a link was left */
  placeOf(url: string): Place;
  /** what the person has chosen */
  wishes: Pick<Readable<{ settings: WatchPlayerSettings; isPrivate: boolean }>, "get">;
  ask(question: Question): Promise<boolean>;
}

export type Place = Partial<Pick<WatchLibraryEntry, "position" | "duration">>;

interface WatchingView extends WatchState {
  /** something is being opened or sent */
  busy: boolean;
  error: string;
}

interface Opening {
  /** what the library knows of it, and where it goes on */
  entry?: WatchLibraryEntry;
  /** a part of the library in which it stands */
  list?: EntryList;
  /** the place of a step in what is played already */
  step?: number;
  /** It came from another app or a private chat: a room isn't told. */
  isOwn?: boolean;
}

/** the watch tab, seen from a chat */
interface Beside {
  isShown(): boolean;
  show(): void;
}

export type Watching = ReturnType<typeof createWatching>;

const LOOKUP_MS = 9_000;

/** What one watches, alone or in a room: how it is opened, what follows it and what is kept of it. */
export function createWatching(options: Options) {
  const { device, api, library, together, detect, notify, placeOf, wishes, ask } = options;
  const view = createStore<WatchingView>({ ...FIRST_STATE, busy: false, error: "" });
  const patch = (part: Partial<WatchingView>) => view.set((now) => ({ ...now, ...part }));
  /** the latest opening wins, however long each takes */
  let openings = 0;
  let running = 0;

  function change(event: WatchEvent): void {
    const before = view.get();
    // What went wrong on one page is no news on the next.
    const forgets = event.type === "go" && { error: "" };
    view.set((now) => ({ ...now, ...reduceWatch(now, event), ...forgets }));
    for (const item of leftBehind(before, view.get())) releaseItem(item);
  }

  const isOn = (id: string) => view.get().current?.id === id;

  /** Runs one task with the screen busy. True when it went well; else its words stand on the page. */
  async function run(task: () => Promise<unknown>, failure: string): Promise<boolean> {
    running++;
    patch({ busy: true, error: "" });
    try {
      await task();
      return true;
    } catch (error) {
      // Whoever closes the phone's share sheet knows it.
      if (!wasCancelled(error)) patch({ error: errorText(error, failure) });
      return false;
    } finally {
      patch({ busy: --running > 0 });
    }
  }

  // ---------- what is kept

  function record(item: WatchMediaItem, known: Partial<EntryDraft> = {}): void {
    const { settings, isPrivate } = wishes.get();
    if (!item.url || isPrivate || !settings.saveHistory) return;
    // Without a title it keeps the one that it has there.
    library.addHistory({ ...libraryEntryOf(item), title: item.title, ...known }).catch(() => {
      // The history is no reason to disturb a film.
    });
  }

  async function lookUp(item: WatchMediaItem, place: Place): Promise<void> {
    const path = `/watch-resolve?url=${encodeURIComponent(item.url)}`;
    try {
      const meta = await withinTime(device.clock, LOOKUP_MS, (signal) =>
        api<WatchLinkMeta>(path, undefined, { signal }),
      );
      const { current } = view.get();
      if (current?.id !== item.id) return;
      const known = enrichWatchItem(current, meta);
      change({ type: "replace", id: item.id, item: known });
      record(known, place);
    } catch (error) {
      const text = errorText(error);
      // not translated: the server's own words for what nobody can watch
      if (isOn(item.id) && /خاص|غير موجود/.test(text)) notify(text, "bad");
    }
  }

  // ---------- putting something on

  async function mayLoad(): Promise<boolean> {
    if (!wishes.get().settings.wifiOnly || device.network.type() !== "cellular") return true;
    return ask({
      title: "أنت على بيانات الجوال",
      text: "فعّلت «المشاهدة عبر Wi-Fi فقط». هل تريد التشغيل الآن؟",
      ok: "تشغيل الآن",
      cancel: "ليس الآن",
    });
  }

  /** Everything that follows once a link is on. The place where it was left stays until there is a newer one. */
  function follow(item: WatchMediaItem, entry?: Place): void {
    // What was saved or listed knows of no place.
    const { position = 0, duration = 0 } = entry?.position ? entry : placeOf(item.url);
    const place = { position, duration };
    record(item, place);
    void lookUp(item, place);
  }

  async function share(item: WatchMediaItem): Promise<void> {
    try {
      await together.share(item);
    } catch (error) {
      if (isOn(item.id)) patch({ error: errorText(error, "تعذر مشاركة الرابط مع الغرفة.") });
    }
  }

  async function itemOf(found: WatchLinkResult): Promise<WatchMediaItem> {
    const item = itemFromLinkResult(found);
    if (item.providerId !== "tiktok" || item.mediaId || !item.playable) return item;
    const { url } = await api<{ url: string }>(`/resolve-tiktok?url=${encodeURIComponent(item.canonicalUrl)}`);
    return itemFromLink(url) ?? fail("تعذر فتح رابط TikTok المختصر.");
  }

  /** Opens a link. False when it is refused, can't be had, or isn't wanted any more. */
  async function open(text: string, { entry, list, step, isOwn }: Opening = {}): Promise<boolean> {
    const mine = ++openings;
    let isOpen = false;
    await run(async () => {
      await detect();
      const found = classifyWatchLink(text);
      const made = found.ok ? await itemOf(found) : fail(found.message);
      const item = entry ? { ...made, ...aboutEntry(entry) } : made;
      if (!(await mayLoad()) || mine !== openings) return;
      // A list that repeats would never show the beginning of what was once left in its middle.
      if (step !== undefined) change({ type: "step", item, index: step });
      else change({ type: "open", item, startAt: entry ? resumePoint(entry) : 0, ...(list && { list }) });
      isOpen = true;
      follow(item, entry);
      if (together.get().roomId && !isOwn) void share(item);
    }, "تعذر فتح الرابط.");
    return isOpen;
  }

  async function openKept(entry: WatchLibraryEntry, list: EntryList | undefined): Promise<void> {
    const isOpen = await open(entry.url, { entry, ...(list && { list }) });
    const { error, page } = view.get();
    // The library's pages have no place for it.
    if (!isOpen && error && page !== "home") notify(error, "bad");
  }

  /** From a chat, over whatever page is open. What can't go on in the dock opens at its source. */
  async function openBeside(link: string, { isShown, show }: Beside): Promise<void> {
    await run(async () => {
      await detect();
      const item = itemFromLink(link) ?? undefined;
      if (!isShown() && !playsInStage(item)) {
        if (!isStream(item)) return openAtSource(link);
        // The phone's own player is started from its card.
        show();
      }
      if (!(await open(link, { isOwn: true })) && !isShown() && view.get().error)
        notify("تعذر تشغيل الرابط هنا. افتحه من مصدره.", "bad");
    }, "");
  }

  /** A browser opens a window only right after a touch: where that is too long ago, another one is asked for. */
  async function openAtSource(link: string): Promise<void> {
    if (openExternal(link)) return;
    if (await ask({ title: "يُفتح هذا الرابط في مصدره", ok: "فتح في المصدر" })) openExternal(link);
  }

  /** Plays files of this phone, which nobody else sees. */
  function openFiles(items: readonly WatchMediaItem[]): void {
    const [item] = items;
    if (!item) return;
    openings++;
    patch({ error: "" });
    change({ type: "open", item, queue: items });
  }

  async function pickFiles(files: readonly File[]): Promise<void> {
    if (files.every(({ name }) => /\.(srt|vtt)$/i.test(name)))
      return notify("افتح الفيديو أولاً ثم أضف الترجمة من زر CC داخل المشغل.", "bad");
    if (together.get().roomId) return shareFile(files);
    const items = files.flatMap((file) => deviceFileItem(file) ?? []);
    if (items.length === 0)
      return patch({
        error: "هذه الصيغة غير مدعومة. اختر صورة أو فيديو أو ملفاً صوتياً (MP4، WebM، MP3، JPEG، PNG، WebP، GIF…).",
      });
    const ignored = files.length - items.length;
    if (ignored > 0) notify(`تم تجاهل ${ignored} ملف غير مدعوم.`);
    openFiles(items);
  }

  /** In a room one film of the phone can be everybody's. It comes back through the room, for its sender too. */
  async function shareFile(files: readonly File[]): Promise<void> {
    const film = files.find(({ type }) => type.startsWith("video/"));
    if (!film) return notify("في الغرفة يمكن مشاركة فيديو واحد من جهازك فقط.", "bad");
    await offer(film.size, async () => film);
  }

  async function offer(size: number, load: () => Promise<File>): Promise<void> {
    if (size > ATTACHMENT_SIZE_LIMIT) return patch({ error: "الفيديو حتى 50MB." });
    const isWanted = await ask({
      title: "مشاركة الملف مع الغرفة",
      text: "لمشاركة الملف مع أصدقاء الغرفة سيُرفع إلى خادم زورفا. المتابعة؟",
      ok: "رفع ومشاركة",
    });
    if (!isWanted) return;
    patch({ error: "" });
    await load()
      .then(together.shareFile)
      .catch((error) => patch({ error: errorText(error, "تعذر رفع الملف.") }));
  }

  /** The film that is on here, which was opened before there was a room. */
  const shareOwn = ({ mime = "" }: WatchMediaItem, { name, size, objectUrl }: LocalMedium) =>
    offer(size, async () => new File([await (await fetch(objectUrl)).blob()], name, { type: mime }));

  // ---------- what follows

  async function goTo(place: number): Promise<boolean> {
    if (place < 0) return false;
    const { entries, queue } = view.get();
    const entry = entries?.[place];
    if (entry) await open(entry.url, { entry, step: place });
    const item = entries ? undefined : queue[place];
    if (item) change({ type: "step", item, index: place });
    return true;
  }
  const next = () => goTo(nextPlace(view.get()));

  function close(): void {
    openings++;
    change({ type: "close" });
    patch({ error: "" });
  }

  const room: TogetherHost = {
    current: () => view.get().current,
    mayLoad,
    show(item) {
      change({ type: "sent", item });
      if (!item.local) follow(item);
    },
  };

  return {
    ...(view as Readable<WatchingView>),
    change,
    run,
    open,
    openBeside,
    openFiles,
    pickFiles,
    shareOwn,
    next,
    previous: () => goTo(previousPlace(view.get())),
    close,
    setError: (error: string) => patch({ error }),

    /** Opens one entry of the library. More than one of them are played on. */
    openEntry(entry: WatchLibraryEntry, entries: readonly WatchLibraryEntry[] = []): Promise<void> {
      const list = { entries, index: entries.indexOf(entry) };
      return openKept(entry, entries.length > 1 ? list : undefined);
    },
    async playList(entries: readonly WatchLibraryEntry[], chosen: number, mode: QueueMode): Promise<void> {
      const index = mode.shuffle ? Math.floor(Math.random() * entries.length) : chosen;
      const entry = entries[index];
      if (entry) await openKept(entry, { entries, index, mode });
    },

    /** Loads the same medium anew. In a room it goes to the room's second, and nobody else notices. */
    reload(): void {
      const { current } = view.get();
      if (!current) return;
      const isFilm = together.get().filmId === current.id;
      const item = { ...current, id: newItemId() };
      patch({ error: "" });
      change({ type: "replace", id: current.id, item, startAt: 0, isSent: isFilm });
      if (isFilm) together.reloaded(item);
    },

    async ended(): Promise<void> {
      const { current } = view.get();
      const { filmId, isAway } = together.get();
      const isFilm = current !== undefined && current.id === filmId;
      // Somebody else has moved it to its end while this phone is called: nothing may begin here.
      if (isFilm && isAway) return;
      if (await next()) return;
      if (current && together.get().filmId === current.id)
        together.ended().catch(() => {
          // The others' films end too.
        });
    },
    /** A player tells of its own item, also when another one is on already. */
    progressed(item: WatchMediaItem, report: PlaybackReport): void {
      // What never loaded would write over the place where it was left.
      if (report.duration > 0 || report.position > 0) record(item, report);
    },

    /** From the screen's first moment to its last. */
    start(): Undo {
      const leaveRoom = together.start(room);
      return () => {
        leaveRoom();
        for (const item of leftBehind(view.get(), FIRST_STATE)) releaseItem(item);
      };
    },
  };
}

/** What the library knows of a medium already. */
const aboutEntry = ({ title, thumb, duration }: WatchLibraryEntry) => ({ title: givenTitle(title), thumb, duration });

function fail(text: string): never {
  throw new Error(text);
}
