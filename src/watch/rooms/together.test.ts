/*
 * Drives the synced-watching code from outside, with a test device whose clock moves only through
 * pass(), a mocked server and fake films. A test changes the room as its server holds it, lets
 * pass() bring the next poll, then checks what the film was made to do and which posts went out.
 * In the other direction it changes the film, fires the browser's event by hand and reads the
 * posts. Polls come every 4 seconds, so pass(4_000) means one fresh answer and pass(0) only lets
 * pending promises settle. The order of changing, telling and passing time is what each case turns
 * on.
 */
import { expect, test, vi } from "vitest";
import type { SendFile } from "../../core/server/resumable";
import type { Api, Server } from "../../core/server/server";
import { createTestDevice } from "../../core/testDevice";
import { itemFromLink, type WatchMediaItem } from "../items/item";
import type { FilmElement, RoomPlayback, WatchRoom } from "./room";
import { createTogether } from "./together";
import { estimateRoomPosition } from "./view";

/**
 * The two clocks differ on purpose: a server time used without conversion would put a playing film
 * 5 seconds off.
 */
const SERVER_AHEAD = 5_000;
const link = (name: string) => `https://films.example/${name}.webm`;
const itemOf = (name: string) => itemFromLink(link(name)) as WatchMediaItem;

/** A phone in a room whose server is the test itself. */
async function open(part: Partial<WatchRoom> = {}) {
  const { device, pass } = createTestDevice();
  const { now } = device.clock;
  const room: WatchRoom = {
    name: "سهرة",
    owner: "heba",
    everyone: true,
    memberCount: 2,
    serverTime: 0,
    playback: { state: "paused", position: 0, updatedAt: 0, sequence: 1 },
    media: { id: "one", platform: "link", url: link("souk"), title: "السوق" },
    ...part,
  };
  // Writes what the server would hold, in its own time. The sequence grows with each call, so the
  // change counts as newer than the last; age says how many ms ago it was made.
  const play = (state: RoomPlayback["state"], position: number, age = 0) => {
    const sequence = room.playback.sequence + 1;
    room.playback = { state, position, updatedAt: now() + SERVER_AHEAD - age, sequence };
  };
  const posts: Record<string, unknown>[] = [];
  // A call with a body is a post and gets recorded, joining and leaving included; one without is a
  // poll and gets the room as it is at that moment. Tests that count posts therefore empty the
  // list after joining.
  const serve = vi.fn((_path: string, body?: Record<string, unknown>): unknown => {
    if (body) posts.push(body);
    return body ? { id: "room" } : { room: { ...room, serverTime: now() + SERVER_AHEAD } };
  });
  const privateFile = vi.fn(async (..._: Parameters<Server["privateFile"]>) => new Blob(["film"]));
  const upload = vi.fn<SendFile>();
  const together = createTogether({
    device,
    api: (async (path: string, body?: Record<string, unknown>) => serve(path, body)) as Api,
    privateFile,
    upload,
    detect: async () => {},
    me: () => "sara",
    monotonic: now,
  });
  const screen = { current: undefined as WatchMediaItem | undefined, mayLoad: true };
  const shown: string[] = [];
  together.start({
    current: () => screen.current,
    mayLoad: async () => screen.mayLoad,
    show(item) {
      screen.current = item;
      shown.push(item.title);
    },
  });
  return { together, device, pass, room, play, posts, serve, privateFile, upload, screen, shown };
}

/** What stands where it is put, and obeys at once. */
function filmAt(currentTime: number) {
  // Setting currentTime, play() and pause() change the fields but fire no event, unlike a browser.
  // Tests fire events themselves and so choose their order.
  const target = new EventTarget();
  const film = {
    currentTime,
    duration: 600,
    paused: true,
    seeking: false,
    seekable: { length: 1, start: () => 0, end: () => 600 },
    ended: false,
    async play() {
      film.paused = false;
    },
    pause() {
      film.paused = true;
    },
    addEventListener: target.addEventListener.bind(target),
    removeEventListener: target.removeEventListener.bind(target),
    // Dispatching is synchronous: the listeners have run by the time this returns, though promises
    // they started have not settled.
    tell: (event: string) => void target.dispatchEvent(new Event(event)),
    /** as a person, or the phone, does it */
    turn(paused: boolean) {
      film.paused = paused;
      film.tell(paused ? "pause" : "play");
    },
  };
  return film as FilmElement & { currentTime: number; turn(paused: boolean): void; tell(event: string): void };
}

