/*
 * Drives the badge store with a test clock and a server whose answers are held back until a test
 * gives them. That makes the risky orders repeatable: an answer that comes after the switch went
 * off, after the holders were forgotten, or after the account changed. Tests draw people, let time
 * pass, then look at which requests went out and what each person shows.
 */
import { expect, it, vi } from "vitest";
import type { Api } from "../../core/server/server";
import { createTestDevice } from "../../core/testDevice";
import { createBadges } from "./store";

const crown = { id: "crown", kind: "rank", icon: "crown", color: "gold", name: { ar: "تاج" } };

/** Badges over a server that answers when it is told to. */
function setUp() {
  const { device, pass } = createTestDevice();
  // Each request stays open until its `answer` or `fail` is called, so a test can settle them late
  // or leave them pending.
  const requests: { path: string; answer(body: unknown): void; fail(): void }[] = [];
  const api = (path: string) =>
    new Promise((resolve, reject) => {
      requests.push({ path, answer: resolve, fail: () => reject(new TypeError("no network")) });
    });
  const badges = createBadges({ api: api as Api, clock: device.clock });
  const draw = (id: string) => {
    // Follows a person as a component would: `leave` undoes the subscription, and `shows` reads
    // the ids as they are at that moment.
    const held = badges.badgeHolderIds(id);
    const redraw = vi.fn();
    return { redraw, leave: held.subscribe(redraw), shows: () => [...held.get()] };
  };
  /** the requests since the last look */
  const news = () => requests.splice(0);
  const paths = () => news().map(({ path }) => path);
  return { ...badges, draw, pass, news, paths };
}

it("asks once for the types and once for a hundred people, and nobody whose record tells", async () => {
  const { setBadgesEnabled, startBadges, rememberBadgeHolders, draw, pass, news, badgeTypes } = setUp();
  const people = Array.from({ length: 252 }, (_, index) => draw(`u${index}`));
  draw("u7");
  startBadges();
  setBadgesEnabled(true);
  // The number is filtered out first, then the list is cut to six ids, so "f" falls away.
  rememberBadgeHolders("u0", ["crown", 5, "a", "b", "c", "d", "e", "f"]);
  people[1]?.leave();
  expect(people[0]?.shows()).toEqual(["crown", "a", "b", "c", "d", "e"]);

  await pass(2_000);
  const [types, ...batches] = news();
  types?.answer({ types: [crown, { id: "half" }] });
  await pass(0);
  expect([...badgeTypes.get().keys()]).toEqual(["crown"]);
  const asked = batches.map(({ path }) => path.replace("/badges?users=", "").split(","));
  // Of 252 people u0 is known from the record and u1 has left, which leaves 250. The second
  // follower of u7 adds no request, as people are waited for by id.
  expect(asked.map((users) => users.length)).toEqual([100, 100, 50]);
  expect(asked.flat()).toEqual(people.slice(2).map((_, index) => `u${index + 2}`));

  for (const { redraw } of people) redraw.mockClear();
  batches[0]?.answer({ holders: { u3: ["crown"] } });
  await pass(0);
  expect(people[3]?.shows()).toEqual(["crown"]);
  // The first batch holds u2 to u101, and each of them redraws once, even those without badges.
  expect(people.map(({ redraw }) => redraw.mock.calls.length).lastIndexOf(1)).toBe(101);
  // The answer didn't name u4, which is remembered as holding nothing, so drawing that person
  // again asks nothing.
  draw("u4");
  await pass(2_000);
  expect(news()).toEqual([]);
});

