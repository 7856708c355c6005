/*
 * Tests a contact's information screen in a browser: its counts, muting, the offered calls and the
 * opened photo. The hoisted phone object holds what the mocked modules answer with, and the tests
 * that count files or pins set its answer before showing the screen. The spies in ends and
 * setSecure record what the screen calls.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { emit } from "../../core/events";
import { MUTE_FOREVER } from "../../core/muted";
import type { AccountFeatures, ChatSummary, Message } from "../../core/records";
import { show } from "../../ui/testScreen";
import { ContactInfo } from "./ContactInfo";

const phone = vi.hoisted(() => ({
  answer: (): unknown => ({ messages: [] }),
  setSecure: vi.fn(async () => ({})),
}));
// Replaces api alone and keeps the rest of the module. Requests for messages get whatever
// phone.answer gives at that moment, others an empty object.
vi.mock("../../core/app", async (original) => ({
  ...(await original<object>()),
  api: async (path: string) => (path.startsWith("/messages") ? phone.answer() : {}),
}));
vi.mock("../../core/native/shell", async (original) => ({ ...(await original<object>()), isNativeShell: () => true }));
vi.mock("../../core/native/runtime", () => ({ ZorvaRuntime: { setSecure: phone.setSecure } }));

/**
 * The picture is in the address itself, so showing it needs no network.
 */
const PHOTO = "data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==";
const person = { id: "sara", name: "سارة", avatarUrl: PHOTO, badges: [] };
const features: AccountFeatures = { audio: true, video: true, adminLab: false };
const ends = { onSavePrefs: vi.fn(async () => {}), onClose: vi.fn(), onRemoved: vi.fn() };
const screen = (props = {}) => (
  <ContactInfo person={person} currentUserId="omar" features={features} {...ends} {...props} />
);
/**
 * The exact match keeps a title from also finding longer texts, such as a hint that contains it.
 * element() throws when there is no match.
 */
const row = (title: string) => page.getByText(title, { exact: true }).element().closest(".zv-row") as HTMLElement;
/**
 * Gives undefined when the row has no value element, which is how the tests recognise a row
 * without a count.
 */
const shownBeside = (title: string) => row(title).querySelector(".zv-value")?.textContent;

beforeEach(() => {
  // Clears only the recorded calls. phone.answer stays as the last test left it, so a test that
  // depends on it has to set it.
  for (const end of Object.values(ends)) end.mockClear();
  phone.setSecure.mockClear();
});

/**
 * A message with a file unless the part says otherwise; the part is spread last, so file_id: null
 * makes it a plain text.
 */
const sent = (part: Partial<Message>): Message => ({ id: crypto.randomUUID(), created_at: 1, file_id: "f", ...part });
/**
 * Of these fifteen messages twelve count as media or files: the voice recording, the deleted photo
 * and the text don't.
 */
const shared = [
  ...Array.from({ length: 12 }, () => sent({ file_name: "photo.jpg" })),
  sent({ file_name: "voice-1.ogg" }),
  sent({ file_name: "gone.jpg", deleted_at: 2 }),
  sent({ file_id: null, text: "مرحبا" }),
];

test("the rows count the chat's files and pins, until it is cleared", async () => {
  phone.answer = () => ({ messages: shared, hasMore: true, pinned: [shared[0]], disappear: 86_400 });
  show(screen());
  await expect.poll(() => shownBeside("الوسائط والملفات")).toBe("12+");
  expect(shownBeside("الرسائل المثبتة")).toBe("1");
  emit("chat-cleared", "dm:other");
  emit("chat-cleared", "dm:omar~sara");
  await expect.poll(() => shownBeside("الوسائط والملفات")).toBeUndefined();
  expect(shownBeside("الرسائل المثبتة")).toBe("لا شيء");
  // With no pins left the row has nothing to open, so it is no longer a button.
  expect(row("الرسائل المثبتة").tagName).toBe("DIV");
  // Clearing leaves the timer alone: the 86,400 seconds from the answer still read as 24 hours.
  expect(shownBeside("الرسائل المؤقتة")).toBe("24 ساعة");
});

