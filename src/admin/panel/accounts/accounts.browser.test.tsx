/*
 * Runs the accounts desk and the ban dialog in a real browser, with `api` and the person rows
 * replaced. Tests steer the server by saying when and how `api` answers, and look at what was
 * posted, what was told and what is on the screen. Many of them are about order: an answer or a
 * finished deed that arrives after another account was opened must not touch that one. The mocks
 * are shared by all tests, so they are reset and given their usual answers before each.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { ROLE_TITLES } from "../../../core/people/roles";
import type { AccountRole } from "../../../core/records";
import { ApiError } from "../../../core/server/answer";
import type { AdminUserRow } from "../../../state/fresh/overview";
import { button, show } from "../../../ui/testScreen";
import { panelRights } from "../rights";
import { AccountsDesk } from "./AccountsDesk";
import { BanDialog } from "./BanDialog";

/**
 * `vi.mock` is lifted above the imports, so the functions its factories use have to be made there
 * too.
 */
const { api, drawn } = vi.hoisted(() => ({ api: vi.fn(), drawn: vi.fn() }));
// Spreads the real module first, so that `api` alone is replaced and other exports keep working.
vi.mock("../../../core/app", async (original) => ({ ...(await original<object>()), api }));
// A plain button in place of the real row. It reports each drawing to `drawn`, which lets a test
// count how often rows are rendered and not just how many there are.
vi.mock("../../kit/rows", () => ({
  PersonRow({ name, onClick }: { name: string; onClick(): void }) {
    drawn(name);
    return (
      <button type="button" className="person" onClick={onClick}>
        {name}
      </button>
    );
  },
}));

/**
 * An active member whose id is also the name, so a row can be found on the screen by its id.
 * `part` comes last and wins.
 */
const person = (id: string, part: Partial<AdminUserRow> = {}): AdminUserRow => ({
  id,
  name: id,
  username: id,
  role: "member",
  active: true,
  seen_at: 1,
  ...part,
});
const notify = vi.fn();
const onChanged = vi.fn();
const [onBan, onFocused] = [vi.fn(), vi.fn()];
/**
 * May read and restrict accounts but was given no roles to hand out; `desk` uses these rights
 * unless a test brings others.
 */
const restrictOnly = panelRights("support", { access: { accounts: { read: true, restrict: true } } });
/**
 * An owner's rights with exactly these roles to give.
 */
const giving = (...roles: AccountRole[]) => panelRights("owner", { grantRoles: roles });
const desk = (users: readonly AdminUserRow[], { rights = restrictOnly, focusId = "" } = {}) => (
  <AccountsDesk
    users={users}
    myId="me"
    roleLabels={ROLE_TITLES}
    grantRoles={rights.grantRoles}
    canGrant={rights.canGrant}
    canRename={rights.canRename}
    {...{ focusId, onFocused, onBan, onChanged, notify }}
  />
);
/**
 * Calls with a body are deeds, calls without one are questions. `flatMap` drops the questions, so
 * this lists what was sent to change something, in order.
 */
const posted = () => api.mock.calls.flatMap(([, body]) => (body ? [body] : []));
const told = () => notify.mock.calls.map(([text]) => text);

beforeEach(() => {
  // Takes away implementations as well as recorded calls, so the defaults below have to be set
  // after it.
  vi.resetAllMocks();
  // A deed succeeds at once with an empty answer. A question stays open for good, so details of an
  // account appear only in a test that answers for them.
  api.mockImplementation((_, body) => (body ? Promise.resolve({}) : new Promise(() => {})));
  onChanged.mockResolvedValue(undefined);
});

