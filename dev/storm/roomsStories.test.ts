/*
 * Plays stories of voice rooms with two people, Adel and Sara, whose apps run without screens
 * against a simulated server and network. `startStory` builds a new town for each test, and `meet`
 * brings both into a room that Sara owns. Nothing moves unless the simulated clock does, so a test
 * starts an action and then lets `settle`, `until` or `town.advance` run the time in which it can
 * finish. What came of it is read from the `view` of each guest, from whom a guest hears, and from
 * what a phone still holds open.
 */
import { expect, test, vi } from "vitest";
import { openRooms, roomWith } from "../server/endpoints/rooms/room";
import { loseAnswer, loseRequest } from "../sim/session";
import { createSimulatedTown } from "../sim/town";
import { createGuest, type Guest } from "./roomsPhone";

/**
 * The list test at the end searches for this very title, so the two have to change together.
 */
const WISHES = { title: "سهرة", topic: "", privacy: "public", micPolicy: "free", seats: 4 } as const;

/** A town in which "adel" always sends the offers to "sara". */
async function startStory(seed = 1) {
  const town = createSimulatedTown({ seed, people: ["adel", "sara"] });
  const [adel, sara] = [createGuest(town, "adel"), createGuest(town, "sara")];
  const { server } = town;
  // Both apps get a simulated second to start before a story touches them.
  await town.advance(1_000);
  /** Waits for what takes simulated time. */
  async function settle<Result>(task: Promise<Result> | undefined): Promise<Result | undefined> {
    // Awaiting the task directly would hang, since nobody would move the clock it depends on. So
    // its end only raises a flag, and the clock runs until the flag is up or a simulated minute
    // has passed.
    let isOver = false;
    task?.finally(() => {
      isOver = true;
    });
    await town.runUntil(() => isOver, 60_000);
    // A task that is not over gives undefined, so a test that expects true or false fails instead
    // of waiting for ever. One that is over hands on its result, or its error.
    return isOver ? task : undefined;
  }
  /** Both are in Sara's room, and sit. */
  async function meet(): Promise<string> {
    // The order matters: the id is known only once Sara's room exists, and Adel has to be in it
    // before he can sit.
    await settle(sara.rooms.create(WISHES));
    const id = sara.view.room?.id ?? "";
    await settle(adel.rooms.join(id));
    await settle(adel.rooms.sit());
    return id;
  }
  // Gives whether the condition came true within the limit, which is simulated time too. Tests
  // that ignore the answer rely on a later check to notice.
  const until = (isTrue: () => boolean, limit = 10_000) => town.runUntil(isTrue, limit);
  return { town, server, adel, sara, settle, meet, until };
}

/**
 * The first listens, the second speaks. It gives a question and not an answer, so that `until` can
 * ask it again and again; `hear(a, b)()` asks just once.
 */
const hear = (one: Guest, other: Guest) => () => one.hears().includes(other.id);

test("two meet, speak, give and part", async () => {
  const { town, adel, sara, settle, meet, until } = await startStory();
  // Sara has already opened and left one room when the real meeting starts, so this also shows
  // that a second one can follow.
  await settle(sara.rooms.create(WISHES));
  await settle(sara.rooms.leave());
  await meet();
  // Sitting down does not open the microphone: Adel has a seat and is still muted.
  expect(adel.view.me).toMatchObject({ seat: 1, muted: true });
  await until(() => sara.view.entries.length > 0);
  // Sara is told of Adel's entry, while he is not told of his own.
  expect(sara.view.entries.map(({ user }) => user.id)).toEqual([adel.id]);
  expect(adel.view.entries).toEqual([]);

  expect(await settle(sara.rooms.setMic(true))).toBe(true);
  expect(await until(hear(adel, sara))).toBe(true);
  // Sound goes one way so far: Adel hears Sara, but his own microphone is still closed.
  expect(sara.hears()).toEqual([]);
  await settle(adel.rooms.setMic(true));
  expect(await until(hear(sara, adel))).toBe(true);

  const { coins } = adel.view;
  // The same gift is sent twice with the same key, as after a lost answer. Five stars at 5 coins
  // cost 25, and the second try must not make it 50.
  await settle(adel.rooms.sendGift(sara.id, "star", 5, "once"));
  await settle(adel.rooms.sendGift(sara.id, "star", 5, "once"));
  await town.advance(3_000);
  expect(adel.view.coins).toBe((coins ?? 0) - 25);
  // `toMatchObject` also compares the length of an array, so a gift shown twice would fail here.
  for (const { view } of [adel, sara]) expect(view.gifts).toMatchObject([{ from: { id: adel.id }, count: 5 }]);

  await settle(sara.rooms.close());
  await until(() => adel.view.gone !== null);
  // Only the one who was put out learns a reason; Sara closed the room herself and gets none.
  expect([adel.view.gone, sara.view.gone]).toEqual([{ reason: "closed-by-owner" }, null]);
  expect(town.stillOpen()).toEqual([]);
});

