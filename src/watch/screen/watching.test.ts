/*
 * Drives the watching part of the screen as a person or a room would, and checks its state, the
 * history it writes and what it tells the room. `open` builds it with a fake room, library, server
 * and question, starts it and hands back the fakes for each test to steer. Network kind and room
 * id are chosen there. Many steps finish in the background, so some checks poll.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { createStore } from "../../core/store";
import { createTestDevice } from "../../core/testDevice";
import { DEFAULT_WATCH_SETTINGS } from "../../media/player/settings";
import type { WatchMediaItem } from "../items/item";
import { libraryEntry } from "../library/entry";
import { setPlayerEngine } from "../links/caps";
import type { Together, TogetherHost, TogetherView } from "../rooms/room";
import { createWatching } from "./watching";

const FILMS = "https://films.example";

/** The screen's own part, beside a room and a library that only note what they are asked. */
function open({ roomId = "", network = "wifi" } = {}) {
  const { device } = createTestDevice();
  // Only these two fields exist at first; `isAway` is undefined and so counts as false until a
  // test sets it.
  const room = createStore({ roomId, filmId: "" } as TogetherView);
  // Filled when `start` runs. The returned `host` is a function so that tests get the later value
  // and not this empty one.
  let host = {} as TogetherHost;
  const together = {
    ...room,
    start: (its: TogetherHost) => {
      host = its;
      return () => {};
    },
    share: vi.fn(async () => {}),
    shareFile: vi.fn(async () => {}),
    reloaded: vi.fn(),
    ended: vi.fn(async () => {}),
  };
  const addHistory = vi.fn(async () => {});
  // The short TikTok link is resolved to a full one; all other paths answer with a title.
  const api = vi.fn(async (path: string): Promise<unknown> => {
    if (path.startsWith("/resolve-tiktok")) return { url: "https://www.tiktok.com/@a/video/7312345678901234567" };
    return { title: "سهرة" };
  });
  const notify = vi.fn();
  const ask = vi.fn(async () => true);
  // With `wifiOnly` on, the network kind passed to `open` decides whether a question comes up.
  const wishes = createStore({ settings: { ...DEFAULT_WATCH_SETTINGS, wifiOnly: true }, isPrivate: false });
  const watching = createWatching({
    device: { clock: device.clock, network: { ...device.network, type: () => network } },
    api: api as never,
    library: { addHistory } as never,
    together: together as unknown as Together,
    detect: async () => {},
    // Stands in for the shelf: any link was left at 24 of 60 seconds.
    placeOf: () => ({ position: 24, duration: 60 }),
    notify,
    wishes,
    ask,
  });
  watching.start();
  return { watching, together, room, host: () => host, addHistory, api, notify, ask, wishes };
}

test("a link plays, is looked up and kept with the place where it was left", async () => {
  const { watching, addHistory } = open();
  // An address typed without a scheme is accepted.
  expect(await watching.open("films.example/a.mp4")).toBe(true);
  // Polled, because the looked-up title may arrive after `open` has answered.
  await expect.poll(() => watching.get().current?.title).toBe("سهرة");
  expect(addHistory).toHaveBeenLastCalledWith(expect.objectContaining({ title: "سهرة", position: 24, duration: 60 }));
  const { current } = watching.get();
  if (!current) throw new Error("Something is on.");
  addHistory.mockClear();
  // A player that has just loaded reports zeros. Writing them down would replace the kept 24
  // seconds.
  watching.progressed(current, { position: 0, duration: 0, watchedSeconds: 0 });
  expect(addHistory).not.toHaveBeenCalled();
});

test("a favourite, which knows of no place, doesn't write over the one where its film was left", async () => {
  const { watching, addHistory } = open();
  await watching.openEntry(libraryEntry({ url: `${FILMS}/a.mp4` }));
  // Playback begins at 0, yet the history keeps 24 of 60, taken from `placeOf`.
  expect(watching.get().startAt).toBe(0);
  expect(addHistory).toHaveBeenCalledWith(expect.objectContaining({ position: 24, duration: 60 }));
});

