import type { RoomPlayback } from "./room";

/** So many ms the phone's clock is ahead of the server's, at least and at most. */
export interface Ahead {
  from: number;
  to: number;
}

/**
 * An answer was written between its question and its arrival. Each one narrows what is known; one that contradicts it
 * means that somebody has turned the phone's clock.
 */
export function narrowAhead(known: Ahead | undefined, asked: number, serverTime: number, arrived: number): Ahead {
  const heard = { from: Math.min(asked, arrived) - serverTime, to: arrived - serverTime };
  if (!known) return heard;
  const both = { from: Math.max(known.from, heard.from), to: Math.min(known.to, heard.to) };
  return both.from <= both.to ? both : heard;
}

/** The room's playback on the phone's own clock. */
export const onOwnClock = (playback: RoomPlayback, { from, to }: Ahead): RoomPlayback => ({
  ...playback,
  updatedAt: playback.updatedAt + (from + to) / 2,
});
