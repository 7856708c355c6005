/*
 * Runs the voice room screens in a browser, with the session and the invitation replaced by plain
 * stores and mocked methods. A test puts a state into view or asked, shows a screen, acts on it by
 * roles and Arabic labels, and then looks at the page or at the calls that the mocks received. The
 * mocks change no state, so a test sets by itself whatever the server would have brought about.
 * Both stores are shared by the tests, and only the invitation is emptied between them, so a test
 * that depends on view sets it whole, starting from initialRoomView.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import type { Person } from "../../core/records";
import type { Store } from "../../core/store";
import { actions } from "../../state/app";
import { keepInSight } from "../../ui/inSight";
import { Layer } from "../../ui/layers";
import { show } from "../../ui/testScreen";
import { groupCallInvitation, roomSession } from "../app";
import type { Room, RoomMember } from "../records";
import { GroupCallPicker } from "./GroupCallPicker";
import type { GroupCallInvite } from "./invitation";
import { RoomPresenceBar } from "./RoomPresenceBar";
import { testMember as member } from "./testMember";
import { VoiceRoomsScreen } from "./VoiceRoomsScreen";
import { initialRoomView, type RoomListItem, type RoomView } from "./view";

/**
 * Mocks are moved above the imports, so the counter that one of them uses has to be hoisted as
 * well.
 */
const draws = vi.hoisted(() => ({ faces: 0 }));
vi.mock("../effects/RoomFace", () => ({
  RoomFace() {
    draws.faces++;
    return null;
  },
}));
// The factory runs before the imports of this module are ready, which is why it loads createStore
// by itself.
vi.mock("../app", async () => {
  const { createStore } = await import("../../core/store");
  const plain = ["attend", "watchList", "search", "clearError", "dismissGone", "reconnect"].map((name) => [
    name,
    vi.fn(),
  ]);
  const asked = [
    "create",
    "join",
    "leave",
    "hand",
    "sit",
    "stand",
    "setMic",
    "approve",
    "deny",
    "kick",
    "mute",
    "update",
  ];
  // Each deed resolves to true, as if the server had accepted it. A test that needs a refusal
  // overrides a single call.
  const deeds = asked.map((name) => [name, vi.fn(async () => true)]);
  return {
    roomSession: { ...createStore({}), ...Object.fromEntries([...plain, ...deeds]) },
    groupCallInvitation: createStore(undefined),
  };
});

/**
 * The screens see a session, but the mock is a writable store underneath; the cast lets the tests
 * set its state.
 */
const view = roomSession as unknown as Store<RoomView>;
const room: Room = {
  id: "r1",
  title: "سهرة",
  topic: "",
  seats: 4,
  micPolicy: "request",
  privacy: "public",
  locked: false,
  maxPeople: 12,
};
const owner = member("ليان", { role: "owner", seat: 0 });
const button = (name: string) => page.getByRole("button", { name });

function open(part: Partial<RoomView>, friends: Person[] = []) {
  const onBack = vi.fn();
  view.set({ ...initialRoomView, listLoaded: true, ...part });
  show(<VoiceRoomsScreen friends={friends} onBack={onBack} />);
  return onBack;
}
/**
 * The person goes in twice, as me and as the first of the members.
 */
const enter = (me: RoomMember, others: RoomMember[], more: Partial<RoomView> = {}) =>
  open({ room, me, members: [me, ...others], ...more });

const asked = groupCallInvitation as unknown as Store<GroupCallInvite | undefined>;
// This clears the recorded calls but keeps the implementations, so the deeds still resolve to
// true.
beforeEach(() => {
  vi.clearAllMocks();
  asked.set(undefined);
});

