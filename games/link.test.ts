/*
 * Runs the link against a made-up page and host, without a browser. `createPage` collects what the
 * link posts and lets a test send host messages or hide the page; these events reach the listeners
 * synchronously, while delayed saves, time-outs and the reload wait for the fake clock to be
 * advanced. Each test builds its own page, so no queue, version or listener carries over.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createLink } from "./link";

/**
 * Well past 30,000, so that the first save is due at once: the link counts the half minute from a
 * last save at 0.
 */
const START = 1_000_000;

/** A page in a frame, as far as the link sees it: what it posts, and a way to speak to it as the host. */
function createPage(isFramed = true) {
  const listeners: Record<string, ((event: object) => void)[]> = {};
  const addEventListener = (type: string, listener: (event: object) => void) => {
    listeners[type] = [...(listeners[type] ?? []), listener];
  };
  const fire = (type: string, event: object = {}) => {
    for (const listener of listeners[type] ?? []) listener(event);
  };
  const posted: Record<string, unknown>[] = [];
  const host = { postMessage: (message: Record<string, unknown>) => posted.push(message) };
  // Page and document share one list of listeners, so `fire` reaches both.
  const document = { addEventListener, visibilityState: "visible" };
  const page = { addEventListener, document, location: { reload: vi.fn() }, parent: host };
  // A window that is its own parent is a top-level page, which the link takes as having no host.
  const link = createLink((isFramed ? page : Object.assign(page, { parent: page })) as unknown as Window);
  // The message is spread last, so a test can replace the channel or the game id.
  const tell = (message: object, source: object = host) =>
    fire("message", { source, data: { channel: "zorva-game-sdk", gameId: "kingdoms", ...message } });
  const hide = () => {
    // The state changes first, because the listener reads it when the event fires.
    document.visibilityState = "hidden";
    fire("visibilitychange");
  };
  const sent = (type: string) => posted.filter((message) => message.type === type);
  return { link, tell, hide, sent, posted, reload: page.location.reload };
}

beforeEach(() => void vi.useFakeTimers({ now: START }));
afterEach(() => void vi.useRealTimers());

test("a save goes out at once, later ones every half minute with the newest state, and at once when the page hides", () => {
  const { link, hide, sent } = createPage();
  const states = () => sent("save").map(({ state }) => state);
  link.save("first");
  vi.advanceTimersByTime(5_000);
  link.save("second");
  link.save("third");
  // 5,000 + 24,999 is one millisecond short of the half minute.
  vi.advanceTimersByTime(24_999);
  expect(states()).toEqual(["first"]);
  vi.advanceTimersByTime(1);
  expect(states()).toEqual(["first", "third"]);

  link.save("waits");
  link.save("urgent", true);
  vi.advanceTimersByTime(60_000);
  expect(states()).toEqual(["first", "third", "urgent"]);

  link.save("at once");
  link.save("at the end");
  hide();
  // The queue is empty by now, so a second hiding sends nothing.
  hide();
  expect(states().slice(3)).toEqual(["at once", "at the end"]);
});

test("moves are answered in any order; a stale room completes its move and goes no further", async () => {
  const { link, tell, sent } = createPage();
  const room = vi.fn();
  link.start("kingdoms", { room });
  const answers = [link.move({ type: "train" }), link.move({ type: "attack" })];
  expect(sent("event").map(({ ref }) => ref)).toEqual(["m1", "m2"]);

  tell({ type: "room-state", ref: "m2", room: { stateVersion: 7, serverNow: START + 5_000 } });
  // Version 5 comes after 7: it settles `m1` but isn't passed to `room`.
  tell({ type: "room-state", ref: "m1", room: { stateVersion: 5 } });
  expect(await Promise.all(answers)).toMatchObject([{ stateVersion: 5 }, { stateVersion: 7 }]);
  expect(link.now()).toBe(START + 5_000);

  // An equal version still passes to `room`; `m1` is already settled and no longer pending.
  tell({ type: "room-state", ref: "m1", room: { stateVersion: 7 } });
  tell({ type: "room-state", room: { id: "without a version" } });
  tell({ type: "room-state", room: "none" });
  expect(room.mock.calls.map(([{ stateVersion }]) => stateVersion)).toEqual([7, 7, undefined]);
});

test.each([
  [
    { message: "", code: undefined },
    { message: "رفض الخادم هذه الحركة.", code: "error" },
  ],
  [
    { message: "Too fast", code: "too-fast" },
    { message: "Too fast", code: "too-fast" },
  ],
  [null, { message: "لم يصل رد الخادم. تحقق من الاتصال.", code: "timeout" }],
])("a move that fails says why: %o", async (refusal, reason) => {
  const { link, tell } = createPage();
  link.start("kingdoms", {});
  // Caught at once, so the rejection has a handler before the answer or the clock triggers it.
  const failure = link.move({ type: "train" }).catch((error) => error);
  if (refusal) tell({ type: "event-rejected", ref: "m1", ...refusal });
  else vi.advanceTimersByTime(20_000);
  expect(await failure).toMatchObject(reason);
});

test("only the host of this game is heard", () => {
  const { link, tell } = createPage();
  const init = vi.fn();
  link.start("kingdoms", { init });
  tell({ type: "init", gameId: "rade-dirodudov" });
  tell({ type: "init", channel: "other" });
  tell({ type: "init" }, {});
  // A name that plain objects inherit must not count as a message type.
  tell({ type: "constructor" });
  expect(init).not.toHaveBeenCalled();
  tell({ type: "resume", config: "none", save: { state: 1 } });
  expect(init).toHaveBeenCalledExactlyOnceWith(undefined, { state: 1 }, "resume");
});

test("a page without a host is silent, and a silent host gives the page back to solo play", () => {
  const alone = createPage(false);
  alone.link.start("kingdoms", {});
  alone.link.save(1, true);
  alone.link.exit();
  const framed = createPage();
  framed.link.exit();
  // Longer than the 4 seconds of grace after `exit`.
  vi.advanceTimersByTime(10_000);
  expect([alone.posted, alone.reload.mock.calls.length]).toEqual([[], 0]);
  expect([framed.sent("exit").length, framed.reload.mock.calls.length]).toEqual([1, 1]);
});
