/*
 * Decides, without touching any media, what a call does with the sound that the person plays. An
 * address is classed by whether its sound can be read, and that class, the mode and the state of
 * the phone become a plan: what is sent, whether it is heard here and which notes are shown. A
 * readable medium in the app comes before the sound of other apps, which needs both capture and a
 * shared screen.
 */
import type { Choice } from "../../ui/rows";

export type MediaRouteMode = "mine" | "theirs" | "both" | "none";
/** whether the sound of a medium can be read */
export type SourceClass = "none" | "routable" | "foreign";

export const MEDIA_ROUTE_MODES: readonly Choice<MediaRouteMode>[] = [
  { id: "mine", title: "عندي فقط", hint: "تسمع الوسائط على هاتفك ولا تصل إليه." },
  { id: "theirs", title: "عنده فقط", hint: "تصل الوسائط إليه وتُكتم عندك." },
  { id: "both", title: "الطرفان", hint: "تسمعها أنت وتصل إليه أيضاً." },
  { id: "none", title: "كتم الطرفين", hint: "لا تُسمع هنا ولا تُرسل." },
];

export const isSent = (mode: MediaRouteMode) => mode === "theirs" || mode === "both";
const isHeardHere = (mode: MediaRouteMode) => mode === "mine" || mode === "both";

export function classifyMediaSource(address: string, origin: string): SourceClass {
  if (!address) return "none";
  // Must come before the comparison, as the origin of a data: address is "null" and would count as
  // foreign.
  if (/^(blob|data):/i.test(address)) return "routable";
  try {
    return new URL(address, origin).origin === origin ? "routable" : "foreign";
  } catch {
    return "foreign";
  }
}

interface Surroundings {
  inApp: SourceClass;
  /** the phone can hand over the sound of its other apps */
  deviceCapture: boolean;
  sharingScreen: boolean;
}

export interface MediaRoutePlan {
  send: "in-app" | "device" | "none";
  local: "on" | "off";
  notes: string[];
}

export function planMediaRoute(mode: MediaRouteMode, surroundings: Surroundings): MediaRoutePlan {
  const { inApp, deviceCapture, sharingScreen } = surroundings;
  const local = isHeardHere(mode) ? "on" : "off";
  // Has to precede the next check, which also covers "none" and would return without the note.
  if (mode === "none" && inApp === "none")
    return { send: "none", local, notes: ["لا يعمل مشغّل زورفا الآن؛ سيُطبَّق اختيارك على ما تشغّله فيه."] };
  if (!isSent(mode)) return { send: "none", local, notes: [] };
  if (inApp === "routable") return { send: "in-app", local, notes: [] };
  // For example, "theirs" with a foreign medium passes this line only with capture and a shared
  // screen, and then gives "device", "off" and two notes.
  if (!deviceCapture || !sharingScreen) return { send: "none", local, notes: [whyNothingIsSent(surroundings)] };
  const notes = ["يُرسل صوت التطبيقات التي يسمح بها Android فقط؛ المحمي (DRM) أو الذي يمنع الالتقاط يبقى صامتاً."];
  if (mode === "theirs")
    notes.push("لا يستطيع زورفا كتم صوت التطبيقات الأخرى على هاتفك؛ اخفضه من أزرار الهاتف إن أردت.");
  return { send: "device", local, notes };
}

/**
 * Called only when capture or sharing is lacking, so with `deviceCapture` true it is the sharing
 * that is missing.
 */
function whyNothingIsSent({ inApp, deviceCapture }: Surroundings): string {
  if (inApp === "foreign")
    return "هذا المقطع من موقع آخر ولا يسمح المتصفح بقراءة صوته لإرساله. شغّل ملفاً من هاتفك أو شارك شاشتك.";
  return deviceCapture
    ? "لإرسال صوت التطبيقات الأخرى شارك شاشتك أولاً (يطلب Android ذلك)."
    : "هذا الجهاز لا يتيح إرسال صوت الوسائط في المكالمة؛ يحتاج تطبيق زورفا على Android 10 أو أحدث.";
}

const NOT_SHARED = "يحتاج Android إذن مشاركة الشاشة أولاً لالتقاط صوت الوسائط.";
/**
 * Keyed by the message of the error. One that isn't listed, such as "no-webaudio", gets the
 * general text.
 */
const FAILURES: Record<string, string> = {
  unsupported: "Android على هذا الهاتف أقدم من 10 ولا يسمح بالتقاط صوت الوسائط.",
  "needs-permission": NOT_SHARED,
  "not-sharing": NOT_SHARED,
};

export const mediaRouteProblem = (reason: string): string =>
  FAILURES[reason] ?? "تعذر توجيه صوت الوسائط على هذا الجهاز.";
