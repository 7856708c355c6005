/*
 * Covers the assistant's page from the levels and limits of a plan to its memory, pictures, screen
 * help, voice notes and spoken talk. The tests share openAssistant and ask, and wait for a reply
 * before they count or compare, since answers arrive later than the click. Server answers that
 * must be exact are set beforehand with the world's control. What the phone would do is read from
 * window.phone, where the tests can also fire events or make a call fail.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import { button, createWorld, type Opening } from "./world";

type World = Awaited<ReturnType<typeof createWorld>>;

const box = (page: Page) => page.getByLabel("سؤالك");
const replies = (page: Page) => page.locator(".ai-reply");

/**
 * Waits for the question box, so a caller can type at once.
 */
async function openAssistant(world: World, who: string, opening: Opening = {}): Promise<Page> {
  const page = await world.open(who, opening);
  await button(page, "الإعدادات").click();
  await page.getByText("مساعد زورفا الذكي").click();
  await box(page).waitFor();
  return page;
}

async function ask(page: Page, question: string): Promise<void> {
  await box(page).fill(question);
  await button(page, "إرسال").click();
}

/** Where a microphone is asked for, somebody says one sentence; afterwards it is quiet. */
async function speakOnce(page: Page): Promise<void> {
  // An init script runs before the page's own scripts, so the page finds this microphone in place
  // of the real one.
  await page.addInitScript(() => {
    let hasSpoken = false;
    navigator.mediaDevices.getUserMedia = async () => {
      const context = new AudioContext();
      const voice = new OscillatorNode(context, { frequency: 300 });
      const loudness = new GainNode(context, { gain: 0 });
      const ear = new MediaStreamAudioDestinationNode(context);
      voice.connect(loudness).connect(ear);
      voice.start();
      // The tone sounds from 0.8 to 2 seconds, 1.2 seconds in all, with silence before and after.
      // A microphone asked for later in the same page stays silent throughout.
      if (!hasSpoken) loudness.gain.setValueAtTime(0.5, 0.8).setValueAtTime(0, 2);
      hasSpoken = true;
      return ear.stream;
    };
  });
}

test("one asks at the levels of the plan, which shrinks with each question, and the owner at all four", async () => {
  const world = await createWorld();
  const [sara, zaid] = await Promise.all([openAssistant(world, "sara"), openAssistant(world, "zaid")]);
  await sara.getByText("المتبقي اليوم ٤٠").waitFor();
  // Each level answers with its own id, which shows that the choice reached the server. Three
  // questions take the 40 of the day down to 37.
  for (const [level, id] of [
    ["سريع", "fast"],
    ["برمجة", "code"],
    ["ذكي", "smart"],
  ] as const) {
    await sara.getByRole("tab", { name: level }).click();
    await ask(sara, "ما الجديد؟");
    await replies(sara).last().getByText(`(${id}`).waitFor();
  }
  await sara.getByText("المتبقي اليوم ٣٧").waitFor();
  // On her plan this level brings up the offer of paid plans instead.
  await sara.getByRole("tab", { name: "عميق" }).click();
  await sara.getByText("«عميق» ضمن الباقات المدفوعة").waitFor();

  await zaid.getByText("بلا حدود").waitFor();
  await zaid.getByRole("tab", { name: "عميق" }).click();
  await ask(zaid, "ما الجديد؟");
  await replies(zaid).getByText("(deep").waitFor();

  // The talk is there the next time, until a new one begins.
  await sara.reload();
  await button(sara, "الإعدادات").click();
  await sara.getByText("مساعد زورفا الذكي").click();
  // The three replies from before the reload are back, one for each question asked.
  await expect.poll(() => replies(sara).count()).toBe(3);
  await button(sara, "محادثة جديدة").click();
  // A suggestion only fills the box; it is left to the user to send it.
  await button(sara, "خطط يومي").click();
  expect(await box(sara).inputValue()).toContain("رتّب لي يومي");
});

