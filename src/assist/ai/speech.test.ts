/*
 * Checks the way from a written reply to spoken pieces, and the choice of a voice. `speechText`
 * must drop what can't be heard, such as code, links and list marks, `speechChunks` must cut the
 * rest within a length, and `pickBestVoice` must rank the voices of one language.
 */
import { expect, it } from "vitest";
import { pickBestVoice, speechChunks, speechText, type Voice } from "./speech";

it.each([
  ["**مهم**: اقرأ https://zorva.test/a?b=1 الآن 👍🏽", "مهم : اقرأ الآن"],
  ["جرّب:\n```js\nlet a;\n```\nثم `npm` فقط", "جرّب: ثم فقط"],
  ["قائمة:\n- خبز\n• حليب\n# عنوان", "قائمة: خبز حليب عنوان"],
  ["من 3-4 أيام", "من 3-4 أيام"],
  ["```\nكود فقط\n```", ""],
])("of %j one hears %j", (reply, heard) => {
  expect(speechText(reply)).toBe(heard);
});

// The time limit is loose on purpose: it is there to catch work that grows far faster than the
// text.
it("reads 200,000 empty lines without stopping the app", () => {
  const start = performance.now();
  expect(speechText(`${"\n".repeat(200_000)}خبز`)).toBe("خبز");
  expect(performance.now() - start).toBeLessThan(3_000);
});

it("speaks sentence by sentence, and cuts long ones where they breathe", () => {
  expect(speechChunks("أهلاً! كيف الحال؟ 3.5 كيلو… تمام")).toEqual(["أهلاً!", "كيف الحال؟", "3.5 كيلو…", "تمام"]);
  expect(speechChunks("")).toEqual([]);
  // 100 words of 4 letters and 99 spaces are 499 characters, so the standard limit of 220 forces
  // cuts. Joining the pieces with spaces proves that no word is lost or split.
  const words = "كلمة ".repeat(100).trim();
  const pieces = speechChunks(words);
  expect(pieces.join(" ")).toBe(words);
  expect(Math.max(...pieces.map(({ length }) => length))).toBeLessThanOrEqual(220);
  // 12 letters, a comma, a space and 5 letters make 19 of 20, so the cut falls at the later space
  // and not at the comma.
  expect(speechChunks(`${"ا".repeat(12)}، ${"ب".repeat(5)} ج`, 20)).toEqual([
    `${"ا".repeat(12)}، ${"ب".repeat(5)}`,
    "ج",
  ]);
  expect(speechChunks("ا".repeat(45), 20).map(({ length }) => length)).toEqual([20, 20, 5]);
  // The early space after 4 letters is passed over: the long word is split to fill the piece.
  expect(speechChunks(`قصير ${"ا".repeat(30)}`, 20)[0]).toHaveLength(20);
});

const voice = (name: string, lang: string, more: Partial<Voice> = {}): Voice => ({
  name,
  lang,
  voiceURI: name,
  default: false,
  localService: true,
  ...more,
});

it("takes the best voice of the language, the earlier one among equals", () => {
  const voices = [
    voice("Robot", "ar-SA"),
    voice("Maged", "ar_SA"),
    voice("Salma Natural", "AR-EG"),
    voice("Zira Online Natural", "en-US", { localService: false }),
    voice("Hala Natural", "ar-AE"),
  ];
  expect(pickBestVoice(voices, "ar")?.name).toBe("Salma Natural");
  // The tag with an underscore counts as Arabic too, and here the later voice wins over the first.
  expect(pickBestVoice(voices.slice(0, 2), "ar")?.name).toBe("Maged");
  expect(pickBestVoice([...voices, voice("Layla Neural", "ar", { localService: false })], "ar")?.name).toBe(
    "Layla Neural",
  );
  expect(pickBestVoice(voices, "tr")).toBeNull();
});
