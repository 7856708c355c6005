/*
 * Plays the solo game on a pretend phone, whose clock, storage and account are plain values, and
 * checks what the game shows, stores and sends. A test plants saves under the two storage keys,
 * starts the game, lets seconds pass or gives orders, then reads the view, the stored texts and
 * the states sent to the account. Much of it concerns two copies of one game: which kingdom is
 * played on, how two campaigns are joined, and when a save must be left alone. The last test
 * checks the table of texts itself.
 */
import { expect, test } from "vitest";
import { type StorageState, testStorage } from "../testStorage";
import { newProgress, saveProgress } from "./campaign";
import { createSoloGame, type GameDevice } from "./game";
import { type Kingdom, newKingdom, saveCampaign } from "./kingdom";
import type { CloudState } from "./saves";
import { createTexts, L } from "./texts";

const KINGDOMS = "zorva.kingdoms.campaign.v1";
const PROGRESS = "zorva.kingdoms.progress.v1";

/** A phone whose clock stands still until seconds pass. */
function createPhone(stored: Record<string, string> = {}, storage: StorageState = "works", lang = "en") {
  // Oldest first, so `sent.at(-1)` is what the account was given last.
  const sent: CloudState[] = [];
  let now = 0;
  const device: GameDevice = {
    clock: () => now,
    wallClock: () => 1_700_000_000_000 + now,
    ...testStorage(stored, storage),
    saveToAccount: (state) => sent.push(state),
  };
  const texts = createTexts();
  // The language has to be set before the game is created, because the game writes its opening
  // line at once.
  texts.set(lang);
  const game = createSoloGame(device, texts, () => {});
  return {
    game,
    texts,
    sent,
    stored,
    lines: () => game.view().lines.map(({ text }) => text),
    pass(seconds: number) {
      // The robot makes at most one turn per call of `second`, so a single jump of 30 seconds
      // would give one turn where two are due.
      for (let second = 0; second < seconds; second += 1) {
        now += 1000;
        game.second();
      }
    },
  };
}

/**
 * With the castle at 3 and the other buildings at 1, an upgrade of a sawmill is allowed at once.
 */
const grown = (xp: number, castle = 3): Kingdom => {
  const kingdom = newKingdom(0);
  return { ...kingdom, xp, buildings: { ...kingdom.buildings, castle } };
};
const accountCopy = (xp: number): CloudState => ({
  campaign: saveCampaign(grown(xp), newKingdom(0)),
  progress: saveProgress({ ...newProgress(), completed: [1, 2], xp: 300, seenXp: xp }),
});
/**
 * A state without a campaign gives undefined here instead of an error from the parser.
 */
const sentXp = (state: CloudState | undefined) => JSON.parse(state?.campaign ?? "{}").player?.xp;

test("a new game begins, is kept each second and goes on after a reload", () => {
  const phone = createPhone();
  expect(phone.lines()).toEqual([L.fresh?.[1]]);
  // Creating the game writes nothing; the first write comes with an order or a second.
  expect(phone.stored).toEqual({});
  phone.game.act({ type: "upgrade", building: "castle" });
  phone.pass(1);
  const { player, progress } = phone.game.view();

  const again = createPhone(phone.stored);
  // The second phone's clock starts at 0 again and loading moves the kingdom to it, so the clock
  // is the one field that may differ.
  expect(again.game.view()).toMatchObject({ player: { ...player, clock: 0 }, progress });
  expect(again.lines()).toEqual([L.restored?.[1]]);
});

test("the robot moves at its stage's pace, and the log keeps twelve lines", () => {
  const phone = createPhone();
  // The first robot moves every 15 seconds: 14 are too few, and the next one brings its castle to
  // 2.
  phone.pass(14);
  expect(phone.game.view().rival.buildings.castle).toBe(1);
  phone.pass(1);
  expect(phone.game.view().rival.buildings.castle).toBe(2);
  // Fifteen turns have passed by now, each with its own line, so the oldest lines have dropped
  // out.
  phone.pass(15 * 14);
  expect(phone.lines()).toHaveLength(12);
});

test("every fourth turn of a raiding robot is a raid, counted anew in a new kingdom", () => {
  const progress = saveProgress({ ...newProgress(), completed: [1, 2, 3] });
  // A hundred troops fit under a level 3 castle, whose limit is 150, and meet a player without
  // any.
  const rival = { ...grown(0), troops: 100 };
  const phone = createPhone({ [KINGDOMS]: saveCampaign(newKingdom(0), rival), [PROGRESS]: progress });
  // The robot of this stage moves every 12 seconds, so its fourth turn falls on second 48.
  phone.pass(47);
  expect(phone.game.view().battle).toBe("");
  phone.pass(1);
  expect(phone.game.view().battle).toContain("raided and won");
  phone.game.beginAgain();
  // Beginning again emptied the battle text and the count of turns; 47 seconds hold three turns
  // and therefore no raid.
  phone.pass(47);
  expect(phone.game.view().battle).toBe("");
});

test("a refused order says why and changes nothing", () => {
  const phone = createPhone();
  const { player } = phone.game.view();
  // The farm may not rise above the castle, and both are at level 1. The rule throws before the
  // view gets a new player.
  phone.game.act({ type: "upgrade", building: "farm" });
  expect(phone.game.view()).toMatchObject({ message: "invalid upgrade", player });
});