test("what one tells is remembered only after a yes, and gone when cleared", async () => {
  const world = await createWorld();
  const page = await openAssistant(world, "sara");
  await ask(page, "أحب القهوة السادة");
  await replies(page).waitFor();
  // The yes counts from here on: the coffee told before it is missing from the notes below, and
  // the city told after it is there.
  await button(page, "نعم، تذكّر").click();
  await ask(page, "أسكن في اللاذقية");
  await expect.poll(() => replies(page).count()).toBe(2);
  await button(page, "ذاكرة المساعد").click();
  await page.locator(".ai-notes").getByText("• أسكن في اللاذقية").waitFor();
  expect(await page.locator(".ai-notes").textContent()).not.toContain("القهوة");

  await page.getByRole("switch", { name: "تفعيل الذاكرة" }).click();
  await button(page, "ذاكرة المساعد (متوقفة)").waitFor();
  await ask(page, "أحب الياسمين");
  // The third reply shows that the exchange is over; checking the notes any earlier could pass too
  // soon.
  await expect.poll(() => replies(page).count()).toBe(3);
  expect(await page.locator(".ai-notes").textContent()).not.toContain("الياسمين");
  await button(page, "مسح الذاكرة").click();
  // The confirmation is the dialog opened last, and its button has the same name as the one just
  // pressed.
  await page.getByRole("dialog").last().getByRole("button", { name: "مسح الذاكرة" }).click();
  await page.getByText("لا يوجد شيء محفوظ بعد").waitFor();
});

test("on the phone one has a picture drawn and shares it, until the plan allows no more", async () => {
  const world = await createWorld();
  const page = await openAssistant(world, "sara", { phone: true });
  // On the phone the button for spoken replies isn't offered.
  expect(await button(page, "ردّ صوتي").count()).toBe(0);
  await button(page, "رسم صورة بالذكاء الاصطناعي").click();
  await button(page, "ألوان مائية").click();
  await button(page, "عريضة").click();
  await ask(page, "مركب بشراع أحمر");
  const drawn = page.getByAltText("صورة مرسومة بالذكاء الاصطناعي");
  // naturalWidth is 0 until an image has loaded, so this also proves that the picture really
  // arrived.
  await expect.poll(() => drawn.evaluate((image) => (image as HTMLImageElement).naturalWidth)).toBe(480);
  await page.getByText("صور ٤").waitFor();
  await button(page, "حفظ / مشاركة").click();
  const shared = () => page.evaluate(() => window.phone.calls.find(({ method }) => method === "exportPrivateFile"));
  await expect
    .poll(shared)
    .toMatchObject({ options: { name: expect.stringMatching(/^zorva-\d+\.png$/), action: "share" } });

  // Four pictures are left after the first. These requests use them up directly on the server, so
  // that the next one asked for on the page is refused.
  for (let left = 4; left > 0; left--)
    await world.control({ call: { as: "sara", path: "/ai/image", body: { prompt: "x" } } });
  await ask(page, "قمر");
  await page.getByText("انتهى ما تسمح به باقتك اليوم").waitFor();
  // A whole day brings a new allowance, and the refused wish can be sent again without typing it.
  await world.jump(86_400_000);
  await button(page, "إعادة الإرسال").click();
  await expect.poll(() => drawn.count()).toBe(2);
});

test("who needs help in another app brings its picture along", async () => {
  const world = await createWorld();
  const page = await openAssistant(world, "sara", { phone: true });
  // Acts as if the user left the app or came back. The property must be configurable, or the
  // second call couldn't define it again.
  const look = (state: "hidden" | "visible") =>
    page.evaluate((now) => {
      Object.defineProperty(document, "visibilityState", { value: now, configurable: true });
      document.dispatchEvent(new Event("visibilitychange"));
    }, state);
  const stops = () => page.evaluate(() => window.phone.calls.filter(({ method }) => method === "stop").length);

  await button(page, "شاشتي").click();
  await page.getByText("الشاشة تُلتقط الآن.").waitFor();
  await look("hidden");
  await page.evaluate(() => {
    // A data URL has its base64 content after the comma; the frame is handed over without the part
    // before it.
    const [, data] = document.createElement("canvas").toDataURL("image/jpeg").split(",");
    window.phone.fire("ZorvaScreen", "frame", { data, hidden: false });
  });
  await look("visible");
  await page.getByAltText("الصورة المرفقة").waitFor();
  expect(await box(page).inputValue()).toBe("ماذا أفعل في هذه الشاشة؟");
  // Coming back takes the picture over, suggests a question and ends the capture, once.
  expect(await stops()).toBe(1);
  await button(page, "إرسال").click();
  await replies(page).getByText("وصلتني صورتك").waitFor();

  // Somebody helps from afar: what they see goes on.
  await page.evaluate(() =>
    window.phone.answer("ZorvaScreen", "start", () => {
      throw new Error("screen busy");
    }),
  );
  await button(page, "شاشتي").click();
  await page.getByText("لم تُشارَك الشاشة.").waitFor();
  // Still one: a start that failed must not stop the capture that somebody else is using.
  expect(await stops()).toBe(1);
});

