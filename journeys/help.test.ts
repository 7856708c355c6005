/*
 * Four journeys take Sara and Ahmad through a remote help session over live peer connections, from
 * a temporary code or a running call up to its end or recovery. With a code, both open the help
 * page, join brings Ahmad's request to Sara, and share accepts it; from a call, share follows the
 * request directly. Touches are aimed at fractions of the shared picture and turned into mouse
 * positions over Ahmad's video, so they need a live picture first.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import { hears, linked, sees } from "./links";
import { button, createWorld } from "./world";

const bar = (page: Page) => page.getByLabel("المساعدة عن بُعد");
const screen = (page: Page) => page.getByRole("dialog", { name: "شاشة صاحب الجهاز" });
const theirScreen = ".as-picture video";

async function openHelp(page: Page): Promise<Page> {
  await button(page, "المزيد").click();
  await page.getByText("التحكم عن بُعد").click();
  return page;
}

/** Sara's code in Ahmad's hands, up to her question what he may see. */
async function join(sara: Page, ahmad: Page): Promise<void> {
  await sara.getByText("أنشئ كوداً مؤقتاً").click();
  const code = await sara.locator(".as-code").innerText();
  await ahmad.getByLabel("كود المساعدة").fill(code);
  await button(ahmad, "انضمام").click();
  // Both sides must have arrived before this returns: Ahmad waits, and Sara has the request in
  // front of her. Callers can then set what he may do before share accepts it.
  await ahmad.getByRole("dialog", { name: "بانتظار الموافقة" }).waitFor();
  await sara.getByRole("dialog", { name: "طلب مساعدة" }).waitFor();
}

async function share(sara: Page): Promise<void> {
  await button(sara, "موافقة وبدء الإعداد").click();
  await button(sara, "ابدأ المشاركة").click();
  // A connected bar doesn't yet mean that a picture has arrived, which is why the tests call sees
  // after this.
  await bar(sara).getByText("متصل ومشفّر").waitFor();
}

async function isOver(page: Page): Promise<void> {
  await page.getByRole("alertdialog", { name: "انتهت الجلسة" }).waitFor();
  await button(page, "حسناً").click();
  // Nothing of it goes on.
  await expect.poll(() => page.evaluate(() => window.peers.at(-1)?.connectionState)).toBe("closed");
}

/** Where a part of the shared picture lies on the helper's screen; fractions of the picture's sides. */
const place = (page: Page, x: number, y: number) =>
  page.locator(theirScreen).evaluate(
    (video: HTMLVideoElement, [x, y]) => {
      // Until the video knows its size, videoWidth and videoHeight are 0 and the sums below end in
      // NaN, so a picture must have arrived before this is used.
      const { left, top, width, height } = video.getBoundingClientRect();
      // The smaller ratio is the one at which the whole picture fits, leaving empty bands on two
      // sides. A 400 by 800 picture in an 800 by 800 element has the scale min(2, 1) = 1, so it is
      // 400 wide with 200 free on its left and right.
      const scale = Math.min(width / video.videoWidth, height / video.videoHeight);
      const across = (x - 0.5) * video.videoWidth * scale;
      const down = (y - 0.5) * video.videoHeight * scale;
      // Counting from the centre skips those bands. With the same numbers and left = 0, x = 0.25
      // gives 400 + (0.25 - 0.5) * 400 = 300, a quarter of the way into the picture and not into
      // the element.
      return [left + width / 2 + across, top + height / 2 + down] as const;
    },
    [x, y] as const,
  );

/** Touches what lies in a line of the owner's screen. */
const touch = async (page: Page, line: number) => page.mouse.click(...(await place(page, 0.5, 0.18 + 0.08 * line)));

/**
 * The function runs inside the page and can't see the test's variables, so the app's id is handed
 * over as an argument.
 */
const goTo = (page: Page, app: string) => page.evaluate((pkg) => window.phone.small.handset.open(pkg), app);

