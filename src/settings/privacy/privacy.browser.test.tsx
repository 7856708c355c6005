/*
 * Drives the settings components in a browser by their Arabic labels and judges them by what the
 * screen shows, what the lock keeps and what goes out through fetch. The lock test works on the
 * PIN really stored, while the others answer window.fetch themselves. So one part proves that
 * refused attempts change nothing, and the other that a press reaches the right path with the
 * right body.
 */
import { afterEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { button, show } from "../../ui/testScreen";
import { clearAppLock, readAppLock, setAppLockPin, verifyLockPin } from "../lock/lock";
import { CallPolicySetting } from "./CallPolicySetting";
import { LockSettings } from "./LockSettings";
import { PrivacySettings } from "./PrivacySettings";
import { SecuritySettings } from "./SecuritySettings";

const fill = async (label: string, text: string) => userEvent.fill(page.getByLabelText(label), text);

// The PIN is stored outside the component and would outlive it, so it is cleared for the next
// test.
afterEach(clearAppLock);

test("whoever holds the open phone can't take the PIN away or put their own in its place", async () => {
  // The second argument is the delay in seconds; the test follows it to the end, to see that it
  // survives a change of PIN.
  await setAppLockPin("1234", 300);
  show(<LockSettings />);
  await page.getByRole("switch", { name: "رمز القفل" }).click();
  await fill("الرمز الحالي", "0000");
  await button("إلغاء القفل").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("الرمز غير صحيح.");
  await button("إلغاء").click();
  await page.getByText("تغيير الرمز").click();
  // Mixes Arabic and Persian digits with a stray letter. It has to come out as 5678, or it would
  // not match the confirmation below.
  await fill("الرمز الجديد", "٥۶٧۸x");
  await fill("تأكيد الرمز", "5678");
  // An empty entry and the new PIN itself have to be refused like any other wrong guess. The form
  // stays open, so the new PIN needn't be typed again.
  for (const wrong of ["", "5678", "1111", "2222"]) {
    await fill("الرمز الحالي", wrong);
    await button("حفظ الرمز").click();
    await expect.element(page.getByRole("alert")).toBeVisible();
  }
  await expect.element(page.getByRole("alert")).toHaveTextContent("حاول بعد 30 ثانية.");
  // The lock is still there with its delay after all the refusals.
  expect(readAppLock()?.after).toBe(300);
  // Forgetting the failed attempts ends the 30 seconds of waiting, so the next line can check that
  // the old PIN still holds.
  localStorage.removeItem("zorva.lock.v1.fails");
  expect(await verifyLockPin("1234")).toEqual({ ok: true });

  await fill("الرمز الحالي", "1234");
  await button("حفظ الرمز").click();
  // 300 seconds are the 5 minutes of this choice: the new PIN took over the old delay.
  await expect.element(page.getByRole("radio", { name: "بعد 5 دقائق" })).toBeChecked();
  expect(await verifyLockPin("5678")).toEqual({ ok: true });
});

test("a call policy that the server refuses gives way to the one before", async () => {
  // Loading succeeds and saving fails, so the first choice shown is the server's and the alert can
  // only come from the press.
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

// Each row names what is pressed, the path after "/api" and the body expected there. The two
// switches start from opposite answers, hidePresence false and hideReadReceipts true, so pressing
// them has to send true and false.
test.each<[role: "radio" | "switch" | "button", name: string, path: string, posted: object]>([
  ["radio", "لا أحد", "/call-policy", { policy: "nobody" }],
  ["switch", "إخفاء حالة الاتصال", "/security", { action: "hide-presence", hide: true }],
  ["switch", "إيقاف مؤشرات القراءة", "/security", { action: "hide-read", hide: false }],
  ["button", "إزالة", "/security", { action: "forget", id: "b" }],
  ["button", "إنهاء", "/account-security", { action: "revoke-session", id: "b" }],
  ["button", "إلغاء الحظر", "/social", { action: "unblock", target: "b" }],
])("the server hears what is pressed: the %s «%s»", async (role, name, path, posted) => {
  // One shape with the fields of devices, sessions and blocked people, so the same three entries
  // serve every list.
  const several = ["a", "b", "c"].map((id) => ({ id, name: id, label: id, current: false, seenAt: 1, revoked: false }));
  const answers: Record<string, object> = {
    "/call-policy": { policy: "everyone" },
    "/security": { hidePresence: false, hideReadReceipts: true, devices: several },
    "/account-security": { twoStep: { enabled: false, recoveryLeft: 0 }, sessions: several, events: [] },
    "/social": { blocked: several },
  };
  const heard: unknown[] = [];
  vi.spyOn(window, "fetch").mockImplementation(async (address, init) => {
    // An address that ends in "/api/security" gives "/security"; one without "/api" gives an empty
    // string.
    const [, asked = ""] = String(address).split("/api");
    // Requests that only load have no body and are left out.
    if (init?.body) heard.push([asked, JSON.parse(String(init.body))]);
    return Response.json(answers[asked] ?? {});
  });
  show(
    <>
      <PrivacySettings showCountry onShowCountry={async () => {}} onPermissions={() => {}} avatar={() => null} />
      <SecuritySettings />
    </>,
  );
  // Of several the second: pressed there, neither the first nor the last is meant.
  await page
    .getByRole(role, { name })
    .nth(role === "button" ? 1 : 0)
    .click();
  // The request may go out after the click has returned, hence the polling. Other bodies may be
  // among those heard.
  await expect.poll(() => heard).toContainEqual([path, posted]);
});
