/*
 * Gives the room's play, pause and jump buttons, and a clock beside them. A click becomes one
 * order to the room with a state and a second, and the buttons change only when the room's store
 * does. What fails goes to onError as a sentence.
 */
import { Pause, Play } from "lucide-react";
import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { errorText } from "../../core/errors/text";
import { everyVisible } from "../../core/everyVisible";
import { useStore } from "../../core/store";
import { formatPlaybackTime } from "../../media/player/time";
import { Pill } from "../../ui/buttons";
import type { RoomPlayback, Together } from "./room";
import "./RoomControls.css";

interface RoomControlsProps {
  together: Together;
  onError(text: string): void;
}

const JUMP = 10;

/** One hand on the film for everybody, where its own player has none. */
export function RoomControls({ together, onError }: RoomControlsProps) {
  const { state, canControl } = useStore(together, ({ playback: { state }, canControl }) => ({ state, canControl }));
  const isPlaying = state === "playing";
  // The jump buttons pass the present state along, so a jump neither starts nor pauses the film.
  // From second 4, a jump of −10 is held at 0; nothing here limits a jump past the end. Errors are
  // caught inside, as the click handlers don't wait for the promise.
  async function control(state: RoomPlayback["state"], jump = 0) {
    try {
      await together.control(state, Math.max(0, together.position() + jump));
    } catch (error) {
      onError(errorText(error));
    }
  }
  return (
    <div className="zv-panel wp-control">
      <Pill
        kind="main"
        icon={isPlaying ? <Pause /> : <Play />}
        disabled={!canControl}
        onClick={() => void control(isPlaying ? "paused" : "playing")}
      >
        {isPlaying ? "إيقاف للجميع" : "تشغيل للجميع"}
      </Pill>
      <button type="button" className="is-back" disabled={!canControl} onClick={() => void control(state, -JUMP)}>
        <bdi>−10</bdi>
      </button>
      <button type="button" className="is-on10" disabled={!canControl} onClick={() => void control(state, JUMP)}>
        <bdi>+10</bdi>
      </button>
      <RoomClock together={together} />
    </div>
  );
}

const TICK_MS = 1_000;

/** Alone redrawn every second. */
function RoomClock({ together }: Pick<RoomControlsProps, "together">) {
  const playback = useStore(together, ({ playback }) => playback);
  // The function itself is handed over, so React calls it for the first value alone.
  const [seconds, setSeconds] = useState(together.position);
  useEffect(() => {
    const tick = () => setSeconds(Math.floor(together.position()));
    // Needed for a paused room too: a jump brings a new playback, and the clock has to show its
    // second without ticking.
    tick();
    if (playback.state === "playing") return everyVisible(device, tick, TICK_MS);
  }, [together, playback]);
  return <bdi>{formatPlaybackTime(seconds)}</bdi>;
}