it("asks nothing while it is off, and for what is missing once it is on again", async () => {
  const { setBadgesEnabled, startBadges, draw, pass, paths, news } = setUp();
  startBadges();
  const sara = draw("sara");
  await pass(1_000);
  expect(paths()).toEqual([]);
  setBadgesEnabled(true);
  expect(paths()).toEqual(["/badges"]);
  setBadgesEnabled(false);
  await pass(1_000);
  // Switching off cancels the timer and empties the waiting list before the batch is due.
  expect(paths()).toEqual([]);

  setBadgesEnabled(true);
  await pass(1_000);
  const [late] = news();
  expect(late?.path).toBe("/badges?users=sara");
  setBadgesEnabled(false);
  // Being off hides what is known but doesn't discard it: the answer is still stored, and shows
  // without a new request once the switch is on.
  late?.answer({ holders: { sara: ["crown"] } });
  await pass(0);
  expect(sara.shows()).toEqual([]);
  setBadgesEnabled(true);
  expect(sara.shows()).toEqual(["crown"]);
  await pass(1_000);
  expect(paths()).toEqual([]);
});

it("doesn't take an answer from before the staff's change", async () => {
  const { setBadgesEnabled, startBadges, clearBadgeHolders, loadBadgeTypes, draw, pass, news } = setUp();
  startBadges();
  setBadgesEnabled(true);
  news()[0]?.answer({ types: [crown] });
  await pass(0);
  const sara = draw("sara");
  await pass(250);
  const [before] = news();
  clearBadgeHolders();
  // This answer is written into the holders its request began with, which were replaced in the
  // meantime, so sara still shows nothing.
  before?.answer({ holders: { sara: ["crown"] } });
  await pass(0);
  expect(sara.shows()).toEqual([]);
  await pass(250);
  const [after] = news();
  after?.answer({ holders: { sara: ["star"] } });
  await pass(0);
  expect(sara.shows()).toEqual(["star"]);
  void loadBadgeTypes();
  void loadBadgeTypes(true);
  void loadBadgeTypes(true);
  // The plain call finds the types loaded and does nothing; the first forced one sends a request,
  // and the second waits for that same one.
  expect(news()).toHaveLength(1);
});

it("leaves nothing to the next account", async () => {
  const { setBadgesEnabled, startBadges, draw, pass, news, paths, badgeTypes } = setUp();
  setBadgesEnabled(true);
  const sara = draw("sara");
  // Switched on but without an account, the store asks for nothing; starting it asks for those
  // already drawn.
  expect(paths()).toEqual([]);
  const forget = startBadges();
  await pass(250);
  const late = news();
  draw("omar");
  forget();
  await pass(1_000);
  expect(paths()).toEqual([]);
  startBadges();
  // Both late answers belong to the first account. The types are refused because the account
  // object is a new one, and the holders go into an object that nobody reads any more.
  late[0]?.answer({ types: [crown] });
  await pass(0);
  late[1]?.answer({ holders: { sara: ["crown"] } });
  await pass(0);
  expect([badgeTypes.get().size, sara.shows()]).toEqual([0, []]);
  await pass(250);
  // Followers outlive the account, since the people are still in sight, so both are asked for
  // again in the new one's name.
  expect(paths()).toEqual(["/badges", "/badges?users=sara,omar"]);
});

it("tries again what failed, but not for ever", async () => {
  const { setBadgesEnabled, startBadges, askForMissing, draw, pass, news, paths } = setUp();
  startBadges();
  setBadgesEnabled(true);
  for (let id = 0; id < 150; id++) draw(`u${id}`);
  await pass(250);
  for (const request of news()) request.fail();
  // The second batch, with the remaining 50, goes out now and also retries the types, whose first
  // load has failed.
  await pass(250);
  for (const request of news()) request.fail();
  await pass(60_000);
  // A failed batch starts no timer of its own; people are wanted again once somebody draws them or
  // `askForMissing` runs.
  expect(paths()).toEqual([]);
  draw("u5");
  await pass(250);
  expect(paths()).toEqual(["/badges", "/badges?users=u5"]);
  askForMissing();
  await pass(500);
  // The types and u5 are still on their way and aren't repeated. The other 149 go out as batches
  // of 100 and 49, one after each 250 ms.
  expect(paths()).toHaveLength(2);
});