test("one helps from afar: sees, draws, does it, and never more than the phone's owner allows", async () => {
  const world = await createWorld();
  const [sara, ahmad] = await Promise.all([
    world.open("sara", { ...linked, phone: true }).then(openHelp),
    world.open("ahmad", linked).then(openHelp),
  ]);
  await join(sara, ahmad);
  // This choice alone doesn't let touches through: the first one below has no effect until Sara
  // also presses the button that allows control.
  await sara.getByRole("radio", { name: "مشاهدة وتحكم" }).click();
  await sara.getByRole("checkbox").check();
  await share(sara);
  await sees(ahmad, theirScreen);
  // Both microphones have to be on first, because hears needs the received sound energy to grow on
  // each page.
  await button(sara, "تشغيل الميكروفون").click();
  await button(ahmad, "تشغيل الميكروفون").click();
  await Promise.all([hears(sara), hears(ahmad)]);

  const glass = sara.frameLocator("#phone-glass");
  await goTo(sara, "home");
  await touch(ahmad, 1);
  await button(ahmad, "رسم سهم أو علامة على شاشته").click();
  await ahmad.mouse.move(...(await place(ahmad, 0.5, 0.7)));
  await ahmad.mouse.down();
  // The steps add moves between press and release, so the stroke is more than a single jump.
  await ahmad.mouse.move(...(await place(ahmad, 0.5, 0.3)), { steps: 5 });
  await ahmad.mouse.up();
  await glass.locator("svg").waitFor();
  // Drawing is switched off again, so that later touches aren't taken for strokes.
  await button(ahmad, "رسم سهم أو علامة على شاشته").click();
  // The touch has done nothing: nobody has allowed any.
  await glass.getByRole("heading", { name: "الشاشة الرئيسية" }).waitFor();

  await goTo(sara, "com.zorva.app");
  await button(sara, "السماح بالتحكم").click();
  await screen(ahmad).getByText("تحكم مفعّل").waitFor();
  await goTo(sara, "home");
  await touch(ahmad, 1);
  await glass.getByRole("heading", { name: "الرسائل" }).waitFor();
  await touch(ahmad, 0);
  await glass.getByPlaceholder("اكتب رسالة").waitFor();
  await button(ahmad, "كتابة نص").click();
  const text = ahmad.getByLabel("نص", { exact: true });
  await text.fill("وصلت بالسلامة");
  await button(ahmad, "إرسال النص").click();
  // No field has been chosen on the phone yet, so the text is refused and stays in Ahmad's box.
  // After he touches the field, the same text goes through without being typed again, and the box
  // empties.
  await ahmad.getByText("ما في حقل نص محدد.").waitFor();
  await touch(ahmad, 0);
  await button(ahmad, "إرسال النص").click();
  await expect.poll(() => text.inputValue()).toBe("");
  await touch(ahmad, 1);
  await glass.getByText("وصلت بالسلامة").waitFor();

  await screen(ahmad).getByRole("button", { name: "المزيد" }).click();
  await ahmad.getByRole("menuitem", { name: "الشاشة الرئيسية" }).click();
  await glass.getByRole("heading", { name: "الشاشة الرئيسية" }).waitFor();
  await touch(ahmad, 2);
  // Sara types on the phone herself, through its frame. Ahmad's picture is hidden while she enters
  // the password, and it is awaited again only after the code is confirmed.
  await glass.getByPlaceholder("كلمة المرور").fill("ياسمين");
  await screen(ahmad).getByText("صاحب الجهاز يكتب كلمة مرور الآن.").waitFor();
  await ahmad.locator(theirScreen).waitFor({ state: "hidden" });
  await glass.getByRole("button", { name: "دخول" }).click();
  await screen(ahmad).getByText("صاحب الجهاز يكتب رمز تحقق الآن.").waitFor();
  await glass.getByPlaceholder("الرمز").fill("204060");
  await glass.getByRole("button", { name: "تأكيد" }).click();
  await ahmad.locator(theirScreen).waitFor();

  await goTo(sara, "com.zorva.app");
  await bar(sara).getByText("الميكروفون مكتوم").waitFor();
  // Where the phone can't tell that a step is over, its owner does.
  await sara.evaluate(() => {
    // The answer is laid ready before the event is fired, so that it is there when the app reacts.
    window.phone.answer("ZorvaAssist", "handoverDone", { done: true }, 1);
    window.phone.fire("ZorvaAssist", "gate", { paused: "handover:payment" });
  });
  await ahmad.locator(theirScreen).waitFor({ state: "hidden" });
  await button(sara, "تم، أكمل").click();
  await ahmad.locator(theirScreen).waitFor();
  await button(sara, "إيقاف التحكم").click();
  // Taking control back doesn't end the session: Ahmad is left with viewing only.
  await screen(ahmad).getByText("عرض فقط", { exact: true }).waitFor();
  await button(sara, "إنهاء الجلسة").click();
  await Promise.all([isOver(sara), isOver(ahmad)]);
  expect(await sara.evaluate(() => window.phone.small.stillOpen())).toEqual([]);
  await sara.getByText("من دخل إلى جهازك ومتى").click();
  await sara.locator(".as-list li").first().getByText("أحمد").waitFor();
});

