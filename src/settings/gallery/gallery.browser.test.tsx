/*
 * Drives the gallery in a browser under a parent that keeps the theme in state, since a theme
 * counts as applied only when it returns as a prop. The tests cover looking before applying, the
 * life of a draft, and a colour chosen outside the gallery. Each starts from the default theme.
 */
import { useState } from "react";
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { button, show } from "../../ui/testScreen";
import { defaultTheme, type Theme } from "../themes/theme";
import { ThemeGallery } from "./ThemeGallery";

function Gallery({ onTheme }: { onTheme(theme: Theme): void }) {
  const [theme, setTheme] = useState(defaultTheme);
  const take = (next: Theme) => {
    onTheme(next);
    setTheme(next);
  };
  // The green button goes past `take`, so the gallery meets a new `theme` that it didn't ask for.
  return (
    <>
      <button type="button" onClick={() => setTheme({ ...theme, id: "custom", accent: "#00a884" })}>
        green
      </button>
      <ThemeGallery theme={theme} onTheme={take} onNotify={() => {}} />
    </>
  );
}

test("a theme is looked at first and applied when asked for", async () => {
  const onTheme = vi.fn();
  show(<Gallery onTheme={onTheme} />);
  await expect.element(button("تطبيق الثيم")).toBeDisabled();

  // A card's accessible name joins the label of its drawing and its caption, so the theme's name
  // stands in it twice.
  await userEvent.click(button("معاينة الثيم: سماوي سماوي"));
  await expect.element(page.getByRole("heading", { name: "سماوي" })).toBeVisible();
  expect(onTheme).not.toHaveBeenCalled();

  await userEvent.click(button("تطبيق الثيم"));
  expect(onTheme).toHaveBeenLastCalledWith(expect.objectContaining({ id: "ocean" }));
  await expect.element(button("تطبيق الثيم")).toBeDisabled();
  await userEvent.click(button("الثيم الافتراضي"));
  expect(onTheme).toHaveBeenLastCalledWith(defaultTheme);
});

test("colours of one's own warn where they can't be read, and stay while one looks at other themes", async () => {
  const onTheme = vi.fn();
  show(<Gallery onTheme={onTheme} />);
  await userEvent.click(page.getByRole("button", { name: "صمّم ألوانك" }));
  const text = page.getByLabelText("النص", { exact: true });
  // This text falls below a ratio of 4.5 on both the page and the cards, so the warning names
  // both.
  await userEvent.fill(text, "#222222");
  await expect.element(page.getByRole("alert")).toHaveTextContent("النص على الخلفية، النص على البطاقات");

  // Picking a card closes the editor; the typed colour must be there when it opens again.
  await userEvent.click(button("معاينة الثيم: سماوي سماوي"));
  await userEvent.click(page.getByRole("button", { name: "صمّم ألوانك" }));
  await expect.element(text).toHaveValue("#222222");
  await userEvent.fill(text, "#eeeeee");
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
  await userEvent.click(button("تطبيق الثيم"));
  // Apart from these three fields the draft must equal the default theme, so beginning from its
  // main colours may neither lose nor add a value.
  expect(onTheme).toHaveBeenLastCalledWith({ ...defaultTheme, id: "custom", name: "ثيمي", text: "#eeeeee" });
});

test("one's own colours begin with the one that was chosen above the gallery", async () => {
  const onTheme = vi.fn();
  show(<Gallery onTheme={onTheme} />);
  await userEvent.click(page.getByRole("button", { name: "صمّم ألوانك" }));
  // The draft is still untouched here, so it follows. The id "custom" makes `firstDraft` return
  // the green theme itself, which leaves nothing to apply.
  await userEvent.click(button("green"));
  await expect.element(page.getByLabelText("الأزرار واللون الرئيسي")).toHaveValue("#00a884");
  await expect.element(button("تطبيق الثيم")).toBeDisabled();
});
