/*
 * Checks two live cards in one chat, a poll and a shared position. Messages that need no page are
 * posted straight to the server, and the pages are then opened on the chat. Position comes from
 * the browser context, so two pages of the same person can stand in different places, and the test
 * can tell which device is being followed.
 */
import { expect, test } from "vitest";
import { button, createWorld } from "./world";

/**
 * The id joins both user ids with a tilde, and it is the same whichever of the two is writing.
 */
const CHAT = { scope: "dm", scopeId: "user-ahmad~user-sara" };

test("two people answer a poll, and one follows the other's phone until she stops sharing her place", async () => {
  const world = await createWorld();
  const say = (as: string, payload: object) =>
    world.control({ call: { as, path: "/messages", body: { ...CHAT, payload } } });
  // Without a position, context stays undefined and the page gets no geolocation permission.
  const open = async (person: string, friend: string, geolocation?: { latitude: number; longitude: number }) => {
    const context = geolocation && { geolocation, permissions: ["geolocation"] };
    const page = await world.open(person, { context });
    await page.getByRole("button", { name: "المحادثات", exact: true }).click();
    await page.locator(".zv-chat", { hasText: friend }).click();
    return page;
  };

  await say("ahmad", { type: "poll", question: "أي ساعة؟", options: ["الخمسة", "الستة"] });
  const [ahmad, sara] = await Promise.all([
    open("ahmad", "سارة"),
    open("sara", "أحمد", { latitude: 35.5, longitude: 35.7 }),
  ]);
  await sara.getByRole("button", { name: "الستة" }).click();
  await sara.getByRole("button", { name: "الستة", pressed: true }).waitFor();
  await ahmad.getByText("المشاركات: 1").waitFor();

  // Her tablet lies at home, with the same chat open.
  const tablet = await open("sara", "أحمد", { latitude: 33.1, longitude: 35.7 });
  await button(sara, "إرفاق").click();
  await sara.getByText("الموقع", { exact: true }).click();
  await sara.getByRole("radio", { name: /مباشر ساعة/ }).check();
  await button(sara, "بدء الموقع المباشر").click();
  const card = ahmad.locator(".v2-message-location");
  await card.getByText(/^موقع مباشر · يتبقى/).waitFor();
  await tablet.getByText("يُحدَّث موقعك من الجهاز الذي بدأت المشاركة منه.").waitFor();
  // Only the phone moves, from 35.5 to 35.6, while the tablet stays at 33.1. A tablet link
  // containing 35.6 can therefore have come only from the phone's update.
  await sara.context().setGeolocation({ latitude: 35.6, longitude: 35.7 });
  for (const page of [ahmad, tablet]) {
    const maps = page.getByRole("link", { name: "فتح في الخرائط" });
    await expect.poll(() => maps.getAttribute("href")).toContain("35.6");
  }

  // The sharing is stopped on the device that did not start it, and must end for the phone and the
  // friend as well.
  await button(tablet, "إيقاف المشاركة").click();
  await card.getByText("توقفت المشاركة").waitFor();
  await sara.getByText("توقفت المشاركة").waitFor();
});
