/*
 * Runs the polls on a test clock and checks which loads are asked for, in which order and how
 * often. The fake loads write their names into one list; a helper empties it, acts and returns
 * what was added. The tests steer the rest through the mutable phone, the place, the account and
 * the live events. An account is signed in from the start, so several tests let its first loads go
 * by before they count.
 */
import { expect, it, vi } from "vitest";
import type { AppUser } from "../../core/records";
import { createStore } from "../../core/store";
import { createTestDevice } from "../../core/testDevice";
import type { Account, AccountView } from "../../state/account/account";
import { createActions } from "../../state/actions";
import type { Fresh } from "../../state/fresh/fresh";
import { createPlace } from "../../state/place/place";
import { CONFIG_MS, CONFIG_RETURN_MS, LIVE_RELOAD_MS, PAGE_MS, PAGE_TURNS_WHILE_LIVE, startPolls } from "./polls";

const as = (id: string, signedIn = true) => ({ user: { id } as AppUser, signedIn }) as AccountView;

/** A phone with a signed-in account whose loads are only counted, or answered by `server`. */
function start() {
  const { device, pass, show } = createTestDevice();
  const asked: string[] = [];
  const server = vi.fn(async (_: string): Promise<void> => {});
  const ask = (name: string) => () => {
    // Written down before the server answers, so loads that fail or never end count as well.
    asked.push(name);
    return server(name);
  };
  // The tests change these fields as they go; the getters below read them at each call.
  const phone = { live: false, answeredAt: 0, view: { socialSince: 1, listed: {}, chats: {} } };
  const account = createStore(as("sara"));
  const actions = createActions(device.clock);
  const place = createPlace();
  startPolls({
    clock: device.clock,
    events: device.events,
    page: device.page,
    api: ask("presence") as never,
    isLiveConnected: () => phone.live,
    account: account as never as Account,
    actions,
    place,
    fresh: {
      get: () => phone.view,
      answeredAt: () => phone.answeredAt,
      loadSocial: ask("social"),
      loadChats: async () => {
        await ask("chats")();
        return phone.view.chats;
      },
      loadGroups: ask("groups"),
      loadDashboard: ask("dashboard"),
      loadFeatures: ask("features"),
      loadAdmin: ask("admin"),
      reloadConfig: ask("config"),
      forgetFeatures: () => {},
    } as never as Fresh,
  });
  /** What was asked during it, of the names given. */
  const during = async (act: () => unknown, ...names: string[]) => {
    // Names asked for earlier are dropped here. pass(0) lets loads that are due at once show up
    // before the list is read.
    asked.length = 0;
    await act();
    await pass(0);
    return asked.filter((name) => names.length === 0 || names.includes(name));
  };
  return { account, actions, device, during, pass, phone, place, server, show };
}

it("asks for everything at the sign-in, then for what the page shows, and rarely while the live socket tells", async () => {
  const { account, device, during, pass, phone, place, server } = start();
  const all = ["presence", "features", "social", "chats", "groups", "dashboard"];
  expect(await during(() => account.set(as("omar")))).toEqual(all);
  expect(await during(() => place.openChats())).toEqual(["social", "chats"]);
  expect(await during(() => pass(PAGE_MS), "chats")).toHaveLength(1);
  phone.live = true;
  const turns = () => during(() => pass(PAGE_MS * PAGE_TURNS_WHILE_LIVE), "chats");
  // While the live socket is connected and the answers change nothing, only every second of these
  // long turns asks for the chats.
  expect([...(await turns()), ...(await turns()), "later", ...(await turns()), ...(await turns())]).toEqual([
    "chats",
    "later",
    "chats",
  ]);
  server.mockImplementation(async () => {
    // A new object with the same content counts as a changed view, and then each turn asks again.
    phone.view = { ...phone.view };
  });
  await turns();
  expect([await turns(), await turns(), await turns()]).toEqual([["chats"], ["chats"], ["chats"]]);
  expect(await during(() => place.go("groups"), "groups", "chats")).toEqual(["groups", "chats"]);
  expect(await during(() => place.go("more"))).toEqual([]);
  // An answer from this very moment is fresh enough for the page that opens; once PAGE_MS has gone
  // by, opening it asks again.
  phone.answeredAt = device.clock.now();
  expect(await during(() => place.openChats())).toEqual([]);
  await during(() => place.go("more"));
  await pass(PAGE_MS);
  expect(await during(() => place.openChats())).toEqual(["social", "chats"]);
});

it("asks for the chats where they show next after news that came while they didn't", async () => {
  const { device, during, pass, phone, place } = start();
  phone.live = true;
  for (const [open, asked] of [
    [() => place.openChats(), ["social", "chats"]],
    [() => place.go("home"), ["dashboard", "chats"]],
  ] as const) {
    await during(() => place.go("more"));
    // The lists count as just answered, yet the message that follows makes the next opening ask
    // for the chats. It does so once: the second opening no longer asks for them.
    phone.answeredAt = device.clock.now();
    device.events.emit("live", { t: "message" } as never);
    await pass(LIVE_RELOAD_MS);
    expect(await during(open)).toEqual(asked);
    phone.answeredAt = device.clock.now();
    await during(() => place.go("more"));
    expect(await during(open, "chats")).toEqual([]);
  }
});

