import type { PluginListenerHandle } from "@capacitor/core";
import { asCallId } from "./answerLatch";
import { nativePlugin } from "./shell";
import { undoListener } from "./undoListener";

export const CALL_NAME_MAX = 60;
export const CALL_ACTIONS = ["hangup", "answer", "decline"] as const;
type CallAction = (typeof CALL_ACTIONS)[number];

const PROBLEM_MAX = 120;
const START_AHEAD_MS = 60_000;

export interface CallDetails {
  callId: string;
  name: string;
  video: boolean;
  incoming: boolean;
  /** ms since the epoch, 0 when unknown */
  since: number;
}

export interface CallStatus {
  callStyle: boolean;
  foreground: boolean;
  /** the phone offers the integration */
  telecom: boolean;
  /** and the person switched it on */
  telecomOn: boolean;
  telecomProblem: string;
}

/** `ZorvaCall`: the phone's call integration and the notification of the call under way */
export interface CallPlugin {
  status(): Promise<Partial<CallStatus>>;
  setTelecom(state: { on: boolean }): Promise<Partial<CallStatus>>;
  started(details: CallDetails): Promise<{ started?: boolean }>;
  ended(): Promise<unknown>;
  alive(): Promise<unknown>;
  addListener(
    event: "action",
    run: (event: { action?: string; callId?: string }) => void,
  ): Promise<Pick<PluginListenerHandle, "remove">>;
}

export const CALL_STATUS_DEFAULT: Readonly<CallStatus> = {
  callStyle: false,
  foreground: false,
  telecom: false,
  telecomOn: false,
  telecomProblem: "",
};

export const NO_LISTENER = { remove() {} };

const plainText = (value: unknown) => (typeof value === "string" ? value.replace(/\s+/g, " ").trim() : "");
const isCallAction = (value: unknown): value is CallAction => CALL_ACTIONS.includes(value as CallAction);

export function callBridgeInfo(details: Partial<CallDetails> | undefined, now: number): CallDetails | null {
  const callId = asCallId(details?.callId);
  if (!details || !callId) return null;
  const since = Number.isFinite(details.since) ? Math.floor(details.since as number) : 0;
  return {
    callId,
    name: [...plainText(details.name)].slice(0, CALL_NAME_MAX).join(""),
    video: details.video === true,
    incoming: details.incoming === true,
    since: since > 0 && since <= now + START_AHEAD_MS ? since : 0,
  };
}

export function normalizeCallStatus(raw: Partial<CallStatus> | undefined): CallStatus {
  const telecom = raw?.telecom === true;
  return {
    callStyle: raw?.callStyle === true,
    foreground: raw?.foreground === true,
    telecom,
    telecomOn: telecom && raw?.telecomOn === true,
    telecomProblem: telecom ? plainText(raw?.telecomProblem).slice(0, PROBLEM_MAX) : "",
  };
}

/** Speaks to the phone about calls and never fails: without the plug-in every answer is the neutral one. */
export function createCallBridge({ plugin, now = Date.now }: { plugin?: CallPlugin; now?: () => number }) {
  async function status(): Promise<CallStatus> {
    try {
      return normalizeCallStatus(await plugin?.status());
    } catch {
      return { ...CALL_STATUS_DEFAULT };
    }
  }

  return {
    status,

    async setTelecom(on: boolean): Promise<CallStatus> {
      try {
        return normalizeCallStatus(await plugin?.setTelecom({ on: on === true }));
      } catch {
        return status();
      }
    },

    /** Whether the phone took the call over. */
    async started(details: Partial<CallDetails>): Promise<boolean> {
      const info = callBridgeInfo(details, now());
      if (!plugin || !info) return false;
      try {
        return (await plugin.started(info)).started === true;
      } catch {
        return false;
      }
    },

    async ended(): Promise<void> {
      await plugin?.ended().catch(ignore);
    },

    /** Older versions of the phone's side lack it. */
    async alive(): Promise<void> {
      await plugin?.alive().catch(ignore);
    },

    onAction(listener: (action: CallAction, callId: string) => void): { remove(): void } {
      if (!plugin) return NO_LISTENER;
      const added = plugin.addListener("action", ({ action, callId }) => {
        if (!isCallAction(action)) return;
        try {
          listener(action, asCallId(callId));
        } catch {
          // The phone's own listener must outlive a fault in ours.
        }
      });
      added.catch(ignore);
      return { remove: undoListener(added) };
    },
  };
}

/** The phone's call notification is a courtesy: a call goes on without it. */
function ignore() {}

export const callBridge = createCallBridge({ plugin: nativePlugin<CallPlugin>("ZorvaCall") });
