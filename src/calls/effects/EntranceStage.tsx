/*
 * Picks the first waiting entrance while no gift is waiting, loads its player and scenes on
 * demand, and plays it inside Show. Speech in the room ducks the sound, whether it begins before
 * or after the player is there. When Show ends, the entrance is reported as shown by its id.
 */
import { useEffect, useRef } from "react";
import { noI18n } from "../../ui/noI18n";
import type { EntrancePlayer } from "./entrance/playEntrance";
import { useEffectsRoom } from "./room";
import { Show } from "./Show";

/** Announces everybody who comes into the room. Gifts go first; an entrance that one interrupts begins again. */
export function EntranceStage() {
  const { view, ctl } = useEffectsRoom();
  const player = useRef<EntrancePlayer>(undefined);
  // A ref, because the player is loaded later and must see who speaks then, not at the render that
  // began the loading.
  const isQuiet = useRef(false);
  const somebodySpeaks = view.speaking.length > 0;
  useEffect(() => {
    isQuiet.current = somebodySpeaks;
    player.current?.duck(somebodySpeaks);
  }, [somebodySpeaks]);

  const event = view.gifts.length === 0 ? view.entries[0] : undefined;
  if (!event) return null;
  return (
    <Show
      id={event.id}
      scope="entrance"
      glyph="♛"
      load={async () => {
        const [{ playEntrance }, { SCENES }] = await Promise.all([
          import("./entrance/playEntrance"),
          import("./entrance/scenes"),
        ]);
        return (canvas, run) => {
          const playing = playEntrance(canvas, event.entrance, run);
          // The effect had no player to duck if the speech began during the loading.
          if (isQuiet.current) playing.duck(true);
          player.current = playing;
          return { stop: playing.stop, ground: SCENES[event.entrance]?.background };
        };
      }}
      onEnd={() => ctl.entryShown(event.id)}
    >
      <b {...noI18n(true)}>{event.user.name}</b> <span>دخل الغرفة</span>
    </Show>
  );
}
