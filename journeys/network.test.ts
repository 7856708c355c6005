/*
 * Opens seven pages of the app while the network is cut, and checks that their content arrives
 * without a further click once it is back. One page goes through the whole table, so a round has
 * to restore the connection before the next one opens its tab.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import { createWorld } from "./world";

/** Where one goes without a network, and what has to be there once it is back. */
const PAGES: [tab: string, row: string, there: (page: Page) => Promise<unknown>][] = [
  [
    "الإعدادات",
    "الخصوصية",
    (page) => expect.poll(() => page.getByRole("radio", { name: /^لا أحد/ }).isChecked()).toBe(true),
  ],
  ["الإعدادات", "الأمان", (page) => page.getByText("هذا الجهاز").first().waitFor()],
  [
    "الإعدادات",
    "@sara",
    (page) => expect.poll(() => page.getByLabel("المحافظة أو الولاية").inputValue()).toBe("العاصمة"),
  ],
  ["المزيد", "هويتي الرقمية", (page) => page.getByRole("article", { name: "بطاقة سارة العلي" }).waitFor()],
  ["المزيد", "دعوة الأصدقاء", (page) => page.getByRole("button", { name: "نسخ الرمز" }).waitFor()],
  ["المزيد", "الأحداث والقنوات", (page) => page.getByText("أخبار المدينة").waitFor()],
  ["المزيد", "سجل المكالمات", (page) => page.getByText("يزن درويش").first().waitFor()],
];

test("a page that was opened without a network fills as soon as there is one", async () => {
  const { open, connect, control } = await createWorld();
  await control({ call: { as: "sara", path: "/call-policy", body: { policy: "nobody" } } });
  const page = await open("sara");
  for (const [tab, row, there] of PAGES) {
    await page.getByRole("button", { name: tab, exact: true }).click();
    await page.locator("main button", { hasText: row }).first().waitFor();
    await connect(page, false);
    await page.locator("main button", { hasText: row }).first().click();
    await page
      .locator("main")
      .getByText(/^(تعذر|المحافظة)/)
      .first()
      .waitFor();
    await connect(page, true);
    await there(page);
    await expect.poll(() => page.locator("main").getByText(/^تعذر/).count()).toBe(0);
  }
});