// Each row has what happens to Adel before he presses the microphone, and the message he must then
// read.
test.each<[what: string, before: (guests: { adel: Guest; sara: Guest }) => unknown, error: string]>([
  ["a listener", ({ adel }) => adel.rooms.stand(), "اجلس على مقعد أولاً."],
  ["muted by a host", ({ adel, sara }) => sara.rooms.mute(adel.id), "كتم المشرف ميكروفونك. اطلب منه السماح."],
  [
    "without a microphone",
    ({ adel }) => {
      // NotFoundError is what a browser gives when it has no such device. The wrapper in `openApp`
      // looks up `microphone` on the device at each call, so replacing it after the app has
      // started still works.
      vi.spyOn(adel.phone.device.media, "microphone").mockRejectedValue(new DOMException("", "NotFoundError"));
    },
    "لم نجد ميكروفوناً يعمل على هذا الجهاز.",
  ],
])("a microphone stays closed: %s", async (_, before, error) => {
  const { town, adel, sara, settle, meet } = await startStory();
  await meet();
  before({ adel, sara });
  // `before` was not awaited. These six seconds let its request reach the server, and the news of
  // it reach Adel.
  await town.advance(6_000);
  expect(await settle(adel.rooms.setMic(true))).toBe(false);
  // What stays open is what listening needs; the microphone is not among it.
  expect([adel.view.error, adel.view.micOpen, adel.phone.stillOpen()]).toEqual([error, false, ["peer", "sound"]]);
});

test("a host closes it, and so does whatever silences the phone", async () => {
  const { adel, sara, settle, meet, until } = await startStory();
  await meet();
  // Both sides count: the phone has let go of the microphone, and the room shows Adel as muted.
  const isClosed = () => !adel.phone.stillOpen().includes("microphone") && adel.view.me?.muted === true;
  for (const silence of [
    () => sara.rooms.bench(adel.id),
    () => adel.phone.device.events.emit("audio-playing", null),
    () => adel.phone.take("microphone"),
  ]) {
    // Each round starts again from a seat and an open microphone. Without that, `isClosed` would
    // still be true from the round before, and being benched would leave Adel no seat to speak
    // from.
    await settle(adel.rooms.sit());
    expect(await settle(adel.rooms.setMic(true))).toBe(true);
    silence();
    expect(await until(isClosed)).toBe(true);
  }
});

test("nobody is put back into a room that was left, not even by a new start; who was killed in it is", async () => {
  const { town, server, adel, settle, meet, until } = await startStory();
  const id = await meet();
  // The page dies without a network, so it could not say goodbye. Once the network is back, the
  // new page returns to the same room by itself.
  adel.phone.changeWeather({ online: false });
  adel.reload();
  await town.advance(5_000);
  adel.phone.changeWeather({ online: true });
  expect(await until(() => adel.view.room?.id === id)).toBe(true);

  // The server never hears of it.
  server.control({ next: { path: "/rooms", method: "POST", status: 503 } });
  void adel.rooms.leave();
  // The page is replaced soon after the refused leave, so the wish to leave has to outlive it.
  await town.advance(300);
  adel.reload();
  // The new page says it.
  expect(await until(() => adel.view.listLoaded && adel.view.mine === null)).toBe(true);
  // The room is still open, as Sara is in it, but it is no longer Adel's.
  expect(adel.view).toMatchObject({ room: null, rooms: [{ id, mine: false }] });
  await settle(adel.rooms.join(id));
  expect(adel.view.room?.id).toBe(id);
});

