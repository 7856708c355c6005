/*
 * Runs the three staff panels in a real browser with the server call replaced by a mock, and
 * judges them by what they post and what they tell the person. The mocked `api` is shared by all
 * tests: each sets the answers it needs, and `posted` reads the bodies back in the order they were
 * sent. The longer tests are sequences in which later steps build on switches, addresses and
 * revisions left by earlier ones, so their steps can't be reordered freely.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { ROLE_TITLES } from "../../../core/people/roles";
import type { AccountRole } from "../../../core/records";
import type { StaffEmailEntry } from "../../../state/fresh/overview";
import { button, show } from "../../../ui/testScreen";
import { StaffAccessPanel } from "./StaffAccessPanel";
import { StaffEmailGrants } from "./StaffEmailGrants";
import { StaffRolesPanel } from "./StaffRolesPanel";

/**
 * `vi.mock` is lifted above the imports, so the mock its factory uses has to be created by
 * `vi.hoisted` to exist by then.
 */
const api = vi.hoisted(() => vi.fn());
// Everything else the module exports stays real; only `api` is replaced.
vi.mock("../../../core/app", async (original) => ({ ...(await original<object>()), api }));

const notify = vi.fn();
const onChanged = vi.fn(async () => {});
/**
 * Calls without a body, which only read, turn into an empty array and vanish in the flattening.
 * What remains is the bodies of the writes, in order.
 */
const posted = () => api.mock.calls.flatMap(([, body]) => body ?? []);

beforeEach(() => {
  vi.clearAllMocks();
  // Clearing the mocks forgets their calls. Setting the answer anew also replaces an
  // implementation left behind by an earlier test, such as one that throws.
  api.mockResolvedValue({});
});

const grants = (isOwner: boolean, roles: AccountRole[] = ["moderator", "support", "member"]) => (
  <StaffEmailGrants isOwner={isOwner} roles={roles} labels={ROLE_TITLES} notify={notify} onChanged={onChanged} />
);

it("adds an address step by step, and shows what is true when one of them fails", async () => {
  const { redraw } = show(grants(true));
  const email = page.getByLabelText("البريد");
  // An address without a dot after the @ is refused before anything is sent: the list of posts
  // further down has no trace of this press.
  await email.fill("dana@gmail");
  await button("إضافة الصلاحية").click();
  expect(notify.mock.lastCall?.[0]).toBe("اكتب بريداً صحيحاً.");
  await email.fill(" Dana@Gmail.com ");
  await page.getByRole("switch", { name: /يفتح تذاكر المحظورين/ }).click();
  await page.getByRole("switch", { name: /يسترجع الحسابات/ }).click();
  // The first two steps succeed and the third fails, which leaves the address added but without
  // recovery.
  api.mockImplementation(async (_, { action }) => {
    if (action === "recovery-perms") throw new Error("لا يمكن.");
  });
  await button("إضافة الصلاحية").click();
  // The panel must ask for a reload despite the failure, since the role and the ticket permission
  // have been accepted by then.
  await expect.poll(() => onChanged.mock.calls.length).toBe(1);
  expect(notify.mock.lastCall?.[0]).toBe("لا يمكن.");
  expect(posted()).toEqual([
    { action: "allow-email", email: "dana@gmail.com", role: "moderator" },
    { action: "ticket-perms", email: "dana@gmail.com", bannedTickets: true },
    { action: "recovery-perms", email: "dana@gmail.com", recovery: true },
  ]);

  // Who is no owner any more gives no recovery, whatever was switched on before.
  redraw(grants(false));
  // This forgets the calls but keeps the implementation, so posting recovery would still throw and
  // the message of success below would not come. Address and switches are still those of the
  // failed attempt.
  api.mockClear();
  await button("إضافة الصلاحية").click();
  await expect.poll(() => notify.mock.lastCall?.[0]).toBe("تمت إضافة الصلاحية.");
  expect(posted().map(({ action }) => action)).toEqual(["allow-email", "ticket-perms"]);
  await expect.element(email).toHaveValue("");

  // Nor is a role posted that can't be given any more.
  redraw(grants(false, ["support"]));
  // "moderator" was the role posted before and is no longer on offer, so even a valid address must
  // not enable the button.
  await email.fill("dana@gmail.com");
  await expect.element(button("إضافة الصلاحية")).toBeDisabled();
});

const staff: StaffEmailEntry[] = [
  { email: "zaid@gmail.com", role: "owner", fixed: true },
  { email: "Me@gmail.com", role: "admin" },
  { email: "layan@gmail.com", role: "deputy" },
  { email: "rami@gmail.com", role: "support" },
];
/**
 * Matches only the titles of the two deputy permissions, which begin with these words and a colon.
 */
const DEPUTY = /^نائب المالك:/;

