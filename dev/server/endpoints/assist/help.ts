import type { AssistDescription, AssistSessionRecord } from "../../../../src/assist/session/record";
import { type Call, type Desk, phoneOf, refuse } from "../../call";
import { accountOf } from "../../people";
import { records, type State } from "../../state";

/** One of the two in a session. */
export interface Side {
  account: string;
  /** A session belongs to the phone that acts first for its side; empty until one does. */
  phone: string;
  /** the last sign of life */
  askedAt: number;
}

type Kept = Pick<AssistSessionRecord, "id" | "status" | "scope" | "appLabel" | "appPackage" | "perms" | "endReason">;

/** A session of remote help. Every time is 0 until it comes. */
export interface Help extends Kept {
  code: string;
  codeExpiresAt: number;
  owner: Side;
  helper?: Side;
  mode: "view" | "control";
  /** the owner's phone says that its service is on, and that it shares its screen */
  isServiceOn: boolean;
  isShared: boolean;
  offer?: AssistDescription;
  answer?: AssistDescription;
  createdAt: number;
  joinedAt: number;
  startedAt: number;
  endedAt: number;
  /** the account that ended it */
  endedBy?: string;
}

/** Every session, oldest first. */
export const helps = records<State, Help[]>(() => []);

export const isLive = ({ endedAt }: Help): boolean => endedAt === 0;

export function sideOf(help: Help, account: string): Side | undefined {
  if (help.owner.account === account) return help.owner;
  return help.helper?.account === account ? help.helper : undefined;
}

/** Whether the phone that asks is the one in the session, or may still become it. */
export function isHere(call: Call, help: Help): boolean {
  const side = sideOf(help, call.me.id);
  return side !== undefined && (side.phone === "" || side.phone === phoneOf(call));
}

/** The session that a request names. */
export function helpOf(call: Call): Help {
  const found = helps(call.desk.state).find(({ id }) => id === call.text("id"));
  if (!found || !sideOf(found, call.me.id)) return refuse(404, "جلسة المساعدة هذه غير موجودة.", "not-found");
  if (!isHere(call, found)) return refuse(409, "جلسة المساعدة على جهاز آخر لك.", "elsewhere");
  return isLive(found) ? found : refuse(410, "انتهت جلسة المساعدة.", "over");
}

/** From now on the session is this phone's alone. */
export function take(call: Call, side: Side): void {
  side.phone = phoneOf(call);
  side.askedAt = call.desk.now();
}

/** Lets both ask for the news. */
export const changed = (desk: Desk, { owner, helper }: Help): void =>
  desk.tell(helper ? [owner.account, helper.account] : [owner.account], { t: "assist" });

type End = Pick<Help, "endReason" | "endedBy"> & { status?: Help["status"] };

export function endHelp(desk: Desk, help: Help, { status = "ended", ...end }: End): void {
  if (!isLive(help)) return;
  Object.assign(help, { status, ...end, endedAt: desk.now(), mode: "view", isShared: false });
  changed(desk, help);
}

/** What one of the two is told of it. */
export function recordFor({ desk, me }: Call, help: Help): AssistSessionRecord {
  const { id, status, scope, appLabel, appPackage, perms, mode, offer, answer, endReason, endedBy } = help;
  const isOwner = help.owner.account === me.id;
  const other = isOwner ? help.helper : help.owner;
  const peer = other && accountOf(desk.state, other.account);
  return {
    id,
    role: isOwner ? "owner" : "helper",
    status,
    ...(isOwner && status === "waiting" && { codeExpiresAt: help.codeExpiresAt }),
    ...(scope && { scope, appLabel, appPackage, perms }),
    mode,
    controlLive: mode === "control" && help.isServiceOn,
    screenOk: help.isShared,
    offer,
    answer,
    ...(peer && { peer: { name: peer.name, username: peer.username } }),
    endReason,
    endedBy: endedBy && (endedBy === me.id ? "me" : "peer"),
  };
}
