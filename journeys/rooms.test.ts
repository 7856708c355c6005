/*
 * Plays voice rooms with one or two people at once, in pages of their own that share one server.
 * What one person does is checked on the other's page wherever both take part, so it has to have
 * gone through the server. The tests cover meeting and parting, invitations, the choice between a
 * room and a call, a required update, and maintenance. Their steps build on each other: a seat
 * must be granted before a microphone can be turned on.
 */
import type { Page } from "playwright";
import { test } from "vitest";
import { createWorld, type Opening } from "./world";

/**
 * Spread or passed as it is to each opening below. The microphone is granted beforehand, so no
 * permission prompt stands in the way.
 */
const opening: Opening = {
  context: { permissions: ["microphone"] },
  async before(page) {
    // Gifts and entrances are cards.
    await page.addInitScript(() => localStorage.setItem("zorva2.prefs.v1", JSON.stringify({ motion: "off" })));
  },
};

/**
 * Finds a part of the name, too: "قهوة الصبح" matches a room's row as well as the bar that leads
 * back to it. Where several buttons match at once, the caller has to pick one, or the click fails.
 */
const button = (page: Page, name: string) => page.getByRole("button", { name });
const seatOf = (page: Page, who: string) => page.locator(".rm-seat", { hasText: who });

async function openRooms(page: Page): Promise<void> {
  await button(page, "المزيد").click();
  await button(page, "الغرف الصوتية").click();
}

/** The app itself listens, and lights the seat of whoever is loud enough. */
const hears = (page: Page, who: string) => page.locator(".rm-seat.is-speaking", { hasText: who }).waitFor();

test("two people meet in a room, hear each other, give and part", async () => {
  const world = await createWorld();
  const [sara, ahmad] = await Promise.all([world.open("sara", opening), world.open("ahmad", opening)]);
  await Promise.all([openRooms(sara), openRooms(ahmad)]);
  await button(sara, "غرفة جديدة").click();
  await sara.getByLabel("اسم الغرفة").fill("قهوة الصبح");
  await button(sara, "إنشاء الغرفة").click();
  await seatOf(sara, "سارة").waitFor();

  await button(ahmad, "قهوة الصبح").click();
  // Takes the last match, since a click on a locator that finds several buttons is an error.
  await button(ahmad, "اطلب الكلمة").last().click();
  await button(sara, "موافقة").click();
  await seatOf(ahmad, "أحمد").waitFor();
  await Promise.all([sara, ahmad].map((page) => button(page, "تشغيل الميكروفون").click()));
  // Crosswise: a person's seat has to light up on the other one's page, so sound must have
  // travelled both ways.
  await Promise.all([hears(sara, "أحمد"), hears(ahmad, "سارة")]);

  await button(ahmad, "هدية").click();
  await ahmad.getByRole("radio", { name: "نجمة" }).click();
  await button(ahmad, "إرسال").click();
  await sara.getByText("أرسل نجمة إلى").waitFor();
  await button(ahmad, "إغلاق النافذة").click();

  // Whoever is in a room still is after a new start, and finds the way back from everywhere, out of a chat too.
  await sara.reload();
  await button(sara, "أنت في غرفة").waitFor();
  await button(sara, "المحادثات").click();
  await sara.locator(".zv-chat", { hasText: "أحمد" }).click();
  await sara.locator(".v2-bubble").first().waitFor();
  await button(sara, "قهوة الصبح").click();
  // The new start has turned the microphone off, so it is turned on again before Ahmad can hear
  // anything.
  await button(sara, "تشغيل الميكروفون").click();
  await hears(ahmad, "سارة");

  await button(ahmad, "مغادرة").click();
  // Whoever leaves loses the seat on the other's page, while the room itself goes on and can be
  // entered from the list.
  await seatOf(sara, "أحمد").waitFor({ state: "detached" });
  await openRooms(ahmad);
  await ahmad.locator(".rm-row", { hasText: "قهوة الصبح" }).getByText("دخول").waitFor();
});

