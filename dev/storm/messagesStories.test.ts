/*
 * Plays fixed stories on a simulated town and checks both what the server holds at the end and
 * what Sara's phone shows. Each story gets its town, phone and helpers from startStory, breaks
 * something (the line, a right, an answer of the server, a page), lets time pass by town.advance
 * and then repairs it. The order of these steps is the point of each story: what is written has to
 * be waiting before the line or the right changes. Texts are compared as whole lists where
 * possible, so that a lost, doubled or misplaced one fails alike.
 */
import { expect, test } from "vitest";
import type { ChatScope } from "../../src/core/records";
import { tickets } from "../server/endpoints/tickets/desk";
import { startApp } from "../sim/app";
import { createSimulatedTown } from "../sim/town";
import { fair } from "../sim/weather";
import { createPerson } from "./phone";

const DM = "user-ahmad~user-sara";
/**
 * Differs from fair weather in its losses only. The photo story cuts the line by `online: false`
 * instead.
 */
const dead = { ...fair, lost: 1 };

/** Sara writes on a phone that doesn't notice when its line is dead. */
async function startStory() {
  const town = createSimulatedTown({ seed: 1, people: ["ahmad", "sara"] });
  const sara = createPerson(town, "sara");
  await town.advance(1_000);
  // Speaks to the server directly under the given name, not through Sara's phone, so it works
  // while her line is dead. The type of the answer is only asserted, not checked.
  const ask = <Answer>(as: string, path: string, body: object) =>
    town.server.control({ call: { as, path, body } }) as Answer;
  // Opens the chat anew each time and leaves it open: a story that needs it closed has to close it
  // afterwards.
  function write(text: string, scope: ChatScope = "dm", scopeId = DM): void {
    const { actions } = sara.openChat(scope, scopeId);
    actions.type(text, text.length);
    actions.sendFromComposer();
  }
  // Reads the server's state, not the phone. Messages without text, such as a file without
  // caption, are left out, and a chat the server doesn't have gives an empty list.
  const arrived = (scope: ChatScope = "dm", scopeId = DM) =>
    (town.server.state.chats.get(`${scope}:${scopeId}`)?.messages ?? []).map(({ text }) => text).filter(Boolean);
  const rows = () => sara.thread?.get().rows.map(({ message }) => message) ?? [];
  return { town, sara, ask, write, arrived, rows };
}

test.each<[last: string, end: (sara: ReturnType<typeof createPerson>) => void]>([
  ["the chat is left", (sara) => sara.closeChat()],
  ["the app is killed", (sara) => sara.reload()],
  ["the chat stays open", () => {}],
])("what is written in a tunnel leaves in its order once the line is back: %s", async (_, end) => {
  const { town, sara, write, arrived } = await startStory();
  sara.phone.changeWeather(dead);
  write("أولى");
  // The first text has been waiting for 20 seconds when the other two join it, so the three aren't
  // equally far in their waiting when the line comes back.
  await town.advance(20_000);
  write("ثانية");
  write("ثالثة");
  end(sara);
  await town.advance(120_000);
  sara.phone.changeWeather(fair);
  await town.advance(15_000);
  expect(arrived()).toEqual(["أولى", "ثانية", "ثالثة"]);
});

type Story = Awaited<ReturnType<typeof startStory>>;
interface Place {
  id: string;
  /** whether Sara may write there */
  allow(may: boolean): void;
}

