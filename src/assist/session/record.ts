type AssistRole = "owner" | "helper";
export type AssistScope = "app" | "device";

const LIVE = ["waiting", "requested", "joined", "active"] as const;
type LiveStatus = (typeof LIVE)[number];
type AssistStatus = LiveStatus | "ended" | "cancelled" | "expired" | "declined";

export interface AssistPerms {
  control: boolean;
  voice: boolean;
}

/** One side's description of the link between the two phones. */
export interface AssistDescription {
  type: "offer" | "answer";
  sdp: string;
  /** counts the owner's offers from 0; an answer carries that of its offer */
  gen: number;
}

/** A session as the server tells it to one of the two. */
export interface AssistSessionRecord {
  id: string;
  role: AssistRole;
  /**
   * "waiting": there is a code, and nobody has come. "requested" (out of a call) and "joined": the owner has to answer.
   * "active": the owner has consented.
   */
  status: AssistStatus;
  codeExpiresAt?: number;
  /** this and the next three come with the consent */
  scope?: AssistScope;
  appLabel?: string;
  appPackage?: string;
  perms?: AssistPerms;
  /** "control" once the owner has granted it */
  mode?: "view" | "control";
  /** granted, and the owner's phone can carry it out */
  controlLive?: boolean;
  /** the owner's screen is being shared */
  screenOk?: boolean;
  offer?: AssistDescription;
  answer?: AssistDescription;
  peer?: { name?: string; username?: string };
  endReason?: string;
  endedBy?: string;
}

type MaybeSession = AssistSessionRecord | null | undefined;

const isLiveStatus = (status: string): status is LiveStatus => (LIVE as readonly string[]).includes(status);
export const isAssistLive = (session: MaybeSession): session is AssistSessionRecord & { status: LiveStatus } =>
  Boolean(session && isLiveStatus(session.status));
export const isAssistOver = (session: MaybeSession): boolean => Boolean(session && !isLiveStatus(session.status));

export const assistPeerName = (session: Pick<AssistSessionRecord, "peer"> | null | undefined): string =>
  session?.peer?.name || session?.peer?.username || "شخص";

/** What the owner completes alone. */
export const HANDOVERS = ["password", "otp", "payment", "permission", "security", "bank"] as const;
export type Handover = (typeof HANDOVERS)[number];
const HANDOVER = "handover:";

/**
 * Why the helper sees and does nothing for now: the owner has left the shared app, a screen or field that Android
 * protects, this app itself in front, control that is off on the phone, or a step that the owner completes alone.
 */
export type AssistPause =
  "left-app" | "sensitive" | "password" | "own-app" | "control-off" | `${typeof HANDOVER}${Handover}`;

const PAUSES: readonly string[] = [
  "left-app",
  "sensitive",
  "password",
  "own-app",
  "control-off",
  ...HANDOVERS.map((kind) => HANDOVER + kind),
];

export const isAssistPauseReason = (value: unknown): value is AssistPause =>
  typeof value === "string" && PAUSES.includes(value);

/** Which step of the owner's it is, or nothing when the pause has another reason. */
export const handoverOf = (pause: string): Handover | undefined => HANDOVERS.find((kind) => pause === HANDOVER + kind);

export const isHandover = (pause: string): boolean => pause.startsWith(HANDOVER);

/** Nobody may hear either what the owner does now. */
export const isPrivateStep = (pause: string): boolean =>
  pause === "sensitive" || pause === "password" || isHandover(pause);
