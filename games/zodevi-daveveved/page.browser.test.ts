/*
 * Runs the real page in a frame and plays it from outside: by clicks, by messages such as a host
 * would post, and by moving its clock. The first tests cover the solo game with its storage,
 * languages and deadline; the later ones feed in rooms of an online match. Effects of messages are
 * awaited with expect.poll, since they do not show at once.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import type { GameRoom } from "../link";
import { closePages, openPage } from "../testPage";
import html from "./index.html?raw";
import type { DetectiveRoomView } from "./room";
import { I18N, STATIC } from "./texts";

/** The first robot is the culprit of a case with four suspects, and every robot follows the evidence. */
const CHANCE = "Math.random = () => 0.000001;";
/**
 * Reading the property itself throws, so the page fails before it can even call getItem or
 * setItem.
 */
const REFUSED_STORAGE = 'Object.defineProperty(window, "localStorage", { get() { throw new Error("refused"); } });';

/**
 * The chance is set first and ends in a semicolon, so that a test can add a script of its own
 * behind it.
 */
const open = (before = "") =>
  openPage({ html, address: "/games/zodevi-daveveved/", gameId: "zodevi-daveveved", before: CHANCE + before });
type Page = Awaited<ReturnType<typeof open>>;

// Stars kept by one test would open cases in the next. Within a test the storage stays, which the
// reload in the first one needs.
beforeEach(() => localStorage.clear());
afterEach(closePages);

const firstCase = "#chapters button";
const enabled = (page: Page, selector: string) => page.find(selector).matches(":enabled");

function solveFirstCase(page: Page): void {
  page.find(firstCase).click();
  // The first case has three clues, and the vote can be opened once they are all found.
  for (let clue = 0; clue < 3; clue += 1) page.find("#discover").click();
  page.find("#open").click();
  page.find("#votes [data-key=bot-1]").click();
}

test("a solved case opens the next one, also after a reload", async () => {
  const page = await open();
  expect([enabled(page, "#discover"), enabled(page, "#open")]).toEqual([true, false]);
  solveFirstCase(page);
  expect(page.text("#message")).toBe("النجوم: 3 / 3 · فُتحت القضية التالية في الأرشيف.");
  expect(page.text("#clock")).toBe("أُغلقت القضية");
  closePages();
  const again = await open();
  expect(again.text(firstCase)).toBe("القضية 1 ★★★");
  expect(enabled(again, `${firstCase}:nth-of-type(2)`)).toBe(true);
});

test("a phone that stores nothing plays on, and the account keeps what was earned", async () => {
  const page = await open(REFUSED_STORAGE);
  solveFirstCase(page);
  expect(page.text("#saveStatus")).toBe(I18N.ar.saveFail);
  // The account has 1 star for the first case and 2 for the second, the page has just earned 3 for
  // the first. The better result of each case must win: 3 and 2.
  const campaign = { version: 1, stars: [1, 2, ...Array(13).fill(0)] };
  page.post("init", { config: { locale: "en", mode: "solo" }, save: { state: { campaign } } });
  await expect.poll(() => page.text("#t-title")).toBe(I18N.en.title);
  await expect
    .poll(() => page.posted.at(-1))
    .toMatchObject({
      type: "save",
      state: { stats: { played: 1, wins: 1 }, campaign: { stars: [3, 2, ...Array(13).fill(0)] } },
    });
  expect(page.text("#saveStatus")).toBe(I18N.en.cloudRestored);
});

test("a case closes when its time is up, and a question is answered in any language", async () => {
  const page = await open();
  page.find(".suspect button").click();
  expect(page.text("#opinion")).toBe("المشتبه به 1 · الأدلة: هات دليلاً أولاً، ثم نتحدث.");
  // The answer on the screen has to change its language too, without being asked for again.
  page.post("resume", { config: { locale: "tr" } });
  await expect.poll(() => page.text("#opinion")).toBe("Şüpheli 1 · kanıtlar: Önce bir ipucu getir, sonra konuşuruz.");
  // Of the 180 seconds 999 milliseconds are left, and the clock rounds them up to 0:01. The next
  // 999 reach the deadline exactly, and that already closes the case.
  page.pass(179_001);
  expect(page.text("#clock")).toBe("Soruşturma süresi: 0:01");
  page.pass(999);
  expect(page.text("#result")).toBe("Süre doldu · kazanan da ödül de yok · suçlu: Şüpheli 1");
  expect(["#discover", "#open", ".suspect button"].filter((button) => enabled(page, button))).toEqual([]);
});

test("what has happened comes into sight, and the page that frames the game stays where it is", async () => {
  const page = await open();
  const inner = page.find("body").ownerDocument.defaultView as Window;
  const frame = inner.frameElement as HTMLElement;
  // The margins give the outer page room to scroll. Without it the last check would hold even if
  // the game moved the page around it.
  frame.style.cssText = "display: block; width: 360px; height: 700px; margin-block: 300px";
  page.find("#discover").click();
  await expect.poll(() => inner.scrollY).toBeGreaterThan(200);
  expect(window.scrollY).toBe(0);
});

