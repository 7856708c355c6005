/*
 * Checks which templates a description suggests, what each template makes of good and bad input,
 * and that typed text can't break out of the page. The builds are judged by the data written into
 * the finished HTML, so the tools' own script never runs here.
 */
import { expect, test } from "vitest";
import { buildFactoryTool, type Values } from "./build";
import { matchTemplates } from "./templates";

const build = (id: string, values: Values) => {
  const built = buildFactoryTool(id, values);
  if ("error" in built) return built.error;
  // toolPage writes the content as JSON on a line of its own, which is why this pattern can cut it
  // out. Changing how that line is written there breaks these tests.
  const [, content = ""] = /const content = (.*);\n/.exec(built.html) ?? [];
  return JSON.parse(content);
};

test.each([
  ["بدي قائمة مهام للتنظيم", ["tasks", "agenda"]],
  ["Booking", ["slots"]],
  ["اجتِماع", ["slots", "agenda"]],
  ["  ", []],
])("%j suggests %j", (description, ids) => {
  expect(matchTemplates(description).map(({ id }) => id)).toEqual(ids);
});

test.each<[string, Values, unknown]>([
  ["expense", { people: "سمر\n\nنادر | ٢\nهبة|٢٫٥\nعلي|س\n|3" }, [1, 2, 2.5, 1]],
  ["expense", { people: "سمر" }, "أدخل شخصين على الأقل."],
  ["tasks", { items: " \n" }, "أضف بنداً واحداً على الأقل."],
  ["slots", { start: "09:00", end: "١٢:٠٠", minutes: "٤٥" }, 4],
  ["slots", { start: "9:00", end: "12:00", minutes: "50" }, 3],
  ["slots", { start: "00:00", end: "23:59", minutes: "5" }, "النهاية بعد البداية وبعدد فترات معقول."],
  ["slots", { start: "09:00", end: "09:10", minutes: "20" }, "ما في فترات ضمن المدى."],
  ["slots", { start: "24:00", end: "12:00", minutes: "20" }, "صيغة الوقت HH:MM."],
  ["slots", { start: "09:00", end: "12:00", minutes: "7.5" }, "طول الفترة بين 5 و240 دقيقة."],
  ["orders", { columns: "السعر |" }, "عمودان على الأقل، وآخر عمود رقمي."],
  ["orders", { columns: "1|2|3|4|5|6|7|8|9" }, 8],
  ["agenda", { items: "الافتتاح|5\nالعرض|٩٠٠\nأسئلة" }, [5, 600, 0]],
  ["tasks", { items: "أ", title: "ع".repeat(81) }, "العنوان طويل."],
  ["other", {}, "قالب غير معروف."],
])("%s of %j", (id, values, expected) => {
  const content = build(id, values);
  const { people, items, slots, columns } = content;
  // Reduces a result to what a row expects: weights for people, minutes for agenda items, a count
  // for slots or columns. An error is a string without these properties, so it is compared as it
  // is.
  const told =
    people?.map(({ weight }: { weight: number }) => weight) ??
    items?.map(({ minutes }: { minutes: number }) => minutes);
  expect(told ?? (slots ?? columns)?.length ?? content).toEqual(expected);
});

test("what a person writes ends no script and no element of the page", () => {
  const text = `</script><img src=x onerror="alert('1')">`;
  const built = buildFactoryTool("tasks", { title: text, items: text });
  const { html } = built as { html: string };
  // The two are the closing tags of the page's own scripts. A third would mean that the title or
  // the item had closed one early.
  expect(html.match(/<\/script>/g)).toHaveLength(2);
  expect(html).not.toContain("<img");
});