it("draws thirty at a time, and of 5,000 only those whose row has changed", async () => {
  // 5,000 accounts less the 30 drawn leave the 4,970 that the button names.
  const users = Array.from({ length: 5_000 }, (_, index) => person(`user-${index}`));
  const { host, redraw } = show(desk(users));
  const rows = () => host.querySelectorAll(".person").length;
  expect([rows(), drawn.mock.calls.length]).toEqual([30, 30]);
  await button("عرض المزيد (4970)").click();
  expect([rows(), drawn.mock.calls.length]).toEqual([60, 60]);

  // All users but the one at index 3 stay the very same objects in a new array. The first 60
  // drawings are skipped, so what is left must be that one row; a row that is not memoized would
  // show up here with its neighbours.
  redraw(desk(users.map((user, index) => (index === 3 ? { ...user, seen_at: Date.now() } : user))));
  expect(drawn.mock.calls.slice(60)).toEqual([["user-3"]]);

  // Far more than thirty names hold a 9, yet the 60 rows go back to 30: a new search starts from
  // the first portion. 61 drawings were made before, and the search may add one for each row shown
  // at most.
  await page.getByLabelText("بحث في الحسابات").fill("9");
  expect(rows()).toBe(30);
  expect(drawn.mock.calls.length).toBeLessThanOrEqual(61 + 30);
});

// Three cases in one list: a member, a member of staff, and the one who is looking, whose id
// equals `myId`.
it("offers who may only restrict no role, and to ban members alone", async () => {
  show(desk([person("omar"), person("rami", { role: "support" }), person("me")]));
  await button("rami").click();
  expect(button("حظر…").query()).toBeNull();
  await button("إغلاق").click();
  await button("me").click();
  expect(button("حظر…").query()).toBeNull();
  await button("إغلاق").click();
  await button("omar").click();
  expect(page.getByLabelText("الرتبة").query()).toBeNull();
  // The desk hands the person to `onBan` and closes its own dialog, so that two don't lie over
  // each other.
  await button("حظر…").click();
  expect(onBan).toHaveBeenCalledWith(expect.objectContaining({ id: "omar" }));
  expect(page.getByRole("dialog").query()).toBeNull();
});

it("makes nobody a deputy unasked, and shows a new role before the list has it", async () => {
  show(desk([person("rami", { role: "support" })], { rights: giving("deputy", "support") }));
  await button("rami").click();
  const role = page.getByLabelText("الرتبة");
  // Choosing the deputy's role first asks. Saying no posts nothing and puts the select back to the
  // role in the list.
  await role.selectOptions("نائب المالك");
  await button("إلغاء").click();
  expect(posted()).toEqual([]);
  await expect.element(role).toHaveDisplayValue("دعم فني");
  // With the reload failing, `users` still says "support" for rami. The new role can then be seen
  // only if the desk remembers what it has saved.
  onChanged.mockRejectedValue(new Error("down"));
  await role.selectOptions("نائب المالك");
  await button("تعيين نائب المالك").click();
  await expect.element(role).toHaveDisplayValue("نائب المالك");
  expect(posted()).toEqual([{ action: "role", id: "rami", role: "deputy" }]);
});

it("opens an account that is newer than the list, and says so of one that isn't there", async () => {
  const nour = person("nour");
  const { redraw } = show(desk([]));
  // Plays a reload that brings the missing account. The await lets the call return first, as a
  // real request would, and the redraw comes after it.
  onChanged.mockImplementationOnce(async () => {
    await Promise.resolve();
    redraw(desk([nour], { focusId: "nour" }));
  });
  redraw(desk([], { focusId: "nour" }));
  await expect.element(page.getByRole("dialog", { name: "nour" })).toBeVisible();
  expect(onFocused).toHaveBeenCalledOnce();
  // The reload that brought nour was good for one call. The default brings nothing new, so "gone"
  // stays unknown and the desk has to say so.
  redraw(desk([nour], { focusId: "gone" }));
  await expect.poll(told).toEqual(["الحساب غير موجود في القائمة."]);
});

it("shows of an account nothing that was asked about another", async () => {
  const stats = { messages7d: 0, matches: 0, friends: 0, reportsAgainst: 0, reportsBy: 0 };
  const answers = new Map<string, (answer: object) => void>();
  // Keeps the `resolve` of each question under its path, so the test can answer them in whatever
  // order it likes.
  api.mockImplementation((path: string) => new Promise((resolve) => answers.set(path, resolve)));
  const answer = (id: string, messages: number) =>
    answers.get(`/admin-insights?user=${id}`)?.({
      user: { created_at: 1 },
      stats: { ...stats, messages },
      ...{ sameDevice: [], bans: [], devices: [] },
    });
  show(desk([person("omar"), person("sara")]));
  await button("omar").click();
  await button("إغلاق").click();
  await button("sara").click();
  // Omar's answer arrives when sara's dialog is already open. If answers weren't tied to the
  // account they were asked for, 77 would be shown as hers.
  answer("omar", 77);
  answer("sara", 55);
  await expect.element(page.getByText("55")).toBeVisible();
  expect(page.getByText("77").query()).toBeNull();
});

