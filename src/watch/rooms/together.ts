import type { Device } from "../../core/device";
import { errorText } from "../../core/errors/text";
import type { Undo } from "../../core/events";
import { everyVisible } from "../../core/everyVisible";
import type { StoredFile } from "../../core/records";
import type { Api } from "../../core/server/server";
import { createStore, keepIfSame } from "../../core/store";
import { itemFromLink, type WatchMediaItem } from "../items/item";
import { capsWith } from "../links/caps";
import type {
  FilmElement,
  RoomMedia,
  RoomPlayback,
  RunningFilm,
  Together,
  TogetherHost,
  TogetherView,
  WatchRoom,
  WatchRoomRow,
} from "./room";
import { createStep, DRIFT } from "./step";
import { type Ahead, narrowAhead, onOwnClock } from "./timing";
import { roomPosition } from "./view";

const POLL_MS = 4_000;
/** So long the others' films may still run when one has ended here, and another may follow. */
const END_RESTS_MS = 5_000;
const SOCIAL = ["youtube", "tiktok", "instagram"];

interface Options {
  device: Pick<Device, "clock" | "page" | "events">;
  api: Api;
  privateFile(path: string): Promise<Blob>;
  upload(scope: string, id: string, file: File): Promise<StoredFile>;
  /** Links are told apart rightly once this is done. */
  detect(): Promise<unknown>;
  /** the account's id */
  me(): string;
}

/** A playback that somebody here wants, until the server has it. */
type Wish = Pick<RoomPlayback, "state" | "position"> & { at: number; filmId: string };

