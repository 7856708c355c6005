/*
 * Tests the residence prompt from question to saved answer, and the rule for when an account is
 * asked at all. Only the server call and the phone's owner are replaced; the memory of who has
 * answered is the browser's real local storage.
 */
import { createRoot } from "react-dom/client";
import { expect, it, onTestFinished, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { ResidencePrompt } from "./ResidencePrompt";
import { owesResidence } from "./residence";

const { api, phone } = vi.hoisted(() => ({ api: vi.fn(), phone: { owner: "sara" } }));
vi.mock("../../core/app", () => ({ api, deviceOwner: () => phone.owner }));

it("asks until the server knows enough, and keeps what was typed when saving fails", async () => {
  const residence = { country: "JO", governorate: "", city: "" };
  // Serves the reads as well as the later successful save, which also takes `residence` from its
  // answer.
  api.mockResolvedValue({ residence, complete: false });
  const notify = vi.fn();
  const root = createRoot(document.body.appendChild(document.createElement("div")));
  onTestFinished(() => root.unmount());
  root.render(<ResidencePrompt enabled notify={notify} />);

  const governorate = page.getByLabelText("المحافظة أو الولاية");
  const save = page.getByRole("button", { name: "حفظ بيانات السكن" });
  // Trimmed, this is one letter, and a governorate needs two. The country is already there, so
  // this alone blocks saving.
  await governorate.fill(" ع ");
  await expect.element(save).toBeDisabled();
  await userEvent.keyboard("{Enter}");
  expect(notify).not.toHaveBeenCalled();

  await governorate.fill("عمّان");
  // Fails one save; the next falls back to the general answer above.
  api.mockRejectedValueOnce(new Error("الخدمة مشغولة."));
  await save.click();
  await expect.poll(() => notify.mock.lastCall).toEqual(["الخدمة مشغولة.", "bad"]);
  await expect.element(governorate).toHaveValue("عمّان");

  await governorate.click();
  await userEvent.keyboard("{Enter}");
  await expect.poll(() => page.getByRole("dialog").elements().length).toBe(0);
  expect(api).toHaveBeenLastCalledWith("/residence", { ...residence, governorate: "عمّان" });
});

it("is asked of each account until its residence is known, and then no more", async () => {
  // Returns what was decided and how many server calls it took. The reset makes the count start at
  // zero each time.
  const askServer = async (complete: boolean) => {
    api.mockReset().mockResolvedValue({ complete });
    return [await owesResidence(), api.mock.calls.length];
  };
  expect(await askServer(false)).toEqual([true, 1]);
  expect(await askServer(true)).toEqual([false, 1]);
  // The step before stored "sara" as answered, so no call is made now.
  expect(await askServer(true)).toEqual([false, 0]);
  // The stored name no longer matches the owner, so the server is asked again.
  phone.owner = "omar";
  expect(await askServer(false)).toEqual([true, 1]);
});
