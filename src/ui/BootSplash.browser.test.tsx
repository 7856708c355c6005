/*
 * Checks that the slow-network line of the splash is absent for assistive technology at first and
 * appears once its animation has ended.
 */
import { expect, it } from "vitest";
import { page } from "vitest/browser";
import { BootSplash } from "./BootSplash";
import { show } from "./testScreen";

it("tells of a slow network only who has waited long, by ear too", async () => {
  show(<BootSplash />);
  const slow = page.getByRole("paragraph");
  expect(slow.query()).toBeNull();
  // Finishing the animation jumps to its end without the real wait.
  document.querySelector(".zv-boot p")?.getAnimations()[0]?.finish();
  await expect.element(slow).toHaveTextContent("الشبكة بطيئة");
});
