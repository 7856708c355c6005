/*
 * Records with a microphone the browser allows, and follows the sound into a chat, into a text, or
 * through a call and a restart. `talk` opens a person's chat, `layFinger` or a click starts the
 * recording, `recorded` waits until enough of it exists, and `voices` finds what has arrived. The
 * tests run on real time, so lengths are checked as ranges.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import { CODE } from "../dev/speech/engine";
import { moveToSpeechEngine } from "./speechEngine";
import { button, createWorld } from "./world";

type World = Awaited<ReturnType<typeof createWorld>>;

const voices = (page: Page) => page.locator(".v2-bubble .zv-audio.is-voice");
const clock = (page: Page) => page.locator(".rec27-clock");
/** Until so many seconds are recorded, or more: a busy machine may be late. */
const recorded = (page: Page, seconds: number) =>
  clock(page)
    .getByText(new RegExp(`0:0[${seconds}-9]`))
    .waitFor();

async function talk(world: World, who: string, to: string): Promise<Page> {
  const page = await world.open(who, { context: { permissions: ["microphone"], hasTouch: true } });
  await button(page, "المحادثات").click();
  await page.locator(".zv-chat", { hasText: to }).click();
  await page.locator(".v2-bubble").first().waitFor();
  return page;
}

/** A real finger: the page may take its moves for a scroll. */
async function layFinger(page: Page) {
  // Touches go through the browser's own protocol, which Chromium offers, as the tests need press,
  // moves and release apart.
  const connection = await page.context().newCDPSession(page);
  const box = await button(page, "رسالة صوتية: اضغط مطولاً للتسجيل").boundingBox();
  if (!box) throw new Error("There is no microphone.");
  const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", touchPoints: { x: number; y: number }[]) =>
    connection.send("Input.dispatchTouchEvent", { type, touchPoints });
  await touch("touchStart", [{ x, y }]);
  return {
    async move(right: number, down: number) {
      // Five even steps from the starting point: 115 to the right gives 23, 46, 69, 92 and 115. A
      // second call would count from the start again, not from where the finger is.
      for (let step = 1; step <= 5; step++)
        await touch("touchMove", [{ x: x + (right * step) / 5, y: y + (down * step) / 5 }]);
    },
    lift: () => touch("touchEnd", []),
  };
}

test("one speaks, listens and sends; the other hears it, faster if they like", async () => {
  const world = await createWorld();
  const [sara, ahmad] = await Promise.all([talk(world, "sara", "أحمد"), talk(world, "ahmad", "سارة")]);
  const before = await voices(ahmad).count();

  const slip = await layFinger(sara);
  // 1 matches 0:01 to 0:09. A clock at 0:10 or later would no longer match.
  await recorded(sara, 1);
  // Sliding to the right throws the recording away, while the finger is still down.
  await slip.move(115, 0);
  await clock(sara).waitFor({ state: "detached" });
  await slip.lift();

  const finger = await layFinger(sara);
  await recorded(sara, 1);
  // Sliding up locks it: the pause button appears, and after the finger lifts the clock runs on to
  // 3 seconds.
  await finger.move(0, -95);
  await button(sara, "إيقاف التسجيل مؤقتاً").waitFor();
  await finger.lift();
  await recorded(sara, 3);
  await button(sara, "استمع قبل الإرسال").click();
  await sara.getByRole("radio", { name: "1.5×" }).click();
  // Voices in the chat have the same label; the recorder's player comes last.
  await button(sara, "تشغيل الصوت").last().click();
  await sara.locator(".rec27 .zv-time").getByText(/^-0:/).waitFor();
  await button(sara, "إرسال التسجيل").click();

  const heard = voices(ahmad).last();
  // One more, as the recording that was slid away isn't sent.
  await expect.poll(() => voices(ahmad).count()).toBe(before + 1);
  await heard
    .locator(".zv-time")
    .getByText(/0:0[3-9]/)
    .waitFor();
  const wave = (page: Page) =>
    voices(page)
      .last()
      .locator(".zv-wave i")
      .evaluateAll((bars) => bars.map((bar) => (bar as HTMLElement).style.height));
  expect(await wave(ahmad)).toEqual(await wave(sara));
  await heard.getByLabel("تشغيل الصوت").click();
  // ahmad starts at 1 although sara listened at 1.5; one press goes to 1.25.
  await heard.getByLabel("سرعة التشغيل 1").click();
  expect(await heard.locator("audio").evaluate((audio) => (audio as HTMLAudioElement).playbackRate)).toBe(1.25);

  const quick = await layFinger(sara);
  await recorded(sara, 1);
  await quick.lift();
  await expect.poll(() => voices(ahmad).count()).toBe(before + 2);
});

