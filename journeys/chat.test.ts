/*
 * Covers the life of a chat message between pages of one world: typing, delivery and reading,
 * changes to a sent text, expiry, search, sending without a network, and uploads. The helpers open
 * a chat, write a text and long-press a bubble, and the tests then look for the effect on the
 * other page. Time and connection are steered through the world, so a day passes or a tunnel
 * begins without real waiting. Bubbles are found by their text, so texts within a test have to be
 * distinct enough to tell apart.
 */
import type { Locator, Page } from "playwright";
import { expect, test } from "vitest";
import { button, createWorld, type Opening } from "./world";

/**
 * Matches any bubble containing the text, a quoted one included, and is looked up again at each
 * use.
 */
const bubble = (page: Page, text: string) => page.locator(".v2-bubble", { hasText: text });
const box = (page: Page) => page.getByLabel("رسالتك");

/**
 * The wait for a first bubble means the chat has loaded; it also means that the chat must already
 * hold a message.
 */
async function talk(world: Awaited<ReturnType<typeof createWorld>>, who: string, to: string, opening?: Opening) {
  const page = await world.open(who, opening);
  await button(page, "المحادثات").click();
  await page.locator(".zv-chat", { hasText: to }).click();
  await page.locator(".v2-bubble").first().waitFor();
  return page;
}

/**
 * Waits for the writer's own bubble only, which appears without a network too. The returned
 * locator follows the text, so it stops matching once an edit removes that text.
 */
async function write(page: Page, text: string): Promise<Locator> {
  await box(page).fill(text);
  await button(page, "إرسال").click();
  await bubble(page, text).waitFor();
  return bubble(page, text);
}

/**
 * How long the button is held down, in milliseconds; it has to outlast the time after which the
 * app takes a press for a long one.
 */
const LONG_PRESS_MS = 400;

/** A long press, and what the toolbar offers then. No key reaches the call buttons that it covers. */
async function hold(page: Page, text: string, offer: string) {
  await bubble(page, text).click({ delay: LONG_PRESS_MS });
  await page.locator(".v2-chat-head[inert]").waitFor();
  await button(page, offer).click();
}

test("two people talk: what one does, the other sees at once", async () => {
  const world = await createWorld();
  const [sara, ahmad] = await Promise.all([talk(world, "sara", "أحمد"), talk(world, "ahmad", "سارة")]);

  // Types key by key and sends nothing, so that the typing notice can be seen on the other page.
  await box(sara).pressSequentially("وين");
  await ahmad.getByText("يكتب…").waitFor();
  const sent = await write(sara, "وينك هلق؟");
  await bubble(ahmad, "وينك هلق؟").waitFor();
  await sent.getByLabel("تمت القراءة").waitFor();

  // At the top of the list the next message lies outside ahmad's view, so it is delivered but not
  // read. Only when he presses the button for new messages may the mark change to read.
  await ahmad.locator(".v2-messages").evaluate((list) => list.scrollTo(0, 0));
  const unread = await write(sara, "رد علي");
  await unread.getByLabel("وصلت للطرف الآخر").waitFor();
  await ahmad.getByRole("button", { name: "رسائل جديدة" }).click();
  await unread.getByLabel("تمت القراءة").waitFor();

  // The name ends in an invisible right-to-left mark, which is part of the text to be matched and
  // must survive editing.
  await hold(ahmad, "وينك هلق؟", "رد\u200f");
  await write(ahmad, "بالطريق");
  await bubble(sara, "بالطريق").locator("blockquote", { hasText: "وينك هلق؟" }).waitFor();
  await hold(sara, "بالطريق", "تفاعل ❤️");
  await bubble(ahmad, "بالطريق").getByRole("button", { name: "❤️" }).waitFor();

  // Editing reuses the ordinary message box: after the toolbar button, write replaces the text and
  // sends it as the change.
  await hold(ahmad, "بالطريق", "تعديل");
  await write(ahmad, "بالطريق، عشر دقايق");
  await bubble(sara, "عشر دقايق").getByText("تم التعديل").waitFor();

  await hold(ahmad, "عشر دقايق", "تثبيت");
  await sara.locator(".zv-pin", { hasText: "رسالة مثبتة" }).waitFor();

  await write(sara, "غلطة");
  await hold(sara, "غلطة", "حذف");
  await button(sara, "حذف للجميع").click();
  await bubble(ahmad, "حُذفت هذه الرسالة").waitFor();

  // By now the bubble holds the edited text, so finding that text in the third chat's preview
  // shows that the current version was forwarded.
  await hold(sara, "عشر دقايق", "إعادة توجيه");
  await sara.getByRole("dialog").getByRole("button", { name: "ليلى" }).click();
  await sara.getByText("أُعيد توجيه الرسالة.").waitFor();
  await button(sara, "الرجوع للمحادثات").click();
  await sara.locator(".zv-chat", { hasText: "ليلى" }).getByText("عشر دقايق").waitFor();
});