export function createTogether({ device, api, privateFile, upload, detect, me }: Options): Together {
  const { clock } = device;
  const outside = (): Omit<TogetherView, "myRooms"> => ({
    roomId: "",
    room: undefined,
    inviteUrl: "",
    playback: { state: "paused", position: 0, updatedAt: clock.now(), sequence: 0 },
    filmId: "",
    canControl: true,
    error: "",
  });
  const view = createStore<TogetherView>({ ...outside(), myRooms: [] });
  const patch = (part: Partial<TogetherView>) => view.set((now) => keepIfSame(now, { ...now, ...part }));

  let host: TogetherHost | undefined;
  let film: FilmElement | RunningFilm | null = null;
  let stopPolling: Undo = () => {};
  /** the room's medium that was put on, or refused, last */
  let mediaId = "";
  /** why that one couldn't be had */
  let filmError = "";
  let ahead: Ahead | undefined;
  /** the item that was put on here and has yet to begin */
  let opening = "";

  // ---------- one phone's words to a room go one after the other

  let line: Promise<unknown> = Promise.resolve();
  let unsent = 0;
  let wish: Wish | undefined;
  let sending: Promise<void> | undefined;
  let asked = 0;
  let taken = 0;
  /** Up to which question the answers know nothing of what was last said here. */
  let outdated = 0;

  function say<Answer>(run: () => Promise<Answer>): Promise<Answer> {
    unsent++;
    const said = line.then(run).finally(() => {
      unsent--;
      outdated = asked;
    });
    line = said.catch(() => {});
    return said;
  }
  const act = <Answer = void>(id: string, action: string, fields: object = {}) =>
    api<Answer>("/watch", { action, id, ...fields });

  /** Only the last wish counts: whoever drags along a film's line has many. */
  function want(state: RoomPlayback["state"], position: number): Promise<void> {
    const { roomId, filmId } = view.get();
    let mine: Wish | undefined;
    wish = { state, position: Math.max(0, position), at: clock.now(), filmId };
    sending ??= say(async () => {
      sending = undefined;
      mine = wish;
      if (!mine || mine.filmId !== view.get().filmId || roomId !== view.get().roomId) return;
      await act(roomId, "playback", { state: mine.state, position: positionOf(mine) });
      if (roomId !== view.get().roomId || mine.filmId !== view.get().filmId) return;
      const now = clock.now();
      patch({ playback: { state: mine.state, position: positionOf(mine), updatedAt: now, sequence: now } });
      if (wish === mine) wish = undefined;
    }).catch((error) => {
      // The film goes back to where the room is.
      if (wish === mine) wish = undefined;
      void poll();
      throw error;
    });
    return sending ?? Promise.resolve();
  }
  const positionOf = ({ state, position, at }: Wish) =>
    roomPosition({ state, position, updatedAt: at, sequence: 0 }, clock.now());

  // ---------- the film

  const isFilmOn = () => {
    const { roomId, filmId } = view.get();
    return roomId !== "" && filmId !== "" && host?.current()?.id === filmId;
  };
  const step = createStep({
    device,
    playback() {
      if (!isFilmOn()) return undefined;
      return wish ? { ...wish, updatedAt: wish.at, sequence: wish.at } : view.get().playback;
    },
    isSettled: () => unsent === 0,
    // As long as the room is unknown, only its server can say.
    canControl: () => !view.get().room || view.get().canControl,
    isOpening: () => opening !== "" && opening === view.get().filmId,
    onBegin() {
      opening = "";
    },
    onChange(state, position) {
      want(state, position).catch(() => {
        // The next answer takes the film back.
      });
    },
  });

  const linkOf = ({ canonicalUrl, url }: WatchMediaItem) => canonicalUrl || url;

  /** Puts the room's film on, unless it is on already: then it plays on, with the list that it came from. */
  async function adopt(media: RoomMedia): Promise<void> {
    mediaId = media.id;
    filmError = "";
    const current = host?.current();
    if (media.url && current && linkOf(current) === media.url) return patch({ filmId: current.id });
    patch({ filmId: "" });
    const isWanted = () => mediaId === media.id && host !== undefined;
    try {
      if (!(await host?.mayLoad()) || !isWanted()) return;
      const item = media.fileId ? await uploadedFilm(media, media.fileId) : await linkedFilm(media);
      if (!item || !isWanted()) {
        if (item?.local) URL.revokeObjectURL(item.local.objectUrl);
        return;
      }
      opening = "";
      patch({ filmId: item.id });
      host?.show(item);
    } catch (error) {
      if (!isWanted()) return;
      filmError = errorText(error, "تعذر تحديث الغرفة.");
      patch({ error: filmError });
    }
  }

  async function linkedFilm({ id, url = "", title = "" }: RoomMedia): Promise<WatchMediaItem | undefined> {
    await detect();
    const item = itemFromLink(url);
    return item ? { ...item, id, title } : undefined;
  }

  async function uploadedFilm({ id, title = "" }: RoomMedia, fileId: string): Promise<WatchMediaItem> {
    const file = await privateFile(`/api/file/${encodeURIComponent(fileId)}`);
    return {
      id,
      url: "",
      canonicalUrl: "",
      providerId: "device",
      providerName: "فيديو الغرفة",
      kind: "video",
      mode: "native",
      sync: "full",
      caps: capsWith("play", "seek", "volume", "fullscreen", "gestures"),
      engine: "html5",
      playable: true,
      title,
      thumb: "",
      author: "",
      duration: 0,
      status: "فيديو رفعه صاحب الغرفة؛ يتزامن تشغيله مع الجميع.",
      local: { name: title || "video", size: 0, objectUrl: URL.createObjectURL(file) },
    };
  }

  // ---------- the room

  async function poll(): Promise<void> {
    const { roomId } = view.get();
    const number = ++asked;
    const askedAt = clock.now();
    const isWanted = () => roomId === view.get().roomId && number > taken && number > outdated && unsent === 0;
    try {
      const { room } = await api<{ room: WatchRoom }>(`/watch?id=${roomId}`);
      if (!isWanted()) return;
      taken = number;
      take(room, askedAt);
    } catch (error) {
      if (isWanted() && number === asked) patch({ error: errorText(error, "تعذر تحديث الغرفة.") });
    }
  }

  function take(room: WatchRoom, askedAt: number): void {
    ahead = narrowAhead(ahead, askedAt, room.serverTime, clock.now());
    const next = onOwnClock(room.playback, ahead);
    const { playback } = view.get();
    // A better knowledge of the clocks is no other playback.
    const isSame = playback.sequence === next.sequence && Math.abs(playback.updatedAt - next.updatedAt) < 100;
    patch({
      room: { ...room, serverTime: 0 },
      playback: isSame ? playback : next,
      canControl: room.everyone || room.owner === me(),
      error: filmError,
    });
    const { media } = room;
    if (media && media.id !== mediaId) void adopt(media).then(step.keepUp);
    else step.keepUp();
  }

  function enter(roomId: string, inviteUrl = ""): void {
    leaveRoom();
    patch({ roomId, inviteUrl, canControl: false });
    void poll();
    stopPolling = everyVisible(device, () => void poll(), POLL_MS);
  }

  function leaveRoom(): void {
    stopPolling();
    stopPolling = () => {};
    mediaId = "";
    filmError = "";
    wish = undefined;
    opening = "";
    outdated = asked;
    patch(outside());
  }

  async function loadRooms(): Promise<void> {
    const { rooms } = await api<{ rooms: WatchRoomRow[] }>("/watch");
    patch({ myRooms: rooms });
  }

  /** Tells the room of a link; whoever has it on at a later second takes that along. */
  async function send(item: WatchMediaItem, from?: Pick<RoomPlayback, "state" | "position">): Promise<void> {
    const { roomId } = view.get();
    const { providerId: provider, mediaId = "", kind, title, providerName } = item;
    const platform = SOCIAL.includes(provider) ? provider : "link";
    const media = { platform, url: linkOf(item), mediaId, kind, title: title || providerName, provider };
    opening = from ? "" : item.id;
    wish = undefined;
    const now = clock.now();
    patch({ filmId: item.id, playback: { state: "paused", position: 0, ...from, updatedAt: now, sequence: now } });
    const isStill = () => view.get().roomId === roomId && view.get().filmId === item.id;
    const sent = say(async () => {
      if (!isStill()) return;
      try {
        await act(roomId, "media", { media });
      } catch (error) {
        // It stays on this phone, and so does whatever is done to it.
        if (isStill()) patch({ filmId: "" });
        throw error;
      }
    });
    if (from) void want(from.state, from.position).catch(() => {});
    await sent;
  }

  return {
    get: view.get,
    subscribe: view.subscribe,
    start(its) {
      host = its;
      return () => {
        leaveRoom();
        step.follow(null);
        host = undefined;
      };
    },
    loadRooms,
    async create(name) {
      const { id, url } = await api<{ id: string; url: string }>("/watch", { action: "create", name, everyone: true });
      const current = host?.current();
      const from = film && {
        state: film.paused ? ("paused" as const) : ("playing" as const),
        position: film.currentTime,
      };
      enter(id, url);
      patch({ canControl: true });
      if (current?.url)
        await send(current, from ?? { state: "paused", position: 0 }).catch(() => {
          // The room stands, and the film can be put on again.
        });
    },
    async join(token) {
      const { id } = await api<{ id: string }>("/watch", { action: "join", token });
      enter(id);
    },
    pick(id) {
      if (id !== view.get().roomId) return enter(id);
      mediaId = "";
      void poll();
    },
    leave() {
      const { roomId } = view.get();
      leaveRoom();
      const left = act(roomId, "leave").catch(() => {
        // The room does without an answer.
      });
      void left.then(loadRooms).catch(() => {});
    },
    async close() {
      await act(view.get().roomId, "close");
      leaveRoom();
      void loadRooms().catch(() => {});
    },
    async invite() {
      const { roomId, inviteUrl } = view.get();
      if (inviteUrl) return inviteUrl;
      const { url } = await act<{ url: string }>(roomId, "invite");
      if (roomId === view.get().roomId) patch({ inviteUrl: url });
      return url;
    },

    share: (item) => send(item),
    async shareFile(file) {
      const { roomId } = view.get();
      const { id: fileId } = await upload("watch", roomId, file);
      await say(() => act(roomId, "media", { fileId }));
      void poll();
    },
    reloaded({ id }) {
      opening = "";
      step.comeBack();
      patch({ filmId: id });
    },
    control: (state, position = roomPosition(view.get().playback, clock.now())) => want(state, position),
    async ended() {
      const { filmId, canControl } = view.get();
      if (!film || !isFilmOn() || !canControl) return;
      const end = film.currentTime;
      await new Promise<void>((rested) => clock.after(END_RESTS_MS, rested));
      await poll();
      const { playback } = view.get();
      const isStillOn = filmId === view.get().filmId && isFilmOn() && playback.state === "playing";
      if (isStillOn && roomPosition(playback, clock.now()) >= end - DRIFT) await want("paused", end);
    },
    follow(next) {
      film = next;
      step.follow(next && "play" in next ? next : null);
    },
  };
}