test("of two pages of a browser, the one in which the person presses last is in the room", async () => {
  const { town, adel, sara, settle, meet, until } = await startStory();
  const id = await meet();
  // Both pages belong to the same person and so have the same id. Whom Adel hears therefore can't
  // tell which page is speaking; that the other page holds nothing open does.
  const beside = createGuest(town, "sara", { beside: sara.phone });
  await settle(sara.rooms.setMic(true));
  await town.advance(3_000);
  await settle(beside.rooms.refreshList());
  expect([sara.view.micOpen, beside.view.room]).toEqual([true, null]);

  // Sara's first page is in the room at the start, so each turn takes it away from the page that
  // had it.
  const pages = [beside, sara, beside] as const;
  for (const [turn, page] of pages.entries()) {
    const other = page === sara ? beside : sara;
    await settle(page.rooms.join(id));
    expect(await settle(page.rooms.setMic(true))).toBe(true);
    expect(await until(hear(adel, page)), `turn ${turn}`).toBe(true);
    await town.advance(10_000);
    // The page that lost the room goes quietly, with neither a reason nor an error, and lets go of
    // everything.
    const { room, gone, error } = other.view;
    expect([room, gone, error, other.phone.stillOpen()]).toEqual([null, null, "", []]);
  }
  // The page that was in the room last comes back to it after a reload. The other then reloads as
  // well and must stay outside.
  beside.reload();
  await until(() => beside.view.room !== null);
  sara.reload();
  await town.advance(10_000);
  expect([beside.view.room?.id, sara.view.room]).toEqual([id, null]);
});

test("a call in one page takes the person out of the room in the other, and a room there ends the call", async () => {
  const { town, adel, sara, settle, meet, until } = await startStory();
  await meet();
  const beside = createGuest(town, "adel", { beside: adel.phone });
  await settle(adel.rooms.setMic(true));
  const call = ([from, to]: readonly [Guest, Guest]) =>
    from.phone.device.events.emit("voice-call", { id: to.id, name: "", mode: "audio" });
  const isInCall = ({ calls }: Guest) => calls.get().state.step === "talking";
  // Once Adel's second page calls, and once it is called. Each round ends with his first page in a
  // new room, which is where the next one has to begin.
  for (const places of [[beside, sara] as const, [sara, beside] as const]) {
    call(places);
    await until(() => places[1].calls.get().state.step === "ringing");
    // Not awaited, because the answer needs simulated time, which the next line lets pass.
    void places[1].calls.answerCall();
    await until(() => isInCall(beside));
    expect(adel.view).toMatchObject({ room: null, gone: null });
    expect([isInCall(beside), adel.phone.stillOpen()]).toEqual([true, []]);
    await town.advance(5_000);
    // Adel's page has let go, and here the server has to agree that he is not among the guests of
    // Sara's room. If she has no room any more, the list is empty.
    expect([...(roomWith(town.server.state, sara.id)?.guests.keys() ?? [])]).not.toContain(adel.id);

    await settle(adel.rooms.create(WISHES));
    // The new room in one page has to end the call in the other within a simulated second.
    expect(await until(() => beside.phone.stillOpen().length === 0, 1_000)).toBe(true);
    expect([adel.view.room !== null, isInCall(beside)]).toEqual([true, false]);
  }
});

