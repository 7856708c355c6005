/*
 * Models an update attempt as a plain object that moves from phase to phase. Progress events pass
 * through reduceUpdateProgress, which leads to download, waiting or verify; other functions set
 * the start, the step before installing and the failure. Nothing is changed in place: a step
 * returns a new flow, or the same one when there is nothing to tell. updateStatusText turns the
 * result into an Arabic sentence.
 */
import type { UpdateProgress } from "../../core/native/runtime";

type UpdatePhase = "idle" | "download" | "waiting" | "verify" | "permission" | "install" | "error";

/** One attempt at an update. */
export interface UpdateFlow {
  phase: UpdatePhase;
  /** 0 to 100, or -1 while it is unknown */
  percent: number;
  /** bytes */
  received?: number;
  /**
   * 0 or absent while the size is unknown.
   */
  total?: number;
  /** interruptions in a row */
  failures?: number;
  error?: string;
}

export const IDLE_UPDATE_FLOW: Readonly<UpdateFlow> = { phase: "idle", percent: 0 };

const FAILED = "تعذر تنزيل التحديث. حاول مرة أخرى.";

/**
 * In permission and install the next step is the person's, so these don't count as busy.
 */
export const isUpdateBusy = ({ phase }: UpdateFlow): boolean => ["download", "waiting", "verify"].includes(phase);

/**
 * Rounds down, so 3.9 gives 3; NaN, Infinity, negatives and non-numbers give 0.
 */
const wholePositive = (value: unknown): number =>
  typeof value === "number" && Number.isFinite(value) && value > 0 ? Math.floor(value) : 0;

export function reduceUpdateProgress(flow: UpdateFlow, event: UpdateProgress): UpdateFlow {
  const isKnown = Number.isFinite(event.percent) && event.percent >= 0;
  const percent = isKnown ? Math.min(100, Math.round(event.percent)) : -1;
  const hasBytes = event.received !== undefined && event.received !== null;
  // An event without byte counts keeps the last ones, so an interruption doesn't lose them.
  // Failures fall back to 0 unless given.
  const next = (phase: UpdatePhase, at: number, failures = 0): UpdateFlow => ({
    phase,
    percent: at,
    received: hasBytes ? wholePositive(event.received) : (flow.received ?? 0),
    total: hasBytes ? wholePositive(event.total) : (flow.total ?? 0),
    failures,
    error: "",
  });

  if (event.state === "waiting")
    return next("waiting", isKnown ? percent : flow.percent, Math.max(1, wholePositive(event.failures)));
  if (event.state === "verifying") return next("verify", 100);
  // Byte counts are followed even downwards, and 100 stays a download until a verifying event
  // arrives.
  if (hasBytes) return next("download", percent);
  if (!isKnown) return flow.phase === "download" ? flow : next("download", -1);
  // Without byte counts the percentage may jump about; a person wants to see it grow.
  const grown = ["download", "waiting"].includes(flow.phase) ? Math.max(flow.percent, percent) : percent;
  // With 40 shown, an event of 35 keeps 40. Here 100 itself ends the download.
  return grown >= 100 ? next("verify", 100) : next("download", grown);
}

/** A download begins, or goes on from what is already there. */
export function downloadingFlow({ received = 0, total = 0 }: UpdateFlow): UpdateFlow {
  const share = received > 0 && total > 0 ? received / total : 0;
  // Rounding down keeps 999 of 1000 bytes at 99; only a full count shows 100.
  const percent = share >= 1 ? 100 : Math.min(99, Math.floor(share * 100));
  return { phase: "download", percent, received, total, failures: 0, error: "" };
}

export const readyToInstallFlow = (flow: UpdateFlow, needsPermission: boolean): UpdateFlow => ({
  ...flow,
  phase: needsPermission ? "permission" : "install",
  percent: 100,
  failures: 0,
  error: "",
});

export const updateFlowError = (flow: UpdateFlow, message: string): UpdateFlow => ({
  ...flow,
  phase: "error",
  error: message || FAILED,
});

/** What went wrong on the phone's side: a kind for the server, a sentence for the person. */
export function updateErrorInfo(error: unknown): { kind: string; message: string } {
  const { code, data, message } = (error ?? {}) as { code?: unknown; data?: { kind?: unknown }; message?: unknown };
  // A non-empty string code wins over data.kind.
  const kind = typeof code === "string" && code ? code : data?.kind;
  return {
    kind: typeof kind === "string" ? kind : "",
    message: (typeof message === "string" && message.trim()) || FAILED,
  };
}

export function updateStatusText({ phase, percent, error }: UpdateFlow, withPercent = true): string {
  switch (phase) {
    case "install":
      return "التحديث جاهز. أكّد التثبيت في نافذة Android.";
    case "verify":
      return "جارٍ التحقق من سلامة التحديث…";
    case "permission":
      return "التحديث جاهز. اسمح لزورفا بتثبيته للمتابعة.";
    case "waiting":
      return "انقطع الاتصال. يُستكمل التنزيل تلقائياً من حيث توقف…";
    case "error":
      return error || FAILED;
    case "download":
      return percent === -1 || !withPercent ? "جارٍ التنزيل…" : `جارٍ التنزيل ${percent}%`;
    default:
      return "";
  }
}