it("rests while the page is hidden, catches up on return, and asks signed out for the configuration alone", async () => {
  const { account, during, pass, show } = start();
  show(false);
  expect(await during(() => pass(CONFIG_MS * 2))).toEqual([]);
  // In alphabetical order, because the names are sorted before the comparison: the order of asking
  // doesn't matter here.
  const due = ["config", "dashboard", "features", "presence"];
  expect((await during(() => show(true))).sort()).toEqual(due);
  show(false);
  expect(await during(() => show(true))).toEqual([]);
  show(false);
  await pass(CONFIG_RETURN_MS);
  expect(await during(() => show(true), "config")).toEqual(["config"]);
  account.set(as("sara", false));
  expect(new Set(await during(() => pass(CONFIG_MS * 2)))).toEqual(new Set(["config"]));
});

it("reads the counts once after a burst of messages, and the chats where they show", async () => {
  const { device, during, pass, phone, place, server } = start();
  const burst = () => {
    for (let frame = 0; frame < 3; frame++) device.events.emit("live", { t: "message" } as never);
  };
  const afterBurst = () =>
    during(async () => {
      burst();
      await pass(LIVE_RELOAD_MS);
    });
  await during(() => {});
  expect(await afterBurst()).toEqual(["dashboard", "chats"]);
  /** Somebody has added them to a group. */
  const join = (id: string) =>
    server.mockImplementation(async (name) => {
      if (name === "chats") phone.view = { ...phone.view, chats: { [`group:${id}`]: { scope: "group", id } } };
    });
  join("one");
  // The chats now name a group that isn't in listed, so the groups are loaded as well. The second
  // burst brings the same group and doesn't load them again.
  expect(await afterBurst()).toEqual(["dashboard", "chats", "groups"]);
  expect(await afterBurst()).toEqual(["dashboard", "chats"]);
  await during(() => place.go("more"));
  join("another");
  // This page shows no chats, so the new group goes unnoticed until home asks for them.
  expect(await afterBurst()).toEqual(["dashboard"]);
  expect(await during(() => place.go("home"))).toEqual(["dashboard", "chats", "groups"]);
  await during(() => place.go("groups"));
  const leaving = async () => {
    burst();
    // Leaving before the delay is over drops the reading that the burst had set off.
    place.go("more");
    await pass(LIVE_RELOAD_MS);
  };
  expect(await during(leaving)).toEqual([]);
});

it("asks for the lists until the server has answered, and for what was missed without the live connection", async () => {
  const { account, device, during, pass, phone } = start();
  const lists = ["features", "social", "chats", "groups"];
  await during(() => {});
  // With socialSince at 0 the lists count as unanswered, and the next page turn asks for them
  // again; 1 ends that.
  phone.view = { socialSince: 0, listed: {}, chats: {} };
  await during(() => account.set(as("omar")));
  expect(await during(() => pass(PAGE_MS), ...lists)).toEqual(lists);
  phone.view = { socialSince: 1, listed: {}, chats: {} };
  expect(await during(() => pass(PAGE_MS), ...lists)).toEqual([]);

  const connect = (live: boolean) => during(() => device.events.emit("live-state", live));
  // The first connection has missed nothing; one that follows a break fetches the lists and the
  // dashboard.
  expect(await connect(true)).toEqual([]);
  await connect(false);
  expect(await connect(true)).toEqual([...lists, "dashboard"]);
});

it("shows why the page has nothing new until it has", async () => {
  const { actions, during, pass, place, server } = start();
  server.mockRejectedValue(new Error("down"));
  await during(() => place.go("groups"));
  expect(actions.get().error).toBe("down");
  server.mockResolvedValue();
  await pass(PAGE_MS);
  expect(actions.get().error).toBe("");
});

it("tells no one who signs out that an answer was cut off by it", async () => {
  const { actions, during, place, server } = start();
  // An AbortError is kept from the person, unlike the plain Error in the test before.
  server.mockRejectedValue(new DOMException("signed out", "AbortError"));
  await during(() => place.openChats());
  expect(actions.get().error).toBe("");
});

it("neither keeps the next account waiting for the last one's answer nor tells it of that", async () => {
  const { account, actions, during, server } = start();
  await during(() => {});
  // One entry for each dashboard request, in the order of asking: the first belongs to omar, the
  // second to rana. The other loads answer at once.
  const failures: (() => void)[] = [];
  server.mockImplementation((name) =>
    name === "dashboard"
      ? new Promise((_, reject) => failures.push(() => reject(new Error("too late"))))
      : Promise.resolve(),
  );
  expect(await during(() => account.set(as("omar")), "dashboard")).toEqual(["dashboard"]);
  expect(await during(() => account.set(as("rana")), "dashboard")).toEqual(["dashboard"]);
  // Rana is signed in by now, so omar's late failure stays silent; her own is shown.
  await during(() => failures[0]?.());
  expect(actions.get().error).toBe("");
  await during(() => failures[1]?.());
  expect(actions.get().error).toBe("too late");
});
