/*
 * The text functions of room.ts are called directly, without a page, and compared with whole
 * English sentences. The rooms are built from one running match that each case changes in part.
 */
import { expect, test } from "vitest";
import { newKingdom } from "./kingdom";
import { battleText, type KingdomsRoom, type KingdomsRoomView, playersLine, statusText } from "./room";
import { createTexts } from "./texts";

const texts = createTexts();
texts.set("en");

const view: KingdomsRoomView = {
  kingdom: newKingdom(0),
  rival: { castle: 1, troops: 0, gold: 100 },
  you: "p1",
  finished: false,
  endsAt: 600_000,
  battles: [],
};
const room = (part: Partial<KingdomsRoom>): KingdomsRoom => ({
  id: "r1",
  gameId: "kingdoms",
  state: "active",
  mySeat: 1,
  players: [],
  view,
  ...part,
});
/**
 * The outcome belongs to seat 1, the seat that `room` gives to this player.
 */
const result = (outcome: string, reason = "completed") => ({ reason, players: [{ seat: 1, outcome, xp: 25 }] });

// Minutes are rounded up: 600,000 − 539,000 leaves 61,000 ms, which reads as 2. At 700,000 the
// time is past the end and is held at 0. The outcome "constructor" is a name that plain objects
// inherit, so it shows that a lookup finds only the listed outcomes.
test.each<[string, Partial<KingdomsRoom>, number, string]>([
  ["before the match", { view: null, state: "waiting" }, 0, "Waiting for the opponent…"],
  ["a closed room", { view: null, state: "cancelled" }, 0, "The room was closed"],
  ["61 seconds left", {}, 539_000, "2 min left · highest XP wins"],
  ["over, but not closed yet", {}, 700_000, "0 min left · highest XP wins"],
  [
    "won by forfeit",
    { state: "finished", result: result("win", "forfeit") },
    0,
    "You won the match · by forfeit · +25 XP",
  ],
  ["finished in the view alone", { view: { ...view, finished: true }, result: result("draw") }, 0, "Draw · +25 XP"],
  ["an unknown outcome", { state: "finished", result: result("constructor") }, 0, "Match over · +25 XP"],
  ["no result", { state: "finished", result: null }, 0, "Match over"],
])("the status line: %s", (_, part, now, text) => {
  expect(statusText(room(part), now, texts)).toBe(text);
});

test("each battle is told from this player's side", () => {
  // Without loot the key is left out altogether, which is how the third sentence comes to say 0
  // gold.
  const tell = (attacker: string, won: boolean, loot?: { gold: number }) =>
    battleText({ attacker, won, lost: 3, defendersLost: 4, ...(loot && { loot }) }, "p1", "@omar", texts);
  // The two losses differ on purpose: 3 is the attacker's and 4 the defender's, so a mix-up of
  // sides changes the sentence.
  expect([tell("p1", true, { gold: 9 }), tell("p1", false), tell("p2", true), tell("p2", false)]).toEqual([
    "Victory over @omar! You lost 3 troops and took 9 gold.",
    "Defeat against @omar. You lost 3 troops.",
    "@omar attacked and won: you lost 4 troops and 0 gold.",
    "You held off @omar: they lost 3 troops.",
  ]);
});

test("the players' line tells who is you and who is away", () => {
  // The name "{you}" looks like a placeholder and must come out unchanged. The same player is also
  // disconnected, and "left" is told instead of "offline".
  const players = [
    { seat: 1, username: "sara", you: true, connected: true },
    { seat: 2, username: "{you}", status: "left", connected: false },
    { seat: 3, username: "omar", connected: false },
  ];
  expect(playersLine(room({ players }), texts)).toBe("@sara (you) · @{you} · left · @omar · offline");
});
