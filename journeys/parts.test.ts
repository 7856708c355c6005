/*
 * Loses the app's script files on purpose and checks that it asks for them again. The helper gives
 * a hook that sets up the failing routes before the page opens, and a list that fills as requests
 * are aborted. The tests compare that list's length with what should have been lost, which shows
 * that the failures really happened and weren't just survived by luck.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import { createWorld } from "./world";

/** The first requests for each of these files fail. */
function lose(times: number, ...names: string[]) {
  // Shared by the names and by the pages the hook is used on, and still growing after the hook has
  // returned.
  const lost: string[] = [];
  const before = async (page: Page) => {
    for (const name of names)
      await page.route(new RegExp(`/assets/${name}-[^/]+\\.js$`), async (route) => {
        // Counts the losses of this name alone. With four times, requests one to four are aborted
        // and the fifth goes through.
        if (lost.filter((one) => one === name).length === times) return route.continue();
        lost.push(name);
        await route.abort();
      });
  };
  return { lost, before };
}

test("a file that was lost once is had again, at the start and later, and one stays where one is", async () => {
  const { open } = await createWorld();
  const { lost, before } = lose(1, "index", "ConversationScreen", "MorePage");
  const page = await open("sara", { before });
  const button = (name: string) => page.getByRole("button", { name, exact: true });
  // The entry file is among the lost ones, so the first button can come later than usual and gets
  // more time.
  await button("المحادثات").click({ timeout: 30_000 });
  await page.locator(".zv-chat", { hasText: "أحمد منصور" }).click();
  await page.getByLabel("رسالتك").waitFor();
  await button("الرجوع للمحادثات").click();
  await button("المزيد").click();
  await page.getByText("كل أقسام ZORVA في مكان واحد").waitFor();
  expect(lost).toHaveLength(3);
});

test("texts that were lost once come after all", async () => {
  const { open } = await createWorld();
  const { lost, before } = lose(1, "first", "later");
  const page = await open("sara", { lang: "en", before });
  await page.getByRole("button", { name: /^Updates/ }).click();
  await page.getByText("My status", { exact: true }).waitFor();
  expect(lost).toHaveLength(2);
});

test("a call rings though the file that shows it was lost again and again", async () => {
  const { open, control, jump } = await createWorld();
  const { lost, before } = lose(4, "CallOverlay");
  const page = await open("sara", { before, clock: true });
  // Three requests fail before the clock is moved. The fourth comes after the jump of ten seconds,
  // and it has to be seen to fail before the next jump, after which the fifth is let through.
  await expect.poll(() => lost.length).toBe(3);
  await jump(10_000);
  await expect.poll(() => lost.length).toBe(4);
  await jump(20_000);
  // A call is started by the target's id, not by the user name, so the server is asked for it.
  const { profile } = await control<{ profile: { id: string } }>({ call: { as: "sara", path: "/profile" } });
  const offer = { type: "offer", sdp: "v=0" };
  await control({ call: { as: "ahmad", path: "/calls", body: { action: "start", target: profile.id, offer } } });
  await page.getByRole("button", { name: "رد", exact: true }).waitFor();
});
