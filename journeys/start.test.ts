/*
 * These tests open the app as sara and check three ways in which content reaches her: over the
 * live socket, after a time without network, and from what the phone itself has kept. The first
 * two have the server take the same message from ahmad through the control call, so no second page
 * is needed. Each test has a world of its own, so the repeated text can't be found from an earlier
 * one.
 */
import { expect, test } from "vitest";
import { createWorld } from "./world";

const message = { scope: "dm", scopeId: "user-ahmad~user-sara", text: "وصلت القهوة" };
const COFFEE = { call: { as: "ahmad", path: "/messages", body: message } };

test("a known person opens the built app and hears at once from others", async () => {
  const { open, control } = await createWorld();
  const sara = await open("sara");
  // Without the live connection the polls would bring it too, half a minute later.
  const live = sara.waitForEvent("websocket");
  // The wait for the socket is set up before the reload; set up after it, the event could already
  // have passed.
  await sara.reload();
  await live;
  await sara.getByRole("button", { name: "المحادثات" }).click();
  await sara.getByText("سعاد العلي").first().waitFor();

  await control(COFFEE);
  // Twenty seconds stay under the half minute of the polls, so only the live way can pass in time.
  await sara.getByText("وصلت القهوة").waitFor({ timeout: 20_000 });
});

test("the home page shows what came while the phone had no network", async () => {
  const { open, control, connect } = await createWorld();
  const sara = await open("sara");
  await sara.getByText("أكمل من حيث توقفت").waitFor();
  await connect(sara, false);
  // The message is sent between the two switches of the network, so the page can learn of it only
  // after it is back.
  await control(COFFEE);
  await connect(sara, true);
  await sara.getByText("وصلت القهوة").waitFor();
});

test("nothing on the home page moves when its chats are read from the phone", async () => {
  const { open } = await createWorld();
  const sara = await open("sara");
  const chat = sara.locator(".zv-chat").first();
  await chat.waitFor();
  // The first visit fills the phone's store; the reload is the one that is measured.
  await sara.reload();
  await chat.waitFor();
  const moved = await sara.evaluate(async () => {
    const shifts: PerformanceEntryList = [];
    const watch = new PerformanceObserver((list) => shifts.push(...list.getEntries()));
    watch.observe({ type: "layout-shift", buffered: true });
    // Entries reach the observer later, not within observe(), so two frames pass before the sum is
    // taken.
    await new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));
    return shifts.reduce((sum, shift) => sum + (shift as PerformanceEntry & { value: number }).value, 0);
  });
  // One line grows by what it counts.
  expect(moved).toBeLessThan(0.01);
});
