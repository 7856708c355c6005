import type { Device } from "../../core/device";
import { errorText } from "../../core/errors/text";
import type { Undo } from "../../core/events";
import { everyVisible } from "../../core/everyVisible";
import { pause } from "../../core/pause";
import { isGone } from "../../core/server/answer";
import type { SendFile } from "../../core/server/resumable";
import type { Api, Server } from "../../core/server/server";
import { createStore, keepIfSame } from "../../core/store";
import { releaseItem, type WatchMediaItem } from "../items/item";
import { createExchange } from "./exchange";
import { createRoomFiles } from "./files";
import { fetchRoomFilm, isRoomFilm, linkOf } from "./film";
import {
  type FilmElement,
  isRoomService,
  type RoomMedia,
  type RoomPlayback,
  type RunningFilm,
  type Together,
  type TogetherHost,
  type TogetherView,
  type WatchRoom,
  type WatchRoomRow,
} from "./room";
import { createStep, DRIFT } from "./step";
import { nextPlayback, roomPosition } from "./view";
import { createWishes } from "./wishes";

const POLL_MS = 4_000;
/** When a film has ended here, the others' still run, or have another one after it. One phone's word is enough. */
const END_RESTS_MS = [5_000, 9_000] as const;
const UPDATE_FAILED = "تعذر تحديث الغرفة.";

interface Options {
  device: Pick<Device, "clock" | "page" | "events" | "random">;
  api: Api;
  privateFile: Server["privateFile"];
  upload: SendFile;
  /** Links are told apart rightly once this is done. */
  detect(): Promise<unknown>;
  /** the account's id */
  me(): string;
  /** a clock that nobody turns, in ms */
  monotonic?(): number;
}