test("a photo, a voice note and what is written outlast a network that is gone", async () => {
  const world = await createWorld();
  const page = await openAssistant(world, "sara", { context: { permissions: ["microphone"] } });
  // The question about memory is declined first.
  await button(page, "لا، شكراً").click();
  await page.getByLabel("إرفاق صورة مشكلة").last().setInputFiles("dev/server/seed/pictures/jasmine.webp");
  await page.getByAltText("الصورة المرفقة").waitFor();
  // The photo is attached before the network goes, so what follows has to be kept on the page.
  await world.connect(page, false);
  await ask(page, "لماذا تصفرّ أوراقها؟");
  await page.getByRole("alert").getByText("تعذر الاتصال بالخادم").waitFor();

  // The button is meant to be held, but from the keyboard Enter starts the recording.
  await button(page, "رسالة صوتية: اضغط مطولاً للتسجيل").press("Enter");
  // Waits until at least one second is on the clock, so that there is something to send.
  await page
    .locator(".rec27-clock")
    .getByText(/0:0[1-9]/)
    .waitFor();
  await button(page, "إرسال التسجيل").click();
  await page.getByText("تسجيلك محفوظ ولم يصبح نصاً بعد.").waitFor();
  // Written while the recording waits: the transcript must later be added after these words, not
  // replace them.
  await box(page).fill("اسمع:");

  await world.connect(page, true);
  await world.control({ next: { path: "/ai/transcribe", status: 200, body: { text: "كم مرة أسقيها؟" } } });
  // This retries the recording, while the next button sends the failed question again. They are
  // separate, and each keeps its own content.
  await button(page, "إعادة المحاولة").click();
  await expect.poll(() => box(page).inputValue()).toBe("اسمع: كم مرة أسقيها؟");
  await button(page, "إعادة الإرسال").click();
  // The answer names both the picture and the question, so both outlasted the failure.
  await replies(page).getByText("وصلتني صورتك. «لماذا تصفرّ أوراقها؟»").waitFor();
});

test("one talks with the assistant without a hand on the phone, until a call comes", async () => {
  const world = await createWorld();
  const page = await openAssistant(world, "sara", { phone: true, before: speakOnce });
  // Set before the talk begins, because the voice starts by itself shortly after the microphone is
  // opened.
  await world.control({ next: { path: "/ai/transcribe", status: 200, body: { text: "كيف أطبخ المجدرة؟" } } });
  await button(page, "محادثة صوتية").click();
  const talk = page.getByRole("region", { name: "المحادثة الصوتية مع زورفا" });
  await talk.getByText("أسمعك…").waitFor();
  await replies(page).getByText("بكاسة ونص عدس").waitFor();
  // After the answer it listens again without being touched; the microphone is quiet now, so no
  // second question follows.
  await talk.getByText("أستمع إليك…").waitFor();

  const ahmad = await world.open("ahmad");
  await button(ahmad, "المحادثات").click();
  await ahmad.locator(".zv-chat", { hasText: "سارة" }).click();
  await button(ahmad, "اتصال صوتي").click();
  // Declining the call doesn't resume the talk by itself: it stays paused until the user continues
  // it.
  await button(page, "رفض").click();
  await talk.getByText("متوقفة مؤقتاً").waitFor();
  await button(page, "استئناف المحادثة").click();
  await talk.getByText("أستمع إليك…").waitFor();
  await button(page, "إيقاف المحادثة الصوتية").click();
  await talk.waitFor({ state: "detached" });
});