test("on the speech engine's own computer, what one says becomes a text in the draft", async () => {
  const world = await createWorld();
  const page = await world.open("sara", { context: { permissions: ["microphone"] } });
  await moveToSpeechEngine(page);
  await button(page, "المحادثات").click();
  await page.locator(".zv-chat", { hasText: "أحمد" }).click();

  await page.getByLabel("رسالتك").click();
  await button(page, "ابدأ إملاء للمسودة").click();
  await recorded(page, 1);
  await button(page, "أوقف الإملاء وراجع").click();
  await button(page, "فرّغ التسجيل للكتابة").click();
  await page.getByLabel("رمز محرّك الرسالة المحلي").fill(CODE);
  await page.getByLabel("عندي إذن أفرّغ هالرسالة").check();
  await button(page, "فرّغ هالرسالة على الكمبيوتر").click();
  // Typed over whatever the engine heard, so the correction has a known mistake to find: الإتصال
  // becomes الاتصال.
  await page.getByLabel("نص الإملاء القابل للتعديل").fill("تم الإتصال");
  await page.getByText("اقتراحات عربية للنص").click();
  await page.getByRole("button", { name: "تصحيح" }).click();
  await button(page, "حطّ النص بالمسودة بدون إرسال").click();
  await expect.poll(() => page.getByLabel("رسالتك").inputValue()).toBe("تم الاتصال");
});

test("a call keeps what was being recorded; who can't speak in it types, and the other side hears that", async () => {
  const world = await createWorld();
  const [sara, ahmad] = await Promise.all([talk(world, "sara", "أحمد"), talk(world, "ahmad", "سارة")]);
  // A plain click starts a recording too, and it goes on without a finger, so the call can come in
  // between.
  await button(ahmad, "رسالة صوتية: اضغط مطولاً للتسجيل").click();
  await recorded(ahmad, 1);
  await button(sara, "اتصال صوتي").click();
  await button(ahmad, "رد").click();
  await button(sara, "فتح الرد المكتوب بالصوت").click();
  await sara.getByLabel("نص الرد").fill("مرحبا");
  await button(sara, "شغّل الرد للطرف الآخر").click();
  const notice = ahmad.getByText("صوت اصطناعي من الطرف الآخر");
  await notice.waitFor();
  // The notice goes when the speech is over. `count` doesn't wait, so an alert is looked for after
  // that.
  await notice.waitFor({ state: "detached" });
  expect(await sara.getByRole("alert").count()).toBe(0);
  await button(sara, "أوقف الرد الصوتي").waitFor({ state: "detached" });

  await button(ahmad, "إنهاء المكالمة").click();
  await ahmad.locator(".cl2").waitFor({ state: "detached" });
  // The recording outlives the call and is sent after it, with at least one second in it.
  await button(ahmad, "إرسال التسجيل").click();
  await sara.locator(".cl2").waitFor({ state: "detached" });
  await voices(sara)
    .last()
    .locator(".zv-time")
    .getByText(/0:0[1-9]/)
    .waitFor();
});

test("a notification that is tapped costs no recording: it waits in its chat, also for the next start of the app", async () => {
  const world = await createWorld();
  const ahmad = await talk(world, "ahmad", "سارة");
  const before = await voices(ahmad).count();
  const sara = await world.open("sara", { phone: true, context: { permissions: ["microphone"] } });
  const tapNotification = async (id: string, name: string) => {
    await sara.evaluate((id) => {
      // Answers once with the tapped chat; the event makes the app ask. `id` is handed over as an
      // argument because the function runs in the page and can't reach the test's variables.
      window.phone.answer("ZorvaRuntime", "takeLaunchTarget", { scope: "dm", id }, 1);
      document.dispatchEvent(new Event("visibilitychange"));
    }, id);
    await sara.getByRole("dialog", { name: `محادثة ${name}` }).waitFor();
  };
  await tapNotification("user-ahmad", "أحمد");
  await button(sara, "رسالة صوتية: اضغط مطولاً للتسجيل").click();
  await recorded(sara, 2);
  await tapNotification("user-layla", "ليلى");
  // Another chat is open, so the clock is gone, but the recording is kept for ahmad's chat.
  await clock(sara).waitFor({ state: "detached" });

  // The reload stands for the next start; what is sent afterwards still has its 2 seconds or more.
  await sara.reload();
  await sara.getByText("أهلاً بعودتك").waitFor();
  await tapNotification("user-ahmad", "أحمد");
  await button(sara, "إرسال التسجيل").click();
  await expect.poll(() => voices(ahmad).count()).toBe(before + 1);
  await voices(ahmad)
    .last()
    .locator(".zv-time")
    .getByText(/0:0[2-9]/)
    .waitFor();
});
