/*
 * Gives drawn pictures to the picture tools and checks what the face shows or what reaches the
 * draft. The walks share one chat, but walkThrough empties the draft before it opens a tool, so
 * none depends on what another wrote.
 */
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { print } from "./files";
import { SECRET, walkThrough } from "./walk";

walkThrough<ToolsOf<"final-vision">>({
  async f47({ page, pick, press, shows }) {
    await pick("صورة للمراجعة", await print(page, "PAPER", "FOLD 2"));
    await press("اقرأ النص بالصورة");
    await shows("اطوِ زاوية الورقة باتجاه الزاوية المقابلة واضغط خط الطي بإيدك.");
  },

  async f57({ page, face, pick, press, shows }) {
    await pick("صورة للمراجعة", await print(page, "EXIT", "LEVEL 3"));
    await press("اقرأ النص بالصورة");
    await face.getByRole("img", { name: "ترجمة EXIT" }).getByText("مخرج").waitFor();
    await shows("LEVEL 3");
  },

  async f65({ page, pick, press, shows }) {
    await pick("صورة للمراجعة", await print(page));
    await press("اوصف الألوان والسطوع");
    await shows("الصورة فاتحة بمعظمها");
  },

  async f69({ page, write, pick, press, fill, drafted }) {
    await write(SECRET);
    await pick("صورة للمراجعة", await print(page, "WIFI CAFE", "KEY 7H2K"));
    await press("اقرأ النص بالصورة");
    await press("أضف النص المراجع للمسودة");
    await drafted(`${SECRET}\nWIFI CAFE\nKEY 7H2K`);
    // Typed over the text read from the picture, with a space on both sides. The draft then gains
    // a fourth line without those spaces, and the first three stay.
    await fill("النص المستخرج قابل للتعديل", ` ${SECRET} `);
    await press("أضف النص المراجع للمسودة");
    await drafted(`${SECRET}\nWIFI CAFE\nKEY 7H2K\n${SECRET}`);
  },
});