test("the page reads in Arabic before its scripts run", () => {
  // DOMParser runs no scripts, so what is read here is the text written in the HTML.
  const page = new DOMParser().parseFromString(html, "text/html");
  for (const [id, key] of Object.entries(STATIC)) {
    expect(page.getElementById(id)?.textContent?.trim()).toBe(I18N.ar[key]);
  }
});

/**
 * Stands in for a username, a kind of clue and a personality. Were one of them parsed as HTML, an
 * img element would turn up in the page.
 */
const hostile = "<img src=x onerror=alert(1)>";

/**
 * `view` replaces single fields of the default view, while `part` is spread over the whole room: a
 * view given there would replace the default one entirely.
 */
function room(stateVersion: number, view: Partial<DetectiveRoomView>, part: Partial<GameRoom> = {}): GameRoom {
  return {
    id: "r1",
    gameId: "zodevi-daveveved",
    state: "active",
    stateVersion,
    mySeat: 1,
    players: [
      { seat: 1, username: "sara", you: true },
      { seat: 2, username: hostile },
    ],
    view: {
      suspects: ["p1", "p2", "bot-1", "bot-2"],
      you: "p1",
      role: "detective",
      phase: "vote",
      clues: [{ kind: hostile, excludes: ["p1"] }],
      clueCount: 1,
      turn: "p1",
      canVote: true,
      bots: [{ id: "bot-1", personality: hostile }],
      deadline: 1_700_000_045_000,
      ...view,
    },
    ...part,
  };
}

test("a tap that outlives a new state of the match votes once, and names are only text", async () => {
  const page = await open();
  page.post("init", { config: { locale: "en", room: room(10, { voted: [] }) } });
  await expect.poll(() => page.text("#result")).toBe("Votes: 0 / 4");
  expect(page.text("#votes [data-key=p2]")).toBe(`@${hostile}`);
  expect(page.find("body").querySelector("img")).toBeNull();

  // Press and release are split so that a new state is drawn between them. If that draw replaced
  // the button, the tap would be lost.
  await page.press("#votes [data-key=p2]");
  page.post("room-state", { room: room(11, { voted: ["bot-1"] }) });
  await expect.poll(() => page.text("#result")).toBe("Votes: 1 / 4");
  await page.release("#votes [data-key=p2]");
  const moves = () => page.posted.filter(({ type }) => type === "event");
  // toMatchObject also compares the length of an array, so a second vote would fail here.
  await expect.poll(moves).toMatchObject([{ event: { type: "vote", choice: "p2" } }]);
  expect(enabled(page, "#votes button")).toBe(false);
  // The refusal frees the buttons again, and its code selects the game's own text in place of the
  // message sent along.
  page.post("event-rejected", { ref: "m1", code: "too-fast", message: "No" });
  await expect.poll(() => page.text("#message")).toBe(I18N.en.online.tooFast);
  expect(enabled(page, "#votes button")).toBe(true);

  page.find("#votes [data-key=p2]").click();
  page.pass(20_000);
  await expect.poll(() => page.text("#message")).toBe("The server didn't answer. Check your connection.");
});

test("the shown match never goes back to an older state", async () => {
  const page = await open();
  page.post("init", { config: { locale: "en", room: room(10, { voted: ["p2"] }) } });
  // Two states to be ignored: version 9 is older than 10, and version 20 belongs to another room.
  // Either would bring the count to 0 of 4.
  page.post("room-state", { room: room(9, { voted: [] }) });
  page.post("room-state", { room: room(20, { voted: [] }, { id: "another" }) });
  // Messages arrive in order, so once the voice label has changed the two states before it have
  // been handled. Without this wait the last check could pass too early.
  for (const state of ["connected", "closed"] as const) {
    page.post("voice-state", { state });
    const label = state === "connected" ? I18N.en.online.connected : I18N.en.online.voice;
    await expect.poll(() => page.text("#onlineVoice")).toBe(label);
  }
  expect(page.text("#result")).toBe("Votes: 1 / 4");
});

test("whoever leaves a match whose host is silent is back in the solo game", async () => {
  const page = await open();
  page.post("init", { config: { locale: "en", room: room(1, {}) } });
  await expect.poll(() => page.find("#caseCampaign").hidden).toBe(true);
  page.find("#onlineLeave").click();
  // No answer to the leaving is posted, so the page has to give up waiting by itself. Its second
  // ready message is the sign that it has.
  page.pass(5_000);
  await expect.poll(() => page.posted.filter(({ type }) => type === "ready").length).toBe(2);
  expect(page.find("#caseCampaign").hidden).toBe(false);
  expect(enabled(page, "#discover")).toBe(true);
});
