/*
 * Runs the call overlay in a real browser, with the app's calls replaced by two plain stores and a
 * few spies. A test draws the overlay first and then enters a state, so it meets the change as
 * well as the result. It looks at what is on the screen, where focus and touches land, and which
 * actions were asked for. Stores, spies and the draw counter are shared between the tests, so each
 * one begins with cleared spies, finished animations and an idle call.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { device } from "../../core/app";
import { emit } from "../../core/events";
import type { Store } from "../../core/store";
import { TOAST_MS } from "../../state/actions";
import { button, show } from "../../ui/testScreen";
import { calls } from "../app";
import type { CallRecord } from "../records";
import { CallOverlay } from "./CallOverlay";
import { type CallMedia, type CallState, type CallView, NO_MEDIA } from "./state";
import "../../ui/base.css";

/**
 * Vitest lifts vi.mock above the imports, so the counter used in its factory has to be lifted as
 * well. The badges are part of the panel's name, which makes each draw of the panel count here.
 */
const draws = vi.hoisted(() => ({ panel: 0 }));
vi.mock("../../people/badges/UserBadges", () => ({
  UserBadges() {
    draws.panel++;
    return null;
  },
}));
vi.mock("../app", async () => {
  const { createStore } = await import("../../core/store");
  // Only the actions named here exist in the tests; a component that calls another one needs it
  // added to the list.
  const actions = ["answerCall", "hangUp", "replyBusy", "leaveProblem", "dropToVoiceMessages", "attend"].map((name) => [
    name,
    vi.fn(),
  ]);
  // Both stores are empty at first and get their real shape from enter, before each test.
  const media = createStore({});
  return {
    calls: { ...createStore({}), media, controls: () => undefined, ...Object.fromEntries(actions) },
  };
});

const view = calls as unknown as Store<CallView>;
const media = calls.media as Store<CallMedia>;
const call = { id: "0a1b2c3d-1", peer: { id: "user-sara", name: "سارة" }, mode: "audio", incoming: true } as CallRecord;
const talking: CallState = { step: "talking", call, since: Date.now() };

/**
 * Sets both stores whole. The media begin from NO_MEDIA each time, and a problem or brokenWith
 * from an earlier state is gone unless it is given again.
 */
function enter(state: CallState, part: Partial<CallMedia> = {}, more: Partial<CallView> = {}): void {
  view.set({ state, problem: "", ...more });
  media.set({ ...NO_MEDIA, ...part });
}
/**
 * The button that ends the call has neither class, so a call that is being prepared gives an empty
 * list though it can be ended.
 */
const shownKeys = () => [...document.querySelectorAll(".cl2-key, .cl2-act")].map((key) => key.textContent);

/**
 * After a call that filled the screen, an animation on the body keeps touches off for a moment.
 * Finishing it ends that moment without a real wait.
 */
const letTouch = () => {
  for (const rest of document.body.getAnimations()) rest.finish();
};

beforeEach(() => {
  vi.clearAllMocks();
  letTouch();
  enter({ step: "idle" });
});

const always = ["الميكروفون"];
const typed = "رد مكتوب";
const inCall = ["الشاشة", "الصوت والصورة", "مساعدة", "إضافة"];
test.each<[string, CallState, Partial<CallMedia>, string[]]>([
  ["a call that comes in", { step: "ringing", call }, {}, ["مشغول", "مرّر للأعلى للقبول", "رفض"]],
  ["one that is being prepared", { step: "preparing", peer: call.peer, mode: "audio" }, {}, []],
  ["one that rings there", { step: "calling", call }, { isOpen: true, mayShow: true }, always],
  [
    "a video call that rings there",
    { step: "calling", call },
    { isOpen: true, isVideo: true },
    [...always, "الكاميرا"],
  ],
  ["a voice call", talking, { isOpen: true, mayShow: true }, [...always, typed, "الكاميرا", ...inCall]],
  ["a voice call without the right to video", talking, { isOpen: true }, [...always, typed, ...inCall]],
  [
    "a video call",
    talking,
    { isOpen: true, isVideo: true, isCameraOn: true, isMuted: true, isSharing: true },
    ["مكتوم", typed, "الكاميرا", "تبديل", "إيقاف العرض", "الصوت والصورة", "مساعدة", "إضافة"],
  ],
])("%s has its keys, always in the same order", async (_, state, part, keys) => {
  // The overlay is drawn idle and the state entered after that, so the keys come by an update; the
  // poll waits for it.
  show(<CallOverlay />);
  enter(state, part);
  await expect.poll(shownKeys).toEqual(keys);
});

