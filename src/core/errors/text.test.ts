/*
 * Checks which failures are shown in their own words and which give way to the fallback.
 */
import { expect, test } from "vitest";
import { ApiError, ConnectionError } from "../server/answer";
import { errorText } from "./text";

// Both DOMExceptions have the same type: the Arabic message gets through, the English one doesn't.
test.each([
  [new ApiError("The vote has ended.", 409), "The vote has ended."],
  [new ConnectionError("لا يوجد اتصال."), "لا يوجد اتصال."],
  [new DOMException("تأخر الرد.", "TimeoutError"), "تأخر الرد."],
  [new DOMException("Failed to execute 'writeText' on 'Clipboard'", "NotAllowedError"), "otherwise"],
  [new TypeError("x is undefined"), "otherwise"],
  [undefined, "otherwise"],
])("a person is told of %s: %s", (error, told) => expect(errorText(error, "otherwise")).toBe(told));
