import { expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { button, show } from "../../ui/testScreen";
import type { IdentityCardInfo } from "./IdentityCard";
import { IdentityScreen } from "./IdentityScreen";
import { InvitesScreen } from "./InvitesScreen";

/**
 * Hoisted because `vi.mock` is moved above the imports: its factory would otherwise reach for
 * `server` before it exists.
 */
const server = vi.hoisted(() => ({ api: vi.fn(), cached: vi.fn() }));
vi.mock("../../core/app", () => ({ ...server, serverOrigin: "https://app.test" }));

const card: IdentityCardInfo = {
  userId: "sara",
  hasAvatar: false,
  name: "سارة العلي",
  username: "sara",
  tagline: "قهوة",
  bio: "",
  publicId: "ZV-00000001",
  since: 0,
  style: "silver",
};
const calls = { onBack: vi.fn(), notify: vi.fn(), onOpenPerson: vi.fn(), onClaimed: vi.fn() };
const line = page.getByLabelText("سطر تحت الاسم (اختياري)");

it("shows the card as it would be, and saves only what differs", async () => {
  server.cached.mockResolvedValue({ card });
  const { host } = show(<IdentityScreen {...calls} />);
  // Spaces around the text don't count as a change: trimmed, this is the tagline the card already
  // has, so there is nothing to save.
  await line.fill("  قهوة ");
  await expect.element(button("حفظ")).toBeDisabled();
  // The stored style is "silver", for which no choice is ticked; the card is drawn in emerald
  // instead.
  expect(host.querySelector("article")?.className).toContain("is-emerald");
  expect(host.querySelector("[aria-checked=true]")).toBeNull();

  await page.getByRole("radio", { name: "رملي" }).click();
  await line.fill(" شاي  ");
  expect(host.querySelector("article")?.className).toContain("is-sand");
  server.api.mockRejectedValueOnce(new Error("السطر طويل."));
  await button("حفظ").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("السطر طويل.");
  // A failed save leaves the field exactly as typed, spaces included.
  expect(line.element()).toHaveProperty("value", " شاي  ");

  // One save makes two calls. The first is answered with the card as the server has it now, the
  // second with what was stored.
  server.api.mockResolvedValueOnce({ card }).mockResolvedValueOnce({ style: "sand", tagline: "شاي" });
  await button("حفظ").click();
  await expect.element(button("حفظ")).toBeDisabled();
  // The tagline goes out as typed, and the field then takes the server's trimmed version of it.
  expect(server.api).toHaveBeenLastCalledWith("/identity", { action: "style", style: "sand", tagline: " شاي  " });
  expect(line.element()).toHaveProperty("value", "شاي");

  // What is typed while it is saved stays, and so does the style that was chosen on another phone.
  let answer = (_: object) => {};
  // The card read at the start of this save says gold, while this screen last saved sand. Only the
  // tagline was edited here, so gold must be sent back and not overwritten.
  server.api.mockResolvedValueOnce({ card: { ...card, style: "gold" } });
  // This promise stays open until `answer` is called, which leaves time to type while the save is
  // under way.
  server.api.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await line.fill("نعنع");
  await button("حفظ").click();
  await line.fill("نعنع وميرمية");
  const saved = { action: "style", style: "gold", tagline: "نعنع" };
  // Waits for the second call to go out. It carries the text from the moment of the click, not the
  // longer one typed after it.
  await expect.poll(() => server.api.mock.lastCall).toEqual(["/identity", saved]);
  answer(saved);
  // The field now differs from the stored tagline, so there is something to save again.
  await expect.element(button("حفظ")).toBeEnabled();
  expect(line.element()).toHaveProperty("value", "نعنع وميرمية");
  expect(host.querySelector("article")?.className).toContain("is-gold");
});

it("comes with the connection", async () => {
  server.cached.mockRejectedValueOnce(new Error("لا شبكة."));
  show(<IdentityScreen {...calls} />);
  await expect.element(page.getByRole("alert")).toHaveTextContent("لا شبكة.");
  // Must be set before the event, because the event is what makes the screen read again.
  server.cached.mockResolvedValue({ card });
  dispatchEvent(new Event("online"));
  await expect.element(page.getByRole("article", { name: "بطاقة سارة العلي" })).toBeVisible();
});

it("takes an invite code as people write it, and no other", async () => {
  const invites = { code: "AAAABBBB", count: 1, joined: [], canRedeem: true };
  server.cached.mockResolvedValue(invites);
  const { redraw } = show(<InvitesScreen {...calls} />);
  const field = page.getByLabelText("رمز الدعوة");
  // Seven characters are too few; the other two have eight once the dash is gone, but contain 0
  // and I, which a code can't have.
  for (const wrong of ["ABCD234", "ABCD-2340", "ABCDEFGI"]) {
    await field.fill(wrong);
    await expect.element(button("تأكيد")).toBeDisabled();
  }
  await expect.element(page.getByText("1 شخص")).toBeVisible();

  // A code that arrives from outside replaces what stood in the field.
  redraw(<InvitesScreen {...calls} incomingCode="WXYZ6789" />);
  await expect.element(field).toHaveValue("WXYZ6789");
  await field.fill(" abcd - 2345 ");
  // After a refused code the invites are read again, hence the second answer. It still has
  // `canRedeem`, so the refusal is shown as an error.
  server.api.mockRejectedValueOnce(new Error("رمز الدعوة غير صحيح.")).mockResolvedValueOnce(invites);
  await button("تأكيد").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("رمز الدعوة غير صحيح.");
  const section = field.element().closest("section");
  expect(section?.contains(page.getByRole("alert").element())).toBe(true);
  // It counts, and only the answer gets lost.
  const counted = { ...invites, canRedeem: false, invitedBy: { name: "ليلى", username: "layla" } };
  // The redeeming call fails, but the invites read after it name an inviter and can't redeem any
  // more. The screen must take that as success.
  server.api.mockRejectedValueOnce(new Error("لا شبكة.")).mockResolvedValueOnce(counted);
  server.cached.mockResolvedValue(counted);
  await button("تأكيد").click();
  await expect.element(page.getByRole("heading", { name: "دعاك إلى زورفا" })).toBeVisible();
  expect(server.api).toHaveBeenCalledWith("/invites", { action: "redeem", code: "ABCD2345" });
  // Once over both attempts: the refused one must not report a claim.
  expect(calls.onClaimed).toHaveBeenCalledOnce();
  await expect.element(field).not.toBeInTheDocument();
});