test("who calls is said as soon as it rings", async () => {
  show(<CallOverlay />);
  enter({ step: "ringing", call });
  const panel = page.getByRole("dialog", { name: "مكالمة صوتية" });
  // Focus has to be on the panel itself, not on a key that the next key stroke would press.
  await expect.element(panel).toHaveFocus();
  await expect.element(panel).toHaveAccessibleDescription(/سارة.*مكالمة صوتية واردة/);
});

test("a tap answers, and so does drawing the button far enough up", async () => {
  show(<CallOverlay />);
  enter({ step: "ringing", call });
  const accept = button("رد");
  await expect.element(accept).toBeVisible();
  // Not a tap that was on its way as the call came.
  const { x, y } = accept.element().getBoundingClientRect();
  // The point is 40 pixels right of and 120 below the button's corner, measured once and kept.
  const isMet = () => accept.element().contains(document.elementFromPoint(x + 40, y + 120));
  // The animation that brings the button in is held at its first moment and then finished: at the
  // start a tap at the point misses the button, at the end it meets it.
  const [rest] = accept.element().parentElement?.getAnimations() ?? [];
  rest?.pause();
  if (rest) rest.currentTime = 0;
  expect(isMet()).toBe(false);
  rest?.finish();
  expect(isMet()).toBe(true);
  // Moves the pointer up by way pixels and gives the number of answers so far. A way of 50 leaves
  // it at 0, 80 brings it to 1, and the tap after that makes it 2.
  const drag = async (way: number) => {
    const { left, top, width } = accept.element().getBoundingClientRect();
    const from = { x: left + width / 2, y: top + 100 };
    await userEvent.dragAndDrop(page.getByRole("dialog"), page.getByRole("dialog"), {
      sourcePosition: from,
      targetPosition: { x: from.x, y: from.y - way },
    });
    return vi.mocked(calls.answerCall).mock.calls.length;
  };
  expect(await drag(50)).toBe(0);
  expect(await drag(80)).toBe(1);
  await accept.click();
  expect(calls.answerCall).toHaveBeenCalledTimes(2);
});

test("a finger on its way to a key, as the other side ends a call that fills the screen, presses nothing below", async () => {
  const { host } = show(<CallOverlay />);
  host.style.cssText = "position: fixed; inset: 0";
  // The host fills the screen in place of the app below, so this is true only when a touch would
  // get through to it.
  const isMet = () => document.elementFromPoint(180, 600) === host;
  // However slow the machine.
  const animate = vi.spyOn(document.body, "animate");
  // Stretches the pause for touches from 300 ms to a minute, so that it can't run out before the
  // check.
  animate.mockImplementation((frames) => Element.prototype.animate.call(document.body, frames, 60_000));
  onTestFinished(() => animate.mockRestore());
  // A call put aside covers nothing, so its end leaves touches alone.
  enter(talking);
  await button("تصغير المكالمة").click();
  enter({ step: "idle" });
  await expect.poll(isMet).toBe(true);

  // This one fills the screen as it ends, so touches stay off until the animation is finished.
  enter({ step: "ringing", call });
  await expect.element(button("رد")).toBeVisible();
  enter({ step: "idle" });
  await expect.element(button("رد")).not.toBeInTheDocument();
  expect(isMet()).toBe(false);
  letTouch();
  expect(isMet()).toBe(true);
});

test("a step back puts a call aside once the two talk, and changes nothing before", async () => {
  show(<CallOverlay />);
  enter({ step: "ringing", call });
  await expect.element(button("رد")).toBeVisible();
  // False means that the step back was taken. While it rings the layer takes it too, but putAside
  // is handed isTalking, which is false, and the call stays as it is.
  expect(emit("back")).toBe(false);
  await expect.element(button("رد")).toBeVisible();

  enter(talking, { isOpen: true });
  await expect.element(button("تصغير المكالمة")).toBeVisible();
  expect(emit("back")).toBe(false);
  await expect.element(button("العودة إلى المكالمة")).toBeVisible();
  expect(document.querySelector(".cl2")?.hasAttribute("inert")).toBe(true);
  // The app below has the step back to itself again.
  expect(emit("back")).toBe(true);
  // hangUp is a spy and changes no state, so the call is still there to return to.
  await button("إنهاء المكالمة").click();
  expect(calls.hangUp).toHaveBeenCalledOnce();
  await button("العودة إلى المكالمة").click();
  await expect.element(button("تصغير المكالمة")).toBeVisible();
});

