/*
 * Tests the profile form alone, with mocks in place of its owner. The draft is a constant and
 * `onDraft` only records, so nothing typed ever comes back into the fields: each check looks at
 * what the form reports, not at what it shows afterwards. The second test walks the form with the
 * Tab key and measures positions, which is why the base styles are loaded.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { show } from "../../ui/testScreen";
import { ProfileEditor } from "./ProfileEditor";
import "../../ui/base.css";

const draft = { name: "سارة", username: "", bio: "", country: "SY", showCountry: true, age: "" };
const [onDraft, onSave, onPhoto, nothing] = [vi.fn(), vi.fn(), vi.fn(), () => {}];
const form = (
  <ProfileEditor
    avatar="س"
    draft={draft}
    onDraft={onDraft}
    busy={false}
    error=""
    residence={undefined}
    onResidence={nothing}
    onSave={onSave}
    onPhoto={onPhoto}
    onRefresh={nothing}
  />
);

test("a user name is lower case, Enter saves, and the same photo can be chosen twice", async () => {
  vi.spyOn(window, "fetch").mockImplementation(async () => Response.json({}));
  const { host } = show(form);
  const username = page.getByLabelText("اسم المستخدم");
  await userEvent.fill(username, "SaRa");
  expect(onDraft).toHaveBeenCalledWith("username", "sara");
  await userEvent.type(username, "{Enter}");
  expect(onSave).toHaveBeenCalledOnce();

  await page.getByText("معلومات إضافية").click();
  await userEvent.type(page.getByLabelText(/العمر/), "٢٫۵");
  // Three keys, two reports. The digits arrive as Latin ones; "2" is dropped again because the
  // draft's age stays empty, the separator alone is no number yet, and the last digit makes it
  // ".5".
  expect(onDraft.mock.calls.filter(([field]) => field === "age")).toEqual([
    ["age", "2"],
    ["age", ".5"],
  ]);

  const picker = host.querySelector<HTMLInputElement>('input[type="file"]');
  if (!picker) throw new Error("no picker");
  const photo = new File(["x"], "me.png", { type: "image/png" });
  // A browser reports no change when an input is given the file it already holds, so the second
  // call shows that the choice is cleared in between.
  for (const _ of [1, 2]) await userEvent.upload(picker, photo);
  expect(onPhoto).toHaveBeenCalledTimes(2);
});

test("what gets the focus by key comes clear of the button that saves", async () => {
  const { host } = show(
    <div className="zv-page" style={{ paddingBlockStart: 120 }}>
      {form}
    </div>,
  );
  const bar = host.querySelector(".zv-profile-save") as HTMLElement;
  const hidden: (string | null)[] = [];
  await userEvent.tab();
  // Tabs on until the focus enters the bar, and collects whatever reaches below the bar's upper
  // edge on the way.
  for (let now = document.activeElement; now && !bar.contains(now); now = document.activeElement) {
    if (now.getBoundingClientRect().bottom > bar.getBoundingClientRect().top) hidden.push(now.textContent);
    await userEvent.tab();
  }
  expect(hidden).toEqual([]);
});
