/*
 * Tests how the gift and entrance stages share the screen: their order, interruptions, and the
 * cards that replace scenes. The players are replaced by fakes that write to one log, so a test
 * reads from it what began, was stopped or was told to be quiet, and ends a scene by calling
 * scenes.end. enterRoom plays the part of the room: when a stage reports an event as shown, it is
 * removed and the stages are drawn again, which brings up the next.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { setPerfLevel, updatePrefs } from "../../settings/prefs/prefs";
import { show } from "../../ui/testScreen";
import { EntranceStage } from "./EntranceStage";
import { GiftStage } from "./GiftStage";
import { EffectsRoom, type EntryEvent, type GiftEvent, type RoomOfEffects } from "./room";

/** What is drawn, in order, and how to end it. */
const scenes = vi.hoisted(() => ({
  log: [] as string[],
  end: (_shown: boolean) => {},
  canDraw: true,
}));
// Mock factories are lifted above the imports, so what they use has to come from vi.hoisted. The
// flag is read at each call, which lets a test change it halfway.
vi.mock("./canDraw3d", () => ({ canDraw3d: () => scenes.canDraw }));
vi.mock("./gift/playGift", () => ({
  playGift(_: HTMLCanvasElement, look: string, { done }: { done(): void }) {
    scenes.log.push(look);
    scenes.end = done;
    // Only logs and doesn't call done, unlike the real player. The stages also stop a scene that
    // has ended by itself, so "stopped" in the log doesn't prove an interruption.
    return () => scenes.log.push(`${look} stopped`);
  },
}));
vi.mock("./entrance/playEntrance", () => ({
  playEntrance(_: HTMLCanvasElement, name: string, { done }: { done(shown: boolean): void }) {
    scenes.log.push(name);
    scenes.end = done;
    return { stop: () => scenes.log.push(`${name} stopped`), duck: (on: boolean) => scenes.log.push(`quiet ${on}`) };
  },
}));

const gift = (id: number, look: string, count = 1): GiftEvent => ({
  id,
  from: { id: "sara", name: "سارة" },
  to: { name: "نجمة" },
  gift: look,
  count,
});
const entry = (id: number, entrance: string): EntryEvent => ({ id, user: { id: "khaled", name: "خالد" }, entrance });

/**
 * Returns a function that changes parts of the view, as news from the server would.
 */
function enterRoom(first: { gifts?: GiftEvent[]; entries?: EntryEvent[] }) {
  let view: RoomOfEffects["view"] = {
    members: [],
    me: null,
    catalog: [{ id: "g7", name: "تاج", price: 100, look: "crown" }],
    counts: [1],
    coins: null,
    error: "",
    gifts: [],
    entries: [],
    speaking: [],
    ...first,
  };
  const ctl = {
    loadGifts: async () => {},
    sendGift: async () => true,
    // Reads the view of the moment of the call, not the first one, so events that were added later
    // aren't lost.
    giftShown: (id: number) => change({ gifts: view.gifts.filter((event) => event.id !== id) }),
    entryShown: (id: number) => change({ entries: view.entries.filter((event) => event.id !== id) }),
  };
  const stages = () => (
    <EffectsRoom value={{ view, ctl, dock }}>
      <GiftStage />
      <EntranceStage />
    </EffectsRoom>
  );
  // Uses screen, which is set only once show has returned; a stage must not report anything while
  // it is being drawn for the first time.
  const change = (part: Partial<RoomOfEffects["view"]>) => {
    view = { ...view, ...part };
    screen.redraw(stages());
  };
  const screen = show(stages());
  return change;
}

const dock = (
  <button type="button" style={{ position: "fixed", bottom: 0 }}>
    كتم الميكروفون
  </button>
);

/**
 * Undefined when no caption is on the page, which is how a test sees that nothing is left to show.
 */
const caption = () => document.querySelector(".rm-caption > :last-child")?.textContent;
/**
 * Compares the whole log, so a scene that began too often or too early fails as well.
 */
const played = (...log: string[]) => expect.poll(() => scenes.log).toEqual(log);

