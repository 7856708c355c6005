/*
 * These tests open the real kingdoms page in a browser, drive it by taps, passed time and host
 * messages, and read the result from the drawn text. Most of them play the solo game, whose
 * kingdom lives in localStorage until the account sends another. The match test instead posts room
 * states and checks that the server's numbers alone reach the page. Drawing can lag behind a
 * message, so changes are polled for, while a plain expect checks that something stayed as it was.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import type { GameRoom } from "../link";
import { closePages, openPage } from "../testPage";
import { CAMPAIGN_STAGES, newProgress, saveProgress } from "./campaign";
import html from "./index.html?raw";
import { newKingdom, saveCampaign } from "./kingdom";
import type { CloudState } from "./saves";

const open = () => openPage({ html, address: "/games/kingdoms/", gameId: "kingdoms" });

// The solo game loads its kingdom from here, so a save left by one test would change the level the
// next one starts from.
beforeEach(() => localStorage.clear());
afterEach(closePages);

const castle = "[data-place=castle]";

test("a tap held while the page is drawn again counts once", async () => {
  const page = await open();
  await page.press(`${castle} button`);
  page.pass(3_000);
  await page.release(`${castle} button`);
  await expect.poll(() => page.text(`${castle} .badge`)).toBe("المستوى 2");
  // The poll above passes as soon as level 2 shows; another second gives a tap counted twice the
  // time to show itself.
  page.pass(1_000);
  expect(page.text(`${castle} .badge`)).toBe("المستوى 2");
});

test("a reload goes on with the same kingdom", async () => {
  const first = await open();
  first.find(`${castle} button`).click();
  // Storage is cleared only before a test, so closing the page here leaves the save for the second
  // one to load.
  closePages();
  const second = await open();
  expect(second.text(`${castle} .badge`)).toBe("المستوى 2");
  expect(second.text("#campaignStage")).toContain("2");
});

test("a host that answers late finds the account's kingdom untouched and brings it to the phone", async () => {
  const page = await open();
  // 20 seconds is within the 30 that saves.ts waits for the account, and the phone's storage was
  // empty, so the account's kingdom may still be taken.
  page.pass(20_000);
  const kingdom = newKingdom(0);
  const old = { ...kingdom, xp: 500, buildings: { ...kingdom.buildings, castle: 4 } };
  const state = { campaign: saveCampaign(old, kingdom), progress: saveProgress(newProgress()) };
  page.post("init", { config: { locale: "en", mode: "solo" }, save: { state } });
  await expect.poll(() => page.text(`${castle} .badge`)).toBe("Level 4");
  const saves = () => page.posted.filter(({ type }) => type === "save").map(({ state }) => state as CloudState);
  // Exactly one save may go back, with the account's 500 XP. A save of the phone's fresh kingdom
  // sent earlier would stand as another entry.
  await expect.poll(() => saves().map(({ campaign }) => JSON.parse(campaign).player.xp)).toEqual([500]);
});

test("every goal of the campaign leads to a place on the page", async () => {
  const page = await open();
  const goals = new Set(CAMPAIGN_STAGES.flatMap(({ goal }) => goal.map(([what]) => what)));
  // The page's jump to a place does nothing when the place is missing, so only this check would
  // notice a goal without one. The second argument names that goal when the check fails.
  for (const what of goals) expect(page.find(`[data-place=${what}]`), what).not.toBeNull();
});

test("a new kingdom is asked for first", async () => {
  const page = await open();
  page.find(`${castle} button`).click();
  page.find("#reset").click();
  // The button with the empty value only closes the question. The next tap on reset must open it
  // again, with the castle still at level 2.
  page.find("dialog button[value='']").click();
  page.find("#reset").click();
  await expect.poll(() => page.find("dialog").hasAttribute("open")).toBe(true);
  expect(page.text(`${castle} .badge`)).toBe("المستوى 2");
  page.find("dialog button[value=reset]").click();
  await expect.poll(() => page.text(`${castle} .badge`)).toBe("المستوى 1");
});

test("a match is played by the server's word, and never goes back to an older state", async () => {
  const page = await open();
  const room = (stateVersion: number, gold: number, part: Partial<GameRoom> = {}) => ({
    id: "r1",
    gameId: "kingdoms",
    state: "active",
    stateVersion,
    mySeat: 1,
    players: [
      { seat: 1, username: "sara", you: true },
      { seat: 2, username: "<img src=x onerror=alert(1)>" },
    ],
    view: {
      kingdom: { ...newKingdom(0), resources: { gold, wood: 100, stone: 100, food: 100 } },
      rival: { castle: 1, troops: 0, gold: 100 },
      you: "p1",
      finished: false,
      endsAt: 1_700_000_600_000,
      battles: [],
    },
    ...part,
  });
  const gold = () => page.text("[data-name=gold] b");
  page.post("init", { config: { locale: "en", mode: "room", room: room(10, 110) } });
  await expect.poll(gold).toBe("110");
  // The tag's characters can be read back as text only if the name was written as text; parsed as
  // markup, they would be gone.
  expect(page.text("#enemy")).toContain("@<img src=x");

  page.find(`${castle} button`).click();
  await expect.poll(() => page.posted.at(-1)).toMatchObject({ event: { type: "upgrade", building: "castle" } });
  // An order waits for the server's answer, and until then nothing else can be ordered. The
  // rejection below opens the buttons again.
  expect(page.find("#train").matches(":disabled")).toBe(true);
  page.post("event-rejected", { ref: "m1", message: "Too late" });
  await expect.poll(() => page.text("#message")).toBe("Too late");
  expect(page.find("#train").matches(":enabled")).toBe(true);

  // Both states must be ignored: version 9 is older than the 10 on screen, and version 12 is newer
  // but belongs to another room. The voice message sent after them marks the point where they have
  // been handled, so gold still at 110 means they were dropped.
  page.post("room-state", { room: room(9, 90) });
  page.post("room-state", { room: room(12, 120, { id: "another" }) });
  page.post("voice-state", { state: "connected" });
  await expect.poll(() => page.text("#onlineVoice")).toContain("on");
  expect(gold()).toBe("110");
  page.post("room-state", { room: room(13, 130) });
  await expect.poll(gold).toBe("130");
  // Two ticks of the solo timer must neither draw over the match nor, as the last check shows,
  // write a solo save.
  page.pass(2_000);
  expect(gold()).toBe("130");
  expect(localStorage).toHaveLength(0);
});