// Six switches are for an owner to give to anybody not fixed. A deputy has two more, 6 + 2 = 8;
// support has the one for banned tickets, 6 + 1 = 7; an admin has just the 6. A manager who is no
// owner can switch only that last one, for support.
it.each([
  [true, { "layan@gmail.com": 8, "rami@gmail.com": 7, "Me@gmail.com": 6 }],
  [false, { "rami@gmail.com": 1 }],
])("offers an owner (%s) the switches %j", async (isOwner, expected) => {
  show(
    <StaffAccessPanel
      part="staff"
      perms={[{ email: "LAYAN@gmail.com", perms: "finance,deputy_roles" }]}
      isManager
      isOwner={isOwner}
      staff={staff}
      audit={[]}
      users={[]}
      roleLabels={ROLE_TITLES}
      myEmail="me@gmail.com"
      canRemove={(role) => isOwner || role === "support"}
      notify={notify}
      onChanged={onChanged}
    />,
  );
  // Only rows that can be opened are buttons. The comparison after the loop thus also proves that
  // the fixed owner, and for a mere manager the admin and the deputy, offer nothing to open.
  const rows = page.getByRole("button", { name: /@gmail/ });
  const offered: Record<string, number> = {};
  for (const row of rows.elements()) {
    (row as HTMLElement).click();
    const name = row.querySelector("bdi")?.textContent ?? "";
    // The row opens with a later render, so the counts below have to wait for it. They cover the
    // whole page and come out right only if the row opened before has closed.
    await expect.poll(() => row.getAttribute("aria-expanded")).toBe("true");
    offered[name] = page.getByRole("switch").elements().length;
    expect(page.getByRole("switch", { name: DEPUTY }).elements()).toHaveLength(name.startsWith("layan") ? 2 : 0);
    // Nobody may withdraw their own access, so the row of `myEmail` has no such button.
    expect(button("سحب الصلاحية").elements()).toHaveLength(name.startsWith("Me") ? 0 : 1);
  }
  expect(offered).toEqual(expected);
  if (!isOwner) return;

  // The loop has moved on to other rows, so this one has to be opened again.
  await rows.filter({ hasText: "layan" }).click();
  const [gives, switches] = page.getByRole("switch", { name: DEPUTY }).all();
  await gives?.click();
  // "deputy_roles" is among the permissions held, so the press switches it off, and that is posted
  // without a question.
  await expect
    .poll(posted)
    .toEqual([{ action: "store-perms", email: "layan@gmail.com", perm: "deputy_roles", on: false }]);
  await switches?.click();
  // Giving a permission, unlike taking it, is confirmed in a dialog first. Only then does the
  // second post go out.
  await expect.element(page.getByRole("dialog")).toHaveTextContent("منح نائب المالك هذه الصلاحية؟");
  await button("منح الصلاحية").click();
  await expect.poll(() => posted()[1]).toMatchObject({ perm: "deputy_sections", on: true });
});

it("saves somebody's roles again on top of what it has saved", async () => {
  const role = (id: string, part = {}) => ({
    id,
    permissions: [],
    assignable: true,
    editable: true,
    revision: 1,
    ...part,
  });
  const heba = { id: "u1", name: "هبة", username: "heba", roles: ["admin"], roleExpiries: {}, protected: false };
  // Stands for the server's counter: each call with a body raises it, and the list answers with
  // the new value.
  let revision = 1;
  api.mockImplementation(async (path, body) => {
    if (body) revision++;
    if (path.includes("find=")) return { member: { ...heba, protected: true } };
    // "owner" must get no checkbox although it is marked assignable. The others appear by falling
    // `order`, support with 9 before admin with 5, against their order in this array.
    const roles = [role("owner"), role("admin", { assignable: false, order: 5 }), role("support", { order: 9 })];
    return { members: [{ ...heba, revision, roles: body?.roles ?? heba.roles }], roles };
  });
  show(<StaffRolesPanel notify={notify} />);
  await page.getByRole("button", { name: /هبة/ }).click();
  const boxes = page.getByRole("checkbox");
  expect(boxes.elements().map((box) => box.closest("label")?.textContent)).toEqual(["الدعم الفني", "الأدمن"]);
  await expect.element(boxes.last()).toBeDisabled();
  const save = async () => {
    // The first box is support. The first save adds it and the second takes it away again.
    await boxes.first().click();
    await button("حفظ الرولات").click();
  };
  await save();
  await expect.poll(() => notify.mock.calls.length).toBe(1);
  await expect.element(button("حفظ الرولات")).toBeEnabled();
  await save();
  await expect.poll(() => notify.mock.calls.length).toBe(2);
  // The second save must send the revision that came back after the first. A form that held on to
  // 1 would post [1, 1].
  expect(posted().map(({ revision }) => revision)).toEqual([1, 2]);
  // The admin role can't be changed here, yet it has to be sent along, as the post carries the
  // full set of roles. Each role also gets an expiry, null where none is set.
  expect(posted()[0]).toMatchObject({ roles: ["admin", "support"], roleExpiries: { admin: null, support: null } });

  await page.getByLabelText(/منح رولات لحساب بلا رتبة/).fill(" @zaid ");
  await button("بحث بالاسم").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("هذا الحساب محمي ولا تُعدَّل رولاته من هنا.");
  // Blanks and the leading @ are stripped before the name goes into the query.
  expect(api.mock.lastCall?.[0]).toBe("/admin-roles?find=zaid");

  // Saved, but not to be had anew: the form doesn't go back to what stood before.
  api.mockImplementation(async (_, body) => body ?? Promise.reject(new Error("down")));
  await save();
  await expect.element(button("حفظ الرولات")).not.toBeInTheDocument();
  // The save itself went through, so the message stays one of success and the form closes, though
  // reading the list again failed.
  expect(notify.mock.lastCall).toEqual(["تم حفظ الرولات.", "good"]);
});
