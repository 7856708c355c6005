/*
 * Mounts the private chat list in a browser page over a stubbed fetch and checks which rows it
 * draws, what a press opens and how the archive is left. Before each test the answers are rebuilt
 * for eight friends, loaded, and only then rendered. A test changes the list by handing new
 * answers to poll, which reloads the social graph and the chats, so that changes come in as server
 * data does. The mocked Avatar notes a name at each render, and that log is how the tests count
 * row draws.
 */
import { flushSync } from "react-dom";
import { createRoot, type Root } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { privateChatId } from "../../core/chatRef";
import { emit } from "../../core/events";
import type { ChatSummary, Person } from "../../core/records";
import { account, fresh, place } from "../../state/app";
import { closeAllSheets, openSheet, sheets } from "../../state/place/sheets";
import { isTranslationExcluded, TRANSLATION_SKIP_SELECTOR } from "../../ui/noI18n";
import { button } from "../../ui/testScreen";
import { ListDialogs } from "./ListDialogs";
import { PrivateChats } from "./PrivateChats";
import { HOLD_MS } from "./useHold";

/**
 * The mock factories run before the module's own constants exist, so whatever they close over has
 * to be hoisted with them.
 */
const drawn = vi.hoisted(() => [] as string[]);
vi.mock("../../ui/Avatar", () => ({
  // Every row draws its own once.
  Avatar({ person }: { person: { name: string } }) {
    drawn.push(person.name);
    return null;
  },
}));
const typing = vi.hoisted(() => new Set<string>());
vi.mock("../../core/app", async (original) => ({
  ...(await original<object>()),
  isTyping: (_: string, id: string) => typing.has(id),
}));

/**
 * Read once, so that two summaries built for the same friend are equal and a repeated poll brings
 * no change.
 */
const now = Date.now();
const me = account.get().user.id;
const people: Person[] = Array.from({ length: 8 }, (_, index) => ({ id: `friend-${index}`, name: `Friend ${index}` }));
/**
 * Each friend's news is a millisecond older than that of the friend before, so the rows keep the
 * order of people: friend-0 is at now - 60000, friend-3 at now - 60003.
 */
const chatWith = ({ id }: Person, part: Partial<ChatSummary> = {}): ChatSummary => ({
  scope: "dm",
  id: privateChatId(me, id),
  at: now - 60_000 - people.findIndex((person) => person.id === id),
  text: "…",
  unread: 0,
  ...part,
});

let answers: Record<string, unknown>;
async function poll(part: Record<string, unknown> = {}) {
  // Replaces whole answers by name: a part that holds only chats leaves the social answer of the
  // last poll in force.
  Object.assign(answers, structuredClone(part));
  await Promise.all([fresh.loadSocial(), fresh.loadChats()]);
}
/** The names of the rows that were drawn again since the last call. */
const redrawn = () => drawn.splice(0);

