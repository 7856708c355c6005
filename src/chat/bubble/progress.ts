/*
 * Turns the state of an upload and of a call into the words shown for it. The upload texts take
 * the bytes sent and the total, and leave the numbers out while they say nothing useful.
 */
import { uploadProgressPercent } from "../../core/server/transfer";
import { formatPlaybackTime } from "../../media/player/time";
import { formatBytes } from "../../settings/language/format";
import type { SendStage } from "../send/pending";

/**
 * The stage decides first, and the bytes count only while uploading. An undefined stage reads as
 * waiting.
 */
export function uploadStageText(stage: SendStage | undefined, sent: number, total: number): string {
  if (stage === "preparing") return "تجهيز المرفق…";
  if (stage === "posting") return "جارٍ الإرسال…";
  if (stage !== "uploading") return "في انتظار دوره…";
  // Written as a negation so that NaN ends here too, and no percent is worked out from a total of
  // zero.
  if (!(sent > 0 && total > 0)) return "جارٍ الرفع…";
  // The bytes are all out, but the stage hasn't moved on yet, so the text speaks of waiting and
  // not of 100%.
  if (sent >= total) return "اكتمل الرفع، بانتظار تأكيد الخادم…";
  return `جارٍ الرفع ${uploadProgressPercent(sent, total)}% · ${formatBytes(sent)} من ${formatBytes(total)}`;
}

export function pausedUploadText(sent: number, total: number, resumes: boolean): string {
  if (!(sent > 0 && total > 0))
    return resumes ? "متوقف مؤقتاً. يكمل من حيث توقف." : "متوقف مؤقتاً. يبدأ الرفع من جديد عند المتابعة.";
  // The amount done is capped at the total: 5 MB sent of 4 MB reads as 4 of 4.
  const [percent, done, all] = [
    uploadProgressPercent(sent, total),
    formatBytes(Math.min(sent, total)),
    formatBytes(total),
  ];
  return resumes
    ? `متوقف مؤقتاً عند ${percent}% · ${done} من ${all}. يكمل من حيث توقف.`
    : `متوقف مؤقتاً عند ${percent}% · ${done} من ${all}. يبدأ الرفع من جديد عند المتابعة.`;
}

/** m:ss, from an hour on h:mm:ss */
export const formatCallDuration = (seconds: number): string => formatPlaybackTime(Math.round(seconds));