const listed: RoomListItem = {
  id: "r1",
  title: "سهرة",
  owner: { name: "ليان" },
  privacy: "public",
  count: 2,
  maxPeople: 12,
  onSeats: 0,
  locked: false,
  full: false,
  invited: false,
  mine: false,
};
// The third value is the id of the room that the person is counted in. The listed room is r1, so
// "r1" leads back into it, while "r2" blocks it.
test.each<[what: string, room: Partial<RoomListItem>, mine: string | null, says: string, isOpen: boolean]>([
  ["an open room", {}, null, "دخول", true],
  ["a full one", { full: true }, null, "غير متاحة", false],
  ["a full one that is one's own", { full: true, mine: true }, "r1", "العودة إلى غرفتك", true],
  ["a locked one", { locked: true }, null, "غير متاحة", false],
  ["a locked one that one is invited to", { locked: true, invited: true }, null, "دخول", true],
  ["any, while one is in another", {}, "r2", "غير متاحة", false],
])("%s can be entered or not", async (_, more, mine, says, isOpen) => {
  open({ rooms: [{ ...listed, ...more }], mine });
  const row = button("سهرة");
  await expect.element(row).toHaveTextContent(says);
  expect((row.element() as HTMLButtonElement).disabled).toBe(!isOpen);
});

test("what is typed quickly is searched for once, and a room needs a name", async () => {
  open({ gone: { reason: "kicked" } });
  await expect.element(page.getByRole("status")).toHaveTextContent("أخرجك المشرف من الغرفة.");
  const field = page.getByRole("searchbox").element();
  // In one go: a busy machine may take longer between two keys than the search waits.
  for (const text of ["ع", "عود"]) {
    // React keeps track of the value set on the element itself and would skip the event as no
    // change. The setter of the prototype goes past that.
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, "value")?.set?.call(field, text);
    field.dispatchEvent(new Event("input", { bubbles: true }));
  }
  // The empty text from the mount may have been sent before this, so the last call is what counts.
  await vi.waitFor(() => expect(vi.mocked(roomSession.search).mock.lastCall).toEqual(["عود"]));
  expect(roomSession.search).not.toHaveBeenCalledWith("ع");

  await button("غرفة جديدة").click();
  // Without its spaces this name is a single letter, which is not enough.
  await page.getByLabelText("اسم الغرفة").fill("  ع ");
  await expect.element(button("إنشاء الغرفة")).toBeDisabled();
  await page.getByLabelText("اسم الغرفة").fill("عود");
  await page.getByRole("radio", { name: "بدعوة فقط" }).click();
  // No more seats can be added here, so the number stands at its upper end, and one press on the
  // other key gives the 7 expected below.
  await expect.element(button("أكثر")).toBeDisabled();
  await button("أقل").click();
  await button("إنشاء الغرفة").click();
  const wishes = { title: "عود", topic: "", privacy: "invite", micPolicy: "request", seats: 7 };
  expect(roomSession.create).toHaveBeenCalledWith(wishes);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a listener asks to speak, a host lets people speak", async () => {
  enter(member("سارة"), [owner]);
  await button("مقعد فارغ، اطلب الكلمة").first().click();
  // Names match in part, so this finds the empty seats as well; the last match is the key among
  // the controls.
  await button("اطلب الكلمة").last().click();
  expect(vi.mocked(roomSession.hand).mock.calls).toEqual([[true], [true]]);

  view.set((now) => ({ ...now, me: owner, members: [owner, member("عمر", { hand: 1 })] }));
  await button("موافقة").click();
  expect(roomSession.approve).toHaveBeenCalledWith("عمر");
  await button("تشغيل الميكروفون").click();
  // The room has seats 0 to 3 and the owner sits on 0, so the last empty one is 3.
  await button("مقعد فارغ، اجلس عليه").last().click();
  // Still a single call: taking another seat has not touched the microphone.
  expect(vi.mocked(roomSession.setMic).mock.calls).toEqual([[true]]);
  expect(vi.mocked(roomSession.sit).mock.calls).toEqual([[3]]);
});

