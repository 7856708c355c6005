/*
 * Opens one conversation on a phone whose clock runs two days ahead of the server's, and checks
 * that its messages still appear, in order. Only `api` and `cached` of the core module are
 * replaced.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { setSessionIdentity } from "../core/app";
import { fresh } from "../state/app";
import { openThread } from "./app";

const server = vi.hoisted(() => ({ api: vi.fn(), cached: vi.fn() }));
vi.mock("../core/app", async (original) => ({ ...(await original<object>()), ...server }));

const DAY_MS = 86_400_000;

test("messages disappear by the server's clock, whatever the phone's says", async () => {
  const serverTime = Date.now() - 2 * DAY_MS;
  // By the phone's clock both would be over: "new" expires a day less one second after
  // `serverTime`, which is a day and a second before the phone's now.
  const page = (text: string, age: number) => {
    const created_at = serverTime - age;
    return { messages: [{ id: text, sender: "ali", text, created_at, expires_at: created_at + DAY_MS }], serverTime };
  };
  server.api.mockResolvedValueOnce({ serverTime });
  await fresh.reloadConfig();
  setSessionIdentity("me");
  server.cached.mockResolvedValue({ ...page("new", 1_000), hasMore: true });
  // Calls with a body get an empty answer, those without one the older page.
  server.api.mockImplementation(async (_, body) => (body ? {} : page("old", 2_000)));
  const thread = openThread({ scope: "dm", scopeId: "ali", me: { id: "me", name: "" } });
  onTestFinished(thread.open());
  const texts = () => thread.plainMessages().map(({ text }) => text);
  await expect.poll(texts).toEqual(["new"]);
  thread.actions.loadOlderMessages();
  await expect.poll(texts).toEqual(["old", "new"]);
});
