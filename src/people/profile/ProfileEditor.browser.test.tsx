import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { show } from "../../ui/testScreen";
import { ProfileEditor } from "./ProfileEditor";

test("a user name is lower case, Enter saves, and the same photo can be chosen twice", async () => {
  vi.spyOn(window, "fetch").mockImplementation(async () => Response.json({}));
  const [onDraft, onSave, onPhoto] = [vi.fn(), vi.fn(), vi.fn()];
  const draft = { name: "سارة", username: "", bio: "", country: "SY", showCountry: true, age: "" };
  const { host } = show(
    <ProfileEditor
      avatar="س"
      draft={draft}
      onDraft={onDraft}
      busy={false}
      error=""
      residence={undefined}
      onResidence={() => {}}
      onSave={onSave}
      onPhoto={onPhoto}
      onRefresh={() => {}}
    />,
  );
  const username = page.getByLabelText("اسم المستخدم");
  await userEvent.fill(username, "SaRa");
  expect(onDraft).toHaveBeenCalledWith("username", "sara");
  await userEvent.type(username, "{Enter}");
  expect(onSave).toHaveBeenCalledOnce();

  await page.getByText("معلومات إضافية").click();
  await userEvent.type(page.getByLabelText(/العمر/), "٢۵");
  expect(onDraft.mock.calls.filter(([field]) => field === "age")).toEqual([
    ["age", "2"],
    ["age", "5"],
  ]);

  const picker = host.querySelector<HTMLInputElement>('input[type="file"]');
  if (!picker) throw new Error("no picker");
  const photo = new File(["x"], "me.png", { type: "image/png" });
  for (const _ of [1, 2]) await userEvent.upload(picker, photo);
  expect(onPhoto).toHaveBeenCalledTimes(2);
});