test("what one page asks for in vain, or gives up, leaves the room of the other alone", async () => {
  const { town, server, adel, settle, meet } = await startStory();
  const id = await meet();
  const beside = createGuest(town, "adel", { beside: adel.phone });
  // No room has this id, so the attempt fails. The error belongs to the page that asked, and the
  // first page keeps its room.
  await settle(beside.rooms.join("closed"));
  await town.advance(2_000);
  expect([beside.view.error, adel.view.room?.id]).toEqual(["هذه الغرفة لم تعد مفتوحة.", id]);

  // The first answer comes when one is in the next room.
  await settle(adel.rooms.leave());
  const { network } = adel.phone.device;
  const { fetch } = network;
  network.fetch = async (url, init) => {
    // Puts the real fetch back before anything is sent, so only the first request, the one to
    // create a room, is held up. The leave and the join after it run at their usual speed.
    network.fetch = fetch;
    const answer = await fetch(url, init);
    // The server has already answered; the phone just learns of it three simulated seconds later,
    // when Adel is back in Sara's room.
    await new Promise<void>((go) => void town.clock.after(3_000, go));
    return answer;
  };
  void adel.rooms.create(WISHES);
  await town.advance(500);
  void adel.rooms.leave();
  await settle(adel.rooms.join(id));
  await town.advance(10_000);
  // The room that Adel gave up before he knew of it must not stay open beside Sara's.
  expect(openRooms(server.state).size).toBe(1);
  beside.reload();
  await town.advance(5_000);
  expect([adel.view.room?.id, beside.view.room]).toEqual([id, null]);
});

// Each row is something that happens in the gap between the start of the recording and the
// server's consent.
test.each<[what: string, happens: (guests: { adel: Guest; sara: Guest }) => unknown]>([
  ["left", ({ adel }) => adel.rooms.leave()],
  ["stood up", ({ adel }) => adel.rooms.stand()],
  ["changed their mind", ({ adel }) => adel.rooms.setMic(false)],
  ["was called", ({ adel }) => adel.phone.device.events.emit("audio-playing", null)],
  ["signed out", ({ adel }) => adel.signOut()],
  ["was muted by a host", ({ adel, sara }) => sara.rooms.mute(adel.id)],
])("nothing is recorded of who %s before the server has answered", async (_, happens) => {
  const { town, adel, sara, settle, meet, until } = await startStory();
  await meet();
  // With this answer lost, the phone is already recording while the app still waits to hear
  // whether it may.
  loseAnswer(adel.phone.device, "mic");
  const isOpened = adel.rooms.setMic(true);
  const isRecording = () => adel.phone.stillOpen().includes("microphone");
  expect(await until(isRecording, 3_000)).toBe(true);
  await town.advance(200);
  void happens({ adel, sara });
  // The microphone has to close because of what happened, and not only when the lost answer is
  // made up for.
  expect(await until(() => !isRecording(), 3_000)).toBe(true);
  expect(await settle(isOpened)).toBe(false);
  // Asked once more after `setMic` is over, so that a late success can't have opened the
  // microphone again.
  expect([isRecording(), adel.view.micOpen, hear(sara, adel)()]).toEqual([false, false, false]);
});

test("whoever was silenced by a host is heard by nobody, though their phone goes on sending", async () => {
  const { adel, sara, settle, meet, until } = await startStory();
  await meet();
  await settle(adel.rooms.setMic(true));
  expect(await until(hear(sara, adel))).toBe(true);
  // From here on everything that Adel's phone asks of the server is lost, so it can't learn that
  // he was muted.
  adel.phone.changeWeather({ lost: 1 });
  await settle(sara.rooms.mute(adel.id));
  expect(await until(() => !hear(sara, adel)(), 3_000)).toBe(true);
  // Adel's own view still says open, which shows that the silence doesn't come from his phone.
  expect(adel.view.micOpen).toBe(true);
  await settle(sara.rooms.unmute(adel.id));
  // The weather is still the same, so being let in again doesn't depend on Adel's phone either.
  expect(await until(hear(sara, adel), 3_000)).toBe(true);
});

