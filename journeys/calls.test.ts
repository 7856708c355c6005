/*
 * Plays calls between two pages that already have their shared chat open: a full conversation,
 * calls answered from outside the page, refused or missed, and one that outlives a change of
 * language and a requested restart. sara dials in all of them, and ahmad's page is the one opened
 * as a phone. The tests judge a call by whether sound and picture arrive, then by the call panel
 * going away and by what the chat and the call log keep.
 */
import type { Page } from "playwright";
import { test } from "vitest";
import { hears, linked, sees } from "./links";
import { button, createWorld } from "./world";

const callPanel = (page: Page) => page.locator(".cl2");

async function openChat(page: Page, who: string): Promise<Page> {
  await button(page, "المحادثات").click();
  await page.locator(".zv-chat", { hasText: who }).click();
  await page.locator(".v2-bubble").first().waitFor();
  return page;
}

/** Two phones, each with the chat with the other in front. */
async function meet() {
  const world = await createWorld();
  const [sara, ahmad] = await Promise.all([
    world.open("sara", linked).then((page) => openChat(page, "أحمد")),
    world.open("ahmad", { ...linked, phone: true }).then((page) => openChat(page, "سارة")),
  ]);
  // Returns only when ahmad's answer button is there, so whatever follows acts on a call that is
  // already ringing. The chat must be in front on sara's page, because the call buttons sit there.
  const call = async (kind: "اتصال صوتي" | "مكالمة فيديو") => {
    await button(sara, kind).click();
    await button(ahmad, "رد").waitFor();
  };
  return { world, sara, ahmad, call };
}

/**
 * Waits for the panel to leave the page altogether; a call that is merely minimised is a different
 * state.
 */
const isOver = (page: Page) => callPanel(page).waitFor({ state: "detached" });

test("two people hear and see each other, and go on in the chat meanwhile", async () => {
  const { sara, ahmad, call } = await meet();
  await call("اتصال صوتي");
  await button(ahmad, "رد").click();
  await Promise.all([hears(sara), hears(ahmad)]);
  await button(ahmad, "كتم الميكروفون").click();
  await button(ahmad, "تشغيل الميكروفون").click();

  await button(sara, "تشغيل الكاميرا").click();
  // A shared screen uses the same picture element with the class is-screen, so excluding that
  // class makes sure the camera is what arrives.
  await sees(ahmad, ".cl2-peer:not(.is-screen)");
  await ahmad.getByText("الطرف الآخر يطلب تشغيل الفيديو.").waitFor();
  await button(ahmad, "تشغيل الفيديو").click();
  await sees(sara, ".cl2-peer:not(.is-screen)");
  await button(ahmad, "تبديل الكاميرا").click();
  await button(ahmad, "مشاركة الشاشة").click();
  await sees(sara, ".is-screen");
  await button(ahmad, "إيقاف").click();
  await sara.locator(".is-screen").waitFor({ state: "hidden" });
  await button(sara, "إيقاف الكاميرا").click();
  await ahmad.locator(".cl2.is-blank").waitFor();

  await button(sara, "تصغير المكالمة").click();
  await sara.getByLabel("رسالتك").fill("الصورة وصلتك؟");
  await button(sara, "إرسال").click();
  // Checked again with the panel minimised and a message sent, since neither may interrupt the
  // sound.
  await hears(sara);
  await button(ahmad, "إنهاء المكالمة").click();
  await Promise.all([isOver(sara), isOver(ahmad)]);
  await ahmad.locator(".v2-bubble", { hasText: "الصورة وصلتك؟" }).waitFor();
  await ahmad.locator(".zv-call", { hasText: "مكالمة صوتية واردة" }).last().waitFor();
});

test("a call is answered in the notification, or not at all, and leaves its trace", async () => {
  const { world, sara, ahmad, call } = await meet();
  await call("مكالمة فيديو");
  // Asks the server for the call as ahmad sees it, because the id is needed to answer without
  // touching his page's buttons.
  const { call: record } = await world.control<{ call: { id: string } }>({ call: { as: "ahmad", path: "/calls" } });
  // The launch target has to be in place before the event: visibilitychange is what makes the page
  // look for it, as if the app had just come to the front.
  await ahmad.evaluate((id) => {
    window.phone.answer("ZorvaRuntime", "takeLaunchTarget", { call: id, answer: true }, 1);
    document.dispatchEvent(new Event("visibilitychange"));
  }, record.id);
  await Promise.all([hears(sara), hears(ahmad)]);
  await button(sara, "إنهاء المكالمة").click();
  await Promise.all([isOver(sara), isOver(ahmad)]);

  // Both replies end the call before any sound flows, and sara reads a different reason for each.
  // She closes the error at the end of a pass so that the call button can be used in the next one.
  for (const [reply, news] of [
    ["مشغول", /مشغول الآن/],
    ["رفض", /رفض المكالمة/],
  ] as const) {
    await call("اتصال صوتي");
    await button(ahmad, reply).click();
    await sara.locator(".v2-call-error").getByText(news).waitFor();
    await button(sara, "إغلاق").click();
  }

  await call("اتصال صوتي");
  // Hanging up while it still rings is what turns the call into a missed one on ahmad's side.
  await button(sara, "إنهاء المكالمة").click();
  await isOver(ahmad);
  await ahmad.locator(".zv-call", { hasText: "مكالمة صوتية فائتة" }).last().waitFor();
  await button(ahmad, "الرجوع للمحادثات").click();
  await button(ahmad, "المزيد").click();
  await ahmad.getByText("سجل المكالمات").click();
  await ahmad.locator(".zv-cl", { hasText: "سارة" }).first().getByText("فائتة").waitFor();
});

test("another language, or a new start for everybody, doesn't cut a call off", async () => {
  const { world, sara, ahmad, call } = await meet();
  await call("اتصال صوتي");
  await button(ahmad, "رد").click();
  await hears(sara);
  await button(sara, "تصغير المكالمة").click();
  await button(sara, "الرجوع للمحادثات").click();
  await button(sara, "الإعدادات").click();
  await sara.getByText("اللغة", { exact: true }).click();
  await sara.getByRole("radio", { name: "English" }).click();
  await button(sara, "ليس الآن").click();

  // Puts a restart mark in sara's storage that is behind the number 2 given to the server next, so
  // a restart is due as soon as her page looks.
  await sara.evaluate(() => localStorage.setItem("zorva.restart", "1"));
  await world.control({ restart: 2 });
  await sara.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));
  // Sound that still arrives shows that the page has put the restart off while the call lasts.
  await hears(sara);
  // Listening starts before ahmad hangs up. The load could otherwise be over before anyone waits
  // for it, and the test would hang.
  const restarts = sara.waitForEvent("load");
  await button(ahmad, "إنهاء المكالمة").click();
  await restarts;
  await sara.getByText("أهلاً بعودتك").waitFor();
});
