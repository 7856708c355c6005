/*
 * Checks that what the staff set on the server reaches ordinary accounts, and that only the right
 * ranks may set it. Each test changes something in one person's name and then reads it back in
 * another's, on a server of its own.
 */
import { expect, it } from "vitest";
import type { AdminSections } from "../../src/admin/lab/sections";
import type { AccountFeatures, ServerConfig } from "../../src/core/records";
import { openServer } from "./testServer";

it("gives a section that is tried out to its testers alone, and calls to whom they are open", () => {
  const { ask } = openServer();
  const features = (who: string) => ask<AccountFeatures>(who, "/features").value;
  const set = (who: string, change: Record<string, unknown>) => ask(who, "/admin-sections", change).status;
  // Nobody has been named a tester yet: the admin already sees the mode "testers", while Sara gets
  // "hidden".
  expect(set("zaid", { modes: { rooms: "testers", ai: "off" } })).toBe(200);
  expect(features("ayoubi").sections).toMatchObject({ rooms: "testers", ai: "off", groups: "on" });
  expect(features("sara").sections).toMatchObject({ rooms: "hidden" });
  // Only the testers are sent, so the modes set before have to survive this change.
  expect(set("zaid", { testers: ["user-sara"] })).toBe(200);
  expect(features("sara").sections).toMatchObject({ rooms: "testers" });

  expect(ask("ayoubi", "/admin", { action: "rollout", features: { audio: "all", video: "admins" } }).status).toBe(200);
  expect(features("sara")).toMatchObject({ audio: true, video: false });
  expect(features("ayoubi")).toMatchObject({ audio: true, video: true });

  // An admin looks, the owner changes; nobody invents a section.
  expect(ask<AdminSections>("ayoubi", "/admin-sections").value).toMatchObject({ canChange: false });
  expect(set("ayoubi", { modes: { rooms: "on" } })).toBe(403);
  // The owner may change sections, so this 400 is about the unknown name, unlike the 403 above,
  // which is about rank.
  expect(set("zaid", { modes: { chess: "on" } })).toBe(400);
  expect(ask("sara", "/admin-sections").status).toBe(403);
});

it("tells every phone what the staff set, and stops what they have closed", () => {
  const { ask } = openServer();
  const config = { watch: false, hiddenSections: ["calls"] };
  expect(ask("shihabi", "/admin", { action: "appconfig", config }).status).toBe(403);
  expect(ask("zaid", "/admin", { action: "appconfig", config }).status).toBe(200);
  expect(ask("zaid", "/admin", { action: "restart" }).status).toBe(200);
  expect(ask<ServerConfig>("sara", "/config").value).toMatchObject({ app: config, restart: expect.any(Number) });
  // The setting must bind the server too, not only be passed on to the phones.
  expect(ask("sara", "/watch", { action: "create", name: "سهرة" }).value.code).toBe("watch-off");
});
