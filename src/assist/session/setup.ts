import type { KeyValue } from "../../core/device";
import type { AccessState } from "./plugin";
import type { AssistSessionRecord } from "./record";
import type { AssistDevice } from "./view";

const DISCLOSURE_KEY = "zorva.assist.disclosure.v1";
/** Since then Android keeps services of apps from outside its store from being enabled. */
export const RESTRICTING_SDK = 33;

type AssistNeed = "accessibility" | "screen" | "none";

/** What the owner's phone lacks for the session; "none" alone when nothing does. */
export function assistOwnerNeeds(
  session: Pick<AssistSessionRecord, "scope"> | null,
  { accessibility, sdk, sharing }: AssistDevice,
  strict = false,
): AssistNeed[] {
  const needs: AssistNeed[] = [];
  if (!accessibility && (session?.scope === "app" || strict || sdk > 0)) needs.push("accessibility");
  if (!sharing) needs.push("screen");
  return needs.length > 0 ? needs : ["none"];
}

export type AssistSetupStep = "disclose" | "done" | "enable" | "allow" | "try";

/** The next step towards a running service. `tried`: the owner has seen Android refuse. */
export function assistSetupStep(
  state: AccessState | null | undefined,
  disclosed: boolean,
  tried: boolean,
): AssistSetupStep {
  if (!disclosed) return "disclose";
  if (state?.running || state?.enabled) return "done";
  if (!state || state.sdk < RESTRICTING_SDK || state.restricted === false) return "enable";
  return tried ? "allow" : "try";
}

export const isSamsungDevice = (state: Pick<AccessState, "manufacturer"> | null | undefined): boolean =>
  state?.manufacturer?.toLowerCase().includes("samsung") ?? false;

/** Whether the owner knows on this phone what the service does. */
export function isAssistDisclosureAccepted(storage: KeyValue): boolean {
  try {
    return Boolean(storage.getItem(DISCLOSURE_KEY));
  } catch {
    return false;
  }
}

export function acceptAssistDisclosure(storage: KeyValue, now: number): void {
  try {
    storage.setItem(DISCLOSURE_KEY, String(now));
  } catch {
    // It is told again the next time.
  }
}
