/*
 * Checks that messages sent through a storm arrive exactly once, and that a seed replays the whole
 * run. `story` builds a town, lets both phones write ten messages each and returns the end time
 * with what the server has stored. Luck and time come from the town, so two runs can be compared
 * in full.
 */
import { expect, test } from "vitest";
import { createSimulatedTown } from "./town";
import { storm } from "./weather";

const CHAT = { scope: "dm", scopeId: "user-ahmad~user-sara" };

/** Two people write at once in a storm, each trying again until the server has confirmed the message. */
async function story(seed: number) {
  const town = createSimulatedTown({ seed, people: ["sara", "ahmad"] });
  let confirmed = 0;
  for (const who of ["sara", "ahmad"]) {
    const phone = town.phone(who, { shell: true, weather: storm });
    const write = async (index: number): Promise<void> => {
      const { network, identity, uuid, clock } = phone.device;
      const headers = { Authorization: `Bearer ${await identity.token()}`, "Content-Type": "application/json" };
      // Made once per message, outside `attempt`, so every retry carries the same `clientId`. A
      // new id for each try would make a retry look like another message.
      const body = JSON.stringify({ ...CHAT, text: `${who} ${index}`, clientId: uuid() });
      const attempt = async (): Promise<void> => {
        try {
          const signal = new AbortController();
          // Ends the wait for an answer that never comes; otherwise this message would not be
          // tried again.
          clock.after(10_000, () => signal.abort(new Error("too late")));
          const init = { method: "POST", headers, body, signal: signal.signal };
          const answer = await network.fetch("https://zorva.test/api/messages", init);
          // Read before counting: a body that is cut or isn't JSON throws here and leads to a
          // retry.
          await answer.json();
          if (!answer.ok) throw new Error(String(answer.status));
          confirmed++;
        } catch {
          clock.after(500, () => void attempt());
        }
      };
      await attempt();
    };
    for (let index = 0; index < 10; index++) void write(index);
  }
  await town.runUntil(() => confirmed === 20, 600_000);
  const messages = town.server.state.chats.get(`dm:${CHAT.scopeId}`)?.messages ?? [];
  return { seconds: town.clock.now(), messages: messages.map(({ id, text, created_at }) => [id, text, created_at]) };
}

test("a storm loses and repeats nothing, and its seed brings it back to the letter", async () => {
  const first = await story(7);
  expect(new Set(first.messages.map(([, text]) => text)).size).toBe(20);
  // Twenty different texts show that none was lost, twenty messages that none was stored twice.
  expect(first.messages).toHaveLength(20);
  expect(await story(7)).toEqual(first);
  expect(await story(8)).not.toEqual(first);
});
