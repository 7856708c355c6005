/*
 * Compares the English lines that an online match shows about its state, its players and its
 * outcome. A base view and room describe a running investigation with four suspects, and the cases
 * override only the fields that they are about. Whole lines are compared, so a changed wording or
 * separator fails here just as changed logic does.
 */
import { expect, test } from "vitest";
import { type DetectiveRoom, type DetectiveRoomView, playersLine, resultLine, statusText, suspectName } from "./room";
import { createTexts } from "./texts";

const texts = createTexts();
texts.set("en");

const view: DetectiveRoomView = {
  suspects: ["p1", "p2", "bot-1", "bot-2"],
  you: "p1",
  role: "detective",
  phase: "investigate",
  clues: [],
  clueCount: 3,
  turn: "p2",
  canVote: false,
};
const clue = { kind: "witness", excludes: ["p1"] };

/**
 * The part is spread last, so a view given there replaces the merged one altogether. The name
 * omar{0} contains a placeholder and must come through fill untouched.
 */
const room = (part: Partial<DetectiveRoom>, change: Partial<DetectiveRoomView> = {}): DetectiveRoom => ({
  id: "r1",
  gameId: "zodevi-daveveved",
  state: "active",
  mySeat: 1,
  players: [
    { seat: 1, username: "sara", you: true, connected: true },
    { seat: 2, username: "omar{0}", status: "left", connected: false },
    { seat: 3, username: "lina", connected: false },
  ],
  view: { ...view, ...change },
  ...part,
});
/**
 * The outcome is any string, so that one without a text can be tried: "constructor" must end as
 * "Over" and not find an inherited property.
 */
const ended = (outcome: string, reason = "completed", xp = 40) => ({
  state: "finished",
  result: { reason, players: [{ seat: 1, outcome, xp }] },
});

// A view without suspects counts as no view, and p9, who has no seat in the room, is called by the
// general word.
test.each<[string, DetectiveRoom]>([
  ["Waiting for players…", room({ view: null })],
  ["Waiting for players…", room({ view: {} as DetectiveRoomView })],
  ["The room was closed", room({ view: null, state: "cancelled" })],
  ["@omar{0}'s turn to open a clue", room({})],
  ["Player's turn to open a clue", room({}, { turn: "p9" })],
  ["Your turn: open the next clue", room({}, { turn: "p1" })],
  ["All clues found: open the vote", room({}, { clues: [clue, clue, clue] })],
  ["Your turn: vote", room({}, { phase: "vote", canVote: true })],
  ["Waiting for the other votes", room({}, { phase: "vote" })],
  ["You won · by forfeit · +40 XP", room(ended("win", "forfeit"))],
  ["Time ran out · no reward · +0 XP", room(ended("expired", "completed", 0))],
  ["Over · +40 XP", room(ended("constructor"))],
  ["Match over", room({ state: "finished", result: null })],
])("the status line: %s", (text, shown) => {
  expect(statusText(shown, texts)).toBe(text);
});

test("the result line counts votes, then tells who it was", () => {
  expect(resultLine(room({}), texts)).toBe("");
  // One voter out of four suspects; the robots among them count towards the total.
  expect(resultLine(room({}, { phase: "vote", voted: ["p1"] }), texts)).toBe("Votes: 1 / 4");
  const finished = room(ended("loss", "completed", 10), {
    phase: "finished",
    result: "culprit-wins",
    culprit: "bot-2",
  });
  expect(resultLine(finished, texts)).toBe("The culprit got away · culprit: Suspect 2 · You lost · +10 XP");
});

test("players are known by their names, who is away too", () => {
  expect(playersLine(room({}), texts)).toBe("@sara (you) · @omar{0} · left · @lina · offline");
  // p1 and p2 are found by seat number, while bot-2 has no seat and is named by the texts.
  expect(["p1", "p2", "bot-2"].map((id) => suspectName(id, room({}), texts))).toEqual([
    "@sara (you)",
    "@omar{0}",
    "Suspect 2",
  ]);
});
