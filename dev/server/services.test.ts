/*
 * Tests three services that staff steer: call relays, the assistant's plans and the developer
 * agent. Each test opens its own server and follows one thing through its life, from being set or
 * granted to being removed, running out or published. The status codes show who may do what and
 * when, and zaid may do more than mazen.
 */
import { createHmac } from "node:crypto";
import { expect, it } from "vitest";
import type { DevAgentStatus } from "../../src/admin/panel/services/devAgent";
import type { AdminOverview } from "../../src/state/fresh/overview";
import { openServer } from "./testServer";

it("keeps credentials from everybody, and lets phones in with passes of their own", () => {
  const { ask } = openServer();
  const secret = "a-secret-of-the-relays";
  const relay = { action: "save-coturn", urls: "turn:1.2.3.4:3478, turn:1.2.3.4:3478?transport=tcp", secret };
  expect(ask("mazen", "/admin-secrets", relay).status).toBe(403);
  expect(ask("zaid", "/admin-secrets", { ...relay, urls: "1.2.3.4" }).status).toBe(400);
  const saved = ask<{ turn: string }>("zaid", "/admin-secrets", relay);
  expect(saved.value.turn).toBe("panel");
  // Compares the raw text of the answers, so the secret would be found in whatever field it stood.
  expect(saved.text + ask("zaid", "/admin-secrets").text + ask("zaid", "/admin").text).not.toContain(secret);

  type Config = { iceServers: { urls: string[]; username: string; credential: string }[] };
  const config = ask<Config>("sara", "/calls/config");
  const [helper] = config.value.iceServers;
  // One typed line becomes a list, split at the comma and trimmed.
  expect(helper?.urls).toEqual(["turn:1.2.3.4:3478", "turn:1.2.3.4:3478?transport=tcp"]);
  const { username = "", credential } = helper ?? {};
  // The pass is an HMAC of the username under the secret, so a relay that knows the secret can
  // check it without asking the server.
  expect(credential).toBe(createHmac("sha1", secret).update(username).digest("base64"));
  expect(config.text).not.toContain(secret);
  expect(ask<{ relayConfigured: boolean }>("sara", "/features").value.relayConfigured).toBe(true);

  ask("zaid", "/admin-secrets", { action: "remove", group: "turn" });
  expect(ask<Config>("sara", "/calls/config").value.iceServers).toEqual([]);
  expect(ask<AdminOverview>("mazen", "/admin").value.serviceStatus).toMatchObject({ turnConfigured: false });
});

it("gives the assistant's plans for as long as they last", () => {
  const { ask, pass } = openServer();
  const draws = (who: string) => ask(who, "/ai/image", { prompt: "قمر" }).status;
  const plan = (who: string) => ask<{ label: string }>(who, "/ai/plan", { action: "me" }).value.label;
  // Without a paid plan omar can't draw at all here.
  expect([plan("sara"), plan("omar"), draws("omar")]).toEqual(["بلس", "مجانية", 429]);
  ask("zaid", "/ai/plan", { action: "grant", username: "omar", tier: "pro", days: 2 });
  expect(plan("omar")).toBe("برو");
  // Two days to the millisecond: the plan is already over when its end is reached.
  pass(2 * 86_400_000);
  expect(plan("omar")).toBe("مجانية");
  ask("zaid", "/ai/plan", { action: "revoke", username: "sara" });
  expect(plan("sara")).toBe("مجانية");
});

it("publishes no change of the developer agent before its build is checked", () => {
  const { ask, pass } = openServer();
  const act = (action: string, more = {}) => ask("zaid", "/dev-agent", { action, ...more }).status;
  const first = () => ask<DevAgentStatus>("zaid", "/dev-agent", { action: "status" }).value.tasks[0];
  expect(ask("mazen", "/dev-agent", { action: "status" }).status).toBe(403);
  act("plan", { request: "كبّر زر الإرسال" });
  const { id } = first() ?? {};
  // Runs from left to right: merging is refused before the change is applied, and again right
  // after, since its build isn't checked yet. A minute later it goes through.
  expect([act("merge", { id }), act("apply", { id }), act("merge", { id })]).toEqual([409, 200, 409]);
  pass(60_000);
  expect(act("merge", { id })).toBe(200);
  expect(first()?.state).toBe("merged");
});
