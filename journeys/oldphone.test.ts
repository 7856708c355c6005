/*
 * Checks in two ways that the app suits an old web view. The first test opens a page as a phone,
 * makes sure that newer globals are missing, and then goes through a chat, its details and the
 * settings one after the other. The second opens no page: it searches the built style sheets in
 * dist for syntax from a list of patterns, so a build has to exist before it runs.
 */
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { createWorld } from "./world";

/**
 * A label serves twice, as the text of the row to click and as the heading of the page behind it,
 * so both must match it exactly.
 */
const SETTINGS = [
  "الحساب",
  "الخصوصية",
  "الأمان",
  "الوصول",
  "سمة التطبيق",
  "التخزين والبيانات",
  "الإشعارات والأذونات",
  "اللغة",
  "النغمات",
];

test("every page opens on an old phone", async () => {
  const { open } = await createWorld();
  const page = await open("sara", { phone: true });
  const button = (name: string) => page.getByRole("button", { name, exact: true });
  // Makes sure that the page really is poorer before the walk begins. In an engine with everything
  // in place, the steps below would pass without saying anything about old phones.
  expect(await page.evaluate(() => ["Iterator", "Notification", "Temporal"].filter((name) => name in window))).toEqual(
    [],
  );

  await button("المحادثات").click();
  await page.locator(".zv-chat", { hasText: "أحمد منصور" }).click();
  await page.getByLabel("رسالتك").fill("من هاتف قديم");
  await button("إرسال").click();
  await page
    .locator(".v2-bubble", { hasText: "من هاتف قديم" })
    .getByLabel(/^(أُرسلت|وصلت)/)
    .waitFor();
  await button("معلومات أحمد منصور").click();
  await page.getByText("معلومات المحادثة").waitFor();
  await button("رجوع").click();
  await button("الرجوع للمحادثات").click();

  await button("المزيد").click();
  await page.getByText("كل أقسام ZORVA في مكان واحد").waitFor();
  await button("الإعدادات").click();
  for (const section of SETTINGS) {
    await page.locator(".zv-row", { has: page.getByText(section, { exact: true }) }).click();
    await page.getByRole("heading", { name: section, exact: true }).waitFor();
    await button("رجوع").click();
  }
});

/** What Chromium 111 can't read, the build can't translate, and the look can't do without. */
const NEWER_STYLES = [
  /@(function|position-try|scope|starting-style|view-transition)\b/,
  /[;{](anchor-name|animation-timeline|field-sizing|interpolate-size|position-(anchor|area)|text-box[\w-]*):/,
  /\b(anchor|calc-size|if|light-dark|linear|sibling-index)\(|(?<!gradient)\((from|safe) /,
  /:(open|popover-open|user-(in)?valid)\b|[:\s]safe /,
  // It drops a mix of variables where the rest makes sense alone: a border or a shadow then has the text's colour.
  /[;{](background|border(-block|-inline)?(-color)?):(?!color-mix)((?!var\()[^;{}()]|\([^()]*\))*color-mix\([^()]*var\(/,
  /(box|text|drop)-shadow[:(]((?!var\()[^;{}])*color-mix\([^()]*var\(/,
];
const WITH_FALLBACK = /@supports[^{]*\{([^{}]*\{[^{}]*\})*\}/g;

test("the styles keep to what an old web view reads", () => {
  const sheets = readdirSync("dist", { recursive: true, encoding: "utf8" }).filter((name) => name.endsWith(".css"));
  const found = sheets.flatMap((name) => {
    // Guarded blocks are cut out first, since an old engine skips them. The patterns look for a
    // property right after "{" or ";", so they count on compact styles without spaces there.
    const styles = readFileSync(join("dist", name), "utf8").replace(WITH_FALLBACK, "");
    // exec gives the first match alone, so a pattern reports a sheet once, however often it occurs
    // there: "light-dark(" in a.css becomes "a.css: light-dark(". After mending one place, run the
    // test again.
    return NEWER_STYLES.flatMap((newer) => newer.exec(styles)?.[0] ?? []).map((newer) => `${name}: ${newer}`);
  });
  expect(found).toEqual([]);
});