test("the room's second is read on this phone's clock, and a film over 1.5 seconds off goes there", async () => {
  const { together, play, pass } = await open();
  play("playing", 10, 2_000);
  await together.join("token");
  await pass(0);
  expect(together.position()).toBe(12);
  // The room stands at 10 + 2 = 12. A film at 10.5 is exactly 1.5 off and stays, since the limit
  // itself is still allowed; 10.4 and 13.6 are 1.6 off and are moved. No seek has been timed yet,
  // so nothing is added to the target.
  for (const [at, next] of [
    [10.5, 10.5],
    [10.4, 12],
    [13.6, 12],
  ] as const) {
    const film = filmAt(at);
    together.follow(film);
    expect([at, film.currentTime, film.paused]).toEqual([at, next, false]);
  }
});

test("a long film goes on, whatever its hour; only what outside players are told ends after four", async () => {
  const { together, play, pass } = await open();
  play("playing", 14_399);
  await together.join("token");
  await pass(4_000);
  expect(together.position()).toBe(14_403);
});

test("an estimate ends after four hours and never lies before the start", () => {
  const at = (state: RoomPlayback["state"], position: number, age: number) =>
    estimateRoomPosition({ playback: { state, position, updatedAt: 0, sequence: 1 } }, age);
  // 14,399 + 5 would be 14,404, and is cut to four hours.
  expect(at("playing", 14_399, 5_000)).toBe(14_400);
  // The position is raised to 0 before the second is added; the other order would give 0 instead
  // of 1.
  expect(at("playing", -3, 1_000)).toBe(1);
  expect(at("paused", Number.NaN, 1_000)).toBe(0);
  // An update that seems to lie in the future adds no time, and takes none away.
  expect(at("playing", 7, -9_000)).toBe(7);
  expect(estimateRoomPosition({}, 5_000)).toBe(0);
});

test("one's own link that comes back is the film that is on, and another one takes its place", async () => {
  const { together, room, posts, screen, shown, pass } = await open();
  await together.join("token");
  await pass(0);
  expect(shown).toEqual(["السوق"]);
  screen.current = itemOf("harbour");
  await together.share(screen.current);
  expect(posts.at(-1)).toMatchObject({ action: "media", media: { platform: "link", url: link("harbour") } });
  // The server gives the shared link an id of its own. The poll must recognise the film by its
  // link, or it would be shown a second time.
  room.media = { id: "two", platform: "link", url: link("harbour") };
  await pass(4_000);
  expect([shown, together.get().filmId]).toEqual([["السوق"], screen.current.id]);
  room.media = { id: "three", platform: "link", url: link("rooftop"), title: "السطح" };
  await pass(4_000);
  expect(shown).toEqual(["السوق", "السطح"]);
});

test("who makes a room in the middle of a film takes its second along", async () => {
  const { together, posts, screen } = await open();
  screen.current = itemOf("souk");
  // It has to be followed before the room is made: create() reads its second and whether it runs,
  // and a paused film at 0 would send no third post.
  together.follow(Object.assign(filmAt(300), { paused: false }));
  await together.create("سهرة");
  await vi.waitFor(() => expect(posts).toHaveLength(3));
  expect(posts).toMatchObject([{ action: "create" }, { action: "media" }, { state: "playing", position: 300 }]);
});

