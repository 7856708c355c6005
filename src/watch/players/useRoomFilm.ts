import { useEffect, useEffectEvent, useLayoutEffect } from "react";
import type { RoomPlayerProps, RunningFilm, WatchRoomView } from "../rooms/room";

interface RoomFilm {
  running: RunningFilm;
  follow(room: WatchRoomView): void;
}

/** Lets the film of another service follow the room, and tells the room of it while it is there. */
export function useRoomFilm(film: RoomFilm, { room, onFilm }: Pick<RoomPlayerProps, "room" | "onFilm">): void {
  useEffect(() => film.follow(room), [film, room]);
  const give = useEffectEvent(onFilm);
  // What plays next tells of itself before any other effect of this one ends.
  useLayoutEffect(() => {
    give(film.running);
    return () => give(null);
  }, [film]);
}
