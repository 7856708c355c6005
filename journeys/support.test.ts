/*
 * Support tickets are played from both sides, by the person who asks and by the staff who answer.
 * The first test follows one ticket through failed uploads, transfer, escalation, closing, rating
 * and appeal; the second switches the workflow feature off and checks the simple form. Several
 * pages are open at once, so after one of them acts, the clock is moved by the interval at which
 * the other asks again. The helpers carry the steps that come back: reaching support, opening a
 * ticket and using one of its tools.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import { button, createWorld, type Opening } from "./world";

type World = Awaited<ReturnType<typeof createWorld>>;

/** so often an open ticket is asked for, its talk, and the list */
const [TICKET_MS, TALK_MS, LIST_MS] = [8_000, 15_000, 20_000];
const clock = { clock: true } as const;
const tab = (page: Page, name: string) => page.getByRole("tab", { name });

async function openSupport(world: World, who: string, opening: Opening = clock) {
  const page = await world.open(who, opening);
  await toSupport(page);
  return page;
}

/**
 * Kept apart from openSupport because a page that was reloaded must walk here again without being
 * opened anew.
 */
async function toSupport(page: Page) {
  await button(page, "الإعدادات").click();
  await page.getByRole("button", { name: /^المساعدة والدعم/ }).click();
  await page.getByRole("heading", { name: "المساعدة والدعم" }).waitFor();
}

async function openTicket(page: Page, subject: string) {
  await tab(page, "قائمة الدعم").click();
  await page.getByRole("button", { name: subject }).click();
  await page.getByRole("heading", { name: subject }).waitFor();
}

/**
 * Without fill the tool acts on the first click. With it a form is filled and confirmed; an empty
 * function thus means that the form is sent as it stands. The closing wait keeps the next step
 * from starting before the action is recorded.
 */
async function use(page: Page, tool: string, fill?: () => Promise<void>) {
  await button(page, tool).click();
  if (fill) {
    await fill();
    await button(page, "تنفيذ").click();
  }
  await page.getByText("تم حفظ الإجراء في سجل التذكرة.").waitFor();
}

/**
 * The bytes are just text holding the name, so the three pictures differ from each other.
 */
const photo = (name: string) => ({ name, mimeType: "image/png", buffer: Buffer.from(`picture ${name}`) });

test("a ticket's whole life, from evidence over a line that breaks to an appeal that opens it again", async () => {
  const world = await createWorld();
  const subject = "اختفت رسائلي المثبتة";
  const layla = await openSupport(world, "layla");
  await tab(layla, "تذكرة جديدة").click();
  await layla.getByLabel("عنوان المشكلة").fill(subject);
  await layla.getByLabel("شرح المشكلة").fill("ثبّتّ ثلاث رسائل أمس ولم أجدها اليوم.");
  await layla.getByLabel("أين يظهر الخلل؟").selectOption({ label: "المحادثات" });
  await layla.locator("input[type=file]").setInputFiles(["1.png", "2.png", "3.png"].map(photo));
  // The rule for a single upload without delay stands before the one with the 503, so that the
  // sending breaks off midway and not at its very start.
  await world.control({
    next: [
      { path: "/upload", times: 1, fate: { late: 0 } },
      { path: "/upload", status: 503 },
    ],
  });
  await button(layla, "إرسال التذكرة").click();
  await layla.getByText(/^تم حفظ مسودة خاصة بك على الخادم/).waitFor();

  // After the reload the chosen files are gone from the form; going on must work from the draft
  // that the server holds.
  await layla.reload();
  await toSupport(layla);
  await tab(layla, "تذكرة جديدة").click();
  // A second break, now at the ticket's own request: the alert must appear, and the same button
  // must then carry the sending through.
  await world.control({ next: { path: "/ticket-workflow", method: "POST", fate: "cut" } });
  await button(layla, "متابعة الإرسال").click();
  await layla.getByRole("alert").waitFor();
  await button(layla, "متابعة الإرسال").click();
  await layla.getByRole("heading", { name: subject }).waitFor();
  // Exactly three: the repeated attempts may neither lose a picture nor add one twice.
  await expect.poll(() => layla.locator(".v2-bubble img").count()).toBe(3);

  const rami = await openSupport(world, "rami", { ...clock, phone: true });
  await openTicket(rami, subject);
  await use(rami, "استلام التذكرة");
  await rami.getByLabel("رسالتك").fill("أهلاً ليلى، أبحث عنها.");
  await button(rami, "إرسال").click();
  // Layla's page asks for the talk every 15 seconds, so the reply needs that much time to reach
  // it.
  await world.jump(TALK_MS);
  await layla.getByText("أهلاً ليلى، أبحث عنها.").waitFor();
  await layla.getByText("رامي الأسعد").first().waitFor();
  await use(rami, "تحويل لموظف", () => rami.getByLabel("اسم المستخدم").fill("dana"));
  // Once the ticket is handed to dana, the tool for handing it on has to vanish from rami's page.
  // It is polled, as the page may need a moment.
  await expect.poll(() => button(rami, "تحويل لموظف").count()).toBe(0);
  await rami.close();

  const dana = await openSupport(world, "dana", { ...clock, phone: true });
  await openTicket(dana, subject);
  await use(dana, "تصعيد للإدارة", () => dana.getByLabel("السبب").fill("عند أكثر من شخص."));
  // The empty function still presses the confirming button: the closing note is left blank.
  await use(dana, "إغلاق وأرشفة PDF", async () => {});
  await world.jump(TICKET_MS);
  await dana.getByText("التذكرة مغلقة. يمكنك قراءة السجل.").waitFor();

  await layla.getByRole("radio", { name: /^٤/ }).click();
  await button(layla, "إرسال التقييم").click();
  await layla.getByText("شكراً لتقييمك", { exact: true }).waitFor();
  const [archive] = await Promise.all([layla.waitForEvent("download"), button(layla, "تنزيل سجل التذكرة PDF").click()]);
  expect(archive.suggestedFilename()).toMatch(/^ZV-\d+\.pdf$/);
  await layla.getByLabel("سبب الاعتراض").fill("لم تعد الرسائل بعد.");
  await button(layla, "إرسال الاعتراض").click();
  await layla.getByText("قيد المراجعة").waitFor();

  await world.jump(TICKET_MS);
  await dana.getByText("قيد المراجعة").waitFor();
  // Dana closed the ticket herself and gets no button to refuse the appeal. The line above waits
  // until her page shows the appeal, without which the count would be zero too early.
  expect(await button(dana, "رفض الاعتراض").count()).toBe(0);
  await dana.close();
  const ayoubi = await openSupport(world, "ayoubi");
  await openTicket(ayoubi, subject);
  await ayoubi.getByLabel("سبب قرار الاعتراض").fill("محقة.");
  await button(ayoubi, "قبول الاعتراض وإعادة الفتح").click();
  // The message field is the sign that the ticket is open again: first on the page that decided,
  // then, after a jump of 8 seconds, on layla's.
  await ayoubi.getByLabel("رسالتك").waitFor();
  await world.jump(TICKET_MS);
  await layla.getByLabel("رسالتك").waitFor();
  await layla.getByRole("button", { name: /^سجل التذكرة/ }).click();
  await layla.getByText("قُبل الاعتراض وأُعيد فتح التذكرة لمراجعة مستقلة").waitFor();
});