// Each `open` prepares a chat in which Sara may write at first, and gives its id with a switch for
// that right. The story itself is the same for all four.
test.each<[why: string, scope: ChatScope, open: (story: Story) => Place]>([
  [
    "no friends any more",
    "dm",
    ({ ask }) => {
      // Friendship takes both sides: Ahmad's request has to come before Sara's acceptance.
      const befriend = () => {
        ask("ahmad", "/social", { action: "request", target: "user-sara" });
        ask("sara", "/social", { action: "accept", target: "user-ahmad" });
      };
      const part = () => ask("ahmad", "/social", { action: "remove", target: "user-sara" });
      return { id: DM, allow: (may) => (may ? befriend() : part()) };
    },
  ],
  [
    "a group for its admins",
    "group",
    ({ ask }) => {
      const rights = { action: "permissions", id: "group-all", edit: "all", add: "all" };
      const allow = (may: boolean) => ask("ahmad", "/groups", { ...rights, send: may ? "all" : "admins" });
      return { id: "group-all", allow };
    },
  ],
  [
    "a channel of others",
    "channel",
    ({ ask }) => {
      const { id } = ask<{ id: string }>("ahmad", "/channels", {
        action: "create",
        name: "الحارة",
        visibility: "public",
      });
      ask("sara", "/channels", { action: "follow", id });
      const allow = (may: boolean) =>
        ask("ahmad", "/channels", { action: "admin", id, username: "sara", enabled: may });
      // Sara merely follows the channel so far. She becomes one of its admins first, so that the
      // right can be taken from her while her text waits.
      allow(true);
      return { id, allow };
    },
  ],
  [
    "a closed ticket",
    "ticket",
    ({ ask, town: { server } }) => {
      const wish = { action: "create", subject: "الصوت", category: "technical", description: "لا أسمع شيئاً" };
      const { id } = ask<{ id: string }>("sara", "/tickets", wish);
      ask("sara", "/tickets", { action: "submit", id });
      // Changes the state directly, and in two places that have to agree: the status of the ticket
      // and `isClosed` of its chat. The loop sets all tickets there are, which suits a story with
      // a single one.
      const allow = (may: boolean) => {
        for (const ticket of tickets(server.state)) ticket.status = may ? "open" : "closed";
        Object.assign(server.state.chats.get(`ticket:${id}`) ?? {}, { isClosed: !may });
      };
      return { id, allow };
    },
  ],
])(
  "what waits for a chat in which one may only read by now stays there with the reason: %s",
  async (_, scope, open) => {
    const story = await startStory();
    const { town, sara, write, rows } = story;
    const { id, allow } = open(story);
    const arrived = () => story.arrived(scope, id).includes("انتظار");
    sara.phone.changeWeather(dead);
    write("انتظار", scope, id);
    sara.closeChat();
    await town.advance(20_000);
    // The right goes before the line returns, so the text can't slip through in between.
    allow(false);
    sara.phone.changeWeather(fair);
    await town.advance(30_000);
    // Sara may write again and her app starts anew, yet the text must not leave by itself: once
    // refused for good, it waits for her own retry.
    allow(true);
    sara.reload();
    await town.advance(10_000);
    expect(arrived()).toBe(false);
    sara.openChat(scope, id);
    await town.advance(1_000);
    const refused = rows().at(-1);
    expect(refused).toMatchObject({ text: "انتظار", phase: "failed", final: true });
    // Only a row that hasn't arrived has a `phase`, which also tells the compiler that it can be
    // retried.
    if (refused && "phase" in refused) sara.thread?.bubble.retry(refused);
    await town.advance(5_000);
    expect(arrived()).toBe(true);
  },
);

test("what waits while its writer is banned leaves once that is over", async () => {
  const { town, sara, write, arrived } = await startStory();
  const ban = (reason: string) => town.server.control({ ban: { who: "sara", reason } });
  sara.phone.changeWeather(dead);
  write("انتظار");
  await town.advance(20_000);
  ban("يوم واحد");
  sara.phone.changeWeather(fair);
  // The waiting text has to outlive two new starts, this one during the ban and another after it.
  sara.reload();
  await town.advance(60_000);
  expect(arrived()).toEqual([]);
  ban("");
  sara.reload();
  await town.advance(10_000);
  expect(arrived()).toEqual(["انتظار"]);
});

