/*
 * Runs live shares against a simulated town with its own clock and server, from the sharing phone
 * to the card on the other person's phone. `walk` sets up the scene: a shared message, a phone
 * that moves every second, and a card that follows it. The tests then draw, stop, reload or cut
 * the network, and advance the clock so that timers and requests can run. They judge by what was
 * sent and by what the other phone sees.
 */
import { expect, test, vi } from "vitest";
import { createSimulatedTown } from "../../../dev/sim/town";
import { createPerson } from "../../../dev/storm/phone";
import type { LocationPayload } from "../../core/records";
import { OWN } from "../../core/storage/storage";
import { createCard } from "./card";
import { createLiveShares, LIVE_UPDATE_MIN_MS, type PlaceWatch } from "./liveShares";

const HOUR = 3_600_000;
const CHAT = { scope: "dm", scopeId: "user-ahmad~user-sara" } as const;

/** Sara goes north and shares where she is; Ahmad looks at it. */
async function walk() {
  const town = createSimulatedTown({ seed: 1, people: ["sara", "ahmad"] });
  const { clock, server } = town;
  const [sara, ahmad] = [createPerson(town, "sara"), createPerson(town, "ahmad")];
  const until = clock.now() + HOUR;
  const payload: LocationPayload = { type: "location", latitude: 0, longitude: 35, label: "", live: true, until };
  // Acts on the server directly as that person, past their app, so these calls don't appear in
  // `asked`.
  const act = (as: string, fields: object) =>
    server.control({ call: { as, path: "/messages", body: { ...CHAT, ...fields } } }) as { id: string };
  // The chat begins with its first message.
  const { id } = act("sara", { payload });

  let steps = 0;
  const watches = new Set<PlaceWatch>();
  const watchPlace = vi.fn(async (watch: PlaceWatch) => {
    watches.add(watch);
    return () => void watches.delete(watch);
  });
  // Each second moves the phone 0.001 degrees north and tells every open watch, so the latitude
  // shows how old a received place is.
  clock.every(1_000, () => {
    steps++;
    for (const { hear } of watches) hear({ latitude: steps / 1_000, longitude: 35, accuracy: 8 });
  });
  const asked = vi.fn();
  /** what a run of the app has of them; `hasSent`: it still knows which messages are from this phone */
  const start = (person = sara, hasSent = person === sara) => {
    const { api, storage } = person.app;
    // Notes the calls of every run made by `start`, the tablet's included. Ahmad's card uses his
    // own `api` and isn't counted.
    const noted = ((path, body) => {
      asked(path, body);
      return api(path, body);
    }) as typeof api;
    const { whileSignedIn } = storage;
    const own = { storage: person.phone.device.storage, whileSignedIn, hasSent: () => hasSent };
    return createLiveShares({ clock, api: noted, ...own, watchPlace });
  };
  // The first run on Sara's phone. Later calls of `start` for the same person share its storage,
  // as a restarted app does.
  const shares = start();

  const card = createCard({ ...ahmad.phone.device, api: ahmad.app.api }, { id, created_at: 0, payload });
  card.follow();
  const draw = () => shares.startLiveShare(id, until);
  const sent = () => asked.mock.calls.map(([, body]) => (body as { action: string }).action);
  return { ...town, act, sara, id, until, start, shares, watches, watchPlace, card, draw, sent };
}

type Walk = Awaited<ReturnType<typeof walk>>;

// `told` is the last action sent from Sara's phone. It stays "update" when time runs out, since
// nothing is told then, and when the share is ended elsewhere, since the phone learns that from a
// refused update. After a deletion Ahmad's card keeps the last payload it had.
test.each<[string, (walk: Walk) => unknown, told: string, seen: object]>([
  ["by its button", ({ shares, id }) => shares.stopLiveShare(id), "stop", { stopped: true }],
  ["in time", ({ advance }) => advance(HOUR), "update", { live: true }],
  ["when its person signs out", ({ sara }) => void sara.app.storage.endSession(), "stop", { stopped: true }],
  [
    "when another phone of the same person ends it",
    ({ server, id }) =>
      server.control({ call: { as: "sara", path: "/message-response", body: { action: "stop", id } } }),
    "update",
    { stopped: true },
  ],
  ["when its message is deleted", ({ act, id }) => act("sara", { action: "delete", id }), "update", { live: true }],
])("a shared place moves on the other's phone and ends %s", async (_, end, told, seen) => {
  const world = await walk();
  const { advance, shares, watches, watchPlace, card, draw, sent, id } = world;
  // The second draw must change nothing: a message that is already shared isn't started twice.
  draw();
  draw();
  await advance(0);
  const ended = vi.fn();
  // Has to come after the start, because listeners belong to a running share; for another id
  // nothing would be registered.
  shares.onLiveShareEnd(id, ended);
  await advance(60_000);
  // Two digits allow a difference below 0.005, so the place must lie between 0.050 and 0.060,
  // where 60 steps lead. An update that lags by more than about ten seconds fails.
  expect(card.get().payload.latitude).toBeCloseTo(0.055, 2);
  // At most 15 updates in a minute, one every four seconds, though the phone reports 60 places.
  expect(sent().length).toBeLessThanOrEqual(60_000 / LIVE_UPDATE_MIN_MS);

  await end(world);
  await advance(10_000);
  expect([shares.isLiveSharing(id), watches.size, ended.mock.calls.length, sent().at(-1)]).toEqual([false, 0, 1, told]);
  expect(card.get().payload).toMatchObject(seen);

  // No redraw brings it back.
  const before = sent().length;
  // Different guards hold here: the end time has passed, the session is gone after a sign-out, or
  // the id is remembered as over.
  draw();
  await advance(60_000);
  expect([watchPlace.mock.calls.length, sent().length]).toEqual([1, before]);
});