test("a second phone stays outside until the person goes in with it, which takes the place of the first", async () => {
  const { town, adel, sara, settle, meet, until } = await startStory();
  const id = await meet();
  await settle(sara.rooms.setMic(true));
  // Without `beside` this is another phone of the same person, not a second page of the same
  // browser.
  const second = createGuest(town, "sara");
  await town.advance(1_000);
  await settle(second.rooms.refreshList());
  // `mine` says that the person is in this room somewhere, `room` that this phone is not.
  expect(second.view).toMatchObject({ mine: id, room: null, gone: null });
  expect(await until(hear(adel, sara))).toBe(true);
  // A group call without a single friend is refused, and the attempt must not disturb the room on
  // the first phone.
  await settle(second.rooms.startGroupCall(["a stranger"]));
  await town.advance(2_000);
  expect(second.view).toMatchObject({ error: "اختر صديقاً واحداً على الأقل.", room: null, gone: null });

  await settle(second.rooms.join(id));
  await until(() => sara.view.gone !== null);
  expect([sara.view.gone, sara.phone.stillOpen()]).toEqual([{ reason: "left" }, []]);
  expect(await settle(second.rooms.setMic(true))).toBe(true);
  // Adel's phone is told at once that the old link is of no use.
  expect(await until(() => second.view.links[adel.id] === "connected", 3_000)).toBe(true);
  // The first phone was already replaced. Its late goodbye must not take out the person, who is
  // now in the room with the second.
  await settle(sara.rooms.leave());
  await town.advance(10_000);
  expect([second.view.room?.id, second.view.micOpen, hear(adel, second)()]).toEqual([id, true, true]);
});

test("whoever changes their mind at the door is in again", async () => {
  const lost: number[] = [];
  // When each request arrives depends on the seed. With leave and join only 5 ms apart, forty
  // seeds try many timings, and the seeds that fail are named in the result.
  for (let seed = 1; seed <= 40; seed++) {
    const { town, adel, meet } = await startStory(seed);
    const id = await meet();
    void adel.rooms.leave();
    await town.advance(5);
    void adel.rooms.join(id);
    await town.advance(5_000);
    if (adel.view.room?.id !== id) lost.push(seed);
  }
  expect(lost).toEqual([]);
});

test("whoever calls somebody is in no room, even when one was about to go in", async () => {
  const { town, adel, sara, settle, meet } = await startStory();
  const id = await meet();
  adel.phone.device.events.emit("voice-call", { id: sara.id, name: "", mode: "audio" });
  // No time has passed since the call began, so the room has to be left at once, within the event
  // itself.
  expect([adel.view.room, adel.phone.stillOpen()]).toEqual([null, []]);
  await town.advance(1_000);
  void adel.rooms.join(id);
  // After 15 ms the join is still on its way, and the call has to win over it.
  await town.advance(15);
  adel.phone.device.events.emit("voice-call", { id: sara.id, name: "", mode: "audio" });
  await town.advance(3_000);
  // The fresh list brings the server's own view: `mine` is null only if Adel isn't in the room
  // there either.
  await settle(adel.rooms.refreshList());
  expect(adel.view).toMatchObject({ room: null, mine: null, busy: false });
});

test("a press on either side brings a link back that was given up, however often one presses", async () => {
  const { town, adel, sara, settle, meet, until } = await startStory();
  await meet();
  await settle(adel.rooms.setMic(true));
  for (const person of [adel, sara]) {
    // The link has to be up first, or the failure below would prove nothing.
    await until(hear(sara, adel));
    // Their phones find no way to each other, but the server is there.
    const way = vi.spyOn(adel.phone.device.media, "peer").mockImplementation(() => {
      // `openApp` lets its media inherit `peer` from the device, so the app runs into this one as
      // well.
      throw new Error("no way");
    });
    adel.rooms.reconnect();
    await town.advance(60_000);
    expect([adel.view.links, hear(sara, adel)()]).toEqual([{ [sara.id]: "failed" }, false]);
    // The way has to be open again before anybody presses, as each press tries to build a new
    // link.
    way.mockRestore();
    // Three presses 400 ms apart: a later one must not ruin what an earlier one began.
    for (let press = 0; press < 3; press++) {
      person.rooms.reconnect();
      await town.advance(400);
    }
    expect(await until(hear(sara, adel))).toBe(true);
  }
});