it("leaves the account that was opened since alone when an earlier deed is done", async () => {
  const answers: ((answer: object) => void)[] = [];
  // Only deeds are collected; questions are left open. `finish` takes the newest with `pop`, so a
  // deed must be finished before the next one is begun.
  api.mockImplementation((_, body) => new Promise((resolve) => void (body && answers.push(resolve))));
  const team = ["rami", "dana"].map((id) => person(id, { role: "support" }));
  show(desk([...team, person("omar", { active: false })], { rights: giving("moderator", "support", "member") }));
  const role = page.getByLabelText("الرتبة");
  /** Answers the last deed, and comes back when what follows from it is drawn. */
  const finish = async (success: string) => {
    answers.pop()?.({});
    await expect.poll(told).toContain(success);
    // Waits for a frame after the message, because a wrong change to the open dialog might be
    // drawn just after it and the check would be too early to see it.
    await new Promise(requestAnimationFrame);
  };

  // Rami's role is saved while dana's dialog is open: her select must keep her own role and not
  // take "moderator".
  await button("rami").click();
  await role.selectOptions("مراقب");
  await button("إغلاق").click();
  await button("dana").click();
  await finish("حُفظت الصلاحية.");
  await expect.element(role).toHaveDisplayValue("دعم فني");

  // The same with lifting a ban: the end of omar's deed must not close the dialog that now belongs
  // to dana.
  await button("إغلاق").click();
  await button("omar").click();
  await button("فك الحظر").click();
  await button("إغلاق").click();
  await button("dana").click();
  await finish("تم فك الحظر.");
  await expect.element(page.getByRole("dialog", { name: "dana" })).toBeVisible();
});

it("bans once, for as long as was chosen, and doesn't call it failed when only the list can't be had", async () => {
  const onClose = vi.fn();
  // The ban itself succeeds and only the reload after it fails, two results that must not be mixed
  // up.
  onChanged.mockRejectedValue(new Error("down"));
  api.mockResolvedValue({ note: "حُظر معه حساب آخر." });
  show(<BanDialog person={person("omar")} notify={notify} onClose={onClose} onDone={onChanged} />);
  await page.getByLabelText("المدة").selectOptions("ساعة");
  await page.getByLabelText("السبب (يراه المستخدم)").fill("إزعاج");
  // The element's own `click` doesn't wait for the button to be enabled, so the second click comes
  // while the first request is still under way. One posted body shows that it was ignored.
  const confirm = button("تأكيد الحظر").element() as HTMLElement;
  confirm.click();
  confirm.click();
  // The server's note is told first. It is then repeated with the words that the page couldn't be
  // updated, so nobody takes the ban for failed and tries again.
  await expect.poll(told).toEqual(["حُظر معه حساب آخر.", "حُظر معه حساب آخر. تعذر تحديث الصفحة."]);
  expect(posted()).toEqual([{ action: "ban-user", id: "omar", scope: "account", hours: 1, reason: "إزعاج" }]);
  expect(onClose).toHaveBeenCalledOnce();
});

it("bans for a day at first, says that a colleague was faster, and has nobody left to ban", async () => {
  const onClose = vi.fn();
  // A 409 says that somebody else has done it already. The dialog closes and the list is loaded as
  // after a success, but what is told is the server's refusal.
  api.mockRejectedValue(new ApiError("هذا الحساب محظور من قبل.", 409));
  show(<BanDialog person={person("omar")} notify={notify} onClose={onClose} onDone={onChanged} />);
  await button("تأكيد الحظر").click();
  await expect.poll(told).toEqual(["هذا الحساب محظور من قبل."]);
  expect(posted()).toMatchObject([{ action: "ban-user", hours: 24 }]);
  expect([onClose, onChanged].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});
