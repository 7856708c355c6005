import type { PlayerEngine } from "./caps";
import type { WatchMode, WatchProvider, WatchSync } from "./providers";

export const EXPERIMENTAL_SUFFIX = " (تجريبي: لم يُختبر على هاتف حقيقي بعد)";
export const SHORT_LINK_SUFFIX = " سنفتح الرابط المختصر أولاً.";

/** What a person reads under the player about this link. */
export function watchStatusText(
  provider: WatchProvider,
  mode: WatchMode,
  engine: PlayerEngine,
  playable: boolean,
  extra: string,
): string {
  if (engine === "media3" && playable)
    return "يُفتح في مشغل Media3 الأصلي بملء الشاشة، والتشغيل مستقل على كل هاتف (تجريبي: لم يُختبر على هاتف حقيقي بعد).";
  if (mode !== "preview") return provider.support + (provider.verified ? "" : EXPERIMENTAL_SUFFIX) + extra;
  if (engine !== "none" && !playable)
    return "هذا النوع يحتاج مشغلاً غير متوفر في هذه النسخة: نعرض بطاقة الرابط ونفتحه في المصدر الأصلي.";
  return provider.mode === "preview"
    ? provider.support
    : "هذا الرابط ليس محتوى يمكن تشغيله داخل زورفا: نعرض بطاقته ونفتحه في المصدر الأصلي.";
}

/** Its main sentence and its notes, each of which is translated by itself. */
export function splitStatusText(status: string): string[] {
  const notes: string[] = [];
  let main = status;
  for (const suffix of [SHORT_LINK_SUFFIX, EXPERIMENTAL_SUFFIX]) {
    if (!main.endsWith(suffix)) continue;
    main = main.slice(0, -suffix.length);
    notes.unshift(suffix.trim());
  }
  return [main, ...notes];
}

/** How a medium behaves in a room. A film that was uploaded for one is no file that nobody else sees. */
export function syncText({ sync, local }: { sync: WatchSync; local?: object }): string {
  if (local && sync === "none") return "ملف من هاتفك: لا يُرفع ولا يظهر لغيرك.";
  if (sync === "full") return "مزامنة كاملة في الغرف";
  return sync === "independent" ? "الرابط مشترك لكن التشغيل مستقل على كل جهاز" : "لا مزامنة: يُفتح في المصدر";
}