test("what is opened again keeps the title that it had, also where nothing is found out about it", async () => {
  const { watching, addHistory, api } = open();
  // With all requests failing, the title can come only from the entry.
  api.mockRejectedValue(new Error("لا يوجد اتصال."));
  const url = "https://www.youtube.com/watch?v=k3Xq9sLmW0a";
  const known = { title: "حكايات السوق المسقوف", thumb: `${FILMS}/souk.webp`, duration: 60 };
  await watching.openEntry(libraryEntry({ url, ...known }));
  expect(watching.get().current).toMatchObject(known);
  expect(addHistory).toHaveBeenLastCalledWith(expect.objectContaining(known));
  await watching.openEntry(libraryEntry({ url, title: "YouTube" }));
  // A title that is merely the site's name isn't passed on as a known one.
  expect(addHistory).toHaveBeenLastCalledWith(expect.objectContaining({ url, title: "" }));
});

test("what the library holds and can't be had is told on its pages", async () => {
  const { watching, api, notify } = open();
  api.mockRejectedValue(new Error("لا يوجد اتصال."));
  watching.change({ type: "go", page: "history" });
  await watching.openEntry(libraryEntry({ url: "https://vm.tiktok.com/ZMabc12" }));
  // Exactly one message: the failure is told by a notice here, since the person is on the history
  // page and not at the link field.
  expect(notify).toHaveBeenCalledExactlyOnceWith("لا يوجد اتصال.", "bad");
});

test("a stream from a chat shows the card that starts it, where the phone has a player for it", async () => {
  const { watching, ask } = open();
  const show = vi.fn();
  // `isShown` turns true once `show` has been called, as it would with a real page.
  const press = () => watching.openBeside(`${FILMS}/live.m3u8`, { isShown: () => show.mock.calls.length > 0, show });
  setPlayerEngine("media3", true);
  // The engine setting is shared by the whole module, so it is put back even when this test fails.
  onTestFinished(() => setPlayerEngine("media3", false));
  await press();
  expect(show).toHaveBeenCalledOnce();
  expect(ask).not.toHaveBeenCalled();
  expect(watching.get()).toMatchObject({ page: "player", current: { engine: "media3" } });
});

test("a refused link says why, and what was on stays", async () => {
  const { watching } = open();
  await watching.open(`${FILMS}/a.mp4`);
  expect(await watching.open("http://films.example/b.mp4")).toBe(false);
  // `busy` must be back to false, or the screen would stay blocked after a refusal.
  expect(watching.get()).toMatchObject({ busy: false, error: expect.stringContaining("HTTPS") });
  expect(watching.get().current?.url).toBe(`${FILMS}/a.mp4`);
  watching.change({ type: "go", page: "history" });
  // Going to another page clears the error.
  expect(watching.get().error).toBe("");
});

test("the latest link wins, however long the first one takes", async () => {
  const { watching, api } = open();
  let answer = (_: unknown) => {};
  // Holds back the first answer until the test gives it.
  api.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const slow = watching.open("https://vm.tiktok.com/ZMabc12");
  // Makes sure that the first link is already waiting for the server before the second is opened.
  await expect.poll(() => api.mock.calls.length).toBe(1);
  await watching.open(`${FILMS}/b.mp4`);
  answer({ url: "https://www.tiktok.com/@a/video/7312345678901234567" });
  // The overtaken call reports false, although its link could be resolved.
  expect(await slow).toBe(false);
  expect(watching.get().current?.url).toBe(`${FILMS}/b.mp4`);
});

test("over mobile data it asks first, for a link and not for a file", async () => {
  const { watching, ask } = open({ network: "cellular" });
  ask.mockResolvedValue(false);
  expect(await watching.open(`${FILMS}/a.mp4`)).toBe(false);
  await watching.pickFiles([new File([], "a.mp4")]);
  // Still one question after the file: it was for the link, and a file needs no data.
  expect(ask).toHaveBeenCalledOnce();
  expect(watching.get().current?.title).toBe("a.mp4");
});