test("an unreadable save stays as it is until a new kingdom is wanted", () => {
  const phone = createPhone({ [KINGDOMS]: "{broken" });
  // The account offers a readable kingdom, yet it is not taken while the phone holds a save that
  // cannot be read.
  phone.game.openedByHost(accountCopy(500));
  phone.pass(2);
  expect(phone.lines()).toContain(L.readFail?.[1]);
  expect(phone.game.view()).toMatchObject({ saveState: "saveFail", player: { xp: 0 } });
  expect([phone.stored[KINGDOMS], phone.sent]).toEqual(["{broken", []]);
  // The player's own wish to start anew is what allows the unreadable text to be replaced.
  phone.game.beginAgain();
  expect(phone.stored[KINGDOMS]).toContain("zorva.kingdoms");
});

test("an unreadable campaign is neither replaced nor sent, until the account's own arrives", () => {
  const phone = createPhone({ [KINGDOMS]: saveCampaign(grown(20), newKingdom(0)), [PROGRESS]: "{broken" });
  phone.game.openedByHost(undefined);
  phone.pass(1);
  // The kingdom could be read and is played on; just the campaign is held back, on the phone and
  // towards the account.
  expect([phone.stored[PROGRESS], phone.sent.at(-1)?.progress]).toEqual(["{broken", undefined]);
  phone.game.openedByHost({ progress: accountCopy(500).progress });
  // `seenXp` follows the kingdom played here, which has 20, and not the 500 of the account's own
  // kingdom.
  expect(phone.game.view().progress).toMatchObject({ completed: [1, 2], xp: 300, seenXp: 20 });
  expect(phone.stored[PROGRESS]).toBe(phone.sent.at(-1)?.progress);
});

test("a late host finds the account's kingdom untouched, and the new phone takes it", () => {
  const phone = createPhone();
  phone.pass(25);
  // Nothing goes to the account before the host has opened the page, or a new kingdom could
  // replace an older, richer one.
  expect(phone.sent).toEqual([]);
  phone.game.openedByHost(accountCopy(500));
  expect(phone.game.view()).toMatchObject({ player: { xp: 500 }, progress: { completed: [1, 2], xp: 300 } });
  expect(sentXp(phone.sent[0])).toBe(500);
});

test("what was won before the host answered counts on top of the account's campaign, and no stage pays twice", () => {
  const phone = createPhone({ [KINGDOMS]: saveCampaign({ ...grown(20, 1), troops: 30 }, newKingdom(0)) });
  // The order matters: the battle and the castle's upgrade both happen before the account's copy
  // is known.
  phone.game.attack(30);
  phone.game.act({ type: "upgrade", building: "castle" });
  expect(phone.game.view().progress).toMatchObject({ completed: [1], xp: 70, wins: 1 });
  const account = { ...newProgress(), completed: [1, 2], xp: 300, wins: 5 };
  phone.game.openedByHost({ progress: saveProgress(account) });
  // Stage 1 is completed on both sides, so of the phone's 70 only 20 is added to the account's
  // 300; the one win makes five into six.
  expect(phone.game.view().progress).toMatchObject({ completed: [1, 2], xp: 320, wins: 6 });
});

test("the page's first words follow the language that the host names", () => {
  const phone = createPhone({}, "works", "ar");
  phone.texts.set("tr");
  // The opening line was written in Arabic. It is written again once the host has opened the page,
  // by then in Turkish, the third text of a row.
  phone.game.openedByHost(undefined);
  expect(phone.lines()).toEqual([L.fresh?.[2]]);
});

test.each<[string, Record<string, string>, number]>([
  ["a host that answers too late to take its copy", {}, 31],
  ["a second phone with a younger kingdom", { [KINGDOMS]: saveCampaign(grown(20), newKingdom(0)) }, 1],
])("the account keeps the kingdom that is further along: %s", (_, stored, seconds) => {
  const phone = createPhone(stored);
  // In the test above 25 seconds were still in time to take the account's kingdom; 31 are not. In
  // the second case the phone has a kingdom of its own from the start.
  phone.pass(seconds);
  phone.game.openedByHost(accountCopy(500));
  phone.pass(1);
  expect(phone.game.view().player.xp).toBeLessThan(500);
  expect(phone.game.view().progress.completed).toEqual([1, 2]);
  // The phone plays its own kingdom while the account goes on receiving the one with 500, together
  // with the `seenXp` that belongs to it.
  expect(sentXp(phone.sent.at(-1))).toBe(500);
  expect(JSON.parse(phone.sent.at(-1)?.progress ?? "{}").seenXp).toBe(500);
  phone.game.beginAgain();
  // A new kingdom is the player's decision, so it does replace the account's.
  expect(sentXp(phone.sent.at(-1))).toBe(0);
});

test("where the phone keeps nothing, the account still does", () => {
  for (const storage of ["full", "refused"] as const) {
    const phone = createPhone({}, storage);
    phone.game.openedByHost(accountCopy(500));
    phone.game.act({ type: "upgrade", building: "sawmill" });
    expect(phone.game.view().saveState).toBe("saveFail");
    // A sawmill that rises from level 1 earns 10, which makes 510.
    expect(sentXp(phone.sent.at(-1))).toBe(510);
  }
});

test("each text says the same with the same values in all three languages", () => {
  for (const [key, row] of Object.entries(L)) {
    // Languages order their words differently, so the placeholders are sorted before they are
    // compared.
    const values = row.map((text) => (text.match(/\{\w+\}/g) ?? []).sort().join());
    // The key stands in the comparison so that a failure names the text concerned.
    expect([key, row.every(Boolean), new Set(values).size]).toEqual([key, true, 1]);
  }
});
