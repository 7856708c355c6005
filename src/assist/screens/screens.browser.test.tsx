/*
 * Runs the assist screens in a real browser against a store that the tests fill themselves. The
 * session module is replaced by a true store with spies for its actions, so a test puts a view in
 * with enter, acts on the page as a user would, and checks what is shown and which action was
 * called. Since the spies change no state, a test that needs an answer writes it into the view.
 * Several tests stack a call over the screens to check which of the two takes a click.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emit } from "../../core/events";
import type { Store } from "../../core/store";
import { Layer } from "../../ui/layers";
import { button, show } from "../../ui/testScreen";
import { assistSession } from "../app";
import type { AssistSessionRecord } from "../session/record";
import { type AssistView, initialAssistView } from "../session/view";
import { AssistLayer } from "./AssistLayer";
import { InCallAssistMenu } from "./InCallAssistMenu";
import "../../ui/tokens.css";

// Vitest lifts this call above the imports, so the factory can't use them and loads what it needs
// by itself. The store is a real one because the screens subscribe to it.
vi.mock("../app", async () => {
  const { createStore } = await import("../../core/store");
  const { initialAssistView } = await import("../session/view");
  // An action that a tested screen calls has to be named here, or the call fails as undefined is
  // no function.
  const actions =
    "attend nativeHandle refreshDevice loadApps consent decline cancelCode allowControl handoverDone end dismiss sendCommand inviteInCall";
  const spies = actions.split(" ").map((name) => [name, vi.fn()]);
  return { assistSession: { ...createStore(initialAssistView), ...Object.fromEntries(spies) } };
});

/**
 * The mock is the same object that the screens import, so a set on it redraws them. The cast opens
 * the store's set to the tests.
 */
const view = assistSession as unknown as Store<AssistView>;
const record: AssistSessionRecord = { id: "1", role: "owner", status: "waiting", peer: { name: "أحمد" } };
const onPhone = { sharing: false, accessibility: true, sdk: 34 };

/**
 * Starts from the initial view each time, so nothing of an earlier enter stays behind. The session
 * is laid over an owner's waiting record, and part comes last, so it can also replace the device.
 */
function enter(session: Partial<AssistSessionRecord>, part: Partial<AssistView> = {}): void {
  view.set({ ...initialAssistView, device: onPhone, session: { ...record, ...session }, ...part });
}
const dialog = (name: string) => page.getByRole("dialog", { name, exact: true });

// The store and the spies are shared by all tests here. Left as they were, earlier calls would
// spoil the toHaveBeenCalledOnce checks, and an earlier session would show up in the next test.
beforeEach(() => {
  vi.clearAllMocks();
  view.set(initialAssistView);
});

test("a code can be copied where it is known, and ends by the clock", async () => {
  show(<AssistLayer />);
  // The code runs out after two seconds of real time, and the last check waits up to five for it.
  enter({}, { code: "482193", codeExpiresAt: Date.now() + 2_000 });
  await expect.element(page.getByRole("img", { name: "الكود 4 8 2 1 9 3" })).toHaveTextContent("482 193");
  // The stub keeps the test off the real clipboard and shows what was copied: the bare digits,
  // without the gap that is displayed between 482 and 193.
  const write = vi.spyOn(navigator.clipboard, "writeText").mockResolvedValue();
  await button("نسخ الكود").click();
  await expect.element(button("تم النسخ")).toBeVisible();
  expect(write).toHaveBeenCalledWith("482193");
  await expect.element(page.getByText("انتهت صلاحية الكود"), { timeout: 5_000 }).toBeVisible();

  // The session has a running code here, but the view doesn't hold its digits. Dots stand in their
  // place and there is nothing to copy.
  enter({ codeExpiresAt: Date.now() + 60_000 });
  await expect.element(page.getByText("••• •••")).toBeVisible();
  expect(button("نسخ الكود").query()).toBeNull();
});