test("a second tap on the key for a seat opens no microphone, but an open one closes at once", async () => {
  const { style } = document.documentElement;
  // The delay of 60 s stretches the rest far beyond the test. The key can't become pressable
  // because time ran out, only because its state changed.
  style.setProperty("--rest", "zv-rest 1ms 60s backwards");
  // The style sits on the root element, which outlives the screen of this test.
  onTestFinished(() => void style.removeProperty("--rest"));
  const me = member("سارة");
  enter(me, [owner]);
  const key = page.getByRole("group", { name: "التحكم" }).getByRole("button").first();
  await expect.element(key).toHaveTextContent("اطلب الكلمة");
  const isPressed = () => getComputedStyle(key.element()).pointerEvents !== "none";
  expect(isPressed()).toBe(true);
  view.set((now) => ({ ...now, me: { ...me, seat: 1 } }));
  await expect.element(key).toHaveTextContent("تشغيل الميكروفون");
  expect(isPressed()).toBe(false);
  // With the microphone open, the same key mutes, and that has to work without waiting for the
  // rest to end.
  view.set((now) => ({ ...now, me: { ...me, seat: 1, muted: false } }));
  await expect.element(key).toHaveTextContent("كتم الميكروفون");
  await expect.poll(isPressed).toBe(true);
});