test("only the phone that began it shares its place, also after a new start; another one can end it", async () => {
  const town = await walk();
  const { advance, sara, id, until, start, watchPlace, card, draw, sent } = town;
  // The same person on a second phone. It didn't send the message and has no note of having begun
  // the share, so it must not start.
  const tablet = start(createPerson(town, "sara"));
  tablet.startLiveShare(id, until);
  await advance(10_000);
  expect([tablet.isFromHere(id), watchPlace.mock.calls.length, sent()]).toEqual([false, 0, []]);

  draw();
  await advance(5_000);
  sara.reload();
  // So much was written since that the phone has forgotten which messages are its own.
  const next = start(sara, false);
  // `hasSent` now says no, so the start rests on the note that the first run left in storage.
  next.startLiveShare(id, until);
  await advance(5_000);
  expect(next.isLiveSharing(id)).toBe(true);
  // Earlier versions kept the ids alone.
  sara.phone.device.storage.setItem(`${OWN}live-shares`, JSON.stringify([id]));
  // `isFromHere` reads the storage at each call, so the replaced note counts without another
  // start.
  expect(next.isFromHere(id)).toBe(true);
  // The tablet shares nothing itself, yet its stop reaches the server; the sharing phone ends when
  // its next update is refused.
  tablet.stopLiveShare(id);
  await advance(10_000);
  expect([next.isLiveSharing(id), card.get().payload]).toMatchObject([false, { stopped: true }]);
});

test("a sign-out also ends what was shared before the app's last start", async () => {
  const { advance, sara, card, draw, start } = await walk();
  draw();
  await advance(5_000);
  sara.reload();
  // No card is drawn in this run, so its own list of shares is empty. The sign-out finds the
  // running share through the note in storage.
  start();
  void sara.app.storage.endSession();
  await advance(10_000);
  expect(card.get().payload).toMatchObject({ stopped: true });
});

test("a phone that gives no place is asked again, its person isn't", async () => {
  const { advance, shares, watchPlace, draw, id } = await walk();
  watchPlace.mockRejectedValueOnce(new Error("refused"));
  draw();
  await advance(1_000);
  expect(shares.isLiveSharing(id)).toBe(false);
  // A refused permission doesn't block the id as a stop does. The next draw tries again, but
  // quietly, so the person sees no second question.
  draw();
  await advance(1_000);
  expect(watchPlace.mock.calls.map(([{ quietly }]) => quietly)).toEqual([false, true]);
  expect(shares.isLiveSharing(id)).toBe(true);
});

test("a stop that got lost is told again until it arrives", async () => {
  const { advance, server, shares, sara, card, draw, id } = await walk();
  draw();
  await advance(5_000);
  sara.phone.changeWeather({ online: false });
  shares.stopLiveShare(id);
  // The pauses between tries double from one second and stay at 60, so by now the longest one
  // applies.
  await advance(300_000);
  expect(card.get().payload).not.toHaveProperty("stopped");
  sara.phone.changeWeather({ online: true });
  server.control({ next: { path: "/message-response", status: 503 } });
  // Covers two pauses of 60 seconds: one until the first try with a network, which gets the 503,
  // and one until the next.
  await advance(130_000);
  expect(card.get().payload).toMatchObject({ stopped: true });
});

test("a stop without a network holds after the app was closed, and is told at its next start", async () => {
  const { advance, shares, sara, card, draw, id, until, start, watchPlace } = await walk();
  draw();
  await advance(5_000);
  sara.phone.changeWeather({ online: false });
  shares.stopLiveShare(id);
  await advance(5_000);
  sara.reload();
  const next = start();
  // The new run has read the stored stop and counts the share as over, so drawing its card doesn't
  // start it. The one `watchPlace` call below is from before the reload.
  next.startLiveShare(id, until);
  await advance(5_000);
  expect([next.isLiveSharing(id), next.isStopped(id), watchPlace.mock.calls.length]).toEqual([false, true, 1]);
  sara.phone.changeWeather({ online: true });
  await advance(130_000);
  expect(card.get().payload).toMatchObject({ stopped: true });
  // A further run finds no note of the stop, so it was removed once the server knew.
  expect(start().isStopped(id)).toBe(false);
});

test("who stops moving is seen where they stopped", async () => {
  const { advance, watches, card, draw } = await walk();
  draw();
  await advance(0);
  const [phone] = watches;
  // Takes the watch away from the clock's steps, so the phone reports the three places below and
  // then nothing more.
  watches.clear();
  // Place 1 is sent at once and starts the four-second wait. Place 2 is replaced by 3 during it,
  // and 3 goes out when the wait ends, without a further report.
  for (const latitude of [1, 2, 3]) phone?.hear({ latitude, longitude: 35, accuracy: 8 });
  await advance(60_000);
  expect(card.get().payload.latitude).toBe(3);
});
