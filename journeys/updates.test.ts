import type { Page } from "playwright";
import { expect, test } from "vitest";
import { createWorld, type Opening } from "./world";

const HOUR_MS = 3_600_000;
const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });

async function openUpdates(world: Awaited<ReturnType<typeof createWorld>>, who: string, opening?: Opening) {
  const page = await world.open(who, opening);
  await page.getByRole("button", { name: /^(التحديثات|Updates)/ }).click();
  return page;
}

test("what one posts is seen by friends, who are seen to have seen it, and is gone after a day", async () => {
  const world = await createWorld();
  const clock = { clock: true } as const;
  const [sara, ahmad] = await Promise.all([openUpdates(world, "sara", clock), openUpdates(world, "ahmad", clock)]);
  await button(sara, "إضافة").click();
  await sara.getByLabel("نص الحالة").fill("القمر الليلة كامل");
  await button(sara, "نشر الحالة").click();
  await sara.getByRole("dialog").waitFor({ state: "detached" });

  await world.jump(30_000);
  const ring = ahmad.locator(".zv-moment", { hasText: "سارة" });
  await ring.locator(".is-new").waitFor();
  await ring.click();
  await ahmad.getByText("القمر الليلة كامل").waitFor();
  await ahmad.keyboard.press("Escape");
  await ring.locator(".is-seen").waitFor();

  await world.jump(30_000);
  await button(sara, "حالتي").click();
  await sara.getByText(/^المشاهدات: ١ ·/).waitFor();
  await button(sara, "من شاهد الحالة").last().click();
  await sara.getByRole("dialog", { name: "شاهدوا حالتك (١)" }).getByText("أحمد منصور").waitFor();
  await sara.keyboard.press("Escape");
  await sara.getByRole("dialog", { name: "حالتي" }).waitFor();
  await sara.keyboard.press("Escape");

  await world.jump(24 * HOUR_MS);
  await Promise.all([sara, ahmad].map((page) => page.getByText("لا توجد حالات بعد").waitFor()));
});

test("a photo and half a minute of film run to their end, and rest under a finger", async () => {
  const world = await createWorld();
  const page = await openUpdates(world, "sara", { clock: true, lang: "en" });
  const viewer = page.getByRole("dialog");
  const downloads: string[] = [];
  page.on("request", (request) => void (request.url().includes("/api/file/") && downloads.push(request.url())));

  await page.locator(".zv-moment", { hasText: "يزن" }).click();
  await viewer.locator("img[aria-label='Photo']").waitFor();
  expect(downloads).toHaveLength(1);
  const held = page.mouse.click(180, 400, { delay: 1_500 });
  await viewer.locator("[style*='paused']").waitFor();
  await world.jump(60_000);
  await held;
  await viewer.locator("img[aria-label='Photo']").waitFor();
  await world.jump(7_500);
  const isPlaying = () => viewer.locator("video").evaluate((film: HTMLVideoElement) => film.currentTime > 0);
  await expect.poll(isPlaying).toBe(true);
  await world.jump(28_000);
  expect(await viewer.count()).toBe(1);
  await world.jump(2_000);
  await viewer.waitFor({ state: "detached" });
});