test("who talks can help at once, and the call goes on beside it", async () => {
  const world = await createWorld();
  const openChat = async (page: Page, who: string) => {
    await button(page, "المحادثات").click();
    await page.locator(".zv-chat", { hasText: who }).click();
    return page;
  };
  const [sara, ahmad] = await Promise.all([
    world.open("sara", { ...linked, phone: true }).then((page) => openChat(page, "أحمد")),
    world.open("ahmad", linked).then((page) => openChat(page, "سارة")),
  ]);
  await button(ahmad, "اتصال صوتي").click();
  await button(sara, "رد").click();
  await button(ahmad, "المساعدة عن بُعد").click();
  // Asking from within a call needs no code, so join is left out and share answers the request
  // directly.
  await ahmad.getByRole("menuitem", { name: "أريد مساعدته: أطلب رؤية شاشته" }).click();
  await sara.getByText("يعرض مساعدتك").waitFor();
  await share(sara);
  await sees(ahmad, theirScreen);
  // The call is at hand above it, whole or small.
  await button(ahmad, "العودة إلى المكالمة").click();
  // Muting and unmuting show that the call's buttons still work beside the help session. The
  // microphone has to end up on again for the last check of the sound.
  await button(ahmad, "كتم الميكروفون").click();
  await button(ahmad, "تشغيل الميكروفون").click();
  await button(ahmad, "تصغير المكالمة").click();
  // This ends the help and not the call: isOver expects the newest connection closed on both
  // pages, while hears still needs sound to arrive on both.
  await button(ahmad, "إنهاء").click();
  await Promise.all([isOver(sara), isOver(ahmad)]);
  await Promise.all([hears(sara), hears(ahmad)]);
});

test("between two browsers one can only watch", async () => {
  const world = await createWorld();
  const [sara, ahmad] = await Promise.all([
    world.open("sara", linked).then(openHelp),
    world.open("ahmad", linked).then(openHelp),
  ]);
  await join(sara, ahmad);
  await sara.getByText("المتصفح لا يخفي شيئاً").waitFor();
  await share(sara);
  await sees(ahmad, theirScreen);
  // count() doesn't wait, so it is asked only once the picture is live; earlier, a zero could just
  // mean that the bar wasn't there yet.
  expect(await button(sara, "السماح بالتحكم").count()).toBe(0);
  // The page that is shown goes, and the picture with it.
  await sara.reload();
  // Only Ahmad's page can be asked, since the reload has thrown away Sara's list of connections.
  await isOver(ahmad);
});

test("a helper whose app was killed sees and touches again", async () => {
  const world = await createWorld();
  const [sara, first] = await Promise.all([
    world.open("sara", { ...linked, phone: true }).then(openHelp),
    world.open("ahmad", linked).then(openHelp),
  ]);
  await join(sara, first);
  await sara.getByRole("radio", { name: "مشاهدة وتحكم" }).click();
  await share(sara);
  await sees(first, theirScreen);
  await button(sara, "السماح بالتحكم").click();
  await screen(first).getByText("تحكم مفعّل").waitFor();

  // The crash keeps this navigation from ending normally, so it isn't awaited, and its rejection
  // is caught to keep it from failing the run.
  first.goto("chrome://crash").catch(() => {
    // That is what it is for.
  });
  // A page in the same context shares storage with the killed one, and no code is entered again.
  // The init script in linked was added to the first page only, so window.peers can't be counted
  // on here.
  const ahmad = await first.context().newPage();
  await ahmad.goto(first.url());
  await sees(ahmad, theirScreen);
  await screen(ahmad).getByText("تحكم مفعّل").waitFor();
  await goTo(sara, "home");
  await touch(ahmad, 1);
  // The click ends in Ahmad's page before the touch reaches the phone, hence the poll. Exactly 1
  // also means that it arrived only once.
  await expect.poll(() => sara.evaluate(() => window.phone.small.state.get().touches)).toBe(1);
});
