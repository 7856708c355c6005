/*
 * Turns a failure to open the microphone or camera into Arabic words for the person, going by the
 * DOMException name first and leaving what it doesn't recognise to errorText.
 */
import { errorText } from "../../core/errors/text";

/** Why the microphone, or the microphone and the camera, could not be opened. */
export function mediaErrorMessage(error: unknown, withCamera = false): string {
  const name = error instanceof DOMException ? error.name : "";
  const message = error instanceof Error || error instanceof DOMException ? error.message : "";

  // The message is tested too, because a plain Error gets an empty name above and could not match
  // otherwise.
  if (name === "NotAllowedError" || name === "SecurityError" || /permission denied/i.test(message))
    return withCamera
      ? "لم يُسمح باستخدام الميكروفون أو الكاميرا. فعّل الإذن لزورفا من إعدادات الهاتف ثم أعد المحاولة."
      : "لم يُسمح باستخدام الميكروفون. فعّل إذنه لزورفا من إعدادات الهاتف ثم أعد المحاولة.";
  if (name === "NotFoundError" || name === "OverconstrainedError")
    return withCamera ? "لم نجد ميكروفوناً أو كاميرا تعمل على هذا الجهاز." : "لم نجد ميكروفوناً يعمل على هذا الجهاز.";
  if (name === "NotReadableError" || name === "AbortError")
    return "الميكروفون أو الكاميرا مشغولان بتطبيق آخر. أغلقه ثم أعد المحاولة.";
  return errorText(error, "تعذر فتح الميكروفون.");
}
