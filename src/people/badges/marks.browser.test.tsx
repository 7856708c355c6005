/*
 * Draws the marks and the user's own roles in a real browser, over the real badge store with a
 * made-up server behind it. The mocked `./badges` module builds that store once, so both the
 * components and the tests that import it share its state. The tests look at which rows redraw,
 * what the cards show, and whether presses leak to the row around them.
 */
import { Profiler } from "react";
import { expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { show } from "../../ui/testScreen";
import { MyRoles } from "./RoleChips";
import { UserBadges } from "./UserBadges";

/**
 * Mock factories are hoisted above the imports, so what they read must be hoisted too. Tests
 * replace `holders` on this object, and the mocked `api` reads it anew at each request.
 */
const server = vi.hoisted(() => ({ holders: {} as Record<string, string[]> }));

vi.mock("../../core/app", () => ({ privateFile: undefined, serverOrigin: "https://server.example" }));
vi.mock("./badges", async () => {
  const { createBadges } = await import("./store");
  const texts = (ar: string, en: string) => ({ ar, en });
  const seal = { id: "seal", kind: "verification", icon: "seal", color: "blue", name: texts("موثّق", "Verified") };
  const star = { ...seal, id: "star", kind: "rank", icon: "star", name: texts("نجمة", "Star"), meaning: texts("", "") };
  const types = [{ ...seal, meaning: texts("هويته معروفة.", "Known to us.") }, star];
  const api = async (path: string) => (path === "/badges" ? { types } : { holders: server.holders });
  const clock = {
    now: Date.now,
    every: () => () => {},
    // The delay is ignored, so a batch goes out at the next timer turn instead of after the
    // store's waiting time.
    after: (_: number, run: () => void) => stopOf(setTimeout(run)),
  };
  const stopOf = (timer: ReturnType<typeof setTimeout>) => () => clearTimeout(timer);
  const badges = createBadges({ api: api as never, clock });
  // The real module ties these two calls to sign-in and the server's config. It is replaced here,
  // so without them the store would ask for nothing.
  badges.startBadges();
  badges.setBadgesEnabled(true);
  return badges;
});

document.documentElement.lang = "en";
/**
 * "support" is a known staff role and "guide" isn't, which covers both the drawn emblem and the
 * plain sign.
 */
const staff = { displayName: "نور", staffCode: "SA-2041", roles: [{ id: "support" }, { id: "guide" }], verified: true };

it("redraws only the rows whose badges changed", async () => {
  const { clearBadgeHolders, rememberBadgeHolders } = await import("./badges");
  const draws: Record<string, number> = {};
  const row = (id: string, badges?: string[]) => (
    <Profiler key={id} id={id} onRender={() => (draws[id] = (draws[id] ?? 0) + 1)}>
      <UserBadges still person={{ id, badges }} />
    </Profiler>
  );
  // Only sara has to be told by the server: yazan's row brings its own badges, and omar has none
  // yet. Her ids come as star, seal but are shown with the verification first.
  server.holders = { sara: ["star", "seal"] };
  show([row("sara"), row("omar"), row("yazan", ["star"])]);
  await expect.element(page.getByRole("img", { name: "Verified" })).toBeVisible();
  expect(
    page
      .getByRole("img")
      .elements()
      .map(({ ariaLabel }) => ariaLabel),
  ).toEqual(["Verified", "Star", "Star"]);

  const before = { ...draws };
  rememberBadgeHolders("omar", ["seal"]);
  // Comparing the whole record also proves that the other two rows drew no further time.
  await expect.poll(() => draws).toEqual({ ...before, omar: (before.omar ?? 0) + 1 });
  // This must be set before the holders are forgotten, because forgetting them asks anew for the
  // people in sight.
  server.holders = { sara: ["star", "seal"], omar: ["seal"] };
  clearBadgeHolders();
  await expect.element(page.getByRole("img", { name: "Verified" }).first()).toBeVisible();
  expect(draws.yazan).toBe(before.yazan);
});

it("opens what a mark means, and leaves the row around it alone", async () => {
  const around = vi.fn();
  show(
    // biome-ignore lint/a11y: a row as messages are
    <div onClick={around} onPointerDown={(event) => event.target instanceof HTMLButtonElement || around()}>
      <UserBadges person={{ uid: "sara", badges: ["seal", "star"], staffIdentity: staff }} />
    </div>,
  );
  await page.getByRole("button", { name: "Verified: Known to us." }).click();
  await page.getByRole("dialog", { name: "Verified" }).getByText("شارة توثيق").click();
  await page.getByRole("button", { name: "إغلاق النافذة" }).click();
  await page.getByRole("button", { name: "الهوية الإدارية" }).click();
  const card = page.getByRole("dialog", { name: "هوية زورفا الإدارية" });
  await card.getByText("هوية موثقة من خادم زورفا").click();
  // "guide" has neither title nor emblem of its own, so its chip shows ◆ and the bare id.
  expect(
    card
      .getByRole("listitem")
      .elements()
      .map(({ textContent }) => textContent),
  ).toEqual(["الدعم الفني", "◆guide"]);
  expect(around).not.toHaveBeenCalled();
});

it.each([
  [undefined, undefined, []],
  [staff, undefined, ["رولاتي"]],
  [undefined, () => {}, ["رولاتي", "لا رولات على حسابك بعد.", "+ إضافة رول"]],
])("shows one's own roles, or the way to them", (identity, onManage, texts) => {
  const { host } = show(<MyRoles identity={identity} onManage={onManage} />);
  expect([...host.querySelectorAll("h2, p, button")].map(({ textContent }) => textContent)).toEqual(texts);
});
