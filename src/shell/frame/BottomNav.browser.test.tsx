/*
 * Presses the items of a small bar in a browser and checks which one is marked as current, with
 * pages that change only when the test redraws.
 */
import { House, Plus, Settings } from "lucide-react";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { show } from "../../ui/testScreen";
import { BottomNav, type NavItem } from "./BottomNav";

const news = { requests: 100, dm: 0, group: 0, channel: 0, total: 100 };
const compose = vi.fn();
const items: NavItem[] = [
  { id: "home", label: "الرئيسية", icon: House, open() {}, count: ({ requests }) => requests },
  { id: "compose", label: "رسالة جديدة", icon: Plus, open: compose, action: true },
  { id: "profile", label: "الإعدادات", icon: Settings, open() {}, count: ({ dm }) => dm },
];
const bar = (active: string) => <BottomNav items={items} active={active} news={news} />;
const lit = () => document.querySelector("[aria-current]")?.getAttribute("aria-label");

test("the pressed item lights up before its page is there, and never outlasts it", async () => {
  const { redraw, host } = show(bar("home"));
  // A hundred requests are shown as 99+, and the zero of dm adds no text.
  expect(host.textContent).toBe("99+الرئيسيةرسالة جديدةالإعدادات");
  await expect.element(page.getByRole("button", { name: "الرئيسية" })).toHaveAccessibleDescription("99+");
  await userEvent.click(page.getByRole("button", { name: "رسالة جديدة" }));
  expect(compose).toHaveBeenCalledOnce();
  // The action was run but did not take the light from the page that shows.
  expect(lit()).toBe("الرئيسية");
  await userEvent.click(page.getByRole("button", { name: "الإعدادات" }));
  expect(lit()).toBe("الإعدادات");
  // Reaching the profile page must forget the press; otherwise the profile item would still be lit
  // after the return home.
  redraw(bar("profile"));
  redraw(bar("home"));
  expect(lit()).toBe("الرئيسية");
});