test("a pause that couldn't be told stays on this phone, but not once it was played again", async () => {
  const { together, play, serve, screen, pass } = await open();
  play("playing", 10);
  await together.join("token");
  await pass(0);
  const film = filmAt(10);
  together.follow(film);
  // Unless the room's film counts as the one that is on, pauses are ignored and the checks below
  // would prove nothing.
  expect(together.get().filmId).toBe(screen.current?.id);

  let lose = () => {};
  const pause = async () => {
    // Holds back the answer to the next call alone, which is the post of the pause, until lose()
    // rejects it.
    serve.mockImplementationOnce(() => new Promise((_, reject) => (lose = () => reject(new Error("رُفض")))));
    film.turn(true);
    await pass(0);
  };
  await pause();
  film.turn(false);
  // as behind another app
  film.pause();
  // The film is paused again as the refusal arrives, so its state alone would mark the person as
  // away. Only the play in between, which cleared the remembered pause, prevents that.
  lose();
  await pass(0);
  expect(together.get().isAway).toBe(false);

  film.turn(false);
  await pause();
  lose();
  await pass(0);
  expect(together.get().isAway).toBe(true);
});

test("what couldn't be had says so as long as it is wanted, and a no can be taken back", async () => {
  const { together, room, serve, privateFile, screen, shown, pass } = await open();
  await together.join("token");
  await pass(0);
  serve.mockImplementationOnce(() => {
    throw new Error("لا شبكة");
  });
  await pass(4_000);
  expect(together.get().error).toBe("لا شبكة");
  await pass(4_000);
  expect(together.get().error).toBe("");

  privateFile.mockRejectedValueOnce(new Error("ضاع الفيلم"));
  room.media = { id: "two", platform: "upload", fileId: "f1", title: "البحر" };
  // Two polls: the first meets the new film and fails to load it, the second succeeds and must
  // still keep the film's error.
  await pass(8_000);
  expect(together.get().error).toBe("ضاع الفيلم");
  screen.mayLoad = false;
  room.media = { id: "three", platform: "upload", fileId: "f2", title: "الجبل" };
  await pass(8_000);
  expect([together.get().error, shown]).toEqual(["", ["السوق"]]);
  screen.mayLoad = true;
  // Picking the room one is already in forgets which medium was handled last, so the refused film
  // is offered again and mayLoad is asked anew.
  together.pick("room");
  await pass(0);
  expect(shown).toEqual(["السوق", "الجبل"]);
  expect(screen.current).toMatchObject({ id: "three", providerName: "فيديو الغرفة", local: { name: "الجبل" } });
});

test("a room's film from somebody's phone is loaded once, however often it is asked for, and says how far it is", async () => {
  const { together, room, privateFile, shown, pass } = await open({
    media: { id: "one", platform: "upload", fileId: "f1" },
  });
  let arrive = (_: Blob) => {};
  privateFile.mockImplementation(() => new Promise((resolve) => (arrive = resolve)));
  await together.join("token");
  await pass(0);
  const progress = privateFile.mock.calls[0]?.[2];
  // Each pick makes the next poll ask for the same file while it is still loading. 20 of 50 bytes
  // give 40 percent, and privateFile must have been called just once.
  for (const got of [10, 20]) {
    progress?.(got, 50);
    together.pick("room");
    await pass(4_000);
  }
  expect([together.get().arriving, privateFile.mock.calls.length]).toEqual([40, 1]);
  arrive(new Blob(["film"]));
  await pass(0);
  expect([shown, together.get().arriving]).toEqual([[""], undefined]);

  // The second argument is the signal. Moving on to f2 drops f1, and leaving drops f2, so both end
  // up aborted.
  const unwanted = privateFile.mock.calls[0]?.[1];
  room.media = { id: "two", platform: "upload", fileId: "f2" };
  await pass(4_000);
  together.leave();
  await pass(0);
  expect([unwanted?.aborted, privateFile.mock.calls[1]?.[1]?.aborted]).toEqual([true, true]);
});

test("whoever gives a film of their phone sees it go, may stop it, and isn't sent it back", async () => {
  const { together, room, privateFile, upload, posts, screen, pass } = await open({ media: undefined });
  await together.join("token");
  const film = new File(["film"], "film.webm");
  // Reports 1 of 4 bytes, hence 25, and then settles only by being aborted.
  upload.mockImplementation(async (_scope, _id, _file, _digest, onBytes, signal) => {
    onBytes?.(1, 4);
    return new Promise((_, reject) => signal?.addEventListener("abort", () => reject(signal.reason)));
  });
  const stopped = together.shareFile(film);
  expect(together.get().leaving).toBe(25);
  together.stopSharing();
  await stopped;
  // The one post is the joining: a stopped upload never reaches the room.
  expect([together.get().leaving, posts.length]).toEqual([undefined, 1]);

  upload.mockResolvedValue({ id: "f1", name: film.name, mime: film.type, size: film.size });
  const shared = together.shareFile(film);
  // Set before the sharing is awaited, because shareFile polls as soon as its post is answered.
  room.media = { id: "one", platform: "upload", fileId: "f1", title: "البحر" };
  await shared;
  await pass(4_000);
  expect(posts.at(-1)).toMatchObject({ action: "media", fileId: "f1" });
  expect(screen.current?.title).toBe("البحر");
  expect(privateFile).not.toHaveBeenCalled();
});

