import { unfinished } from "../../src/drafttools/basics/unfinished";
import type { ToolsOf } from "../../src/drafttools/registry/tools";
import { SECRET, walkThrough } from "./walk";

walkThrough<Exclude<ToolsOf<"base">, "audio" | "photo" | "duplicates" | "factory">>({
  async review({ write, press, drafted, shows }) {
    await write(`موعد ${SECRET} بكرا الساعة 5`);
    await press("راجع النص الحالي");
    await press("أضف للمسودة: وين اللقاء، أو شو الرابط؟");
    await drafted(`موعد ${SECRET} بكرا الساعة 5\nوين اللقاء، أو شو الرابط؟`);
    await shows("انضاف السؤال للمسودة، ما انبعت.");
  },
  async split({ fill, press, shows }) {
    await fill("المبلغ", "١٠٠");
    await fill("عدد الأشخاص", "3");
    await press("احسب الحصص");
    await shows("1 × 33.34");
    await shows("2 × 33.33");
  },
  ...unfinished,
});