beforeEach(() => {
  // One test turns motion off, and the setting would otherwise carry over to the next.
  updatePrefs({ motion: "on" });
  Object.assign(scenes, { log: [], canDraw: true });
});
afterEach(() => {
  vi.useRealTimers();
});

test("gifts play one after the other, and a tap ends one", async () => {
  // "g7" is the id of a catalogue item, so its look "crown" reaches the player; "carpet" matches
  // no item and is passed on as it stands.
  enterRoom({ gifts: [gift(1, "g7", 5), gift(2, "carpet")] });
  await played("crown");
  expect(caption()).toBe("سارة أرسل تاج ×5 إلى نجمة");
  // The microphone stays in reach, and closing it ends no gift.
  await page.getByRole("button", { name: "كتم الميكروفون" }).click();
  expect(scenes.log).toEqual(["crown"]);
  // A point near the upper left corner, away from the button at the bottom edge.
  await page.getByRole("status").click({ position: { x: 20, y: 20 } });
  await played("crown", "crown stopped", "carpet");
  // It isn't in the catalogue.
  expect(caption()).toBe("سارة أرسل هدية إلى نجمة");
  scenes.end(true);
  await expect.element(page.getByRole("status")).not.toBeInTheDocument();
});

test("a gift interrupts an entrance, which then begins again", async () => {
  const change = enterRoom({ entries: [entry(1, "lion")] });
  await played("lion");
  change({ speaking: ["omar"] });
  change({ gifts: [gift(4, "g7")] });
  await played("lion", "quiet true", "lion stopped", "crown");
  scenes.end(true);
  // The interrupted entrance was never reported as shown, so it is still waiting and starts from
  // its beginning. Omar still speaks, so the new scene has to be told to be quiet again.
  await played("lion", "quiet true", "lion stopped", "crown", "crown stopped", "lion", "quiet true");
  expect(caption()).toBe("خالد دخل الغرفة");
});

test("without motion there are cards of 2.6 seconds and no scenes", async () => {
  // Only timeouts are faked, because they decide when a card goes.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  updatePrefs({ motion: "off" });
  enterRoom({ gifts: [gift(1, "g7")], entries: [entry(1, "lion")] });
  expect(document.querySelector("canvas")).toBeNull();
  // One millisecond before its end the gift's card still stands, and the entrance waits behind it.
  vi.advanceTimersByTime(2_599);
  expect(caption()).toContain("تاج");
  vi.advanceTimersByTime(1);
  await expect.poll(caption).toBe("خالد دخل الغرفة");
  vi.advanceTimersByTime(2_600);
  await expect.poll(caption).toBeUndefined();
  expect(scenes.log).toEqual([]);
});

test("a phone that was found too slow gets cards, too", async () => {
  setPerfLevel(2);
  enterRoom({ gifts: [gift(1, "g7")] });
  expect(caption()).toContain("تاج");
  expect(document.querySelector("canvas")).toBeNull();
  // beforeEach doesn't reset this level, so the test has to.
  setPerfLevel(0);
});

test("an entrance that gives up becomes a card, and the next one is tried again", async () => {
  const change = enterRoom({ entries: [entry(1, "ship"), entry(2, "lion")] });
  await played("ship");
  scenes.end(false);
  // Ending with false takes the canvas away but leaves the event in place, now as a card.
  await expect.poll(() => document.querySelector("canvas")).toBeNull();
  expect(caption()).toBe("خالد دخل الغرفة");
  // Takes the first entry out by hand instead of waiting for its card to run out. The lion then
  // gets a scene, so giving up counted for the ship alone.
  change({ entries: [entry(2, "lion")] });
  await played("ship", "ship stopped", "lion");
});

test("a phone that can't draw a gift shows cards from then on", async () => {
  scenes.canDraw = false;
  const change = enterRoom({ gifts: [gift(1, "g7")] });
  await expect.poll(() => document.querySelector("canvas")).toBeNull();
  // Drawing would work again now, so the card for the second gift shows that the stage remembers
  // the first failure.
  scenes.canDraw = true;
  change({ gifts: [gift(2, "g7")] });
  expect(caption()).toContain("تاج");
  expect(document.querySelector("canvas")).toBeNull();
});
