import { expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import type { AccountFeatures, AccountRole, AppUser } from "../../core/records";
import { type AdminCapabilities, type AdminOverview, keepOverview } from "../../state/fresh/overview";
import { show } from "../../ui/testScreen";
import { AdminPanel } from "./AdminPanel";

/**
 * Vitest lifts vi.mock above the imports, so what its factories use has to be made just as early.
 */
const { drawn, counted } = vi.hoisted(() => {
  const drawn = vi.fn();
  const counted = (name: string) => (props: object) => {
    drawn(name, props);
    return null;
  };
  return { drawn, counted };
});
// The promise never settles, so a card that asks the server through `api` stays without an answer.
vi.mock("../../core/app", async (original) => ({ ...(await original<object>()), api: () => new Promise(() => {}) }));
vi.mock("./pulse/ClientErrorList", () => ({ ClientErrorList: counted("errors") }));
vi.mock("./accounts/AccountsDesk", () => ({ AccountsDesk: counted("accounts") }));
// Its button hands over "user-1" as a real card would, which leads to the panel's own check of who
// may open accounts.
vi.mock("./operations/OperationsRoom", () => ({
  OperationsRoom: ({ onOpenUser }: { onOpenUser(id: string): void }) => (
    <button type="button" onClick={() => onOpenUser("user-1")}>
      open
    </button>
  ),
}));

const notify = vi.fn();
const onSection = vi.fn();
const panel = (role: AccountRole, admin: AdminOverview | undefined, section = "home") => (
  <AdminPanel
    profile={{ id: "me", role } as AppUser}
    admin={admin}
    section={section}
    onSection={onSection}
    features={{ audio: true, video: true, adminLab: false } as AccountFeatures}
    onOpenSupport={() => {}}
    onOpenLab={() => {}}
    perform={async () => {}}
    notify={notify}
  />
);
/**
 * Gives an empty list when there is no tab bar, as happens when only one tab is left.
 */
const tabs = () => [...document.querySelectorAll('[role="tab"]')].map(({ textContent }) => textContent);

it.each<[AccountRole, AdminCapabilities, string[]]>([
  ["support", { access: { legacy: false } }, []],
  ["support", {}, ["نظرة عامة", "العمليات", "الإشراف"]],
  [
    "member",
    { access: { legacy: false }, safetyQueues: ["security"], recovery: true },
    ["نظرة عامة", "السلامة والأمان", "الاسترجاع"],
  ],
  [
    "admin",
    { access: { legacy: false } },
    ["نظرة عامة", "الحسابات", "الشارات", "الفريق", "التحكم المباشر", "التحديثات", "السجل"],
  ],
])("shows a %s with %j the tabs %j", (role, capabilities, expected) => {
  show(panel(role, { capabilities }));
  expect(tabs()).toEqual(expected);
  // A button that isn't there gives undefined, which equals neither true nor false, so the check
  // fails then too.
  expect(
    page
      .getByRole("button", { name: /تذاكر مفتوحة/ })
      .query()
      ?.hasAttribute("disabled"),
  ).toBe(capabilities.access?.legacy === false);
});

it("draws nothing of a tab that one lacks, and hands accounts over only to managers", () => {
  const { redraw } = show(panel("support", {}, "updates"));
  expect(document.querySelector(".zv-panel")).toBeNull();
  redraw(panel("support", {}, "ops"));
  const open = () => (page.getByRole("button", { name: "open" }).element() as HTMLElement).click();
  open();
  expect(notify).toHaveBeenCalledWith("فتح الحسابات للإدارة العليا.");
  expect(onSection).not.toHaveBeenCalled();
  // The panel stays mounted while the role changes, so this also proves that its lasting callbacks
  // read the newest rights.
  redraw(panel("owner", {}, "ops"));
  open();
  expect(onSection).toHaveBeenCalledWith("accounts");
});

it("shows what is left when the open tab's right is lost and there are no tabs to choose from", async () => {
  const { redraw } = show(panel("admin", {}, "log"));
  // One tab remains for this role, and it shows although the section is still "log".
  redraw(panel("support", { capabilities: { access: { legacy: false } } }, "log"));
  await expect.element(page.getByText("تذاكر مفتوحة")).toBeVisible();
});

it("draws anew only what there is news for, however many accounts there are", () => {
  const users = Array.from({ length: 5_000 }, (_, index) => ({
    id: `user-${index}`,
    name: "",
    active: true,
    seen_at: 1,
  }));
  const first: AdminOverview = { summary: { users: 5_000 }, users };
  // Plays the server's next answer: every object is a new copy, but only the first account's
  // `seen_at` can differ in content.
  const poll = (held: AdminOverview, seen_at: number) =>
    keepOverview(held, {
      ...structuredClone(first),
      users: users.map((user, index) => (index ? { ...user } : { ...user, seen_at })),
    });
  const { redraw } = show(panel("owner", first));
  drawn.mockClear();
  // With nothing new in it, the answer must give back the very object that was held, not an equal
  // one.
  expect(poll(first, 1)).toBe(first);
  const online = poll(first, 2);
  redraw(panel("owner", online));
  expect(drawn).not.toHaveBeenCalled();

  redraw(panel("owner", first, "accounts"));
  redraw(panel("owner", online, "accounts"));
  // Three redraws make two draws: the first opens the section, the second brings one changed
  // account, and the third adds only an empty audit list, which is no news to this card.
  redraw(panel("owner", { ...online, audit: [] }, "accounts"));
  expect(drawn.mock.calls.map(([name]) => name)).toEqual(["accounts", "accounts"]);
  // Of 5,000 rows one is a new object; the other 4,999 must be the same objects as before, or
  // every memoised row would be drawn again.
  const shown = drawn.mock.lastCall?.[1].users;
  expect(shown.filter((user: object, index: number) => user !== users[index])).toHaveLength(1);
});