test("nobody is put out by a single press, and a sheet goes with its person", async () => {
  enter(owner, [member("عمر", { seat: 1 })]);
  await button("عمر").click();
  const out = button("إخراجه من الغرفة");
  // The first press only changes the label into a request to confirm, so no kick is recorded
  // below.
  await out.click();
  await button("كتم ميكروفونه").click();
  expect([vi.mocked(roomSession.kick).mock.calls, vi.mocked(roomSession.mute).mock.calls]).toEqual([[], [["عمر"]]]);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();

  await button("عمر").click();
  await out.click();
  // A refused kick leaves the sheet open and brings the first label back, which out then finds
  // again.
  vi.mocked(roomSession.kick).mockResolvedValueOnce(false);
  await button("اضغط مرة أخرى للتأكيد").click();
  expect(roomSession.kick).toHaveBeenCalledWith("عمر");
  await expect.element(out).toBeVisible();
  // The sheet closes because its person is no longer among the members.
  view.set((now) => ({ ...now, members: [owner] }));
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("whatever fills the screen, the way back to an open microphone stands on it", async () => {
  view.set({ ...initialRoomView, room, me: owner, micOpen: true });
  const onOpen = vi.fn();
  // The keys let redraw keep this same bar while other things come and go beside it.
  const bar = <RoomPresenceBar key="bar" onOpen={onOpen} onRoomsPage={false} />;
  const { redraw } = show([bar]);
  // An edge that isn't set parses to NaN, which is not above 50 and so counts as free.
  const taken = (edge: string) => Number.parseFloat(document.documentElement.style.getPropertyValue(edge)) > 50;
  const edges = () => [taken("--foot-room"), taken("--sat-room")];
  await expect.poll(edges).toEqual([true, false]);
  redraw([
    bar,
    <Layer key="studio" level="sheet" scope="studio" modal>
      <p style={{ position: "fixed", inset: 0 }}>studio</p>
    </Layer>,
  ]);
  // The page behind keeps its form.
  await expect.poll(edges).toEqual([true, true]);
  await button("ميكروفونك يعمل").click();
  expect(onOpen).toHaveBeenCalledOnce();
  redraw([bar]);
  expect(edges()).toEqual([true, false]);

  keepInSight();
  const film = <Film key="film" />;
  redraw([bar, film]);
  // Browsers grant fullscreen only upon a gesture of the user, here the Enter key on the focused
  // button.
  (button("ملء الشاشة").element() as HTMLElement).focus();
  await userEvent.keyboard("{Enter}");
  // The text covers everything inside the fullscreen element, so the bar must have been placed
  // within it, not merely on the page behind.
  await expect.poll(() => document.fullscreenElement?.textContent).toContain("ميكروفونك يعمل");
  view.set((now) => ({ ...now, micOpen: false }));
  // Once the microphone is closed, nothing but the film's own button is left in there.
  await expect.poll(() => document.fullscreenElement?.textContent).toBe("ملء الشاشة");
  view.set((now) => ({ ...now, micOpen: true }));
  await button("ميكروفونك يعمل").click();
  await expect.poll(() => document.fullscreenElement).toBeNull();
  expect(onOpen).toHaveBeenCalledTimes(2);

  // Without a room the bar has no microphone to lead back to; now the invitation takes its place
  // over the film.
  view.set(initialRoomView);
  (button("ملء الشاشة").element() as HTMLElement).focus();
  await userEvent.keyboard("{Enter}");
  asked.set({ id: "r2", name: "سارة" });
  await expect.poll(() => document.fullscreenElement?.textContent).toContain("يدعوك إلى مكالمة جماعية");
  await button("انضم").click();
  await expect.poll(() => document.fullscreenElement).toBeNull();
  expect(onOpen).toHaveBeenCalledTimes(3);
});

test("whoever is elsewhere in the app is told of a seat and of being thrown out", async () => {
  const me = member("عمر", { seat: -1 });
  view.set({ ...initialRoomView, room, me });
  show(<RoomPresenceBar onOpen={() => {}} onRoomsPage={false} />);
  // The message is read from the app's state, since only the bar is shown here and nothing that
  // would draw a toast.
  const told = () => actions.get().toast?.text;
  view.set((now) => ({ ...now, me: { ...me, seat: 1 } }));
  await expect.poll(told).toBe("صار لك مقعد في الغرفة. ميكروفونك مغلق حتى تشغّله.");
  view.set({ ...initialRoomView, gone: { reason: "kicked" } });
  await expect.poll(told).toBe("أخرجك المشرف من الغرفة.");
});

/**
 * The surrounding div goes fullscreen, not the button, so its text is the label plus whatever is
 * put in beside it.
 */
const Film = () => (
  <div>
    <button type="button" onClick={({ currentTarget }) => currentTarget.parentElement?.requestFullscreen()}>
      ملء الشاشة
    </button>
  </div>
);

test("only the one who speaks is drawn anew", async () => {
  enter(member("سارة"), [owner, member("عمر", { seat: 1 }), member("هبة", { seat: 2 })]);
  await expect.element(button("عمر")).toBeVisible();
  // The count starts only after the first drawing is on the page, so that it holds just what the
  // change of speaking causes.
  draws.faces = 0;
  view.set((now) => ({ ...now, speaking: ["me", "عمر"] }));
  await expect.element(button("عمر")).toHaveClass("is-speaking");
  // A higher number would mean that the change had reached other faces too.
  expect(draws.faces).toBe(1);
});

test("up to seven friends are called at once", async () => {
  const friends = Array.from({ length: 9 }, (_, index) => ({
    id: `f${index}`,
    name: `صديق ${index}`,
    username: `n${index}`,
  }));
  show(<GroupCallPicker friends={friends} />);
  const started = vi.fn();
  const hear = (event: Event) => started((event as CustomEvent).detail);
  // The listener removes itself after the first event, so nothing of it stays once the call has
  // started.
  addEventListener("zorva:group-call-start", hear, { once: true });
  dispatchEvent(new CustomEvent("zorva:group-call-pick"));
  const friend = (index: number) => page.getByRole("checkbox", { name: `صديق ${index}` });
  // These are f0 to f6, which fills all seven places; f8 can be chosen only after f0 is given up.
  for (let index = 0; index < 7; index++) await friend(index).click();
  await expect.element(friend(8)).toBeDisabled();
  await friend(0).click();
  // No name contains this, so it matches the username n8, whatever the case. Those already chosen
  // stay chosen while the search hides them.
  await page.getByRole("searchbox").fill("N8");
  await friend(8).click();
  await button("ابدأ المكالمة").click();
  expect(started).toHaveBeenCalledWith({ userIds: ["f1", "f2", "f3", "f4", "f5", "f6", "f8"] });
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});
