/*
 * One journey brings Nour in through Layla's invitation and lets her find Layla by the number on
 * her card. Layla has no page here: her code, guest list and card are read by calls in her name,
 * while Nour acts in a phone page. Both the code and the card number are handed on in lower case,
 * so the app has to accept them that way.
 */
import { expect, test } from "vitest";
import type {} from "../dev/phone/phone";
import { createWorld } from "./world";

interface Invitations {
  code: string;
  joined: { username: string }[];
}

test("who comes by an invitation confirms it, and finds the friend by the number on their card", async () => {
  const { open, control } = await createWorld();
  const read = <Answer>(path: string) => control<Answer>({ call: { as: "layla", path } });
  const { code } = await read<Invitations>("/invites");

  // The check on joined below looks for the username set here.
  await control({ call: { as: "nour.haddad", path: "/profile", body: { name: "نور حداد", username: "nour" } } });
  const page = await open("nour", { phone: true });
  await page.getByRole("button", { name: "لاحقاً" }).click();
  await page.evaluate(
    (invite) => window.phone.fire("App", "appUrlOpen", { url: `https://zorva.example/?invite=${invite}` }),
    code.toLowerCase(),
  );
  await page.getByRole("button", { name: "تأكيد" }).click();
  await page.getByRole("heading", { name: "دعاك إلى زورفا" }).waitFor();
  // Asked anew, because the first answer dates from before Nour joined.
  const { joined } = await read<Invitations>("/invites");
  expect(joined.map(({ username }) => username)).toContain("nour");

  const { card } = await read<{ card: { publicId: string } }>("/identity");
  await page.getByRole("button", { name: "المزيد" }).click();
  await page.getByRole("button", { name: "هويتي الرقمية" }).click();
  await page.getByLabel("رقم الهوية").fill(card.publicId.toLowerCase());
  await page.keyboard.press("Enter");
  await page.getByRole("article", { name: "بطاقة ليلى خوري" }).waitFor();
  await page.getByRole("button", { name: "فتح حسابه" }).click();
  const found = page.getByRole("dialog").locator(".zv-person").filter({ hasText: "@layla" });
  await found.getByRole("button", { name: "إضافة" }).click();
  await found.getByRole("button", { name: "مراسلة" }).waitFor();
});
