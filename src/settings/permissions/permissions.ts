import type { Undo } from "../../core/events";
import { isNativeShell } from "../../core/native/shell";
import { permissionState, requestPermission } from "./platform";
import { type PermissionContext, type PermissionKind, permissionTexts } from "./texts";

/** "ask" explains before the platform's own question, "denied" points to the settings. */
type PermissionPhase = "ask" | "denied";

export interface PermissionQuestion {
  kind: PermissionKind;
  context: PermissionContext;
  phase: PermissionPhase;
  answer(accepted: boolean): void;
}

let lastRequest: Promise<unknown> = Promise.resolve();
/** Gives what takes the question away unanswered. */
type ShowQuestion = (question: PermissionQuestion) => Undo;
let showQuestion: ShowQuestion | undefined;

/**
 * Comes back once the permission is there, and fails with the reason in words. Requests wait for each other; one that
 * is unwanted by then closes its question.
 */
export function ensurePermission(
  kind: PermissionKind,
  context: PermissionContext = "default",
  unwanted?: AbortSignal,
): Promise<void> {
  const request = lastRequest.then(() => ensurePermissionOnce(kind, context, unwanted));
  lastRequest = request.catch(() => {
    // the asking feature hears of it, the next one in the queue doesn't
  });
  return request;
}

export async function ensurePermissionOnce(
  kind: PermissionKind,
  context: PermissionContext,
  unwanted?: AbortSignal,
): Promise<void> {
  const state = await permissionState(kind);
  if (state === "granted") return;
  const refused = new Error(refusalText(kind, context));
  if (state === "prompt") {
    if (!(await askPermissionDialog(kind, context, "ask", unwanted))) throw refused;
    if (await requestPermission(kind)) return;
  }
  await askPermissionDialog(kind, context, "denied", unwanted);
  throw refused;
}

/** Without a dialog on the page the platform's own question has to do. */
export function askPermissionDialog(
  kind: PermissionKind,
  context: PermissionContext,
  phase: PermissionPhase,
  unwanted?: AbortSignal,
): Promise<boolean> {
  return new Promise((answer) => {
    if (unwanted?.aborted) return answer(false);
    if (!showQuestion) return answer(true);
    const takeAway = showQuestion({ kind, context, phase, answer });
    unwanted?.addEventListener("abort", () => {
      takeAway();
      answer(false);
    });
  });
}

export function showPermissionQuestions(show: ShowQuestion): Undo {
  showQuestion = show;
  return () => {
    if (showQuestion === show) showQuestion = undefined;
  };
}

function refusalText(kind: PermissionKind, context: PermissionContext): string {
  const isForCall = kind === "microphone" && (context === "call" || context === "video");
  if (isForCall && !isNativeShell())
    return "لا يمكن بدء المكالمة أو الرد بدون إذن الميكروفون. فعّله من إعدادات الموقع في المتصفح.";
  return permissionTexts(kind, context).error;
}
