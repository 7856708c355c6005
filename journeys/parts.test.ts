import { expect, test } from "vitest";
import { createWorld } from "./world";

test("a file that was lost once is had again, at the start and later, and one stays where one is", async () => {
  const { open } = await createWorld();
  const lost: string[] = [];
  const page = await open("sara", {
    async before(page) {
      for (const file of [
        /\/assets\/index-[^/]+\.js$/,
        /\/assets\/ConversationScreen-[^/]+\.js$/,
        /\/assets\/MorePage-[^/]+\.js$/,
      ])
        await page.route(file, async (route) => {
          if (lost.includes(file.source)) return route.continue();
          lost.push(file.source);
          await route.abort();
        });
    },
  });
  const button = (name: string) => page.getByRole("button", { name, exact: true });
  await button("المحادثات").click({ timeout: 30_000 });
  await page.locator(".zv-chat", { hasText: "أحمد منصور" }).click();
  await page.getByLabel("رسالتك").waitFor();
  await button("الرجوع للمحادثات").click();
  await button("المزيد").click();
  await page.getByText("كل أقسام ZORVA في مكان واحد").waitFor();
  expect(lost).toHaveLength(3);
});
