/*
 * Checks in a browser how a row picks its element, role and end mark from its props, how badges
 * are shortened, when a choice reports its id and where a tab bar scrolls. Each test draws through
 * show, which renders synchronously, so plain DOM reads may follow at once. The page locators are
 * used where a click or a wait is needed.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { TabBar } from "./bars";
import { Choices, Row, type RowProps } from "./rows";
import { show } from "./testScreen";

const onClick = () => {};

// A role of null is what getAttribute gives for a missing attribute. An empty end stands for a row
// without any mark.
test.each<[says: string, props: Partial<RowProps>, role: string | null, state: object, end: string]>([
  ["plain", {}, null, {}, ""],
  ["opens something", { onClick }, null, {}, "zv-chev"],
  ["acts at once", { onClick, chevron: false }, null, {}, ""],
  ["folded", { onClick, expanded: false }, null, { "aria-expanded": "false" }, "zv-fold"],
  ["switched off", { onClick, checked: false }, "switch", { "aria-checked": "false" }, "zv-switch"],
  ["one of several", { onClick, selected: true }, "radio", { "aria-checked": "true" }, "zv-tick"],
  ["one of many", { onClick, selected: false, multi: true }, "checkbox", { "aria-checked": "false" }, "zv-tick"],
])("a row that is %s", (_, props, role, state, end) => {
  const { host } = show(<Row title="Title" {...props} />);
  const row = host.firstElementChild as HTMLElement;
  expect(row.tagName).toBe(props.onClick ? "BUTTON" : "DIV");
  expect(row.getAttribute("role")).toBe(role);
  for (const [name, value] of Object.entries(state)) expect(row.getAttribute(name)).toBe(value);
  // The mark is the last child of a row. Where none is expected the text block must come last, so
  // an unexpected chevron or tick fails the case too.
  const last = row.lastElementChild?.classList;
  expect(last?.contains(end || "zv-txt")).toBe(true);
});

// 99 is the last number shown in full and 100 becomes 99+. For 0 no badge element exists, so the
// optional chain gives undefined. A string is shown as it is.
test.each([
  [0, undefined],
  [99, "99"],
  [100, "99+"],
  ["new", "new"],
])("a badge of %s shows %s", (badge, shown) => {
  const { host } = show(<Row title="Title" badge={badge} />);
  expect(host.querySelector(".zv-badge")?.textContent).toBe(shown);
});

test("a choice reports its id unless it or the whole list is disabled", async () => {
  const choose = vi.fn();
  const options = [
    { id: "low", title: "Low" },
    { id: "high", title: "High", disabled: true },
  ];
  const list = (disabled: boolean) => (
    <Choices label="Quality" value="high" options={options} onChange={choose} disabled={disabled} />
  );
  const { redraw } = show(list(false));
  // High is disabled by its own option although it is the chosen value; Low stays usable until the
  // whole list is disabled.
  await expect.element(page.getByRole("radio", { name: "High" })).toBeDisabled();
  await page.getByRole("radio", { name: "Low" }).click();
  expect(choose.mock.calls).toEqual([["low"]]);
  redraw(list(true));
  await expect.element(page.getByRole("radio", { name: "Low" })).toBeDisabled();
});

test.each(["rtl", "ltr"])("the chosen tab comes to the middle of a long list (%s)", (dir) => {
  const tabs = Array.from({ length: 12 }, (_, index) => [`tab${index}`, `Tab number ${index}`] as const);
  const { host } = show(
    <div dir={dir} style={{ width: 300 }}>
      <TabBar label="Tabs" tabs={tabs} value="tab6" onChange={() => {}} />
    </div>,
  );
  const middle = (element: Element | null) => {
    const { left = 0, width = 0 } = element?.getBoundingClientRect() ?? {};
    return left + width / 2;
  };
  const [list, chosen] = [host.querySelector(".zv-tabs"), host.querySelector(".is-on")];
  // Compares centres, which works the same in both directions; under two pixels of difference is
  // left for rounding.
  expect(Math.abs(middle(list) - middle(chosen))).toBeLessThan(2);
});