test("what was ticked for one helper says nothing of the next", async () => {
  show(<AssistLayer />);
  enter({ status: "joined" });
  await page.getByRole("radio", { name: /مشاهدة وتحكم/ }).click();
  await page.getByRole("checkbox").click();
  await button("موافقة وبدء الإعداد").click();
  expect(assistSession.consent).toHaveBeenLastCalledWith("device", null, { control: true, voice: true });

  // Another id means another session. The same press now has to consent to neither control nor
  // voice, though both were chosen a moment ago.
  enter({ id: "2", status: "requested" });
  await button("موافقة وبدء الإعداد").click();
  expect(assistSession.consent).toHaveBeenLastCalledWith("device", null, { control: false, voice: false });
});

test("a browser offers only what it can do, and says that it hides nothing", async () => {
  show(<AssistLayer />);
  // The initial device takes the place of the phone that enter puts in by default, and the card is
  // expected to treat it as a browser.
  enter({ status: "joined" }, { device: initialAssistView.device });
  await expect.element(page.getByText(/المتصفح لا يخفي شيئاً/)).toBeVisible();
  await expect.element(page.getByRole("radio", { name: /تطبيق واحد فقط/ })).toBeDisabled();
  await expect.element(page.getByRole("radio", { name: /مشاهدة وتحكم/ })).toBeDisabled();
});

test("who can't see the screen is told who asks, who sees it, who controls it, and why that ended", async () => {
  show(<AssistLayer />);
  enter({ status: "requested" });
  // The pattern is tied to the start, so the description has to begin with who asks and go on to
  // the choice.
  await expect.element(dialog("طلب مساعدة")).toHaveAccessibleDescription(/^أحمد يعرض مساعدتك اختر ما سيظهر له/);
  const shared = { status: "active", screenOk: true } as const;
  const seen = { sharing: true, linked: true };
  enter(shared, seen);
  // A locator searches anew at each check, so this one finds the status line again after every
  // change of the view.
  const told = page.getByRole("status").filter({ hasText: "أحمد" });
  await expect.element(told).toHaveTextContent("أحمد يشاهد شاشتك");
  // The pressed key disappears once control is on. The view passes through busy first, as a
  // request would make it, and the focus then has to be on the key that stops control instead of
  // getting lost.
  button("السماح بالتحكم").element().focus();
  enter(shared, { ...seen, busy: true });
  enter({ ...shared, mode: "control" }, { ...seen, controlOn: true });
  await expect.element(told).toHaveTextContent("أحمد يتحكم بجهازك");
  await expect.element(button("إيقاف التحكم")).toHaveFocus();
  enter({ status: "ended", endReason: "idle" });
  const over = page.getByRole("alertdialog", { name: "انتهت الجلسة" });
  await expect.element(over).toHaveAccessibleDescription("انتهت الجلسة تلقائياً بعد عشر دقائق بلا نشاط.");
});

test("a step back ends no session, and puts only its summary away", async () => {
  show(<AssistLayer />);
  // The helper comes last and with live control, because the steps after the loop need the key
  // that opens the typing box.
  for (const role of ["owner", "helper"] as const) {
    enter({ role, status: "active", screenOk: true, controlLive: role === "helper" });
    await expect.element(dialog(role === "owner" ? "إعداد المشاركة" : "شاشة صاحب الجهاز")).toBeVisible();
    // False is expected where a screen takes the step back for itself; the test of the live bar
    // expects true, where none does.
    expect(emit("back")).toBe(false);
  }
  await button("كتابة نص").click();
  await expect.element(page.getByLabelText("نص", { exact: true })).toHaveFocus();
  // With the typing box open, the step back closes that box and leaves the session alone.
  expect(emit("back")).toBe(false);
  await expect.element(page.getByLabelText("نص", { exact: true })).not.toBeInTheDocument();
  expect(assistSession.end).not.toHaveBeenCalled();

  enter({ status: "ended", endReason: "owner-stop" });
  await expect.element(page.getByRole("alertdialog")).toHaveTextContent("أوقف صاحب الجهاز الجلسة.");
  // The action is a spy, so the summary stays on the page; the test checks just that dismissing
  // was asked for.
  emit("back");
  expect(assistSession.dismiss).toHaveBeenCalledOnce();
});

