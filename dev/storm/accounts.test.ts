/*
 * Each seed plays one story on a phone that passes from Sara to Ahmad and back, and gathers what
 * went wrong as lines of text; the test wants none. Halfway through, the story looks for messages
 * under another sender and for cache entries left under Sara's prefix. Then Sara signs in again,
 * and after ten calm minutes each of the texts has to be there exactly once.
 */
import { expect, test } from "vitest";
import { createStorage } from "../../src/core/storage/storage";
import { seededRandom } from "../sim/random";
import { createSimulatedTown } from "../sim/town";
import { fair, storm } from "../sim/weather";
import { createPerson } from "./phone";
import { firstTroubles } from "./storms";

const CALM_MS = 10 * 60_000;

/** Sara writes while the account of her phone changes in another tab, at any moment, and comes back later. */
async function story(seed: number): Promise<string[]> {
  const town = createSimulatedTown({ seed, people: ["sara", "ahmad"] });
  const random = seededRandom(seed ^ 0x2545f491);
  const pause = (ms: number) => town.advance(Math.ceil(random() * ms));
  const sara = createPerson(town, "sara", { weather: storm });
  const { device } = sara.phone;
  const thread = sara.openChat("group", "group-all");
  // This runs on a sign-out, too: an id of undefined isn't Sara's either, so the chat closes
  // before Ahmad comes.
  device.identity.onChange((id) => id !== sara.id && sara.closeChat());
  const texts: string[] = [];
  const write = () => {
    // The number keeps the texts apart, since the count at the end compares them by their wording
    // alone.
    texts.push(`sara ${texts.length + 1}`);
    thread.actions.type(texts.at(-1) ?? "", 1);
    thread.actions.sendFromComposer();
  };
  write();
  await pause(3_000);
  write();
  await pause(400);
  sara.phone.signIn(undefined);
  await createStorage(device).wipeLocalSession();
  await pause(1_500);
  sara.phone.signIn("user-ahmad");
  await pause(30_000);
  sara.phone.changeWeather(fair);
  await town.advance(60_000);

  const messages = () => town.server.state.chats.get("group:group-all")?.messages ?? [];
  // The keys are read before Sara signs in again, because from then on entries under her prefix
  // are in order.
  const kept = (await device.cache.keys()).filter((key) => String(key).startsWith("user-sara:"));
  const problems = [
    ...messages().flatMap(({ sender, text }) => (sender === "user-sara" ? [] : [`"${text}" went out as ${sender}`])),
    ...kept.map((key) => `${key} was stored after Sara had left`),
  ];
  sara.phone.signIn("user-sara");
  await town.advance(2_000);
  sara.reload();
  sara.openChat("group", "group-all");
  await town.advance(CALM_MS);
  const arrived = messages().map(({ text }) => text);
  for (const text of texts) {
    const count = arrived.filter((one) => one === text).length;
    // A count of 0 is a lost text, 2 one that was sent twice.
    if (count !== 1) problems.push(`"${text}" arrived ${count} times`);
  }
  return problems;
}

test("no text goes out in another's name or is lost when the account changes in another tab", async () => {
  expect(await firstTroubles(story, 30)).toEqual([]);
}, 120_000);
