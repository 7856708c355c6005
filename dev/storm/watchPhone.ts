import { createUploads } from "../../src/core/server/uploads";
import { itemFromLink, newItemId, type WatchMediaItem } from "../../src/watch/items/item";
import type { TogetherHost } from "../../src/watch/rooms/room";
import { createTogether } from "../../src/watch/rooms/together";
import type { PhoneOptions } from "../sim/device";
import { createFilm, type SimulatedFilm } from "../sim/film";
import { startSession } from "../sim/session";
import type { createSimulatedTown } from "../sim/town";

export const SECONDS = 600;
/** Where the system lets a film go on by itself, it may be stopped again. */
const NOTICED_MS = 300;
const LONGEST_THOUGHT_MS = 5_000;

export type Watcher = ReturnType<typeof createWatcher>;

/** Somebody with a phone on which films and rooms run as on the watch screen. */
export function createWatcher(town: ReturnType<typeof createSimulatedTown>, name: string, options: PhoneOptions = {}) {
  const { random } = town;
  const phone = town.phone(name, options);
  const { device } = phone;
  const { storage, server } = startSession(device);
  const together = createTogether({
    device,
    api: server.api,
    privateFile: server.privateFile,
    upload: createUploads(device, server, storage).upload,
    detect: async () => {},
    me: () => `user-${name}`,
    monotonic: town.clock.now,
  });
  let isTouched = false;
  /** Something has paused the film on this phone alone; from the next press on it may play again. */
  let silence: "wanted" | "allowed" | "no" = "no";
  let noises = 0;
  let saysNo = false;
  let current: WatchMediaItem | undefined;
  let film: SimulatedFilm | undefined;
  /** what follows by itself */
  let list: number[] = [];

  const isInStep = () => current !== undefined && together.get().filmId === current.id;

  /** how often this phone has moved the room, and how often its person or its list had a reason to */
  const count = { moves: 0, reasons: 0 };
  const move = () => {
    if (isInStep()) count.reasons++;
  };
  const { fetch } = device.network;
  let isUnheard = false;
  device.network.fetch = async (url, init) => {
    const { action } = typeof init?.body === "string" ? JSON.parse(init.body) : {};
    if (action !== "playback") return fetch(url, init);
    // A lost word may be said again.
    if (!isUnheard) count.moves++;
    isUnheard = true;
    const answer = await fetch(url, init);
    isUnheard = !answer.ok;
    return answer;
  };

  function putOn(item: WatchMediaItem | undefined, startsByItself: boolean): void {
    film?.close();
    together.follow(null);
    current = item;
    film = undefined;
    if (!item) return;
    const next = createFilm({ page: town.clock, random, duration: SECONDS, isTouched: () => isTouched });
    film = next;
    const { element } = next;
    element.addEventListener("play", () =>
      town.clock.after(NOTICED_MS, () => {
        if (element.paused) return;
        if (silence === "wanted") noises++;
        silence = "no";
      }),
    );
    element.addEventListener("ended", () => film === next && void ended());
    if (startsByItself)
      element.addEventListener("loadedmetadata", () => {
        move();
        element.play().catch(() => {});
      });
    together.follow(element);
  }

  async function ended(): Promise<void> {
    const [following, ...others] = list;
    move();
    if (following !== undefined) open(following, others);
    else await together.ended().catch(() => {});
  }

  /** Opens a link, as a person does or a list by itself. */
  function open(number: number, then: number[] = []): void {
    const item = itemFromLink(`https://films.example/${number}.webm`) ?? undefined;
    list = then;
    putOn(item, true);
    if (item && together.get().roomId) void together.share(item).catch(() => {});
  }

  const host: TogetherHost = {
    current: () => current,
    async mayLoad() {
      if (!saysNo) return true;
      saysNo = false;
      await new Promise<void>((decide) => void device.clock.after(random() * LONGEST_THOUGHT_MS, decide));
      return false;
    },
    show(item) {
      list = [];
      putOn(item, false);
    },
  };
  together.start(host);

  return {
    name,
    phone,
    together,
    open,
    isInStep,
    count,
    get film() {
      return film?.element;
    },
    /** the link or the file that is on */
    get medium() {
      return current?.local ? current.title : current?.url;
    },
    /** A finger on the player, after which a browser plays whatever it is asked to. */
    press() {
      isTouched = true;
      if (silence === "wanted") silence = "allowed";
      phone.touch();
    },
    fallSilent(isWanted: boolean) {
      if (isWanted || silence === "no") silence = isWanted ? "wanted" : "allowed";
    },
    isSilent: () => silence !== "no" && film?.element.paused !== false,
    /** how often the film began where silence was wanted */
    noises: () => noises,
    refuseNext(isRefusing: boolean) {
      saysNo = isRefusing;
    },
    play() {
      move();
      // Once it has ended, it begins anew.
      if (film?.element.ended) move();
      void film?.element.play().catch(() => {});
    },
    pause() {
      move();
      film?.element.pause();
    },
    seek(to: number) {
      move();
      if (film) film.element.currentTime = to;
    },
    stall: (ms: number) => film?.stall(ms),
    openAlone(number: number) {
      list = [];
      putOn(itemFromLink(`https://films.example/${number}.webm`) ?? undefined, true);
    },
    closePlayer: () => putOn(undefined, false),
    shareFile(name: string) {
      const file = new File([new Uint8Array(64)], name, { type: "video/webm" });
      return together.shareFile(file).catch(() => {});
    },
    reload() {
      if (!current) return;
      const item = { ...current, id: newItemId() };
      const isFilm = isInStep();
      putOn(item, !isFilm);
      if (isFilm) together.reloaded(item);
    },
  };
}
