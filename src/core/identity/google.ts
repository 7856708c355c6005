import { Capacitor } from "@capacitor/core";
import {
  type Auth,
  browserPopupRedirectResolver,
  GoogleAuthProvider,
  type PopupRedirectResolver,
  signInWithCredential,
  signInWithPopup,
} from "firebase/auth";
import { isNativePlatform } from "../native/shell";
import { site } from "../site";
import { googleAuthPlugin } from "./googlePlugin";

const PICKER_MS = 120_000;
const IDENTITY_MS = 30_000;
const CLIENT_ID_PATTERN = /^\d+-[A-Za-z0-9_-]+\.apps\.googleusercontent\.com$/;

/** Signs the identity service in with a Google account. */
export async function signInWithGoogle(auth: Auth): Promise<void> {
  if (!isNativePlatform()) {
    await signInWithPopup(auth, new GoogleAuthProvider(), preparedPopup() as unknown as PopupRedirectResolver);
    return;
  }
  if (Capacitor.getPlatform() !== "android") throw new Error("تسجيل Google الأصلي متاح لأندرويد في هذه النسخة.");
  if (!googleAuthPlugin) throw new Error("حدّث نسخة أندرويد لتفعيل تسجيل Google.");
  const webClientId = site.googleClientId.trim();
  if (!CLIENT_ID_PATTERN.test(webClientId))
    throw new Error("تسجيل Google لم يُجهّز لهذه النسخة بعد. يلزم إعداد OAuth قبل نشرها.");

  const { idToken } = await withTimeout(
    googleAuthPlugin.signIn({ webClientId }),
    PICKER_MS,
    "google-timeout",
    "لم يصل ردّ من Google. أغلق نافذة الحسابات إن بقيت مفتوحة ثم أعد المحاولة.",
  );
  if (!idToken) throw new Error("لم يُرجع Google رمز تسجيل صالحاً.");
  await withTimeout(
    signInWithCredential(auth, GoogleAuthProvider.credential(idToken)),
    IDENTITY_MS,
    "google-timeout",
    "تأخر الاتصال بالخادم أثناء تسجيل الدخول. تحقق من الشبكة وأعد المحاولة.",
  );
}

interface PopupResolver {
  _initialize?(auth: Auth): Promise<unknown>;
}

let popup: (new () => PopupResolver) | undefined;
let prepared: PopupResolver | undefined;

/** The client makes an instance of the class it is given; this one hands over the instance that was prepared. */
function preparedPopup(): new () => PopupResolver {
  popup ??= class extends (browserPopupRedirectResolver as unknown as new () => PopupResolver) {
    constructor() {
      super();
      prepared ??= this;
      // biome-ignore lint/correctness/noConstructorReturn: one instance, whoever asks first
      return prepared;
    }
  };
  return popup;
}

/**
 * Call it when the sign-in shows. The client loads an outside script before it opens the account window, and a browser
 * blocks a window that opens long after the tap.
 */
export async function prepareSignIn(auth: Auth): Promise<void> {
  if (isNativePlatform()) return;
  try {
    const Popup = preparedPopup();
    await new Popup()._initialize?.(auth);
  } catch {
    // The sign-in itself tries again, and says what is wrong.
  }
}

/** Waits for the task, but no longer than this. The task itself goes on. */
export async function withTimeout<Result>(
  task: Promise<Result>,
  ms: number,
  code: string,
  message: string,
): Promise<Result> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLate = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(Object.assign(new Error(message), { code })), ms);
  });
  try {
    return await Promise.race([task, tooLate]);
  } finally {
    clearTimeout(timer);
  }
}

const CANCEL_CODES = ["google-12501", "auth/popup-closed-by-user", "auth/cancelled-popup-request"];
const NO_NETWORK = "لا يوجد اتصال بالإنترنت. تحقق من الشبكة وأعد المحاولة.";

const SIGN_IN_MESSAGES: Record<string, string> = {
  "auth/network-request-failed": NO_NETWORK,
  "auth/user-disabled": "هذا الحساب موقوف. تواصل مع إدارة زورفا.",
  "auth/popup-blocked": "المتصفح منع نافذة Google. اسمح بالنوافذ المنبثقة ثم أعد المحاولة.",
  "google-10":
    "بصمة توقيع التطبيق غير مسجّلة لدى Google. أضف بصمة SHA-1 للتطبيق في إعدادات مشروع خدمة الحسابات ثم أعد المحاولة.",
  "google-7": NO_NETWORK,
};

/** What to tell a person whose sign-in failed. Who backed out is told nothing. */
export function signInErrorInfo(error: unknown): { message: string; cancelled: boolean } {
  const code = String((error as { code?: unknown } | undefined)?.code ?? "");
  const message = error instanceof Error ? error.message : "";
  if (CANCEL_CODES.includes(code) || /cancel|إلغاء/i.test(message))
    return { message: "تم إلغاء تسجيل الدخول.", cancelled: true };
  return {
    message: SIGN_IN_MESSAGES[code] ?? (message || "تعذر تسجيل الدخول عبر Google. أعد المحاولة."),
    cancelled: false,
  };
}
