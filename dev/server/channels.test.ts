/*
 * Sends channel requests in people's names to check how a channel is found and joined, who may
 * post, and what others can learn of a follower. A new server is opened before each test, and the
 * helpers send to that one. Steps within a test build on each other: later counts rest on earlier
 * posts and roles.
 */
import { beforeEach, expect, test } from "vitest";
import type { MessagesAnswer } from "../../src/core/records";
import { openServer } from "./testServer";

interface Listed {
  id: string;
  name: string;
  role: string;
  unread: number;
  followerCount: number;
}

/**
 * Not a const, because the helpers below look up `ask` when they are called and so reach the
 * server of the running test.
 */
let { ask, hear } = openServer();
beforeEach(() => {
  ({ ask, hear } = openServer());
});

const act = (who: string, id: string, action: string, fields = {}) =>
  ask<{ id: string; url: string }>(who, "/channels", { action, id, ...fields });
const list = (who: string, query = "") =>
  ask<{ channels: Listed[] }>(who, `/channels?q=${encodeURIComponent(query)}`).value.channels;
const post = (who: string, id: string) =>
  ask(who, "/messages", { scope: "channel", scopeId: id, text: "خبر", clientId: who }).status;

test("a private channel is found only by its invitation, a public one by its name", () => {
  expect(list("omar", "دفتر")).toEqual([]);
  expect(act("omar", "channel-sketches", "follow").status).toBe(404);
  expect(act("heba", "channel-sketches", "invite").status).toBe(403);
  const { url } = act("ahmad", "channel-sketches", "invite").value;
  const token = new URL(url).searchParams.get("channel");
  // The id is empty, so the token alone has to lead to the channel.
  expect(act("omar", "", "follow", { token }).value).toEqual({ id: "channel-sketches" });
  expect(list("omar").find(({ id }) => id === "channel-sketches")).toMatchObject({ role: "member", unread: 0 });

  expect(list("sara", "زورفا")).toMatchObject([{ id: "channel-zorva", role: "" }]);
  expect(act("sara", "channel-zorva", "follow").status).toBe(200);
});

test("followers read what the team posts, and nobody learns who they are", () => {
  const id = "channel-city";
  expect(["layla", "omar", "sara"].map((who) => post(who, id))).toEqual([200, 200, 403]);
  act("layla", id, "admin", { username: "Sara", enabled: true });
  expect(post("sara", id)).toBe(200);
  expect(act("sara", id, "admin", { username: "heba", enabled: true }).status).toBe(403);
  // Layla's and Omar's posts and Sara's second make 3; her refused one must not count.
  expect(list("ahmad").find((channel) => channel.id === id)?.unread).toBe(3);

  // Has to start before the reaction and the reading, or their frames would be missed.
  const heard = hear("yazan");
  const read = `/messages?scope=channel&id=${id}`;
  const { messages } = ask<MessagesAnswer>("ahmad", read).value;
  const about = { scope: "channel", scopeId: id, id: messages.at(-1)?.id };
  ask("ahmad", "/messages", { ...about, action: "react", emoji: "👍" });
  ask("ahmad", "/messages", { ...about, action: "read", timestamp: messages.at(-1)?.created_at });
  const info = ask("sara", "/messages", { ...about, action: "info" }).text;
  expect(info).toContain("user-layla");
  for (const text of [JSON.stringify(heard), info, ask("yazan", read).text]) expect(text).not.toContain("user-ahmad");
  // A reaction shows its sender's own id to himself, where others get `follower-<index>`. This
  // also proves that the reaction was stored.
  expect(ask("ahmad", read).text).toContain("user-ahmad");
});
