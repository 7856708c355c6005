import type { RoomMember } from "../records";

/** Somebody who listens. */
export const testMember = (id: string, more: Partial<RoomMember> = {}): RoomMember => ({
  id,
  name: id,
  role: "member",
  seat: -1,
  hand: 0,
  muted: true,
  forcedMute: false,
  received: 0,
  joinedAt: 0,
  ...more,
});