let root: Root;
beforeEach(async () => {
  answers = {
    social: { friends: people, requests: [], pending: [] },
    chats: { chats: people.map((p) => chatWith(p)) },
  };
  // "/api/chats" is looked up as "chats", without its query. A path with no prepared answer gets
  // an empty object, not a failure.
  vi.stubGlobal("fetch", async (url: string) => {
    const path = new URL(url, location.href).pathname.replace("/api/", "");
    return new Response(JSON.stringify(answers[path] ?? {}));
  });
  await poll();
  root = createRoot(document.body.appendChild(document.createElement("div")));
  // Rendered synchronously, so that the rows are in the page when the test body begins.
  flushSync(() => root.render(<PrivateChats />));
});
afterEach(() => {
  root.unmount();
  closeAllSheets();
  // The press tests stop the clock. Without this, later tests would wait on timers that do not
  // move.
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it("draws a row again only when that row has changed", async () => {
  const [ali, omar, sara] = people as [Person, Person, Person];
  const others = people.slice(3);
  // A set, because only the presence of each row matters here, not how often the first render drew
  // it.
  expect(new Set(redrawn()).size).toBe(people.length);

  // The same data arrives as newly parsed objects, so this fails if rows are compared by identity
  // alone.
  await poll();
  expect(redrawn()).toEqual([]);

  // The set is keyed by chat id, not by person, and changing it tells nobody. The event makes the
  // list look again.
  typing.add(chatWith(omar).id);
  emit("typing");
  await expect.element(page.getByText("يكتب الآن")).toBeVisible();
  expect(redrawn()).toEqual([omar.name]);

  const online = { ...sara, online: true };
  await poll({ social: { friends: [ali, omar, online, ...others], requests: [], pending: [] } });
  // Each try empties the log, so one try has to find Sara's row and no other.
  await expect.poll(redrawn).toEqual([sara.name]);

  // Once for the mute, and once when it ends by itself.
  const muted = chatWith(ali, { unread: 2, mutedUntil: Date.now() + 50 });
  await poll({ chats: { chats: [muted, ...people.slice(1).map((person) => chatWith(person))] } });
  // Waits on the length instead of redrawn, which would empty the log at every try and split the
  // two draws, about 50 ms apart.
  await expect.poll(() => drawn.length).toBe(2);
  expect(redrawn()).toEqual([ali.name, ali.name]);
  expect(page.getByLabelText("مكتومة").elements()).toEqual([]);
});

it("keeps the other rows when one comes without a name", async () => {
  const [first, second, ...others] = people as [Person, Person];
  await poll({ social: { friends: [{ ...first, name: null }, second, ...others], requests: [], pending: [] } });
  await expect.element(page.getByText(second.name)).toBeVisible();
});

it("leaves what people wrote as it is, but not the word that a message was deleted", async () => {
  const texts = ["هلا", "حُذفت هذه الرسالة"];
  await poll({ chats: { chats: texts.map((text, index) => chatWith(people[index + 2] as Person, { text })) } });
  for (const text of texts) await expect.element(page.getByText(text)).toBeVisible();
  // A text that a person wrote must be kept from translation, while the notice of a deleted
  // message must stay translatable.
  const isKept = (text: string) => isTranslationExcluded(page.getByText(text).element(), TRANSLATION_SKIP_SELECTOR);
  expect(texts.map(isKept)).toEqual([true, false]);
});

const press = (row: Element, type: string, at = 0) =>
  row.dispatchEvent(new PointerEvent(type, { bubbles: true, cancelable: true, clientX: at, clientY: 0 }));

// The cases sit on the edge of the hold time: one millisecond less is a tap. In the third, the
// pointer moves 11 pixels before the time is up, which ends the hold. The last one needs no time
// to pass at all.
it.each<[string, (row: HTMLElement) => void, "menu" | "chat"]>([
  ["a short press", () => vi.advanceTimersByTime(HOLD_MS - 1), "chat"],
  ["a long press", () => vi.advanceTimersByTime(HOLD_MS), "menu"],
  [
    "a long press that slips away",
    (row) => {
      press(row, "pointermove", 11);
      vi.advanceTimersByTime(HOLD_MS);
    },
    "chat",
  ],
  ["the system's own long press", (row) => press(row, "contextmenu"), "menu"],
])("%s opens the right one", (_, hold, opened) => {
  // Must come before the pointerdown, or the hold would start on the real clock and the advances
  // would not reach it.
  vi.useFakeTimers();
  // The place is shared by all tests of the file, so a chat opened by an earlier case would still
  // count as open.
  place.closeChat();
  const [person] = people as [Person];
  const row = page.getByRole("button", { name: person.name }).first().element() as HTMLElement;
  press(row, "pointerdown");
  hold(row);
  press(row, "pointerup");
  const lift = new TouchEvent("touchend", { bubbles: true, cancelable: true });
  row.dispatchEvent(lift);
  // Cancelling the touchend keeps the browser from making a click of it, which would land on the
  // menu that has just opened. After a tap it must go through.
  expect(lift.defaultPrevented, "presses what lies under the finger now").toBe(opened === "menu");
  // Sent in every case: after a long press this click must not open the chat as well.
  row.click();
  const menu = { scope: "dm", id: chatWith(person).id, title: person.name };
  expect(sheets.get().chatMenu).toEqual(opened === "menu" ? menu : undefined);
  expect(place.get().person).toEqual(opened === "chat" ? person : undefined);
});

it("leaves the archive by a step back and for any page, its own too, but not for a chat that is opened from it", async () => {
  const [ali] = people as [Person];
  place.go("friends");
  // Ali's news is a minute older than the time of archiving, so his chat alone counts as archived.
  await poll({ chats: { chats: people.map((person) => chatWith(person, person === ali ? { archivedAt: now } : {})) } });
  const archive = page.getByText("المؤرشفة");
  const wayBack = page.getByText("رجوع إلى الرسائل");
  await archive.click();
  place.openPrivateChat(ali);
  await expect.element(wayBack).toBeVisible();
  // The result tells whether anything took the step back: true while the archive is open, false
  // once there is nothing left to leave.
  expect(emit("back")).toBe(true);
  place.closeChat();
  await expect.poll(() => emit("back")).toBe(false);
  // Inside the loop the name page means the page to go to and hides the browser's page, hence the
  // locators made above. Going to "friends" from "friends" has to close the archive too.
  for (const page of ["friends", "home"] as const) {
    place.go("friends");
    await archive.click();
    place.go(page);
    await expect.element(archive).toBeVisible();
  }
});

it("stays in the list when a chat is archived after the archive was emptied", async () => {
  const [ali, omar] = people as [Person, Person];
  const archived = (who?: Person) => people.map((one) => chatWith(one, one === who ? { archivedAt: now } : {}));
  flushSync(() =>
    root.render(
      <>
        <PrivateChats />
        <ListDialogs />
      </>,
    ),
  );
  place.go("friends");
  await poll({ chats: { chats: archived(ali) } });
  await page.getByText("المؤرشفة").click();
  // Without a person nobody is archived, so the archive empties while it is open and the list
  // falls back to the other rows.
  await poll({ chats: { chats: archived() } });
  openSheet({ chatMenu: { scope: "dm", id: chatWith(omar).id, title: omar.name } });
  // Set without a poll, so that Omar's chat turns up as archived only through the load that
  // follows the click.
  answers.chats = { chats: archived(omar) };
  await button("أرشفة").click();
  // The entry to the archive and Ali's row show together only in the main list.
  await expect.element(page.getByText("المؤرشفة")).toBeVisible();
  await expect.element(page.getByText(ali.name)).toBeVisible();
});

it("draws the rest of a long list when it comes near", async () => {
  const many = Array.from({ length: 2000 }, (_, index) => ({ id: `friend-${index}`, name: `Friend ${index}` }));
  redrawn();
  // Times are set by index, since chatWith knows only the eight friends and would give nearly
  // everyone else the same one.
  await poll({
    social: { friends: many, requests: [], pending: [] },
    chats: { chats: many.map((person, index) => ({ ...chatWith(person), at: now - index })) },
  });
  await expect.poll(() => drawn.length).toBeGreaterThan(0);
  expect(drawn.length).toBeLessThan(200);
  scrollTo(0, document.body.scrollHeight);
  await expect.element(page.getByText("Friend 1999")).toBeInViewport();
  // The log was not emptied in between, so this bounds both ends of the list together: under 400
  // draws for 2000 rows.
  expect(drawn.length).toBeLessThan(400);
});