test("a weak server is told of once, and forgotten when it is back or the room is left", async () => {
  const { server, adel, sara, settle, meet, until } = await startStory();
  await meet();
  await settle(adel.rooms.setMic(true));
  const weak = "الاتصال بالخادم ضعيف. ما زلنا نحاول.";
  const weaken = (times: number) => server.control({ next: { path: "/rooms", method: "POST", status: 503, times } });
  // The next 45 posts to the rooms are refused; after that the server is well again by itself, and
  // the warning has to go without a press.
  weaken(45);
  // Without the server no link comes about, and in the end none is tried any more.
  adel.rooms.reconnect();
  expect(await until(() => adel.view.error === weak, 30_000)).toBe(true);
  expect(await until(() => adel.view.error === "", 90_000)).toBe(true);
  expect(await until(hear(sara, adel), 10_000)).toBe(true);

  // A hundred refusals, so that the server is still weak when Adel leaves. The warning must go
  // with the room at once, before any time passes.
  weaken(100);
  await until(() => adel.view.error === weak, 30_000);
  void adel.rooms.leave();
  expect(adel.view).toMatchObject({ room: null, error: "" });
});

test("what the network is to blame for leaves with it; a refusal stays", async () => {
  const { town, adel, settle, meet } = await startStory();
  await meet();
  loseRequest(adel.phone.device, "hand");
  await settle(adel.rooms.hand(false));
  // The text itself is kept, not written out, as it only matters that it is there after two
  // seconds and gone after eight.
  const { error } = adel.view;
  await town.advance(2_000);
  expect([adel.view.error, error !== ""]).toEqual([error, true]);
  await town.advance(6_000);
  expect(adel.view.error).toBe("");

  await settle(adel.rooms.lock(true));
  // The same eight seconds that cleared the network's error leave this refusal in place.
  await town.advance(8_000);
  expect(adel.view.error).toBe("هذا متاح لصاحب الغرفة فقط.");
});

test("in a group call everybody speaks at once", async () => {
  const { adel, sara, settle, until } = await startStory();
  await settle(sara.rooms.startGroupCall([adel.id]));
  // Nobody sits down or presses the microphone here; being in a group call is enough to speak.
  await settle(adel.rooms.join(sara.view.room?.id ?? ""));
  expect(await until(() => hear(adel, sara)() && hear(sara, adel)())).toBe(true);
  expect(await settle(adel.rooms.startGroupCall([sara.id]))).toBe(false);
  expect(adel.view.error).toBe("أنت في غرفة أو مكالمة جماعية الآن. غادرها أولاً.");
});

test("in a group call one speaks with the first news of it, however late that comes", async () => {
  const { adel, sara, settle, until } = await startStory();
  await settle(sara.rooms.startGroupCall([adel.id]));
  loseAnswer(adel.phone.device, "sync");
  await settle(adel.rooms.join(sara.view.room?.id ?? ""));
  // The join is over, but the answer with the room in it was lost. The next news brings the room,
  // and Adel speaks without doing anything more.
  expect(adel.view.room).toBe(null);
  expect(await until(hear(sara, adel), 15_000)).toBe(true);
});

test("the list shows what was searched for last", async () => {
  const { town, adel, sara, settle } = await startStory();
  await settle(sara.rooms.create(WISHES));
  const asked = vi.spyOn(adel.phone.device.network, "fetch");
  // The first search goes out at once, cut from 50 letters to 40; the second follows before it is
  // answered, and its result has to be the one that stays.
  adel.rooms.search("س".repeat(50));
  adel.rooms.search("سهرة");
  await town.advance(1_000);
  // The equals sign before the letters makes this exactly 40, not at least 40.
  expect(decodeURIComponent(asked.mock.calls[0]?.[0] ?? "")).toMatch(/=س{40}$/);
  expect(adel.view.rooms.map(({ title }) => title)).toEqual(["سهرة"]);

  // Whoever closes the list and opens it again starts without the old search word, so the room is
  // back.
  adel.rooms.search("nothing");
  adel.rooms.watchList(false);
  adel.rooms.watchList(true);
  await town.advance(1_000);
  expect(adel.view.rooms).toHaveLength(1);
  adel.rooms.watchList(false);
});
