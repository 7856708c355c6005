import { afterEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { button, show } from "../../ui/testScreen";
import { clearAppLock, readAppLock, setAppLockPin, verifyLockPin } from "../lock/lock";
import { CallPolicySetting } from "./CallPolicySetting";
import { LockSettings } from "./LockSettings";

const fill = async (label: string, text: string) => userEvent.fill(page.getByLabelText(label), text);

afterEach(clearAppLock);

test("whoever holds the open phone can't put a PIN of their own in place of the old one", async () => {
  await setAppLockPin("1234", 300);
  show(<LockSettings />);
  await page.getByText("تغيير الرمز").click();
  await fill("الرمز الجديد", "٥٦٧٨x");
  await fill("تأكيد الرمز", "5678");
  for (const wrong of ["", "5678", "0000", "1111", "2222"]) {
    await fill("الرمز الحالي", wrong);
    await button("حفظ الرمز").click();
    await expect.element(page.getByRole("alert")).toBeVisible();
  }
  await expect.element(page.getByRole("alert")).toHaveTextContent("حاول بعد 30 ثانية.");
  expect(readAppLock()?.after).toBe(300);
  localStorage.removeItem("zorva.lock.v1.fails");
  expect(await verifyLockPin("1234")).toEqual({ ok: true });

  await fill("الرمز الحالي", "1234");
  await button("حفظ الرمز").click();
  await expect.element(page.getByRole("radio", { name: "بعد 5 دقائق" })).toBeChecked();
  expect(await verifyLockPin("5678")).toEqual({ ok: true });
});

test("a call policy that the server refuses gives way to the one before", async () => {
  vi.spyOn(window, "fetch").mockImplementation(async (_, init) =>
    init?.method === "POST" ? Response.json({}, { status: 500 }) : Response.json({ policy: "everyone" }),
  );
  show(<CallPolicySetting />);
  const choice = (name: RegExp) => page.getByRole("radio", { name });
  await expect.element(choice(/أي شخص/)).toBeChecked();
  await choice(/لا أحد/).click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("تعذر حفظ الخيار.");
  await expect.element(choice(/أي شخص/)).toBeChecked();
});