test("what the server refuses while nobody looks stands in its chat with the reason, until its writer tries again", async () => {
  const { town, sara, ask, write, arrived, rows } = await startStory();
  write("مرفوضة");
  sara.closeChat();
  // Set before the town's clock moves on after the write, so that this answer is the one the text
  // meets.
  town.server.control({ next: { path: "/messages", method: "POST", status: 403, body: { error: "انتظر قليلاً." } } });
  await town.advance(10_000);
  // Twice, because the refusal with its reason has to be kept after it was read back once, too.
  // The list has a single entry, so a second copy of the row would fail as well.
  for (let start = 0; start < 2; start++) {
    sara.reload();
    await town.advance(10_000);
    sara.openChat("dm", DM);
    await town.advance(1_000);
    expect(rows()).toMatchObject([{ text: "مرفوضة", phase: "failed", error: "انتظر قليلاً." }]);
  }
  // Ahmad's message is on the server before the retry, so the retried text has to come after it,
  // not at the place of its first attempt.
  ask("ahmad", "/messages", { scope: "dm", scopeId: DM, text: "وينك؟" });
  const [refused] = rows();
  if (refused && "phase" in refused) sara.thread?.bubble.retry(refused);
  await town.advance(5_000);
  expect(arrived()).toEqual(["وينك؟", "مرفوضة"]);
});

test("an upload that was paused doesn't go on by itself in the next run, nor in another tab", async () => {
  const { town, sara, rows } = await startStory();
  const { actions } = sara.openChat("dm", DM);
  // 700,000 bytes keep the upload busy long enough to be caught halfway.
  actions.sendFromComposer({ file: new File(["".padEnd(700_000, ".")], "film.txt", { type: "text/plain" }) });
  // The condition also acts: it pauses the film as soon as it is uploading, and ends the wait once
  // the row says so.
  await town.runUntil(() => {
    const [film] = rows();
    if (film && "phase" in film && film.stage === "uploading") sara.thread?.bubble.pause(film);
    return film !== undefined && "phase" in film && film.phase === "paused";
  }, 10_000);
  const beside = town.phone("sara", { beside: sara.phone });
  startApp(beside.device);
  sara.reload();
  await town.advance(60_000);
  // A minute with two running apps, the restarted one and the one beside it, and neither has taken
  // up the film.
  expect(town.server.state.files.size).toBe(0);
  sara.openChat("dm", DM);
  await town.advance(1_000);
  const [film] = rows();
  expect(film).toMatchObject({ phase: "paused" });
  if (film && "phase" in film) sara.thread?.bubble.resume(film);
  await town.advance(10_000);
  expect(town.server.state.files.size).toBe(1);
});

test("a photo that a bad network never lets through leaves as soon as there is another one", async () => {
  const { town, sara } = await startStory();
  const { network } = sara.phone.device;
  const { post } = network;
  // Every upload fails with 502. The answer comes in a microtask, so the caller holds the returned
  // handle before it hears of the failure.
  network.post = (_, hear) => {
    queueMicrotask(() => hear.done(502, ""));
    return { abort() {} };
  };
  sara.openChat("dm", DM).actions.sendFromComposer({ file: new File(["x"], "photo.txt", { type: "text/plain" }) });
  await town.advance(60_000);
  network.post = post;
  // The uploads work again from here on, but the phone is first taken offline for a second, so
  // that it gets a new connection and not just a better one.
  sara.phone.changeWeather({ online: false });
  await town.advance(1_000);
  sara.phone.changeWeather(fair);
  await town.advance(8_000);
  expect(town.server.state.files.size).toBe(1);
});

test("a second tab doesn't send once more what the first one is sending", async () => {
  const { town, sara, arrived } = await startStory();
  const film = new File(["".padEnd(700_000, ".")], "film.txt", { type: "text/plain" });
  sara.openChat("dm", DM).actions.sendFromComposer({ file: film, caption: "الفيلم" });
  // Half a second lets the first tab begin with the film before the second one starts.
  await town.advance(500);
  startApp(town.phone("sara", { beside: sara.phone }).device);
  await town.advance(60_000);
  expect([town.server.state.files.size, arrived()]).toEqual([1, ["الفيلم"]]);
});