test("a message that disappears after a day is gone tomorrow, on both phones", async () => {
  const world = await createWorld();
  const body = { action: "disappear", scope: "dm", id: "user-ahmad~user-sara", seconds: 86_400 };
  await world.control({ call: { as: "sara", path: "/messages", body } });
  const [sara, ahmad] = await Promise.all([talk(world, "sara", "أحمد"), talk(world, "ahmad", "سارة")]);
  await write(sara, "الرمز 4821");
  await bubble(ahmad, "الرمز 4821").waitFor();
  // 25 hours are 90,000,000 ms, an hour more than the 86,400 seconds set above, so the message is
  // past its end on both pages.
  await world.jump(25 * 3_600_000);
  for (const page of [sara, ahmad]) await bubble(page, "الرمز 4821").waitFor({ state: "detached" });
  // One more message in the other direction shows that the chat still works after the removal.
  await write(ahmad, "القهوة جاهزة");
  await bubble(sara, "القهوة جاهزة").waitFor();
});

test("a phone whose clock is a week ahead may change what it has just sent", async () => {
  const world = await createWorld();
  // Sets the page's clock 604,800,000 ms ahead of the real one. If the time allowed for editing
  // were measured with this clock against the server's time of sending, a fresh message would look
  // a week old.
  const weekAhead = async ({ clock }: Page) => clock.install({ time: Date.now() + 7 * 86_400_000 });
  const sara = await talk(world, "sara", "أحمد", { before: weekAhead });
  await write(sara, "عشر دقايق");
  await hold(sara, "عشر دقايق", "تعديل");
  await write(sara, "ربع ساعة");
  await bubble(sara, "ربع ساعة").getByText("تم التعديل").waitFor();
});

test("a text is found in the whole chat; the way leads to it, or says where it is", async () => {
  const world = await createWorld();
  const page = await world.open("sara");
  await page.getByText("المجموعات", { exact: true }).click();
  await page.locator(".zv-chat", { hasText: "شباب الحارة" }).click();
  const results = page.locator(".wa-search-results button", { hasText: "الأستاذ عدنان" });
  // The search sits behind the group's info page, so it is opened from the chat anew for either
  // result.
  const search = async () => {
    await button(page, "معلومات المجموعة").click();
    await button(page, "المزيد").click();
    await page.getByRole("menuitem", { name: "بحث في المحادثة" }).click();
    await page.getByPlaceholder("ابحث في هذه المحادثة").fill("الأستاذ عدنان");
    await results.first().waitFor();
  };

  await search();
  // The first hit is among the loaded messages and flashes when the chat jumps to it; the last
  // hit, below, is older than what is loaded and gives a notice instead.
  await results.first().click();
  await page.locator(".v2-bubble.wa-flash", { hasText: "الأستاذ عدنان" }).waitFor();

  await search();
  await results.last().click();
  await page.getByText("هذه الرسالة أقدم من المحمّلة.").waitFor();

  await button(page, "الرجوع للمحادثات").click();
  await button(page, "المحادثات").click();
  // Here the search runs over the list of chats, and the hit has to open the right chat as well as
  // find the message in it.
  await page.getByPlaceholder("ابحث في المحادثات").fill("الأستاذ عدنان");
  await page.locator(".zv-chat", { hasText: "الأستاذ عدنان" }).first().click();
  await page.locator(".v2-bubble.wa-flash", { hasText: "الأستاذ عدنان" }).waitFor();
});

