/*
 * Holds the Arabic words and icons for each permission, chosen by what is asked for and by the
 * feature that asks. permissionTexts picks the entry, falling back to the general one of the same
 * permission, and the permission flow throws its error text when access is refused. The state
 * labels at the end are keyed by the platform's own wording, which is why the rationale state
 * stands there in two spellings.
 */
import { Bell, Camera, type LucideIcon, MapPin, Mic } from "lucide-react";

/**
 * "microphone" and "camera" are also the keys looked up in the native runtime's status and the
 * names given to the browser's permission query, so renaming them here would break both. The other
 * two are handled separately before that point.
 */
export type PermissionKind = "microphone" | "camera" | "location" | "notifications";

/** what the permission is wanted for */
export type PermissionContext = "default" | "call" | "video" | "voice" | "photo" | "location" | "live";

interface PermissionTexts {
  /**
   * Names the dialog that explains the request; the one shown after a refusal has a heading of its
   * own.
   */
  title: string;
  /**
   * Read before the platform puts its question, so it has to say what the access is for.
   */
  reason: string;
  /** what is lost without it */
  denied: string;
  /** the failure that the asking feature receives */
  error: string;
}

/**
 * Being a Record over PermissionKind, this stops compiling when a kind is added without an icon.
 */
export const PERMISSION_ICONS: Record<PermissionKind, LucideIcon> = {
  microphone: Mic,
  camera: Camera,
  location: MapPin,
  notifications: Bell,
};

/**
 * Only the default entry is required. A context left out of a permission is no type error and
 * simply gets the general words, so a new context needs its own entry wherever those would
 * mislead.
 */
type TextsByContext = { default: PermissionTexts } & Partial<Record<PermissionContext, PermissionTexts>>;

/**
 * Read it through permissionTexts, because indexing by context directly may give undefined. For
 * the microphone in a call or video call, the error given here is used in the native shell only;
 * in a browser refusalText replaces it with words about the site's settings.
 */