test("the page begins below the live bar, which takes no step back and lies above a call", async () => {
  show([<div key="page" data-testid="page" style={{ paddingTop: "var(--sat)" }} />, <AssistLayer key="layer" />]);
  // The div is empty, so its clientHeight is its top padding, which is the value of --sat in
  // pixels.
  const pageTop = () => page.getByTestId("page").element().clientHeight;
  const before = pageTop();
  enter({ status: "active", screenOk: true, perms: { control: true, voice: false } }, { sharing: true, linked: true });
  const bar = page.getByLabelText("المساعدة عن بُعد");
  await expect.element(bar).toBeVisible();
  await expect.poll(pageTop).toBeGreaterThan(bar.element().getBoundingClientRect().bottom);
  expect(emit("back")).toBe(true);
  // The call's button covers the whole window. A click goes through only if its target isn't
  // covered, so the press on the end button below proves that the bar lies on top.
  show(
    <Layer level="call" scope="call" fromAfar modal>
      <button type="button" style={{ position: "fixed", inset: 0 }}>
        call
      </button>
    </Layer>,
  );
  await button("إنهاء الجلسة").click();
  expect(assistSession.end).toHaveBeenCalledOnce();
  // Once the session is gone, the page has to return to the very height it had before the bar.
  view.set(initialAssistView);
  await expect.poll(pageTop).toBe(before);
});

test("the owner's own steps are asked for also in a folded bar, in place of any other pause", async () => {
  show(<AssistLayer />);
  enter({ status: "active", screenOk: true }, { sharing: true, paused: "password" });
  await expect.element(page.getByText(/أو اسمح للمساعد بكتابتها/)).toBeVisible();
  // The bar is folded while the password pause is on, so the handover that follows arrives in a
  // folded bar.
  await page.getByRole("button", { expanded: true }).click();
  enter({ status: "active", screenOk: true }, { sharing: true, paused: "handover:otp" });
  await expect.element(page.getByRole("alert")).toHaveTextContent("اكتب رمز التحقق بنفسك");
  // The hint about passwords belongs to the earlier pause and must not stand beside the new
  // request.
  expect(page.getByText(/أو اسمح للمساعد بكتابتها/).query()).toBeNull();
  await button("تم، أكمل").click();
  expect(assistSession.handoverDone).toHaveBeenCalledOnce();
});

test("a call that rings lies above the cards, also when they change", async () => {
  enter({}, { code: "482193" });
  show(<AssistLayer />);
  await expect.element(dialog("كود المساعدة")).toBeVisible();
  const answer = vi.fn();
  show(
    <Layer level="call" scope="call" fromAfar modal>
      <button type="button" style={{ position: "fixed", inset: 0 }} onClick={answer}>
        answer
      </button>
    </Layer>,
  );
  // The card changes from the code to the question while the call is up. A new card that came to
  // lie above the call would catch the click meant for the answer.
  enter({ status: "joined" });
  await expect.element(dialog("طلب مساعدة")).toBeInTheDocument();
  await button("answer").click();
  expect(answer).toHaveBeenCalledOnce();
  // Once the two talk, the question has to be seen.
  enter({ status: "joined" }, { inCall: true });
  // The call still covers the window, so this press succeeds only when inCall has lifted the card
  // above it.
  await button("رفض").click();
  expect(assistSession.decline).toHaveBeenCalledOnce();
});

test("a session that ends while a call rings leaves its summary below the call", async () => {
  show(<AssistLayer />);
  const shared = { status: "active", screenOk: true } as const;
  enter(shared, { sharing: true, linked: true });
  await expect.element(button("إنهاء الجلسة")).toBeVisible();
  const answer = vi.fn();
  show(
    <Layer level="call" scope="call" fromAfar modal>
      <button type="button" style={{ position: "fixed", inset: 0 }} onClick={answer}>
        answer
      </button>
    </Layer>,
  );
  // The live bar gives way to the summary under the ringing call, and the answer has to remain
  // within reach.
  enter({ status: "ended", endReason: "owner-stop" });
  await expect.element(page.getByRole("alertdialog")).toBeInTheDocument();
  await button("answer").click();
  expect(answer).toHaveBeenCalledOnce();

  // Who talks has to see that it is over.
  enter(shared, { sharing: true, linked: true, inCall: true });
  await expect.element(button("إنهاء الجلسة")).toBeVisible();
  // The same end during a conversation is the opposite case: the summary's button must be
  // reachable above the call.
  enter({ status: "ended", endReason: "owner-stop" }, { inCall: true });
  await button("حسناً").click();
  expect(assistSession.dismiss).toHaveBeenCalledOnce();
});