test("what is written without a network goes out once there is one again, also when the app was closed meanwhile", async () => {
  const world = await createWorld();
  const [sara, ahmad] = await Promise.all([talk(world, "sara", "أحمد"), talk(world, "ahmad", "سارة")]);
  await world.connect(sara, false);
  const sent = await write(sara, "من النفق");
  // Either label will do, since it depends on timing whether the attempt is still running or has
  // already been given up.
  await sent.getByLabel(/جارٍ الإرسال|تعذر تأكيد الإرسال/).waitFor();
  await world.connect(sara, true);
  await bubble(ahmad, "من النفق").waitFor();
  await sent.getByLabel("تمت القراءة").waitFor();
  // A message that was tried more than once must still be a single bubble.
  expect(await sent.count()).toBe(1);

  await world.connect(sara, false);
  await write(sara, "من نفق آخر");
  // The reload happens while the network is off, so the text can only go out later if the phone
  // has stored it.
  await sara.reload();
  await world.connect(sara, true);
  await bubble(ahmad, "من نفق آخر").waitFor();
});

test("a photo and a large file arrive; the upload shows its progress, rests and goes on", async () => {
  const world = await createWorld();
  const [sara, ahmad] = await Promise.all([talk(world, "sara", "أحمد"), talk(world, "ahmad", "سارة")]);
  const attach = async (picker: string, file: { name: string; mimeType: string; buffer: Buffer }) => {
    await button(sara, "إرفاق").click();
    await sara.getByLabel(picker).setInputFiles(file);
    await button(sara, "إرسال المرفق").click();
  };

  // A screenshot of the avatar yields a real PNG that the other page can decode, without a file
  // kept for the test.
  const photo = await sara.locator(".v2-chat-who img").screenshot();
  await attach("اختيار صور وفيديو", { name: "قمة.png", mimeType: "image/png", buffer: photo });
  await ahmad.locator(".v2-bubble").last().locator("img").waitFor();
  await button(ahmad, "عرض الصورة قمة.png").click();
  const viewer = ahmad.getByRole("dialog", { name: "قمة.png" });
  await viewer.getByAltText("قمة.png").waitFor();
  // Going back must close the viewer alone; the message box shows that the chat is still open
  // beneath it.
  await ahmad.goBack();
  await viewer.waitFor({ state: "detached" });
  await box(ahmad).waitFor();

  // The phone keeps what it has fetched.
  await world.connect(ahmad, false);
  await button(ahmad, "الرجوع للمحادثات").click();
  await ahmad.locator(".zv-chat", { hasText: "سارة" }).click();
  await ahmad.getByAltText("قمة.png").waitFor();
  await world.connect(ahmad, true);

  // The upload speed is throttled through a DevTools session, which Playwright offers for Chromium
  // only.
  const connection = await sara.context().newCDPSession(sara);
  const slowDown = (uploadThroughput: number) =>
    connection.send("Network.emulateNetworkConditions", {
      offline: false,
      latency: 0,
      downloadThroughput: -1,
      uploadThroughput,
    });
  await connection.send("Network.enable");
  // At 400,000 bytes a second the 3,000,000 bytes below need about 7.5 seconds, long enough to see
  // the progress and press pause.
  await slowDown(400_000);
  await attach("اختيار أي ملف", { name: "plan.bin", mimeType: "", buffer: Buffer.alloc(3_000_000, "zorva") });
  const row = bubble(sara, "plan.bin");
  // The digit from 1 to 9 skips a display of zero, so part of the file has gone up before the
  // pause.
  await row.getByText(/جارٍ الرفع [1-9]/).waitFor();
  await row.getByRole("button", { name: "إيقاف الرفع مؤقتاً" }).click();
  await row.getByText(/متوقف مؤقتاً عند .* يكمل من حيث توقف/).waitFor();
  // A throughput of -1 lifts the limit, so the rest arrives quickly.
  await slowDown(-1);
  await row.getByRole("button", { name: "متابعة الرفع" }).click();
  await bubble(ahmad, "plan.bin").waitFor();
  await row.getByLabel("تمت القراءة").waitFor();
});