export const PERMISSION_TEXTS: Record<PermissionKind, TextsByContext> = {
  microphone: {
    default: {
      title: "نحتاج الميكروفون",
      reason: "حتى يسمعك الطرف الآخر ويُسجَّل صوتك.",
      denied: "بدون الميكروفون لن نستطيع تسجيل صوتك.",
      error: "إذن الميكروفون مطلوب. فعّله من إعدادات التطبيق ثم أعد المحاولة.",
    },
    call: {
      title: "الميكروفون للمكالمة",
      reason: "حتى يسمعك الشخص الآخر أثناء المكالمة. لا نسجّل المكالمة ولا نستخدم الميكروفون خارجها.",
      denied: "بدون هذا الإذن لن تتمكن من إجراء المكالمات الصوتية أو المرئية، وسيبقى الطرف الآخر لا يسمعك.",
      error: "لا يمكن بدء المكالمة بدون إذن الميكروفون. فعّله من إعدادات التطبيق ثم أعد الاتصال.",
    },
    video: {
      title: "الميكروفون لمكالمة الفيديو",
      reason: "حتى يسمعك الشخص الآخر أثناء مكالمة الفيديو، ولا نستخدمه خارج المكالمة.",
      denied: "بدون هذا الإذن لن تتمكن من إجراء مكالمات الفيديو.",
      error: "لا يمكن بدء مكالمة الفيديو بدون إذن الميكروفون. فعّله من إعدادات التطبيق ثم أعد الاتصال.",
    },
    voice: {
      title: "الميكروفون للرسالة الصوتية",
      reason: "حتى نسجّل رسالتك الصوتية. يعمل الميكروفون فقط أثناء ضغطك على زر التسجيل.",
      denied: "بدون هذا الإذن لن تتمكن من إرسال رسائل صوتية، لكن يمكنك إرفاق ملف صوتي جاهز.",
      error: "لا يمكن تسجيل الصوت بدون إذن الميكروفون. فعّله من إعدادات التطبيق ثم أعد المحاولة.",
    },
  },
  camera: {
    default: {
      title: "نحتاج الكاميرا",
      reason: "حتى تظهر صورتك أو تلتقط صورة.",
      denied: "بدون الكاميرا لن نستطيع استخدام هذه الميزة.",
      error: "إذن الكاميرا مطلوب. فعّله من إعدادات التطبيق ثم أعد المحاولة.",
    },
    video: {
      title: "الكاميرا لمكالمة الفيديو",
      reason: "حتى يراك الشخص الآخر في مكالمة الفيديو. تعمل الكاميرا فقط أثناء المكالمة.",
      denied: "بدون هذا الإذن يمكنك الاستمرار بمكالمة صوتية فقط، لكن لن تُرى في الفيديو.",
      error: "الكاميرا غير مفعّلة. فيك تكمّل المكالمة بالصوت أو تسمح بالكاميرا من الإعدادات.",
    },
    photo: {
      title: "الكاميرا لالتقاط صورة",
      reason: "حتى تلتقط صورة وترسلها في المحادثة. لا نحفظ شيئاً في معرض صورك.",
      denied: "بدون هذا الإذن يمكنك دائماً اختيار صورة جاهزة من ملفاتك بدل التقاطها.",
      error: "لا يمكن التقاط صورة بدون إذن الكاميرا. فعّله من إعدادات التطبيق، أو اختر صورة من ملفاتك.",
    },
  },
  location: {
    default: {
      title: "نحتاج موقعك",
      reason: "حتى نحدد مكانك عندما تختار مشاركته.",
      denied: "بدون الموقع لن نستطيع مشاركة مكانك، ويمكنك إدخال الإحداثيات يدوياً.",
      error: "إذن الموقع مطلوب. فعّله من إعدادات التطبيق ثم أعد المحاولة.",
    },
    location: {
      title: "الموقع لمشاركة مكانك",
      reason: "حتى نضع موقعك الحالي في الرسالة. لا يُرسل شيء قبل أن تضغط إرسال.",
      denied: "بدون هذا الإذن يمكنك إدخال الإحداثيات يدوياً بدل تحديدها تلقائياً.",
      error: "تعذر تحديد موقعك لأن الإذن غير مفعّل. فعّله من إعدادات التطبيق أو أدخل الإحداثيات يدوياً.",
    },
    live: {
      title: "الموقع للمشاركة المباشرة",
      reason: "حتى يرى من اخترتهم موقعك أثناء تحركك، ولمدة التي حددتها فقط. تقدر توقف المشاركة في أي لحظة.",
      denied: "بدون هذا الإذن لن تبدأ المشاركة المباشرة.",
      error: "لا يمكن بدء مشاركة الموقع المباشر بدون إذن الموقع. فعّله من إعدادات التطبيق.",
    },
  },
  notifications: {
    default: {
      title: "نحتاج إذن الإشعارات",
      reason: "حتى نعلمك برسائلك وطلبات الصداقة والمكالمات الجديدة.",
      denied: "بدون هذا الإذن قد تفوتك الرسائل والمكالمات حتى تفتح التطبيق بنفسك.",
      error: "إذن الإشعارات غير مفعّل. فعّله من إعدادات التطبيق لتصلك التنبيهات.",
    },
  },
};

export function permissionTexts(kind: PermissionKind, context: PermissionContext): PermissionTexts {
  // For the camera, "video" has its own entry and is returned as it is, while "call" has none and
  // gives the default. The context never leads to another permission's texts.
  return PERMISSION_TEXTS[kind][context] ?? PERMISSION_TEXTS[kind].default;
}

/** What the settings say of each state that a platform may report. */
export const PERMISSION_STATE_LABELS: Record<string, string> = {
  granted: "مسموح",
  denied: "غير مسموح",
  prompt: "لم يُطلب بعد",
  unknown: "غير متاح للفحص",
  "prompt-with-rationale": "يحتاج طلب الإذن مجدداً",
  prompt_with_rationale: "يحتاج طلب الإذن مجدداً",
};
