/*
 * Types alone, nothing that runs: a call with one other person, and a room with its members.
 */
import type { CallMode, Person } from "../core/records";

export interface CallRecord {
  id: string;
  peer: Person;
  incoming: boolean;
  status: "ringing" | "accepted" | "ended";
  mode: CallMode;
  /**
   * The plain-object form of a WebRTC session description, which can travel as JSON. Both are
   * optional, so check before use.
   */
  offer?: RTCSessionDescriptionInit;
  answer?: RTCSessionDescriptionInit;
  delivered?: boolean;
  outcome?: "busy" | "declined";
}

export interface Room {
  id: string;
  title: string;
  topic: string;
  kind?: string;
  seats: number;
  micPolicy: "free" | "request";
  privacy: "public" | "friends" | "invite";
  locked: boolean;
  maxPeople: number;
}

export interface RoomMember {
  id: string;
  name: string;
  username?: string;
  avatarUrl?: string;
  frame?: string;
  role: "owner" | "moderator" | "member";
  seat: number;
  hand: number;
  muted: boolean;
  forcedMute: boolean;
  received: number;
  joinedAt: number;
}