test("the simple form loses no details, and its ticket's tools follow the roles", async () => {
  const world = await createWorld();
  // The feature is switched off before any page opens, so that the form is the simple one from the
  // start.
  await world.control({ features: { ticketWorkflowV2: false } });
  const sara = await openSupport(world, "sara");
  await tab(sara, "تذكرة جديدة").click();
  await sara.getByRole("radio", { name: /^اقتراح/ }).click();
  await sara.getByLabel(/^عنوان الطلب/).fill("زر للبحث في التذاكر");
  await sara.getByLabel(/^اشرح التفاصيل/).fill("أريد أن أجد ما كتبته قبل شهر.");
  // The details travel as a message of their own, and that request meets the 503. They must stay
  // visible to sara and, after the jump of two seconds, be readable for rami as well.
  await world.control({ next: { path: "/messages", method: "POST", status: 503 } });
  await button(sara, "إرسال التذكرة").click();
  await sara.getByText("أريد أن أجد ما كتبته قبل شهر.").waitFor();
  await world.jump(2_000);

  const rami = await openSupport(world, "rami", { ...clock, phone: true });
  await openTicket(rami, "زر للبحث في التذاكر");
  await rami.getByText("أريد أن أجد ما كتبته قبل شهر.").waitFor();
  // Before rami takes the ticket the tool for its priority is missing; two steps further on he
  // uses it.
  expect(await button(rami, "تغيير الأولوية").count()).toBe(0);
  await use(rami, "استلام التذكرة");
  await use(rami, "تغيير الأولوية", () => rami.getByRole("radio", { name: "مرتفعة" }).click());
  await use(rami, "إغلاق وأرشفة PDF", () => rami.getByLabel("ملاحظة الإغلاق (اختيارية)").fill("موجود منذ أمس."));
  await world.jump(TICKET_MS);
  await use(rami, "إعادة فتح", () => rami.getByLabel("السبب").fill("سألت من جديد."));
  await world.jump(TICKET_MS);
  await sara.getByText("قيد المتابعة").first().waitFor();

  await button(rami, "رجوع").click();
  // The list is asked for every 20 seconds; the ticket must still stand in it after the next
  // answer.
  await world.jump(LIST_MS);
  await rami.getByRole("button", { name: "زر للبحث في التذاكر" }).waitFor();
});