test("the clock and the link's quality are drawn alone", async () => {
  show(<CallOverlay />);
  enter(talking, { isOpen: true });
  const clock = page.getByText(/^\d+:\d\d$/);
  await expect.element(clock).toBeVisible();
  // The count is taken before two changes, a new grade and the clock's next second. If it is the
  // same at the end, neither of them drew the panel.
  const [time, before] = [clock.element().textContent, draws.panel];
  media.set((now) => ({ ...now, grade: "poor" }));
  await expect.element(page.getByRole("img", { name: "جودة الاتصال ضعيفة" })).toBeVisible();
  await expect.poll(() => clock.element().textContent).not.toBe(time);
  expect(draws.panel).toBe(before);
});

test("on a turned phone the question for the camera leaves the running time in sight", async () => {
  // The size of the page outlasts a test, so it is put back for those that follow.
  onTestFinished(() => page.viewport(360, 740));
  await page.viewport(640, 320);
  show(<CallOverlay />);
  enter(talking, { isOpen: true, isVideo: true, isCameraInvited: true });
  const question = page.getByRole("dialog", { name: "تشغيل الكاميرا" });
  await expect.element(question).toBeVisible();
  const clock = page.getByText(/^\d+:\d\d$/).element();
  const { top } = question.element().getBoundingClientRect();
  // With a height of only 320 pixels the two could overlap; the clock's lower edge has to be above
  // the question's upper one.
  expect(clock.getBoundingClientRect().bottom).toBeLessThan(top);
});

test("a poor line, or one that broke, leads to a voice message", async () => {
  const openChat = vi.fn(() => false);
  show(<CallOverlay onOpenDropChat={openChat} />);
  enter(talking, { isOpen: true, isPoor: true });
  await button("اتصال ضعيف؟ افتح خيار الرسائل").click();
  await button("أنهِ المكالمة وافتح المحادثة").click();
  expect(calls.dropToVoiceMessages).toHaveBeenCalledOnce();

  enter({ step: "idle" }, {}, { problem: "انقطع الاتصال.", brokenWith: "user-sara" });
  await expect.element(page.getByRole("alert")).toHaveTextContent("انقطع الاتصال.");
  await button("افتح المحادثة لإرسال رسالة صوتية").click();
  expect(openChat).toHaveBeenCalledWith("user-sara");
  // What openChat answers is handed on: it gives false here, and so leaveProblem gets false.
  expect(calls.leaveProblem).toHaveBeenCalledWith(false);
});

test("what only tells how a call ended goes by itself; an offer stays, and so does what a running call has to say", async () => {
  const wait = vi.spyOn(device.clock, "after");
  // Picks the waits that last as long as a notice and gives what each would run at its end.
  const passes = () => wait.mock.calls.filter(([ms]) => ms === TOAST_MS).map(([, run]) => run);
  const alert = page.getByRole("alert");
  show(<CallOverlay onOpenDropChat={() => true} />);
  enter({ step: "idle" }, {}, { problem: "انقطع الاتصال.", brokenWith: "user-sara" });
  await expect.element(alert).toBeVisible();
  enter(talking, { isOpen: true }, { problem: "تعذر تحديث المكالمة." });
  await expect.element(alert).toHaveTextContent("تعذر تحديث المكالمة.");
  // The first problem came with an offer and the second during a call, so neither may have started
  // a wait.
  expect(passes()).toEqual([]);

  enter({ step: "idle" }, {}, { problem: "سارة رفض المكالمة." });
  await expect.poll(passes).toHaveLength(1);
  // Runs the end of the wait by hand instead of letting the time pass.
  passes()[0]?.();
  expect(calls.leaveProblem).toHaveBeenCalledOnce();
  wait.mockRestore();
});

test("a tap on an empty picture hides no keys, then or when the other camera comes on", async () => {
  show(<CallOverlay />);
  enter(talking, { isOpen: true, isVideo: true });
  const end = button("إنهاء المكالمة");
  await expect.element(end).toBeVisible();
  const picture = document.querySelector(".cl2-view") as HTMLElement;
  const theirCamera = new MediaStream();
  // With no picture the tap has nothing to uncover and must leave no trace, or the keys would
  // vanish when the camera comes on.
  picture.click();
  media.set((now) => ({ ...now, theirCamera }));
  await expect.element(end).toBeVisible();
  picture.click();
  await expect.poll(() => end.query()).toBeNull();
  // Losing the picture brings the keys back for good: the same camera coming on again doesn't hide
  // them.
  media.set(({ theirCamera: _, ...now }) => now);
  await expect.element(end).toBeVisible();
  media.set((now) => ({ ...now, theirCamera }));
  await expect.element(end).toBeVisible();
});
