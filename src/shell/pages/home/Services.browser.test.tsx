/*
 * Runs the home tiles in a browser with one section hidden, one paused and some news waiting, and
 * follows presses through to the shared place.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { place } from "../../../state/app";
import { show } from "../../../ui/testScreen";
import { Services } from "./Services";

/**
 * 150 is above what the badge spells out, so the chats tile must read 99+.
 */
const news = { requests: 0, dm: 150, group: 4, channel: 3, total: 157 };

test("what the staff hid is gone, what they paused says so and doesn't open", async () => {
  // Hiding "rooms" takes the voice rooms out of the eight tiles, which leaves the seven below.
  show(<Services sections={{ rooms: "hidden", groups: "off" }} news={news} />);
  const titles = page
    .getByRole("button")
    .elements()
    .map((tile) => tile.querySelector("b")?.textContent);
  expect(titles).toEqual([
    "الدردشات",
    "أصدقائي",
    "التحكم عن بُعد",
    "المجموعات",
    "التحديثات",
    "ذكاء زورفا",
    "متجر التطبيقات",
  ]);

  const groups = page.getByRole("button", { name: /المجموعات/ });
  await expect.element(groups).toHaveTextContent("متوقف مؤقتاً4");
  // The paused tile is aria-disabled, and an ordinary click would wait for it to become enabled;
  // force presses it anyway.
  await groups.click({ force: true });
  await expect.element(groups).toHaveTextContent("متوقف مؤقتاً بقرار الإدارة");
  expect(place.get().page).toBe("home");

  await expect.element(page.getByRole("button", { name: /التحديثات/ })).toHaveTextContent("3 جديد");
  const chats = page.getByRole("button", { name: /الدردشات/ });
  await expect.element(chats).toHaveTextContent("99+");
  await chats.click();
  expect(place.get().page).toBe("friends");
  // Pressing another tile clears the refusal from the paused one.
  await expect.element(groups).not.toHaveTextContent("بقرار الإدارة");
});