test("what one tab writes is left to it while it is open, and leaves by another one afterwards", async () => {
  const { town, sara, write, arrived, rows } = await startStory();
  // Takes Sara's page away for now, so that the app beside it starts first. Hers comes back three
  // seconds later with sara.reload.
  sara.phone.reload();
  const first = town.phone("sara", { beside: sara.phone });
  const { api } = startApp(first.device);
  await town.advance(3_000);
  sara.reload();
  await town.advance(3_000);
  const film = new File(["".padEnd(700_000, ".")], "film.txt", { type: "text/plain" });
  sara.openChat("dm", DM).actions.sendFromComposer({ file: film });
  await town.advance(500);
  // The other tab comes to the front while the film belongs to Sara's. It must not take the film
  // over, not even once that is paused.
  first.show(true);
  await town.advance(500);
  const [row] = rows();
  if (row && "phase" in row) sara.thread?.bubble.pause(row);
  await town.advance(60_000);
  expect(town.server.state.files.size).toBe(0);

  sara.phone.changeWeather(dead);
  write("من نفق");
  await town.advance(20_000);
  // Its page is gone.
  sara.phone.reload();
  // Only the first tab still runs. After this ordinary request of its own, it has ten seconds to
  // send the text that was written in the other one.
  void api("/chats");
  await town.advance(10_000);
  expect(arrived()).toEqual(["من نفق"]);
});

test("a text that something on the way turns away holds up the others for a while only, and isn't tried without end", async () => {
  const { town, sara, write, arrived, rows } = await startStory();
  const { network } = sara.phone.device;
  const { fetch } = network;
  let tries = 0;
  // Turns away only requests that carry this text, with a page of HTML instead of the JSON error
  // of the refusal above. The rest goes through as usual.
  network.fetch = async (url, init) => {
    if (!String(init?.body).includes("DROP TABLE")) return fetch(url, init);
    tries++;
    return new Response("<html>Blocked</html>", { status: 403 });
  };
  write("DROP TABLE");
  write("ثانية");
  await town.advance(600_000);
  expect(arrived()).toEqual(["ثانية"]);
  // Ten minutes with fewer than 70 tries means more than 8 seconds between them on average.
  expect(tries).toBeLessThan(70);
  // The blocked text stands last, below the one that has arrived, and cancelling it leaves that
  // one alone in the list.
  const odd = rows().at(-1);
  if (odd && "phase" in odd) sara.thread?.bubble.cancel(odd);
  expect(rows()).toHaveLength(1);
});

test.each([408, 429, 503])(
  "a busy server (%i) isn't flooded, and gets every text in its order later",
  async (status) => {
    const { town, sara, write, arrived } = await startStory();
    const { network } = sara.phone.device;
    const { fetch } = network;
    let posts = 0;
    network.fetch = async (url, init) => {
      // Only bodies with a `clientId` are counted and turned away, so the app's other requests
      // don't spoil the number.
      if (!String(init?.body).includes("clientId")) return fetch(url, init);
      posts++;
      return Response.json({ error: "الخادم مشغول." }, { status });
    };
    const texts = Array.from({ length: 10 }, (_, index) => `نص ${index}`);
    for (const text of texts) write(text);
    await town.advance(600_000);
    // Over 600 seconds this allows less than one request in 4 seconds for all ten texts together,
    // not for each.
    expect(posts).toBeLessThan(150);
    network.fetch = fetch;
    // Leaves room for a long pause between tries to run out before the ten texts follow one
    // another.
    await town.advance(130_000);
    expect(arrived()).toEqual(texts);
  },
);
