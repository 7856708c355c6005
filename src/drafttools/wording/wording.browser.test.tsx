/*
 * Drives the rendered `Batch46Text` in a browser through its Arabic labels, one feature number to
 * a test. The first test hands messages in from outside and redraws with others, while the other
 * two type into the tool's own fields. What is absent matters as much as what is shown: results,
 * ticks and buttons that rested on earlier input have to be gone. Labels are matched by their
 * text, so rewording one in the tool breaks its lookup here.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import { button, show } from "../../ui/testScreen";
import type { VisibleMessage } from "../kit/contract";
import { Batch46Text } from "./Batch46Text";

test("a message's questions leave with it", async () => {
  const one = { id: "1", text: "مين جاي؟" };
  const other = { id: "2", text: "شكراً" };
  // `isCurrent` compares by identity, so after a redraw with an edited copy the old object no
  // longer counts, even though the id is the same.
  const tool = (...messages: VisibleMessage[]) => (
    <Batch46Text
      feature={24}
      draft=""
      onAdd={() => {}}
      readVisible={() => messages}
      isCurrent={(message) => messages.includes(message)}
    />
  );
  const { redraw } = show(tool(one, other));
  await button("اعرض الرسائل الظاهرة للاختيار").click();
  const choice = page.getByRole("combobox", { name: "رسالة للمراجعة" });
  await choice.selectOptions(other.text);
  await button("استخرج الأسئلة المحددة").click();
  await expect.element(page.getByText("ما في سؤال صريح أو تغيّرت الرسالة.")).toBeVisible();
  await choice.selectOptions(one.text);
  await button("استخرج الأسئلة المحددة").click();
  await page.getByRole("checkbox", { name: one.text }).click();
  await expect.element(page.getByText("راجعت 1 من 1")).toBeVisible();

  // Same id, new text: the tally belonged to the old wording, and the choice falls back to empty
  // although `other` is still listed.
  redraw(tool({ ...one, text: "مين جاي بكرا؟" }, other));
  await expect.element(page.getByText("راجعت 1 من 1")).not.toBeInTheDocument();
  await expect.element(choice).toHaveValue("");
  redraw(tool());
  await expect.element(page.getByText("ما في نص ظاهر متاح.")).toBeVisible();
});

test("what was agreed to is asked again once it has changed", async () => {
  show(<Batch46Text feature={49} draft="" onAdd={() => {}} />);
  const sides = ["الأول", "الثاني"] as const;
  const points = (side: string) => page.getByRole("textbox", { name: `منظور الطرف ${side}` });
  const consent = (side: string) => page.getByRole("checkbox", { name: `الطرف ${side} وافق على عرض نقاطه` });
  for (const side of sides) {
    await points(side).fill("الأجار");
    await consent(side).click();
  }
  await button("راجع نقاط الطرفين").click();
  const read = page.getByRole("checkbox", { name: "الأول راجع المسودة" });
  await read.click();
  await expect.element(button("أضف للمسودة")).not.toBeInTheDocument();

  // Only one side's points change, so only that side's consent falls. With it missing, the button
  // stays disabled.
  await points("الأول").fill("الأجار والكهربا");
  await expect.element(consent("الأول")).not.toBeChecked();
  await expect.element(consent("الثاني")).toBeChecked();
  await expect.element(read).not.toBeInTheDocument();
  await expect.element(button("راجع نقاط الطرفين")).toBeDisabled();
});

test("a text that had no room is not looked through in silence", async () => {
  show(<Batch46Text feature={8} draft="" onAdd={() => {}} />);
  const field = page.getByRole("textbox", { name: "نص طلب الدفع أو الرسالة" });
  await field.fill("مرحبا");
  await expect.element(page.getByText(/^الحقل مليان/)).not.toBeInTheDocument();
  // Long enough to overfill the field. The notice is matched by its beginning alone.
  await field.fill("س".repeat(2_600));
  await expect.element(page.getByText(/^الحقل مليان/)).toBeVisible();
});
