import { readLocalJson, tryLocalJson } from "../storage/localJson";

const REMEMBERED_KEY = "zorva-last-errors";
const REMEMBERED_MAX = 5;
const SENT_MAX = 8;
// not translated: stands in reports to the staff only
const UNKNOWN = "خطأ غير معروف";

/** Noise: nothing of ours is broken. */
export const IGNORED_ERROR_PATTERN =
  /ResizeObserver loop|^Script error|AbortError|operation was aborted|^Failed to fetch$|^Load failed$|NetworkError/i;

export interface ErrorReport {
  scope: string;
  message: string;
  stack: string;
  component: string;
}

/** codes sent since the page loaded */
export const reportedErrorCodes = new Set<string>();

let send: ((report: ErrorReport) => Promise<unknown>) | undefined;

/** Reports what no code handled. `deliver` brings a report to the server, those of `reportError` too. */
export function installErrorHandlers(deliver: (report: ErrorReport) => Promise<unknown>): void {
  send = deliver;
  window.addEventListener("error", ({ error, message }) => {
    if (error || message) reportError("global", error || message);
  });
  window.addEventListener("unhandledrejection", ({ reason }) => reportError("promise", reason));
}

/** Keeps the error on the device and sends it once per page load. Gives its code, or "" for noise; never throws. */
export function reportError(scope: string, error: unknown, component = ""): string {
  try {
    const { name, message: text, stack: trace } = toError(error);
    const message = (text || name || UNKNOWN).slice(0, 300);
    if (IGNORED_ERROR_PATTERN.test(name) || IGNORED_ERROR_PATTERN.test(message)) return "";
    const stack = (trace ?? "").slice(0, 1500);
    const code = errorFingerprint(message, stack);
    rememberError(code, message, scope);
    if (send && reportedErrorCodes.size < SENT_MAX && !reportedErrorCodes.has(code)) {
      reportedErrorCodes.add(code);
      send({ scope, message, stack, component: component.trim().slice(0, 800) }).catch(() => {
        // A report that fails is not worth another.
      });
    }
    return code;
  } catch {
    return "";
  }
}

export function toError(value: unknown): Error {
  if (value instanceof Error) return value;
  if (typeof value === "string") return new Error(value);
  try {
    return new Error(JSON.stringify(value) ?? UNKNOWN);
  } catch {
    return new Error(UNKNOWN);
  }
}

export function rememberError(code: string, message: string, scope: string): void {
  const entry = { code, message: message.slice(0, 120), scope, at: Date.now() };
  tryLocalJson(REMEMBERED_KEY, [entry, ...remembered()].slice(0, REMEMBERED_MAX));
}

function remembered(): unknown[] {
  const stored = readLocalJson(REMEMBERED_KEY);
  return Array.isArray(stored) ? stored : [];
}

/** The same short code for every occurrence of one fault, whatever its numbers, addresses and line numbers. */
export function errorFingerprint(message: string, stack = ""): string {
  const fault = withoutLinks(message.slice(0, 200)).replace(/\d+/g, "#");
  const place = stack.slice(0, 2000).split("\n").slice(0, 3).map(placeOf).join("|");
  return `E${hash(`${fault}|${place}`).slice(0, 6)}`;
}

const withoutLinks = (text: string) => text.replace(/https?:\/\/\S+/g, "");
const placeOf = (line: string) => line.replace(/https?:\/\/\S+|\(.*\)|:\d+/g, "").trim();

/** 32-bit FNV-1a over whole characters */
function hash(text: string): string {
  let value = 2166136261;
  for (const character of text) value = Math.imul(value ^ (character.codePointAt(0) ?? 0), 16777619);
  return (value >>> 0).toString(16).toUpperCase().padStart(8, "0");
}
