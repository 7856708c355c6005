/*
 * Builds five small tools from templates on the factory page and uses each one inside the iframe
 * where it runs. One walk goes through them in turn: the build helper picks a template, fills its
 * fields and presses the button, then says waits for an exact text in the built tool. The inputs
 * mix digits, separators and markup to check how they are read.
 */
import { expect } from "vitest";
import { SECRET, walkThrough } from "./walk";

walkThrough<"factory">({
  async factory({ page, fill, press, shows }) {
    // A frame locator is resolved anew at each use, so this one also serves after the next build
    // has replaced the tool.
    const built = page.frameLocator('iframe[title="الأداة المبنية"]');
    const all = page.getByRole("group", { name: "كل القوالب" });
    const build = async (template: string, fields: Record<string, string>) => {
      await all.getByRole("button", { name: template }).click();
      for (const [label, text] of Object.entries(fields)) await fill(label, text);
      await press("ابنِ الأداة");
    };
    const says = (text: string) => built.getByText(text, { exact: true }).first().waitFor();

    await fill("اوصف الأداة اللي بدك ياها (اختياري)", `تقسيم فلوس ${SECRET}`);
    await shows("مقترح:");
    // A name without a weight counts as 1, so the weights are 1 and 2. 90.3 split by 3 gives 30.10
    // and 60.20.
    await build("حاسبة مصاريف مشتركة", { "الأشخاص (سطر لكل اسم، وبعد | وزن اختياري)": `${SECRET}\nنادر|2` });
    await built.getByLabel("المبلغ الكلي").fill("٩٠٫٣");
    await says("30.10");
    await says("60.20");

    // Markup in an item must appear as literal text, which the last wait of this block checks.
    await build("قائمة مهام", { "البنود (سطر لكل بند)": `A & B\n<b>${SECRET}</b>` });
    await built.getByLabel("A & B").check();
    await says("المنجز: 1 من 2");
    await says(`<b>${SECRET}</b>`);

    // Three hours in steps of 45 minutes make 4 slots, so one booking leaves 3.
    await build("مواعيد حجز", {
      "من الساعة (HH:MM)": "9:00",
      "إلى الساعة (HH:MM)": "12:00",
      "طول الفترة بالدقائق": "٤٥",
    });
    await built.getByRole("button", { name: "احجز" }).last().click();
    await says("المتاح: 3 من 4");

    // The second item starts after 65 minutes, shown as +01:05, and the total is 65 + 20 = 85.
    await build("منظّم اجتماع", { "البنود (سطر لكل بند، وبعد | دقائق)": "الافتتاح|65\nالعرض|20" });
    await says("+01:05");
    await says("85");

    await build("سجل طلبات بجدول وإجمالي", { "الأعمدة (افصل بـ |، آخر عمود رقمي)": "الصنف | السعر" });
    // The comma is a decimal mark in "7,25" but groups thousands in "1,200": 12.5 + 7.25 + 1200 =
    // 1219.75.
    for (const price of ["١٢٫٥", "7,25 ليرة", "1,200"]) {
      await built.getByLabel("الصنف").fill(`<i>${SECRET}`);
      await built.getByLabel("السعر").fill(price);
      await built.getByLabel("السعر").press("Enter");
    }
    await says("1219.75");
    // count() doesn't wait, so it must come after the total has appeared. An i element here would
    // mean that a typed name was parsed as HTML.
    expect(await built.locator("i").count()).toBe(0);
  },
});
