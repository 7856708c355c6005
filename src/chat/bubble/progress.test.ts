/*
 * Tables of calls and the exact Arabic text each must give: for a file on its way, for a paused
 * upload and for the length of a call.
 */
import { expect, test } from "vitest";
import { formatCallDuration, pausedUploadText, uploadStageText } from "./progress";

/**
 * Counted in 1024s, so that 4 * MB reads as exactly 4.0 in the expected texts.
 */
const MB = 1024 * 1024;

test.each<[Parameters<typeof uploadStageText>, string]>([
  [["waiting", 0, MB], "في انتظار دوره…"],
  [[undefined, 0, 0], "في انتظار دوره…"],
  [["preparing", 0, 0], "تجهيز المرفق…"],
  [["uploading", 0, 0], "جارٍ الرفع…"],
  [["uploading", 0, MB], "جارٍ الرفع…"],
  [["uploading", MB, 4 * MB], "جارٍ الرفع 25% · 1.0 م.ب من 4.0 م.ب"],
  [["uploading", 4 * MB, 4 * MB], "اكتمل الرفع، بانتظار تأكيد الخادم…"],
  [["posting", 4 * MB, 4 * MB], "جارٍ الإرسال…"],
])("on its way: %j", (given, text) => expect(uploadStageText(...given)).toBe(text));

// With nothing sent the text has no percent, and the last flag alone decides between going on and
// starting again.
test.each<[Parameters<typeof pausedUploadText>, string]>([
  [[0, MB, false], "متوقف مؤقتاً. يبدأ الرفع من جديد عند المتابعة."],
  [[MB, 2 * MB, true], "متوقف مؤقتاً عند 50% · 1.0 م.ب من 2.0 م.ب. يكمل من حيث توقف."],
])("paused: %j", (given, text) => expect(pausedUploadText(...given)).toBe(text));

// 59.6 and 3599.6 round to 60 and 3600 before they are split, so the display carries over to the
// next minute or hour. A negative length counts as zero.
test.each([
  [9, "0:09"],
  [59.6, "1:00"],
  [3599.6, "1:00:00"],
  [3725, "1:02:05"],
  [-1, "0:00"],
])("a call of %d s took %s", (seconds, text) => expect(formatCallDuration(seconds)).toBe(text));