test("without a network nothing is counted and nobody is there; both come with it", async () => {
  phone.answer = () => Promise.reject(new Error("offline"));
  // onLine is a read-only getter, so it is spied on as one and its value switched later.
  const isOnline = vi.spyOn(navigator, "onLine", "get").mockReturnValue(false);
  show(screen({ person: { ...person, online: true } }));
  await expect.element(page.getByText("في انتظار الشبكة…")).toBeVisible();
  phone.answer = () => ({ messages: shared, pinned: [shared[0]] });
  isOnline.mockReturnValue(true);
  // It is heard only after the first question has failed.
  await expect
    .poll(() => {
      dispatchEvent(new Event("online"));
      return shownBeside("الرسائل المثبتة");
    })
    .toBe("1");
  await expect.element(page.getByText("متصل الآن", { exact: true })).toBeVisible();
});

test("a chat that is cleared while it is being counted counts as clear", async () => {
  // Filled with the promise's resolve when the screen asks, so the test can hold the answer back
  // until after the clearing.
  let answer = (_: unknown) => {};
  phone.answer = () => new Promise((resolve) => (answer = resolve));
  show(screen());
  emit("chat-cleared", "dm:omar~sara");
  answer({ messages: shared, disappear: 3_600 });
  // The timer shows that the late answer has arrived. Without waiting for it, the missing count
  // below would prove nothing.
  await expect.poll(() => shownBeside("الرسائل المؤقتة")).toBe("ساعة واحدة");
  expect(shownBeside("الوسائط والملفات")).toBeUndefined();
});

// Not muted, muted for an hour and muted for good. Only the limited one names its end, and both
// muted ones switch to 0.
test.each<[mutedUntil: number | undefined, hint: boolean, next: number]>([
  [undefined, false, MUTE_FOREVER],
  [Date.now() + 3_600_000, true, 0],
  [MUTE_FOREVER, false, 0],
])("muted until %s, it says so and switches over", async (mutedUntil, hasHint, next) => {
  show(screen({ chat: { mutedUntil } as ChatSummary }));
  const mute = page.getByRole("switch", { name: "كتم الإشعارات" });
  await expect.element(mute).toHaveAttribute("aria-checked", String(mutedUntil !== undefined));
  expect(row("كتم الإشعارات").textContent?.includes("مكتوم حتى")).toBe(hasHint);
  await mute.click();
  // The outer list holds the calls and the inner one a call's arguments, so this also checks that
  // it was saved just once.
  expect(ends.onSavePrefs.mock.calls).toEqual([[{ mutedUntil: next }]]);
});

// Calls need both the account's features and leave to ring, and the video call its own feature;
// search is offered in each case.
test.each([
  ["who may be called", {}, ["مكالمة صوتية", "مكالمة مرئية", "بحث"]],
  ["without films", { features: { ...features, video: false } }, ["مكالمة صوتية", "بحث"]],
  ["who may not be called", { canRing: false }, ["بحث"]],
  ["before the account's features are known", { features: undefined }, ["بحث"]],
])("what one can do with somebody %s", async (_, props, offers) => {
  const { host } = show(screen(props));
  // Search is there in each case, so waiting for it makes sure that the buttons are drawn before
  // they are read once below.
  await expect.element(page.getByRole("button", { name: "بحث" })).toBeVisible();
  expect([...host.ownerDocument.querySelectorAll(".zv-act")].map((act) => act.textContent)).toEqual(offers);
});

test("nobody photographs the screen while a person's photo is open, and the step back closes only the photo", async () => {
  show(screen());
  await page.getByRole("button", { name: "عرض الصورة" }).click();
  await expect.element(page.getByRole("dialog", { name: "صورة سارة" })).toBeVisible();
  expect(phone.setSecure.mock.calls).toEqual([[{ on: true }]]);
  // The open photo takes this step back, and emit returns false for it. The second one further
  // down reaches the screen and closes it.
  expect(emit("back")).toBe(false);
  await expect.element(page.getByRole("dialog", { name: "صورة سارة" })).not.toBeInTheDocument();
  expect(phone.setSecure).toHaveBeenLastCalledWith({ on: false });
  expect(ends.onClose).not.toHaveBeenCalled();
  emit("back");
  expect(ends.onClose).toHaveBeenCalledOnce();
});
