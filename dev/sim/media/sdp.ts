import type { Description } from "../../../src/core/device/media";

export type Direction = RTCRtpTransceiverDirection;

export const sends = (direction: Direction) => direction === "sendrecv" || direction === "sendonly";
export const receives = (direction: Direction) => direction === "sendrecv" || direction === "recvonly";
const directionOf = (isSending: boolean, isReceiving: boolean): Direction =>
  isSending ? (isReceiving ? "sendrecv" : "sendonly") : isReceiving ? "recvonly" : "inactive";

/** What both allow. */
export const common = (one: Direction, other: Direction) =>
  directionOf(sends(one) && sends(other), receives(one) && receives(other));
/** The same as the other side sees it. */
export const turned = (direction: Direction) => directionOf(receives(direction), sends(direction));

/** One transceiver in a description. */
export interface Section {
  mid: string;
  kind: "audio" | "video";
  direction: Direction;
  /** what the sender's track belongs to, or nothing */
  stream?: string;
}

export interface Session {
  /** names the ICE credentials */
  name: string;
  /** the peer that it comes from */
  peer: string;
  sections: Section[];
}

const CODECS = {
  audio: ["111", "a=rtpmap:111 opus/48000/2", "a=fmtp:111 minptime=10;useinbandfec=1"],
  video: ["96", "a=rtpmap:96 VP8/90000"],
};

/** As much of a real description as the app looks at; what the peers need of it stands in one line of its own. */
export function writeSdp(session: Session, candidates: string[]): string {
  const media = session.sections.flatMap(({ kind }) => `m=${kind} 9 UDP/TLS/RTP/SAVPF ${CODECS[kind].join("\r\n")}`);
  const own = `a=session:${JSON.stringify(session)}`;
  const fingerprint = `a=fingerprint:sha-256 ${session.peer}`;
  return ["v=0", "s=-", "t=0 0", own, fingerprint, ...media, ...candidates.map((one) => `a=${one}`), ""].join("\r\n");
}

export function readSdp({ sdp }: Description): Session & { isReachable: boolean } {
  const session = /^a=session:(.*)$/m.exec(sdp)?.[1];
  if (!session) throw new DOMException("The description can't be read.", "OperationError");
  return { ...(JSON.parse(session) as Session), isReachable: sdp.includes("a=candidate:") };
}
