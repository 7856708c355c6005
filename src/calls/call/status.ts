/*
 * Puts a call into the words a person reads. Both functions are pure: the first takes the call's
 * state and a few media flags and returns one line, the second takes the call's record and returns
 * how it ended, or undefined.
 */
import type { CallRecord } from "../records";
import type { CallMedia, CallState } from "./state";

type Shown = Pick<CallMedia, "isCut" | "isSharing" | "isVideo" | "theirScreen">;

/** How the call stands, in a line. */
export function callStatus(state: CallState, { isCut, isSharing, isVideo, theirScreen }: Shown): string {
  // The order is the precedence: a cut hides the rest, and their screen is named before one's own.
  if (state.step === "talking") {
    if (isCut) return "الاتصال ضعيف… نحاول الحفاظ عليه";
    if (theirScreen) return "يشارك شاشته";
    if (isSharing) return "تشارك شاشتك";
    return isVideo ? "مكالمة فيديو" : "مكالمة صوتية";
  }
  if (isCut) return "إعادة الاتصال…";
  if (state.step === "preparing") return "تجهيز الاتصال…";
  if (state.step === "answering") return "جارٍ توصيل الصوت…";
  if (state.step === "connecting") return state.call.incoming ? "جارٍ توصيل الصوت…" : "جارٍ توصيل المكالمة…";
  return state.step === "calling" && state.call.delivered ? "يرن الآن…" : "جارٍ الاتصال…";
}

/** What the caller hears of a call that nobody took. */
export function outcomeOf({ incoming, peer, outcome }: CallRecord): string | undefined {
  const name = peer.name || "الشخص";
  if (incoming) return undefined;
  // An outcome other than busy or declined falls through to undefined, so nothing is said of it.
  if (outcome === "busy") return `${name} مشغول الآن. تركنا له إشعاراً بمكالمتك.`;
  if (outcome === "declined") return `${name} رفض المكالمة.`;
}