test("what the helper has to know stands before the picture", async () => {
  // A canvas gives a real MediaStream without a camera or a permission, in the upright shape of a
  // phone.
  const stream = Object.assign(document.createElement("canvas"), { width: 90, height: 200 }).captureStream();
  show(<AssistLayer />);
  enter({ role: "helper", status: "active", screenOk: true }, { stream, paused: "sensitive", recovering: true });
  const notices = page.getByRole("status").filter({ hasText: /شاشة حساسة|إعادة الاتصال/ });
  await expect.poll(() => notices.elements().length).toBe(2);
  for (const notice of notices.elements() as HTMLElement[]) {
    // elementFromPoint passes over elements that take no pointer events, so they are switched on
    // for the measuring. The point in the middle of the notice must then belong to the notice and
    // not to the picture.
    notice.style.pointerEvents = "auto";
    const { left, top, width, height } = notice.getBoundingClientRect();
    expect(notice.contains(document.elementFromPoint(left + width / 2, top + height / 2))).toBe(true);
    // A checked notice is taken away so that it can't cover the next. The list was read before the
    // loop, so the removal skips none.
    notice.remove();
  }
});

test("what was typed for the owner's phone stays until it has arrived there", async () => {
  // Plays the part of the session: the command is accepted, the typing begins, and the last note
  // is gone. Returning true is what makes the box remember the text as sent.
  vi.mocked(assistSession.sendCommand).mockImplementation(() => {
    view.set((now) => ({ ...now, isTyping: true, typeNote: "" }));
    return true;
  });
  show(<AssistLayer />);
  enter({ role: "helper", status: "active", screenOk: true, controlLive: true });
  await button("كتابة نص").click();
  const field = page.getByLabelText("نص", { exact: true });
  await field.fill("شارع الياسمين");
  await userEvent.keyboard("{Enter}");
  expect(assistSession.sendCommand).toHaveBeenCalledWith({ k: "text", value: "شارع الياسمين" });
  const answer = (typeNote: string) => view.set((now) => ({ ...now, isTyping: false, typeNote }));
  answer("ما في حقل نص محدد.");
  await expect.element(page.getByText("ما في حقل نص محدد.")).toBeVisible();
  await expect.element(field).toHaveValue("شارع الياسمين");
  // Something else has been done there, like an erased letter.
  answer("");
  await expect.element(page.getByText("ما في حقل نص محدد.")).not.toBeInTheDocument();
  await expect.element(field).toHaveValue("شارع الياسمين");
  // The second sending is remembered again, and now an empty note does empty the field.
  await userEvent.keyboard("{Enter}");
  answer("");
  await expect.element(field).toHaveValue("");
});

test("the menu in a call stays to say what failed", async () => {
  const onDone = vi.fn();
  show(<InCallAssistMenu callId="c1" onDone={onDone} />);
  const ask = page.getByRole("menuitem", { name: "أحتاج مساعدة: أشارك شاشتي" });
  // The failing invitation doesn't throw but leaves an error in the view, which is where the menu
  // has to look before it calls onDone. It holds for one call, so the second press meets the plain
  // spy and succeeds.
  vi.mocked(assistSession.inviteInCall).mockImplementationOnce(async () =>
    view.set((now) => ({ ...now, error: "هذه المكالمة لم تعد جارية." })),
  );
  await ask.click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("هذه المكالمة لم تعد جارية.");
  expect(onDone).not.toHaveBeenCalled();
  view.set(initialAssistView);
  await ask.click();
  expect(assistSession.inviteInCall).toHaveBeenLastCalledWith("c1");
  expect(onDone).toHaveBeenCalledOnce();
});