test("of the history's list the next one follows, and the last one's end is the room's", async () => {
  const { watching, together, room } = open({ roomId: "r" });
  // The first film was left at 55 of 60 seconds, the second at 30 of 60.
  const entries = ["a", "b"].map((name) =>
    libraryEntry({ url: `${FILMS}/${name}.mp4`, position: name === "b" ? 30 : 55, duration: 60 }),
  );
  // The fallback is there for the type checker; the list has two entries.
  const [first = libraryEntry({ url: "" })] = entries;
  await watching.openEntry(first, entries);
  // Left at 55 of 60, which is so near the end that it begins anew.
  expect(watching.get()).toMatchObject({ startAt: 0, index: 0 });
  await watching.ended();
  // A step begins at 0, even though this entry was left at 30.
  expect(watching.get()).toMatchObject({ startAt: 0, index: 1 });
  // Both films were put on by this side, so the room heard of each.
  expect(together.share).toHaveBeenCalledTimes(2);
  // Makes the current film the room's own, while this person is away from it.
  room.set((now) => ({ ...now, filmId: watching.get().current?.id ?? "", isAway: true }));
  await watching.ended();
  // The list is at its end, but someone who is away mustn't end the film for the others.
  expect(together.ended).not.toHaveBeenCalled();
  room.set((now) => ({ ...now, isAway: false }));
  await watching.ended();
  expect(together.ended).toHaveBeenCalledOnce();
});

test("a room hears of what is put on there, and of nothing that came from a private chat or from itself", async () => {
  const { watching, together, host } = open({ roomId: "r" });
  // Opened from beside a chat, the film plays here and the room isn't told.
  await watching.openBeside(`${FILMS}/a.mp4`, { isShown: () => false, show() {} });
  expect(watching.get().current?.url).toBe(`${FILMS}/a.mp4`);
  const film = watching.get().current;
  // Here the room itself puts on a film. Sharing it back would send the room its own news.
  if (film) host().show({ ...film, id: "film" });
  // Loading the same film anew is no news for the room either.
  watching.reload();
  expect(together.share).not.toHaveBeenCalled();
  await watching.open(`${FILMS}/b.mp4`);
  expect(together.share).toHaveBeenCalledOnce();
});

test("in a room one film of the phone is uploaded, after a question", async () => {
  const { watching, together, notify, ask } = open({ roomId: "r" });
  const film = (size: number) =>
    Object.defineProperty(new File([], "a.mp4", { type: "video/mp4" }), "size", { value: size });
  await watching.pickFiles([new File([], "a.png", { type: "image/png" })]);
  // A picture in a room is answered with a notice.
  expect(notify).toHaveBeenCalledOnce();
  // The limit is 50 × 1,048,576 = 52,428,800 bytes, so this is one byte too many.
  await watching.pickFiles([film(52_428_801)]);
  expect(watching.get().error).toBe("الفيديو حتى 50MB.");
  // Cleared so that the next check can't pass on the old message.
  watching.setError("");
  // It isn't even read: a phone has no memory for it.
  await watching.shareOwn({} as WatchMediaItem, { name: "a.mp4", size: 52_428_801, objectUrl: "" });
  expect(watching.get().error).toBe("الفيديو حتى 50MB.");
  // Refuses just the next question; the one after it is answered with yes again.
  ask.mockResolvedValueOnce(false);
  await watching.pickFiles([film(52_428_800)]);
  expect(together.shareFile).not.toHaveBeenCalled();
  await watching.pickFiles([film(52_428_800)]);
  // One for the refusal and one for the consent. The films that were too large were turned away
  // without asking.
  expect(ask).toHaveBeenCalledTimes(2);
  expect(together.shareFile).toHaveBeenCalledOnce();
  // Uploading alone puts nothing on here.
  expect(watching.get().current).toBeUndefined();
});

test("files that don't play are left out and counted; subtitles open nothing", async () => {
  const { watching, notify } = open();
  // The second name shows that capitals in the ending make no difference.
  await watching.pickFiles([new File([], "a.srt"), new File([], "b.VTT")]);
  expect(watching.get().current).toBeUndefined();
  await watching.pickFiles([new File([], "a.txt"), new File([], "b.mp4"), new File([], "c.mp3")]);
  // Of three files the text file is dropped, which gives 1; the other two keep their order in the
  // queue.
  expect(notify).toHaveBeenLastCalledWith("تم تجاهل 1 ملف غير مدعوم.");
  expect(watching.get().queue.map(({ title }) => title)).toEqual(["b.mp4", "c.mp3"]);
});