test("whoever is elsewhere in the app is asked into a room, given a seat there, and thrown out", async () => {
  const world = await createWorld();
  const [sara, ahmad] = await Promise.all([world.open("sara", opening), world.open("ahmad", opening)]);
  await openRooms(sara);
  await button(sara, "غرفة جديدة").click();
  await sara.getByLabel("اسم الغرفة").fill("قهوة الصبح");
  await button(sara, "إنشاء الغرفة").click();
  // The bar's part comes after the first page: whoever is in a room has it.
  await openRooms(ahmad);
  await button(ahmad, "سهرة عود وحكي").click();
  await button(ahmad, "الرئيسية").click();
  await button(ahmad, "أنت في غرفة").waitFor();
  await button(sara, "دعوة صديق").click();
  await sara.locator(".rm-invite .zv-row", { hasText: "أحمد" }).getByRole("button").click();
  await button(sara, "إغلاق النافذة").click();
  const invitation = ahmad.getByRole("alertdialog", { name: "دعوة إلى غرفة صوتية" });
  // Ahmad still sits in another room, so the first try is turned down with a text in the
  // invitation. The invitation stays, and the same button works after he has left.
  await button(ahmad, "انضم").click();
  await invitation.getByText("غادرها أولاً").waitFor();
  await button(ahmad, "أنت في غرفة").click();
  await button(ahmad, "مغادرة").click();
  await button(ahmad, "انضم").click();
  await seatOf(ahmad, "سارة").waitFor();

  await button(ahmad, "اطلب الكلمة").last().click();
  // He goes back to the first page before the seat is granted, so the news has to reach him
  // outside the room.
  await button(ahmad, "الرئيسية").click();
  await button(sara, "موافقة").click();
  await ahmad.getByText("صار لك مقعد في الغرفة.").waitFor();
  await button(sara, "أحمد").click();
  // The first press just arms the button, which then asks for another press to confirm.
  await button(sara, "إخراجه من الغرفة").click();
  await button(sara, "اضغط مرة أخرى للتأكيد").click();
  await ahmad.getByText("أخرجك المشرف من الغرفة.").waitFor();
});

test("one speaks in one place: a call ends the room, and a room the call", async () => {
  const world = await createWorld();
  const [sara, ahmad] = await Promise.all([world.open("sara", opening), world.open("ahmad", opening)]);
  await Promise.all([openRooms(sara), openRooms(ahmad)]);
  await button(sara, "سهرة عود وحكي").click();
  await sara.locator(".rm-stage").waitFor();

  await button(sara, "المحادثات").click();
  await sara.locator(".zv-chat", { hasText: "أحمد" }).click();
  await button(sara, "اتصال صوتي").click();
  // Exact, because these two letters also occur inside longer names.
  await ahmad.getByRole("button", { name: "رد", exact: true }).press("Enter");
  // The call would otherwise cover the list of rooms, which Ahmad needs below.
  await button(ahmad, "تصغير المكالمة").click();
  // Sara's bar goes when the call is answered, which shows that she has left the room and not just
  // its page.
  await sara.locator(".rm-bar").waitFor({ state: "detached" });

  await button(ahmad, "سهرة عود وحكي").click();
  await ahmad.locator(".rm-stage").waitFor();
  // Ahmad's entering the room has to end the call on both sides, so the call's view is awaited to
  // vanish on Sara's page too.
  await Promise.all([sara, ahmad].map((page) => page.locator(".cl2").waitFor({ state: "detached" })));
});

test("whoever must update the app first isn't heard in the room any more", async () => {
  const world = await createWorld();
  const sara = await world.open("sara", { ...opening, phone: true });
  const ahmad = await world.open("ahmad", opening);
  await Promise.all([openRooms(sara), openRooms(ahmad)]);
  await Promise.all([sara, ahmad].map((page) => button(page, "سهرة عود وحكي").click()));
  // Looked up on Ahmad's page, since the question is whether the others still have Sara in the
  // room.
  const listener = ahmad.locator(".rm-strip button", { hasText: "سارة" });
  await listener.waitFor();
  const release = { id: "r", version: "2", version_code: 99, url: "https://zorva.test/a.apk", sha256: "", size: 1 };
  await world.control({ release: { ...release, required: true } });
  // Stands for the app coming back into view, so the test needn't wait for the app to look for
  // news by itself.
  await sara.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));
  await sara.getByRole("alertdialog", { name: "يتوفر تحديث جديد" }).waitFor();
  // The dialog on Sara's phone isn't enough: she must be gone from the room for Ahmad as well.
  await listener.waitFor({ state: "detached" });
});

test("maintenance takes the rooms away, but not the microphone's key from whoever speaks in one", async () => {
  const world = await createWorld();
  const sara = await world.open("sara", opening);
  await openRooms(sara);
  await button(sara, "غرفة جديدة").click();
  await sara.getByLabel("اسم الغرفة").fill("قهوة الصبح");
  await button(sara, "إنشاء الغرفة").click();
  await button(sara, "تشغيل الميكروفون").click();
  await world.control({ maintenance: { enabled: true, message: "نعود بعد قليل" } });
  // Leaves the room's page but not the room, so the notice and the bar can be on screen together.
  await button(sara, "الرئيسية").click();
  await sara.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));
  const notice = sara.getByText("نعود بعد قليل");
  await notice.waitFor();
  // The bar still has to lead into the room during maintenance, because the buttons to mute and to
  // leave are there.
  await button(sara, "أنت في غرفة").click();
  await button(sara, "كتم الميكروفون").click();
  await button(sara, "مغادرة").click();
  // After leaving, the notice has to be back in place of the rooms.
  await notice.waitFor();
});
