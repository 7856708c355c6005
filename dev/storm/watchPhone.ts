import { createUploads } from "../../src/core/server/uploads";
import { itemFromLink, newItemId, type WatchMediaItem } from "../../src/watch/items/item";
import type { RoomPlayback, TogetherHost } from "../../src/watch/rooms/room";
import { createTogether } from "../../src/watch/rooms/together";
import { roomViewOf } from "../../src/watch/rooms/view";
import type { PhoneOptions } from "../sim/device";
import { createFilm, type SimulatedFilm } from "../sim/film";
import { type OutsideFilm, openTikTokFilm, openYouTubeFilm } from "../sim/outsideFilm";
import { startSession } from "../sim/session";
import type { createSimulatedTown } from "../sim/town";

export const SECONDS = 600;
/** Where the system lets a film go on by itself, it may be stopped again. */
const NOTICED_MS = 300;
const LONGEST_THOUGHT_MS = 5_000;

/** Every fourth film is YouTube's or TikTok's. */
function linkTo(film: number): string {
  if (film % 8 === 3) return `https://www.youtube.com/watch?v=${String(film).padStart(11, "f")}`;
  if (film % 8 === 7) return `https://www.tiktok.com/@town/video/${String(film).padStart(19, "7")}`;
  return `https://films.example/${film}.webm`;
}
const OUTSIDE: Partial<Record<string, typeof openYouTubeFilm>> = { youtube: openYouTubeFilm, tiktok: openTikTokFilm };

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
  /** follows the room by itself, and has no buttons for it */
  let outside: OutsideFilm | undefined;
  /** where the room stood when this person asked it to pause */
  let pausing: RoomPlayback | undefined;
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
    outside?.close();
    together.follow(null);
    current = item;
    film = undefined;
    outside = undefined;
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
    const onEnded = () => film === next && void ended();
    outside = OUTSIDE[item.providerId]?.({ device, clock: town.clock, film: element, onEnded });
    if (outside) {
      outside.follow(roomViewOf(item, together.get()));
      together.follow(outside.running);
      return;
    }
    element.addEventListener("ended", onEnded);
    if (startsByItself)
      element.addEventListener("loadedmetadata", () => {
        move();
        element.play().catch(() => {});
      });
    together.follow(element);
  }

  async function ended(): Promise<void> {
    if (isInStep() && together.get().isAway) return;
    const [following, ...others] = list;
    move();
    if (following !== undefined) open(following, others);
    else await together.ended().catch(() => {});
  }

  /** Opens a link, as a person does or a list by itself. */
  function open(number: number, then: number[] = []): void {
    const item = itemFromLink(linkTo(number)) ?? undefined;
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
  together.subscribe(() => current && outside?.follow(roomViewOf(current, together.get())));

  const control = (state: "playing" | "paused", to?: number) => void together.control(state, to).catch(() => {});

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
      return current?.local ? current.title : current?.canonicalUrl || current?.url;
    },
    /** A finger on the player, after which a browser plays whatever it is asked to. */
    press() {
      isTouched = true;
      if (silence === "wanted") silence = "allowed";
      phone.touch();
    },
    /** A room that is to pause anyway starts its next film for everybody. */
    isPausing: () => together.get().playback === pausing,
    fallSilent(isWanted: boolean) {
      if (isWanted || silence === "no") silence = isWanted ? "wanted" : "allowed";
    },
    isSilent: () => silence !== "no" && film?.element.paused !== false,
    /** how often the film began where silence was wanted */
    noises: () => noises,
    refuseNext(isRefusing: boolean) {
      saysNo = isRefusing;
    },
    /** so far its film may be from the room, in seconds */
    bound: () => ({ youtube: 2.4, tiktok: 2.5 })[current?.providerId ?? ""] ?? 1.5,
    play() {
      move();
      if (outside && isInStep() && together.get().playback.state === "paused") return control("playing");
      // Once it has ended, it begins anew.
      if (film?.element.ended) move();
      void film?.element.play().catch(() => {});
    },
    pause() {
      move();
      if (outside && isInStep()) {
        pausing = together.get().playback;
        return control("paused");
      }
      film?.element.pause();
    },
    seek(to: number) {
      move();
      if (outside && isInStep()) return control(together.get().playback.state, to);
      if (film) film.element.currentTime = to;
    },
    stall: (ms: number) => film?.stall(ms),
    openAlone(number: number) {
      list = [];
      putOn(itemFromLink(linkTo(number)) ?? undefined, true);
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