test.each([
  ["waits for whoever is called", 2, { state: "paused", position: 14 }],
  ["doesn't stop for one of three", 3, undefined],
])("a room %s", async (_, memberCount, word) => {
  const { together, play, posts, device, pass } = await open({ memberCount });
  play("playing", 10);
  await together.join("token");
  await pass(4_000);
  const film = filmAt(14);
  together.follow(film);
  posts.length = 0;
  // Null stands for a sound that is none of the page's media, such as a call. The pause event
  // after it must add no second post: by then the room is paused or this phone is away.
  device.events.emit("audio-playing", null);
  film.turn(true);
  await pass(0);
  expect([posts[0], posts.length, together.get().isAway]).toEqual([
    word && expect.objectContaining(word),
    word ? 1 : 0,
    true,
  ]);

  // Whoever goes on without them is stopped by no second ring.
  play("playing", 20);
  await pass(4_000);
  posts.length = 0;
  // The phone is still away from the first ring, so this one is no news and nothing is posted.
  device.events.emit("audio-playing", null);
  await pass(0);
  expect([posts, film.paused]).toEqual([[], true]);
});

/** In a room whose film is just over here. */
async function openAtEnd() {
  const phone = await open();
  phone.play("playing", 599);
  await phone.together.join("token");
  await phone.pass(0);
  // The room is at 599 and the film at 600, within the allowed drift, so following it neither
  // moves nor restarts it.
  const film = Object.assign(filmAt(600), { ended: true });
  phone.together.follow(film);
  phone.posts.length = 0;
  return { ...phone, film };
}

test.each([
  ["once its film is over", 600, true, [{ state: "paused", position: 600 }]],
  ["not while somebody sees the last second again", 599, false, []],
])("a room stops %s", async (_, currentTime, ended, words) => {
  const { together, posts, pass, film } = await openAtEnd();
  // Not awaited, since it rests 5 to 9 seconds on a clock that only pass() moves. It has already
  // noted 600 as the end when the next line changes the film.
  void together.ended();
  Object.assign(film, { currentTime, ended });
  await pass(9_000);
  expect(posts).toMatchObject(words);
});

test("who goes back just as the film ends takes the room there, and doesn't stop it", async () => {
  const { posts, pass, film } = await openAtEnd();
  // The browser tells that it has stopped at the end after it was sent elsewhere.
  Object.assign(film, { currentTime: 200, seeking: true, ended: false });
  // The room, at 599, is within 1.5 seconds of the end while the film is seeking, so this pause is
  // not passed on. Otherwise the room would be stopped at 599.
  film.turn(true);
  Object.assign(film, { seeking: false });
  film.tell("seeked");
  await pass(0);
  expect(posts).toMatchObject([{ state: "playing", position: 200 }]);
});

test("a film is sent to its room's second once, until it has told that it is there", async () => {
  const { together, play, pass } = await open();
  play("playing", 100);
  await together.join("token");
  await pass(0);
  const film = filmAt(10);
  together.follow(film);
  film.tell("seeking");
  await pass(2_000);
  // The room is at 102 by now, 2 seconds ahead, yet the film stays at 100 because its own seek is
  // still under way.
  film.turn(false);
  expect(film.currentTime).toBe(100);
  // The seek took 2 seconds, averaged with the earlier 0 to an allowance of 1. At the next poll
  // the room is at 104, so the film is sent to 105.
  film.tell("seeked");
  await pass(2_000);
  expect(film.currentTime).toBeGreaterThan(103);
});
