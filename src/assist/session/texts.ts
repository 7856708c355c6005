/*
 * Chooses the Arabic sentences for the state of a remote help session: how it ended, what it waits
 * for, why it is paused, and what became of a typed text. Reasons and pauses are string keys
 * looked up in fixed maps; a key without an entry gets a general sentence or goes on to the next
 * check. The owner's notice tries its own few texts first and then borrows the helper's.
 */
import { errorText } from "../../core/errors/text";
import { type AssistSessionRecord, type Handover, handoverOf, isHandover } from "./record";

/**
 * Keys have to match the reason exactly. One without an entry, or no reason at all, gets the
 * general sentence in assistEndText.
 */
const END_TEXTS = new Map([
  ["ended-by-user", "أُنهيت الجلسة."],
  ["code-cancelled", "أُلغي الكود."],
  ["code-expired", "انتهت صلاحية الكود."],
  ["no-answer", "لم يُجَب على الطلب في الوقت المحدد."],
  ["owner-declined", "رفض صاحب الجهاز الطلب."],
  ["screen-stopped", "توقفت مشاركة الشاشة."],
  ["native-stopped", "توقفت خدمة المساعدة على الجهاز."],
  ["connection-closed", "أُغلق اتصال المساعدة."],
  ["connection-setup-failed", "تعذر إنشاء اتصال المساعدة. تحقق من الشبكة وحاول مجدداً."],
  ["owner-silent", "انقطع الاتصال بجهاز صاحب الجهاز."],
  ["helper-silent", "انقطع الاتصال بجهاز المساعد."],
  ["max-duration", "انتهت مدة الجلسة القصوى (ساعتان)."],
  ["idle", "انتهت الجلسة تلقائياً بعد عشر دقائق بلا نشاط."],
  ["failed", "انقطع الاتصال ولم يعد خلال 45 ثانية."],
  ["owner-stop", "أوقف صاحب الجهاز الجلسة."],
  ["replaced", "أُنشئ كود جديد."],
]);

export const assistEndText = (reason?: string): string => END_TEXTS.get(reason ?? "") ?? "انتهت الجلسة.";

export const assistErrorText = (error: unknown): string => errorText(error, "تعذر تنفيذ الطلب. حاول مرة أخرى.");

/** The helper's notice while the owner completes a step alone. */
export const HANDOVER_HELPER_TEXTS: Record<Handover, string> = {
  password: "صاحب الجهاز يكتب كلمة مرور الآن. الصورة والتحكم متوقفان حتى ينتهي.",
  otp: "صاحب الجهاز يكتب رمز تحقق الآن. الصورة والتحكم متوقفان حتى ينتهي.",
  payment: "خطوة دفع على جهاز صاحب الجهاز. يكملها بنفسه.",
  permission: "Android يسأل صاحب الجهاز عن إذن. يجيب بنفسه.",
  security: "صاحب الجهاز في إعدادات الحماية. يكملها بنفسه.",
  bank: "صاحب الجهاز في تطبيق مالي. لا يُعرض ولا يُتحكم به.",
};

/** What the owner is asked to do in that step. */
export const HANDOVER_OWNER_TEXTS: Record<Handover, string> = {
  password: "حان دورك: اكتب كلمة المرور بنفسك. المساعد لا يرى هذه الشاشة ولا يستطيع لمسها.",
  otp: "حان دورك: اكتب رمز التحقق بنفسك ولا تقرأه لأحد. المساعد لا يرى هذه الشاشة.",
  payment: "حان دورك: هذه خطوة دفع. أكملها بنفسك أو ألغها.",
  permission: "حان دورك: Android يسألك عن إذن. اختر بنفسك.",
  security: "حان دورك: هذه إعدادات حماية جهازك. أكملها بنفسك.",
  bank: "حان دورك: هذا تطبيق مالي. المساعد لا يراه ولا يلمسه.",
};

/**
 * Looked up before the handover check, so "password" gives the sentence below and not
 * HANDOVER_HELPER_TEXTS.password.
 */
const PAUSE_TEXTS = new Map([
  ["left-app", "تم إخفاء الشاشة: صاحب الجهاز خرج من التطبيق المشارَك."],
  ["sensitive", "هذه شاشة حساسة في Android، لذلك لا يمكن التحكم فيها."],
  ["password", "حقل كلمة مرور على الشاشة. اطلب من صاحب الجهاز أن يسمح لك بكتابة كلمات المرور."],
  ["own-app", ""],
]);

/** What the helper has to know of the session right now; empty when there is nothing to say. */
export function assistNoticeText(session: AssistSessionRecord, pause: string): string {
  // The first check that applies wins, so the order is the priority: status, screen, pause,
  // control. An active session with screenOk false and the pause "left-app" still says that the
  // screen is awaited; once screenOk is true, it says that the owner left the app, even if control
  // isn't live yet.
  const { status, screenOk, mode, controlLive } = session;
  if (status === "requested" || status === "joined") return "بانتظار موافقة صاحب الجهاز…";
  if (status !== "active") return "";
  if (!screenOk) return "بانتظار أن يبدأ صاحب الجهاز مشاركة الشاشة…";
  const paused = PAUSE_TEXTS.get(pause);
  // Compared with undefined because an entry may hold an empty text: that one has to end the
  // search too, and not fall through to the control notice.
  if (paused !== undefined) return paused;
  if (isHandover(pause)) {
    const step = handoverOf(pause);
    // A handover pause that names no known step still gets a notice, the general one.
    return step ? HANDOVER_HELPER_TEXTS[step] : "صاحب الجهاز يُكمل خطوة خاصة بنفسه. الصورة والتحكم متوقفان حتى ينتهي.";
  }
  return mode === "control" && !controlLive ? "التحكم بانتظار إذن Android على جهاز صاحب الجهاز." : "";
}

/**
 * Only pauses that read differently for the owner belong here. They are looked up before the
 * status and the screen are considered.
 */
const OWNER_PAUSE_TEXTS = new Map([
  ["left-app", "المشاركة متوقفة مؤقتاً: أنت خارج التطبيق المشارَك."],
  ["password", "حقل كلمة مرور على الشاشة. اكتبها بنفسك، أو اسمح للمساعد بكتابتها."],
]);

/** The same for the owner, when the pause is none that asks for a step. */
export const assistOwnerNoticeText = (session: AssistSessionRecord, pause: string): string =>
  OWNER_PAUSE_TEXTS.get(pause) ?? assistNoticeText(session, pause);

/**
 * Without the first entry an empty reason would get the fallback of typingResultText, which says
 * that the app refused the text.
 */
const TYPING_TEXTS = new Map([
  ["", ""],
  ["no-field", "ما في حقل نص محدد. اضغط على الحقل أولاً ثم اكتب."],
  ["password", "هذا حقل كلمة مرور. اطلب من صاحب الجهاز أن يسمح لك بكتابة كلمات المرور."],
  ["handover", "صاحب الجهاز يُكمل هذه الخطوة بنفسه."],
  ["too-fast", "بسرعة كبيرة. انتظر لحظة ثم أعد المحاولة."],
  ["control-off", "التحكم متوقف الآن."],
]);

/** What the helper hears of a text that was to be typed on the owner's phone. */
export const typingResultText = (reason: string): string =>
  TYPING_TEXTS.get(reason) ?? "التطبيق لم يقبل النص في هذا الحقل. جرّب أن تضغط على الحقل مرة ثانية.";
