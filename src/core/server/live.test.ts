/*
 * Tests the live connection in three layers: reading frames, keeping a socket open, and turning
 * events into typing marks. No real time passes: `pass` moves the test device's clock, and the
 * fake sockets record what was sent and why they were closed. The exact milliseconds in the steps
 * follow from the constants in the tested files, so a change there shows up here.
 */
import { describe, expect, it } from "vitest";
import { createTestDevice } from "../testDevice";
import { createLiveEvents } from "./liveEvents";
import { parseLiveEvent } from "./liveFrame";
import { createLiveSocket, liveBackoff, openLiveConnection } from "./liveSocket";

// An id over 80 characters makes the frame unknown, while an overlong `from` is only cut to 80.
it.each<[unknown, unknown]>([
  ['{"t":"call","id":"x"}', { t: "call" }],
  ['{"t":"rooms"}', { t: "rooms" }],
  ['{"t":"groupcall","id":"g1","name":"سارة"}', { t: "groupcall", id: "g1", name: "سارة" }],
  ['{"t":"groupcall","id":"g1","name":"سارة","room":"قهوة"}', { t: "groupcall", id: "g1", name: "سارة", room: "قهوة" }],
  [`{"t":"groupcall","id":"${"x".repeat(81)}","name":""}`, undefined],
  ['{"t":"message","scope":"dm","scopeId":"a"}', { t: "message", scope: "dm", scopeId: "a" }],
  [
    `{"t":"typing","scope":"group","scopeId":"a","from":"${"x".repeat(90)}"}`,
    { t: "typing", scope: "group", scopeId: "a", from: "x".repeat(80) },
  ],
  ['{"t":"message","scope":"channel","scopeId":"a"}', undefined],
  ['{"t":"read","scope":"dm","scopeId":""}', undefined],
  [`{"t":"call","pad":"${"x".repeat(600)}"}`, undefined],
  ["null", undefined],
  ["{", undefined],
  [new ArrayBuffer(2), undefined],
])("reads the frame %s", (frame, event) => {
  // `toEqual` ignores keys that are undefined, so the expected events can leave out an absent
  // `room` or `from`.
  expect(parseLiveEvent(frame)).toEqual(event);
});

it("waits longer after each failed try, up to half a minute and its spread", () => {
  // Attempt 5 would give 32 000 ms and is held at 30 000; a `random` of 0.5 makes the spread
  // factor exactly 1.
  expect([0, 1, 4, 5, 9].map((attempt) => liveBackoff(attempt, 0.5))).toEqual([1_000, 2_000, 16_000, 30_000, 30_000]);
  expect([0, 1].map((random) => liveBackoff(9, random))).toEqual([22_500, 37_500]);
});

function live() {
  const test = createTestDevice();
  test.phone.user = "sara";
  const { clock, random } = test.device;
  const states: boolean[] = [];
  const server = { ensureServerOrigin: async () => {}, origin: () => "https://app.test" };
  const socket = createLiveSocket({
    open: () => openLiveConnection(test.device, server),
    onEvent: () => {},
    onState: (connected) => states.push(connected),
    clock,
    random,
  });
  return { ...test, socket, states };
}

