/*
 * Plays out statuses and channels between people who have a page of their own and share one
 * server. Where pages are opened with `clock`, `world.jump` moves time on, and what one person did
 * is looked for on another's page after such a jump. The change has to be finished before the
 * jump, or the other page may ask too early.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import type { StatusFeed } from "../src/updates/statuses/status";
import { button, createWorld, type Opening } from "./world";

const HOUR_MS = 3_600_000;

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
  // The dialog is gone before time jumps, so the other page doesn't ask ahead of the post.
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
  const own = sara.getByRole("dialog", { name: "حالتي" });
  // The first one listed is an older status about coffee, not the one just posted. The server is
  // then asked as ahmad, which shows that it is gone for friends as well and that the new one is
  // still there.
  await button(own, "حذف").first().click();
  await sara.getByRole("button", { name: "حذف من عند الجميع" }).click();
  await own.getByText(/^القهوة/).waitFor({ state: "detached" });
  const { people } = await world.control<StatusFeed>({ call: { as: "ahmad", path: "/statuses" } });
  const hers = people.find(({ user }) => user.id === "user-sara");
  expect(hers?.items.map(({ text }) => text)).toEqual(["القمر الليلة كامل"]);
  await sara.keyboard.press("Escape");

  // With the two half minutes before it, the post is now at least a minute older than a day.
  await world.jump(24 * HOUR_MS);
  await Promise.all([sara, ahmad].map((page) => page.getByText("لا توجد حالات بعد").waitFor()));
});

test("a photo and half a minute of film run to their end, and rest under a finger", async () => {
  const world = await createWorld();
  const page = await openUpdates(world, "sara", { clock: true, lang: "en" });
  const viewer = page.getByRole("dialog");
  const downloads: string[] = [];
  // Set up before the viewer opens, so the count of 1 below includes the photo and shows that no
  // second file has been fetched by then.
  page.on("request", (request) => void (request.url().includes("/api/file/") && downloads.push(request.url())));

  await page.locator(".zv-moment", { hasText: "يزن" }).click();
  await viewer.locator("img[aria-label='Photo']").waitFor();
  expect(downloads).toHaveLength(1);
  // Not awaited: the button stays down for 1.5 seconds while the lines below run. A minute jumps
  // by under the finger, and the photo must still be there.
  const held = page.mouse.click(180, 400, { delay: 1_500 });
  await viewer.locator("[style*='paused']").waitFor();
  await world.jump(60_000);
  await held;
  await viewer.locator("img[aria-label='Photo']").waitFor();
  // The rest of the photo's time passes and the film starts. 28 seconds on, the viewer is still
  // open; 2 more make half a minute, and it closes by itself.
  await world.jump(7_500);
  const isPlaying = () => viewer.locator("video").evaluate((film: HTMLVideoElement) => film.currentTime > 0);
  await expect.poll(isPlaying).toBe(true);
  await world.jump(28_000);
  expect(await viewer.count()).toBe(1);
  await world.jump(2_000);
  await viewer.waitFor({ state: "detached" });
});

const LONG_PRESS_MS = 400;
/** so often a channel's posts are asked for */
const POSTS_MS = 15_000;
const channel = (page: Page, name: string) => page.locator(".zv-channels .zv-chat", { hasText: name });
const post = (page: Page, text: string) => page.locator(".v2-bubble", { hasText: text });

test("an owner posts; a follower reads, votes and forwards, and writes too once made an admin", async () => {
  const world = await createWorld();
  const clock = { clock: true } as const;
  const [layla, ahmad] = await Promise.all([openUpdates(world, "layla", clock), openUpdates(world, "ahmad", clock)]);
  await Promise.all([layla, ahmad].map((page) => channel(page, "أخبار المدينة").click()));
  await layla.getByLabel("رسالتك").fill("السوق مفتوح حتى العاشرة");
  await button(layla, "إرسال").click();
  await button(layla, "إرفاق").click();
  const sheet = layla.getByRole("dialog").last();
  await sheet.getByText("استطلاع رأي").click();
  await sheet.getByLabel("سؤال الاستطلاع").fill("أين المهرجان؟");
  await sheet
    .getByLabel(/^خيار الاستطلاع/)
    .first()
    .fill("الكورنيش");
  await sheet
    .getByLabel(/^خيار الاستطلاع/)
    .last()
    .fill("الساحة");
  await sheet.getByRole("button", { name: "إرسال", exact: true }).click();

  await ahmad.getByText("أنت تتابع هذه القناة.").waitFor();
  // ahmad's page asks for posts once in this time, so the jump brings the poll to him.
  await world.jump(POSTS_MS);
  await ahmad.getByRole("button", { name: "الكورنيش" }).click();
  await ahmad.getByRole("button", { name: "الكورنيش", pressed: true }).waitFor();
  // This time for layla: her page counts the vote after its next request.
  await world.jump(POSTS_MS);
  await layla.getByText("المشاركات: 1").waitFor();
  await post(ahmad, "السوق مفتوح").click({ delay: LONG_PRESS_MS });
  await button(ahmad, "إعادة توجيه").click();
  await ahmad.getByRole("dialog").getByRole("button", { name: "سارة" }).click();
  await ahmad.getByText("أُعيد توجيه الرسالة.").waitFor();

  await button(layla, "معلومات القناة").click();
  await layla.getByPlaceholder("username").fill("ahmad");
  await button(layla, "تعيين مشرف").click();
  await layla.getByRole("dialog").getByText("أحمد منصور").waitFor();
  // Made an admin on the server, ahmad gets the field to write in once his page has asked again.
  await world.jump(POSTS_MS);
  await ahmad.getByLabel("رسالتك").fill("وأنا هناك");
  await button(ahmad, "إرسال").click();
  // One of these three words appears once the post is sent. Waiting for it keeps layla's next
  // request from coming too early.
  await post(ahmad, "وأنا هناك")
    .getByLabel(/^(أُرسلت|وصلت|تمت)/)
    .waitFor();
  await world.jump(POSTS_MS);
  await post(layla, "وأنا هناك").waitFor();
  await ahmad.keyboard.press("Escape");
  await channel(ahmad, "أخبار المدينة").waitFor();
});

test("an invitation leads into a private channel once, and not back into it after one has left", async () => {
  const world = await createWorld();
  const body = { action: "invite", id: "channel-sketches" };
  const { url } = await world.control<{ url: string }>({ call: { as: "sara", path: "/channels", body } });
  const page = await world.open("omar", { query: new URL(url).searchParams.toString() });
  await page.getByRole("dialog", { name: "متابعة القناة؟" }).getByText("متابعة", { exact: true }).click();
  await page.getByRole("heading", { name: "دفتر سارة" }).waitFor();
  await button(page, "معلومات القناة").click();
  await button(page, "إلغاء المتابعة").click();
  // The first press asks back, and the question has a button of the same name, which comes last.
  await button(page, "إلغاء المتابعة").last().click();
  await channel(page, "أخبار المدينة").waitFor();
  await button(page, "الرئيسية").click();
  await page.getByRole("button", { name: /^التحديثات/ }).click();
  // The list is loaded by now, so a count of 0 for the other channel isn't just an early look.
  await channel(page, "أخبار المدينة").waitFor();
  expect(await channel(page, "دفتر سارة").count()).toBe(0);
  // The address has lost the invitation too, so loading it again carries none.
  expect(new URL(page.url()).search).toBe("");
});
