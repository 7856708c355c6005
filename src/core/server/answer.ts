import type { Events } from "../events";

/** A request that the server refused, or whose answer isn't the server's own word; the latter has no `status`. */
export class ApiError extends Error {
  constructor(
    message: string,
    readonly status?: number,
    readonly code?: string,
  ) {
    super(message);
  }
}

/** The other side couldn't be reached. The browser's own text for this is English and goes into `cause`. */
export class ConnectionError extends TypeError {
  override name = "NetworkError";
}

/** No answer of the server arrived, or only a part of one. A request that ran out of time is not among these. */
export function isNetworkFailure(error: unknown): boolean {
  return error instanceof ConnectionError || (error instanceof ApiError && error.status === undefined);
}

/** The same, and what ran out of time: when the server answers again, it may go better. */
export const wasUnanswered = (error: unknown): boolean =>
  isNetworkFailure(error) || (error as Error | undefined)?.name === "TimeoutError";

/** What an answer without a body resolves to. */
export const noAnswer = Object.freeze({ error: "الخدمة غير متاحة حالياً. أعد المحاولة بعد قليل." });

const succeeded = (status: number) => status >= 200 && status < 300;

export function createAnswers(events: Events) {
  /**
   * Gives the body of a successful answer; tells the app what a failed one means for all of it. What is said of an
   * account that has left by now (`isCurrent` false) must not meet the next one.
   */
  function checkApiResponse<Answer>(status: number, body: unknown, isCurrent = true): Answer {
    const { error, code } = (body ?? {}) as { error?: string; code?: string };
    if (status === 426) events.emit("update-required");
    if (isCurrent && status === 403 && code === "banned") events.emit("banned", { message: error || "تم حظرك" });
    if (isCurrent && status === 401 && code === "session-revoked")
      events.emit("session-revoked", { message: error || "أُنهيت هذه الجلسة. سجّل الدخول من جديد." });
    if (!succeeded(status)) throw new ApiError(error || "تعذر تنفيذ العملية.", status, code);
    return body as Answer;
  }

  /** `text` is missing when the connection broke in the middle of it. */
  function readAnswer<Answer>(status: number, text: string | undefined, isCurrent?: boolean): Answer {
    let body: unknown = noAnswer;
    try {
      if (text) body = JSON.parse(text);
    } catch {
      text = undefined;
    }
    // A cut answer, or the page of a hotel's network, says nothing about what became of the request. A refusal of the
    // server itself always has a body; only one in trouble may have lost it.
    const isForeign = succeeded(status) ? text === undefined : status < 500 && body === noAnswer;
    if (isForeign) throw new ApiError(noAnswer.error);
    return checkApiResponse(status, body, isCurrent);
  }

  return { checkApiResponse, readAnswer };
}

/** What the server answered to a request that failed, if it did. */
export const statusOf = (error: unknown) => (error as { status?: number } | undefined)?.status;

/** The server has answered that it doesn't take it. */
export function isRefusal(error: unknown): boolean {
  const status = statusOf(error) ?? 0;
  return status >= 400 && status < 500;
}

/** The server has no time just now, or is in trouble: the next try may go better. */
export const isBusy = (status: number): boolean => status === 408 || status === 429 || status >= 500;

/** What was asked for isn't there, or not for this person: to ask again is of no use. */
export const isGone = (error: unknown): boolean => [403, 404].includes(statusOf(error) ?? 0);
