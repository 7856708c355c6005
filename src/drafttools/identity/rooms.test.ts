/*
 * Tests the rooms with several tabs in one process. Each tab has its own rooms object, while the
 * device and the set of open channels are shared, so a posted message reaches the other tabs
 * before the call returns. Most tests start from meet, which gives a host and a guest who are
 * already in an open room of one minute, and then move the clock or let a tab leave, block or
 * intrude. The tables at the end check invitations and messages without any tab.
 */
import { expect, it, test } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import { type Channel, createAliasRooms, isAliasRoomMessage, parseAliasInvite } from "./rooms";

/** One browser with as many tabs as somebody opens. */
function createBrowser() {
  const { device, pass, show } = createTestDevice();
  const open = new Set<Channel & { name: string }>();
  const openChannel = (name: string): Channel => {
    const channel: Channel & { name: string } = {
      name,
      onmessage: null,
      postMessage(data) {
        // Goes over a copy, because a tab that hears a message may close its channel and so change
        // the set. The sender doesn't hear itself, as with a real BroadcastChannel.
        for (const other of [...open])
          if (other !== channel && other.name === name) other.onmessage?.({ data } as MessageEvent);
      },
      close: () => void open.delete(channel),
    };
    open.add(channel);
    return channel;
  };
  const openTab = () => {
    const rooms = createAliasRooms(device, openChannel);
    return Object.assign(rooms, {
      texts: () => rooms.view.get().room?.messages.map(({ side, body }) => `${side}: ${body}`),
      phase: () => rooms.view.get().room?.phase,
    });
  };
  return { pass, show, openTab, openChannel, open };
}

function meet() {
  const browser = createBrowser();
  const [host, guest] = [browser.openTab(), browser.openTab()];
  host.create(60_000);
  const { invitation = "", key = "" } = host.view.get().room ?? {};
  // The space and the line break have to be trimmed. Join and the host's answer both arrive within
  // this call, so the room is open when it returns.
  guest.accept(` ${invitation}\n`);
  return { ...browser, host, guest, invitation, key };
}

it("lets two tabs write to each other until one of them closes the room", () => {
  const { host, guest, open } = meet();
  expect(guest.send("  مين معي؟ ")).toBe(true);
  expect(host.send("أنا")).toBe(true);
  expect(host.send(" ")).toBe(false);
  expect(host.texts()).toEqual(["guest: مين معي؟", "host: أنا"]);
  // Both tabs hold the same texts in the same order, trimmed, and the blank one in neither.
  expect(guest.texts()).toEqual(host.texts());
  guest.close();
  expect(host.view.get()).toEqual({ said: "الغرفة أُغلقت وانمسحت رسائلها." });
  // The host closes its channel too when it hears that the guest has ended the room.
  expect(open.size).toBe(0);
});

it("forgets everything in time in every tab, also in those out of sight and where nobody came", async () => {
  const { host, guest, pass, show, openTab } = meet();
  const alone = openTab();
  alone.create(300_000);
  await pass(500);
  // Half a second has gone, and what is left is rounded up: 59.5 seconds show as 60.
  expect([host.secondsLeft.get(), alone.secondsLeft.get()]).toEqual([60, 300]);
  show(false);
  // Together with the first 500 ms this makes the whole minute, and it passes while the page is
  // hidden.
  await pass(59_500);
  for (const { view } of [host, guest]) expect(view.get()).toEqual({ said: "انتهت مدة الغرفة وانمسحت الرسائل." });
  expect(alone.phase()).toBe("pending");
  await pass(240_000);
  expect(alone.view.get().said).toBe("انتهت مدة الغرفة وانمسحت الرسائل.");
});

it("leaves the room to the two in it, whatever a third one does", () => {
  const { host, guest, invitation, openTab } = meet();
  for (const leave of ["close", "block"] as const) {
    const third = openTab();
    third.accept(invitation);
    // The host is already in an open room and doesn't answer another join, so the third tab keeps
    // waiting.
    expect(third.phase()).toBe("pending");
    expect(third.send("اسمعوني")).toBe(false);
    // A guest who was never let in tells nobody that he goes, so neither way of leaving disturbs
    // the two.
    third[leave]();
    expect(third.phase()).toBeUndefined();
  }
  expect([host.phase(), guest.phase()]).toEqual(["open", "open"]);
});

it("refuses a blocked invitation on both sides for as long as the tool is open", () => {
  const { host, guest, invitation, openTab } = meet();
  host.block();
  expect(guest.view.get().said).toBe("الغرفة أغلقت بسبب الحظر.");
  for (const tab of [host, guest]) {
    tab.accept(invitation);
    expect(tab.view.get().error).toBe("هالغرفة محظورة بهالجلسة.");
  }
  // Blocked keys are held by each tab for itself, so a new one may try, but finds no host to let
  // it in.
  const anew = openTab();
  anew.accept(invitation);
  expect(anew.phase()).toBe("pending");
});

it("stays open for the other side when a tab goes, and takes no text twice", () => {
  const { host, guest, key, openChannel } = meet();
  // Unlike close, this posts nothing, so the host can't tell that the guest has gone.
  guest.leave();
  expect(host.phase()).toBe("open");
  // Joins the channel by its name, to post raw messages that no rooms object would send.
  const other = openChannel(`zorva-private-room:v1:${key}`);
  const text = { kind: "say", side: "guest", id: "0123456789abcdef", body: "مرة" };
  // The second text has an id that is already there; the short id, the plain string and null are
  // no messages at all.
  for (const message of [text, text, { ...text, id: "0" }, "say", null]) other.postMessage(message);
  expect(host.texts()).toEqual(["guest: مرة"]);
});

it("says when a browser has no channels", () => {
  const rooms = createAliasRooms(createTestDevice().device, undefined);
  rooms.create(60_000);
  expect(rooms.view.get()).toEqual({ error: "هالمتصفح ما بيدعم تبادل الغرف المحلية." });
});

/**
 * Three times 16 characters are 48, cut to the 36 that a key has.
 */
const KEY = "0123456789abcdef".repeat(3).slice(0, 36);
const NOW = 1_700_000_000_000;
// The end may be exactly five minutes ahead but no more, and an end that equals the present is
// already over.
test.each([
  [`${KEY}.${NOW + 300_000}`, true],
  [`${KEY}.${NOW + 300_001}`, false],
  [`${KEY}.${NOW}`, false],
  [`${KEY.toUpperCase()}.${NOW + 1}`, false],
  [`${KEY}.${NOW + 1}.1`, false],
  ["", false],
])("%s invites: %s", (text, invites) => expect(parseAliasInvite(text, NOW) !== undefined).toBe(invites));

// "toString" is found on every object but is no side of a room, so inherited names must not count.
test.each([
  [{ kind: "join", side: "guest" }, true],
  [{ kind: "join", side: "toString" }, false],
  [{ kind: "shout", side: "guest" }, false],
  [{ kind: "say", side: "host", id: "0123456789abcdef", body: "x".repeat(500) }, true],
  [{ kind: "say", side: "host", id: "0123456789abcdef", body: "x".repeat(501) }, false],
  [{ kind: "say", side: "host", id: "0123456789abcdef", body: " " }, false],
  [{ kind: "say", side: "host", id: "0123456789ABCDEF", body: "x" }, false],
])("%j is a message: %s", (value, isOne) => expect(isAliasRoomMessage(value)).toBe(isOne));
