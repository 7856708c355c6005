/*
 * Puts the current item on a stage, full size on the player page and docked elsewhere, and feeds
 * the engine that plays it. FilmStage decides whether and how large the item is shown; Film
 * gathers what the engine needs from three stores and sends its events back to watching. Both
 * sizes use the same elements at the same place in the tree and differ in their props only, so
 * React keeps the player mounted when the size changes.
 */
import { useMemo } from "react";
import { useStore } from "../../core/store";
import type { WatchMediaItem } from "../items/item";
import { roomViewOf } from "../rooms/view";
import { EngineSwitch } from "../stage/EngineSwitch";
import { Stage } from "../stage/Stage";
import { useScreen } from "./screen";
import { albumOf, nextPlace, playsInStage, previousPlace, stepCount } from "./state";

interface FilmStageProps {
  /**
   * False docks the film even if the player page is the one chosen.
   */
  active: boolean;
  onExpand(): void;
}

/** What is on: at the head of its page, and from everywhere else in the dock. */
export function FilmStage({ active, onExpand }: FilmStageProps) {
  const { watching } = useScreen();
  const current = useStore(watching, ({ current }) => current);
  const isOnPlayerPage = useStore(watching, ({ page }) => page === "player");
  const isFull = active && isOnPlayerPage;
  // An item that does not play in the stage has no dock: it shows on the player page alone and is
  // unmounted elsewhere. The hooks stand above this return because React needs the same ones on
  // every render.
  if (!current || !(isFull || playsInStage(current))) return null;

  // Full size needs both an active screen and the player page, so both are asked for. The owner
  // hears of it only while the screen is not active.
  function expand() {
    if (!active) onExpand();
    watching.change({ type: "go", page: "player" });
  }
  return (
    <>
      {isFull && <div className="wp-shade" />}
      <Stage
        isDocked={!isFull}
        isForeign={current.mode !== "native"}
        isTall={!playsInStage(current) || ["short", "post"].includes(current.kind)}
        onOpen={expand}
        onClose={watching.close}
      >
        <Film current={current} compact={!isFull} />
      </Stage>
    </>
  );
}

function Film({ current, compact }: { current: WatchMediaItem; compact: boolean }) {
  const { watching, together, wishes, share, copy } = useScreen();
  // An album is turned by onAlbumIndex, so it does not count as a queue and gets no previous or
  // next handler. Place 0 is a real place, hence the tests with >= 0.
  const { startAt, isSent, index, album, isInQueue, hasPrevious, hasNext } = useStore(watching, (state) => ({
    startAt: state.startAt,
    isSent: state.isSent,
    index: state.index,
    album: albumOf(state),
    isInQueue: stepCount(state) > 1 && !albumOf(state),
    hasPrevious: previousPlace(state) >= 0,
    hasNext: nextPlace(state) >= 0,
  }));
  const chosen = useStore(wishes, ({ settings }) => settings);
  const isFilm = useStore(together, ({ filmId }) => filmId === current.id);
  const canControl = useStore(together, ({ canControl }) => canControl);
  // Film reads playback and isAway only so that a change in them builds a new room view below; the
  // values themselves come from together.get().
  const playback = useStore(together, ({ playback }) => playback);
  const isAway = useStore(together, ({ isAway }) => isAway);
  // What the room has put on is started by the room.
  const settings = useMemo(() => (isSent ? { ...chosen, autoplay: false } : chosen), [chosen, isSent]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: what an outside player follows is told by these
  const room = useMemo(() => roomViewOf(current, together.get()), [current, isFilm, playback, isAway]);
  return (
    <EngineSwitch
      current={current}
      settings={settings}
      album={album}
      albumIndex={index}
      onAlbumIndex={(index) => watching.change({ type: "turn", index })}
      startAt={startAt}
      inStep={isFilm}
      room={room}
      canControl={canControl}
      onEnded={() => void watching.ended()}
      onProgress={(report) => watching.progressed(current, report)}
      onPrevious={isInQueue && hasPrevious ? () => void watching.previous() : undefined}
      onNext={isInQueue && hasNext ? () => void watching.next() : undefined}
      onShare={() => void share(current)}
      onCopy={() => void copy(current)}
      onElement={together.follow}
      compact={compact}
    />
  );
}
