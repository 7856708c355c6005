import { createUploads } from "../../src/core/server/uploads";
import { itemFromLink, type WatchMediaItem } from "../../src/watch/items/item";
import type { TogetherHost } from "../../src/watch/rooms/room";
import { createTogether } from "../../src/watch/rooms/together";
import type { PhoneOptions } from "../sim/device";
import { createFilm, type SimulatedFilm } from "../sim/film";
import { startSession } from "../sim/session";
import type { createSimulatedTown } from "../sim/town";

export const SECONDS = 600;
export const linkOf = (film: number) => `https://films.example/${film}.webm`;

export type Watcher = ReturnType<typeof createWatcher>;

/** Somebody with a phone on which films and rooms run as on the watch screen. */
export function createWatcher(town: ReturnType<typeof createSimulatedTown>, name: string, options: PhoneOptions = {}) {
  const id = `user-${name}`;
  const phone = town.phone(name, options);
  const { device } = phone;
  const { storage, server } = startSession(device);
  const together = createTogether({
    device,
    api: server.api,
    privateFile: server.privateFile,
    upload: createUploads(device, server, storage).upload,
    detect: async () => {},
    me: () => id,
  });
  let isTouched = false;
  /** how often this phone has moved the room, but for telling that its film is over */
  let moves = 0;
  const { fetch } = device.network;
  device.network.fetch = (url, init) => {
    const { action, state, position } = init?.method === "POST" ? JSON.parse(String(init.body)) : {};
    const isOver = state === "paused" && position >= SECONDS - 2;
    if (action === "playback" && !isOver) moves++;
    return fetch(url, init);
  };
  let current: WatchMediaItem | undefined;
  let film: SimulatedFilm | undefined;
  /** what follows by itself */
  let list: number[] = [];

  function putOn(item: WatchMediaItem | undefined, startsByItself: boolean): void {
    film?.close();
    together.follow(null);
    current = item;
    film = undefined;
    if (!item) return;
    const next = createFilm({ page: device.clock, random: town.random }, SECONDS, () => isTouched);
    film = next;
    next.onEnded(() => film === next && void ended());
    if (startsByItself) {
      const begin = () => void next.element.play().catch(() => {});
      next.element.addEventListener("loadedmetadata", begin, { once: true });
    }
    together.follow(next.element);
  }

  async function ended(): Promise<void> {
    const [following, ...others] = list;
    list = others;
    if (following !== undefined) open(following, others);
    else await together.ended().catch(() => {});
  }

  /** Opens a link, as a person does or a list by itself. */
  function open(number: number, then: number[] = []): void {
    const item = itemFromLink(linkOf(number)) ?? undefined;
    list = then;
    putOn(item, true);
    if (item && together.get().roomId) void together.share(item).catch(() => {});
  }

  const host: TogetherHost = {
    current: () => current,
    mayLoad: async () => true,
    show(item) {
      list = [];
      putOn(item, false);
    },
  };
  together.start(host);

  return {
    id,
    name,
    phone,
    together,
    open,
    get film() {
      return film?.element;
    },
    get link() {
      return current?.url;
    },
    /** A finger on the player, after which a browser plays whatever it is asked to. */
    touch() {
      isTouched = true;
      phone.touch();
    },
    moves: () => moves,
    reload() {
      if (!current) return;
      const item = { ...current, id: device.uuid() };
      const isFilm = together.get().filmId === current.id;
      putOn(item, !isFilm);
      if (isFilm) together.reloaded(item);
    },
  };
}
