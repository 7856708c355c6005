/*
 * Checks that the alerts' starting point follows the server's clock. The real app state is used;
 * of the core, only `api` is replaced.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { account, fresh } from "../state/app";
import { alerts } from "./app";

const server = vi.hoisted(() => ({ api: vi.fn() }));
vi.mock("../core/app", async (original) => ({ ...(await original<object>()), ...server }));

test("what is new since now is asked for by the server's clock, whatever the phone's says", async () => {
  const serverTime = Date.now() - 2 * 86_400_000;
  server.api.mockResolvedValue({ serverTime });
  // Teaches the app the server's time, two days behind the phone's, before the alerts start.
  await fresh.reloadConfig();
  account.commitAnswer({ id: "sara", name: "سارة" });
  onTestFinished(alerts.start());
  alerts.set(true);
  const after = Number(server.api.mock.lastCall?.[0].replace("/activity?after=", ""));
  expect(Math.abs(after - serverTime)).toBeLessThan(60_000);
});
