/*
 * Plays random stories in which four people vote on one poll while their network fails them, and
 * expects none to report trouble. A story sends the poll, gives everybody a card and takes twenty
 * steps, each a vote, a page opened anew or a change of connection. After each step the cards are
 * checked one by one. At the end the weather clears, and all cards must also agree with each
 * other.
 */
import { expect, test } from "vitest";
import { type Card, createCard } from "../../src/chat/cards/card";
import type { PollPayload } from "../../src/core/records";
import { seededRandom } from "../sim/random";
import { createSimulatedTown } from "../sim/town";
import { fair, storm } from "../sim/weather";
import { createPerson } from "./phone";
import { firstTroubles } from "./storms";

const NAMES = ["sara", "ahmad", "layla", "omar"];
const STEPS = 20;
/** What a page sent before it was closed has arrived by then. */
const ON_THE_WAY_MS = 6_000;

const payload: PollPayload = { type: "poll", question: "أي ساعة؟", options: ["الخمسة", "الستة", "السبعة"] };

/** Everybody votes and changes their mind, while answers get lost and pages are opened anew. */
async function story(seed: number): Promise<string[]> {
  const town = createSimulatedTown({ seed, people: NAMES });
  const random = seededRandom(seed ^ 0x1b873593);
  const whole = (end: number) => Math.floor(random() * end);
  const body = { scope: "group", scopeId: "group-all", payload };
  const { id } = town.server.control({ call: { as: "sara", path: "/messages", body } }) as { id: string };

  const voters = NAMES.map((name) => {
    const person = createPerson(town, name, { weather: storm });
    const draw = () => {
      const card = createCard({ ...person.phone.device, api: person.app.api }, { id, created_at: 0, payload });
      card.follow();
      return card;
    };
    return { ...person, person, draw, card: draw(), choice: undefined as number | undefined };
  });
  type Voter = (typeof voters)[number];

  function vote(voter: Voter): void {
    const { card } = voter;
    // A card that still waits for an answer gets no second vote, so one choice at a time is in
    // question.
    if (card.get().busy) return;
    const choice = whole(payload.options.length);
    // Until the card is idle again nobody knows which answer counts, so nothing is expected of it.
    // After an error that stays so, since the vote may have been taken all the same.
    voter.choice = undefined;
    const stop = card.subscribe(() => {
      if (card.get().busy) return;
      stop();
      if (!card.get().error) voter.choice = choice;
    });
    card.vote(choice);
  }
  async function reload(voter: Voter): Promise<void> {
    // A vote cut off by closing the page may or may not arrive. Whoever had none under way keeps
    // their choice, and the new card has to show it.
    if (voter.card.get().busy) voter.choice = undefined;
    voter.person.reload();
    voter.card = voter.draw();
    await town.advance(ON_THE_WAY_MS);
  }

  const answers = (card: Card) => card.get().responses;
  /** Whatever a card shows, it adds up, and an answer that was taken stays the person's own. */
  function confusionOf({ name, card, choice }: Voter): string[] {
    const { counts, mine, total } = answers(card);
    const sum = counts.reduce((all, count) => all + count, 0);
    // No answer of one's own passes only while the card shows no answers at all: after choosing 2,
    // null with a total of 0 is fine, null with a total of 3 is not.
    const isOwn = choice === undefined || mine === choice || (mine === null && total === 0);
    return [
      ...(sum === total && total <= NAMES.length ? [] : [`${name} sees ${counts} as ${total}`]),
      ...(isOwn ? [] : [`${name} chose ${choice} and sees ${mine}`]),
    ];
  }

  for (let step = 0; step < STEPS; step++) {
    const voter = voters[whole(voters.length)] as Voter;
    const lot = random();
    if (lot < 0.7) vote(voter);
    else if (lot < 0.85) await reload(voter);
    else voter.phone.changeWeather({ online: random() < 0.5 });
    await town.advance(whole(5_000));
    const problems = voters.flatMap(confusionOf);
    if (problems.length > 0) return problems;
  }

  for (const { phone } of voters) phone.changeWeather(fair);
  await town.advance(90_000);
  // The first voter's card is the measure for the others, as text such as "2,1,1 of 4".
  const [first] = voters.map(({ card }) => `${answers(card).counts} of ${answers(card).total}`);
  return voters.flatMap((voter) => {
    const { counts, total } = answers(voter.card);
    const isSame = `${counts} of ${total}` === first;
    return [...confusionOf(voter), ...(isSame ? [] : [`${voter.name} sees ${counts} and not ${first}`])];
  });
}

test("a poll counts each person once, whatever becomes of their votes on the way", async () => {
  expect(await firstTroubles(story, 50)).toEqual([]);
}, 120_000);