export function createTogether(options: Options): Together {
  const { device, api, privateFile, upload, detect, me, monotonic = () => performance.now() } = options;
  const { clock, random } = device;
  const exchange = createExchange({ clock, monotonic, api });
  const standing = (state: RoomPlayback["state"], position: number): RoomPlayback => ({
    state,
    position: Math.max(0, position),
    updatedAt: monotonic(),
    sequence: clock.now(),
  });
  const outside = (): Omit<TogetherView, "myRooms"> => ({
    roomId: "",
    room: undefined,
    inviteUrl: "",
    playback: standing("paused", 0),
    filmId: "",
    isAway: false,
    canControl: true,
    error: "",
  });
  const view = createStore<TogetherView>({ ...outside(), myRooms: [] });
  const patch = (part: Partial<TogetherView>) => view.set((now) => keepIfSame(now, { ...now, ...part }));
  const files = createRoomFiles({ privateFile, upload, tell: patch });

  let host: TogetherHost | undefined;
  let film: FilmElement | RunningFilm | null = null;
  let stopPolling: Undo = () => {};
  /** the room's medium that was put on, or refused, last */
  let mediaId = "";
  /** why that one couldn't be had */
  let filmError = "";
  /** the second from which on it is over, once it has been */
  let filmEnd = Number.POSITIVE_INFINITY;
  /** each film that is put on ends the wait for the one before */
  let turn = {};
  /** the latest wish to be in a room, or in none */
  let visit = {};
  let question: Promise<boolean> | undefined;

  const isFilmOn = () => {
    const { roomId, filmId } = view.get();
    return roomId !== "" && filmId !== "" && host?.current()?.id === filmId;
  };

  const wishes = createWishes({
    exchange,
    monotonic,
    room: view.get,
    isOn(media) {
      const current = host?.current();
      return current !== undefined && isRoomFilm(current, media);
    },
    onGranted: (playback) => patch({ playback }),
  });
  const want = (state: RoomPlayback["state"], position: number) => wishes.want(standing(state, position));

  const step = createStep({
    device,
    monotonic,
    playback: () => (isFilmOn() ? (wishes.get() ?? view.get().playback) : undefined),
    isSettled: exchange.isSettled,
    // As long as the room is unknown, only its server can say.
    canControl: () => !view.get().room || view.get().canControl,
    isPair: () => (view.get().room?.memberCount ?? Number.POSITIVE_INFINITY) <= 2,
    isAway: () => view.get().isAway,
    setAway: (isAway) => patch({ isAway }),
    onChange: want,
    onReturn: () => void poll(),
  });

  // ---------- the room's film

  /** Something else is on, or wanted. */
  function turnFilm(filmId: string, playback = view.get().playback): object {
    turn = {};
    wishes.forget();
    filmError = "";
    filmEnd = Number.POSITIVE_INFINITY;
    patch({ filmId, playback });
    return turn;
  }

  function mayLoad(): Promise<boolean> | undefined {
    question ??= host?.mayLoad().finally(() => {
      question = undefined;
    });
    return question;
  }

  async function fetchFilm(media: RoomMedia): Promise<void> {
    const mine = turnFilm("");
    try {
      // What is here, or on its way, was wanted before.
      const isWanted = files.has(media.fileId) || (await mayLoad());
      if (!isWanted || mine !== turn) return;
      const item = await fetchRoomFilm(media, { load: files.get, detect });
      if (!item) return;
      if (mine !== turn) return releaseItem(item);
      patch({ filmId: item.id });
      host?.show(item);
    } catch (error) {
      if (mine !== turn) return;
      filmError = errorText(error, UPDATE_FAILED);
      patch({ error: filmError });
    }
  }

  /** Tells the room of a link. */
  async function send(item: WatchMediaItem): Promise<void> {
    const { roomId: id } = view.get();
    const { providerId: provider, mediaId = "", kind, title, providerName } = item;
    const platform = isRoomService(provider) ? provider : "link";
    const media = { platform, url: linkOf(item), mediaId, kind, title: title || providerName, provider };
    const mine = turnFilm(item.id, standing("paused", 0));
    step.comeBack();
    try {
      await exchange.say(async () => {
        if (mine === turn) await exchange.post("media", { id, media });
      });
    } catch (error) {
      // It stays on this phone, and so does whatever is done to it.
      if (mine === turn) turnFilm("");
      throw error;
    }
  }

  // ---------- the room

  /** True when there was news. */
  async function poll(): Promise<boolean> {
    const { roomId } = view.get();
    if (!roomId) return false;
    try {
      const room = await exchange.hear(roomId);
      if (!room || roomId !== view.get().roomId) return false;
      take(room);
      return true;
    } catch (error) {
      if (roomId !== view.get().roomId) return false;
      if (isGone(error)) {
        // Nobody is left to keep in step with.
        mediaId = "";
        files.keepOnly();
        turnFilm("");
        const { room } = view.get();
        if (room) patch({ room: { ...room, media: undefined } });
      }
      patch({ error: errorText(error, UPDATE_FAILED) });
      return false;
    }
  }

  function take({ serverTime: _, playback, ...room }: WatchRoom): void {
    const { media } = room;
    const isOther = media !== undefined && media.id !== mediaId;
    const next = nextPlayback(view.get().playback, playback, monotonic());
    const current = host?.current();
    if (isOther) {
      mediaId = media.id;
      files.keepOnly(media.fileId);
      // It is on already: then it plays on, with the list that it came from.
      if (current && isRoomFilm(current, media)) {
        const wasAlone = current.id !== view.get().filmId;
        turnFilm(current.id, next);
        if (wasAlone) step.follow(film);
      } else void fetchFilm(media);
    }
    patch({ room, playback: next, canControl: room.everyone || room.owner === me(), error: filmError });
    step.keepUp();
  }

  function enter(roomId: string, inviteUrl = "", canControl = false): void {
    leaveRoom();
    step.comeBack();
    patch({ roomId, inviteUrl, canControl });
    void poll();
    stopPolling = everyVisible(device, () => void poll(), POLL_MS);
  }

  function leaveRoom(): void {
    stopPolling();
    stopPolling = () => {};
    exchange.forget();
    mediaId = "";
    files.stopSending();
    files.keepOnly();
    turnFilm("");
    patch(outside());
  }

  /** Enters what the server opens, unless the person wants to be elsewhere by then. */
  async function enterBy(action: "create" | "join", fields: object): Promise<boolean> {
    visit = {};
    const mine = visit;
    const { id, url } = await exchange.say(() => exchange.post<{ id: string; url?: string }>(action, fields));
    if (mine !== visit) return false;
    enter(id, url, action === "create");
    return true;
  }

  async function loadRooms(): Promise<void> {
    const { rooms } = await api<{ rooms: WatchRoomRow[] }>("/watch");
    patch({ myRooms: rooms });
  }

  const position = () => roomPosition(view.get().playback, monotonic());

  return {
    get: view.get,
    subscribe: view.subscribe,
    start(its) {
      host = its;
      const stopStep = step.start();
      return () => {
        leaveRoom();
        stopStep();
        step.follow(null);
        host = undefined;
      };
    },
    loadRooms,
    async create(name) {
      const isIn = await enterBy("create", { name, everyone: true });
      const current = host?.current();
      if (!isIn || !current?.url) return;
      const words = [send(current)];
      if (film && (film.currentTime > 0 || !film.paused))
        words.push(want(film.paused ? "paused" : "playing", film.currentTime));
      // Whatever fails, the room stands, and the film can be put on again.
      await Promise.allSettled(words);
      // The first answer came too early to count.
      void poll();
    },
    async join(token) {
      await enterBy("join", { token });
    },
    pick(id) {
      visit = {};
      if (id !== view.get().roomId) return enter(id);
      mediaId = "";
      step.comeBack();
      void poll();
    },
    leave() {
      visit = {};
      const { roomId: id } = view.get();
      leaveRoom();
      const left = exchange.say(() => exchange.post("leave", { id }));
      left
        .catch(() => {
          // The room does without an answer.
        })
        .then(loadRooms)
        .catch(() => {});
    },
    async close() {
      const { roomId: id } = view.get();
      await exchange.say(() => exchange.post("close", { id }));
      leaveRoom();
      void loadRooms().catch(() => {});
    },
    async invite() {
      const { roomId: id, inviteUrl } = view.get();
      if (inviteUrl) return inviteUrl;
      const { url } = await exchange.post<{ url: string }>("invite", { id });
      if (id === view.get().roomId) patch({ inviteUrl: url });
      return url;
    },

    share: send,
    async shareFile(file) {
      const { roomId: id } = view.get();
      await files.send(id, file, async (fileId) => {
        await exchange.say(() => exchange.post("media", { id, fileId }));
        void poll();
      });
    },
    stopSharing: files.stopSending,
    reloaded({ id }) {
      step.comeBack();
      patch({ filmId: id });
    },
    position,
    control(state, at = position()) {
      step.comeBack();
      // What is played once it is over begins anew.
      const isOver = state === "playing" && view.get().playback.state === "paused" && at >= filmEnd;
      return want(state, isOver ? 0 : at);
    },
    async ended() {
      const { filmId, canControl } = view.get();
      // It may have been moved since.
      if (!film || !isFilmOn() || !canControl || ("ended" in film && !film.ended)) return;
      const ending = film;
      const end = ending.currentTime;
      filmEnd = end - DRIFT;
      const [from, to] = END_RESTS_MS;
      await pause(clock, from + random() * (to - from));
      const isKnown = await poll();
      // Whoever has gone back a little sees the end again.
      const isOver = "ended" in ending ? ending.ended : ending.paused && ending.currentTime >= filmEnd;
      const isStillOn = isFilmOn() && filmId === view.get().filmId && isOver;
      if (isKnown && isStillOn && view.get().playback.state === "playing" && position() >= filmEnd)
        await want("paused", end);
    },
    follow(next) {
      film = next;
      step.follow(next);
    },
  };
}