describe("the live socket", () => {
  it("comes back after every break, sooner after a good connection", async () => {
    const { socket, sockets, states, pass } = live();
    socket.start();
    // Opening waits for promises, so the socket exists only after this.
    await pass(0);
    expect(sockets[0]).toMatchObject({ url: "wss://app.test/api/live", protocols: ["zorva", "auth.token-of-sara"] });
    sockets[0]?.onerror?.();
    await pass(1_000);
    sockets[1]?.close();
    // The second failure in a row doubles the wait to 2 000 ms: nothing at 1 999, the third socket
    // one millisecond later.
    await pass(1_999);
    expect(sockets).toHaveLength(2);
    await pass(1);
    sockets[2]?.open();
    // A late close of a socket that was replaced long ago must not disturb the present one.
    sockets[0]?.onclose?.();
    expect(socket.isConnected()).toBe(true);
    sockets[2]?.close();
    // The good connection has set the attempts back to zero, so one second is enough again.
    await pass(1_000);
    expect(sockets).toHaveLength(4);
    // Tries that never opened don't report a state.
    expect(states).toEqual([true, false]);
  });

  it("keeps itself alive and renews itself", async () => {
    const { socket, sockets, pass } = live();
    socket.start();
    await pass(0);
    sockets[0]?.open();
    await pass(50_000);
    // Pings go out at 25 and 50 seconds.
    expect(sockets[0]?.sent).toEqual(["ping", "ping"]);
    await pass(90 * 60_000);
    expect(sockets[0]?.closedWith).toBe("renew");
    expect(sockets).toHaveLength(2);
  });

  it("stays stopped, also when a connection was just being opened", async () => {
    const { socket, sockets, states, pass } = live();
    socket.start();
    socket.stop();
    await pass(60_000);
    // The socket still arrives after `stop`, and is closed at once instead of being kept.
    expect(sockets.map(({ closedWith }) => closedWith)).toEqual(["stopped"]);
    socket.start();
    await pass(0);
    sockets[1]?.open();
    socket.stop();
    await pass(60_000);
    expect(sockets).toHaveLength(2);
    expect(states).toEqual([true, false]);
  });

  it("drops a connection that was being opened for the last account", async () => {
    const { socket, sockets, pass, device, phone } = live();
    let goOn = () => {};
    device.identity.token = () => new Promise((resolve) => (goOn = () => resolve("token-of-sara")));
    socket.start();
    // Lets the first try get as far as asking for its token; before that `goOn` does nothing.
    await pass(0);
    socket.stop();
    device.identity.token = async () => "token-of-omar";
    phone.user = "omar";
    socket.start();
    // Sara's token arrives only now, when the second start is already under way.
    goOn();
    await pass(0);
    const open = sockets.filter(({ closedWith }) => closedWith === undefined);
    expect(open.map(({ protocols }) => protocols[1])).toEqual(["auth.token-of-omar"]);
  });

  it("tells a chat once in three seconds that somebody types", async () => {
    const { socket, sockets, pass } = live();
    // Not connected yet: nothing is sent, and the three seconds don't start either.
    socket.typing("dm", "a");
    socket.start();
    await pass(0);
    sockets[0]?.open();
    socket.typing("dm", "a");
    socket.typing("dm", "a");
    socket.typing("dm", "b");
    await pass(3_000);
    socket.typing("dm", "a");
    // Every text here must be JSON; the first "ping" would come only after 25 seconds.
    expect(sockets[0]?.sent.map((text) => JSON.parse(text).scopeId)).toEqual(["a", "b", "a"]);
  });
});

it("marks who is typing until the mark expires or the message comes", async () => {
  const { device, pass } = createTestDevice();
  const { routeLiveEvent, isTyping } = createLiveEvents(device);
  const heard: string[] = [];
  for (const name of ["typing", "push", "live"] as const) device.events.listen(name, () => heard.push(name));
  const typing = { t: "typing", scope: "dm", scopeId: "a" } as const;
  routeLiveEvent(typing);
  await pass(4_999);
  expect(isTyping("dm", "a")).toBe(true);
  // Now at 5 100 ms, when the second "typing" event tells the app to look again.
  await pass(101);
  expect(isTyping("dm", "a")).toBe(false);
  expect(heard.splice(0)).toEqual(["typing", "typing"]);
  routeLiveEvent({ ...typing, from: "omar" });
  routeLiveEvent({ ...typing, t: "message" });
  expect(isTyping("dm", "a")).toBe(false);
  // The message first removes Omar's mark, which is the second "typing", and is then announced
  // itself.
  expect(heard.splice(0)).toEqual(["typing", "typing", "push", "live"]);
  routeLiveEvent({ t: "call" });
  expect(heard).toEqual(["live"]);
});
