/*
 * Checks both paths of the door with the session module replaced: a fresh sign-in opens the site
 * unasked, an old one waits for a press.
 */
import { expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { show } from "../../ui/testScreen";
import { SiteDoor } from "./SiteDoor";

const session = vi.hoisted(() => ({ hasFreshSignIn: vi.fn(), openAdminWebSession: vi.fn(async () => {}) }));
vi.mock("./webSession", () => session);
vi.mock("../../core/identity/google", () => ({ prepareSignIn: async () => {} }));

it("opens by itself only where no window of Google's has to open, which needs a press", async () => {
  const onClose = vi.fn();
  session.hasFreshSignIn.mockResolvedValueOnce(true);
  show(<SiteDoor onClose={onClose} />);
  // The door closes only after the check and the opening have settled, hence the polling.
  await expect.poll(() => onClose.mock.calls.length).toBe(1);
  expect(session.openAdminWebSession).toHaveBeenCalledOnce();

  session.hasFreshSignIn.mockResolvedValueOnce(false);
  show(<SiteDoor onClose={onClose} />);
  const goOn = page.getByRole("button", { name: "متابعة" });
  await expect.element(goOn).toBeVisible();
  // Still the one call from the first half: showing the question has opened nothing.
  expect(session.openAdminWebSession).toHaveBeenCalledOnce();
  await goOn.click();
  await expect.poll(() => session.openAdminWebSession.mock.calls.length).toBe(2);
});
