/*
 * Lays out the pictures of a call from the streams in calls.media. The other side's screen takes
 * the main place when there is one and their camera shrinks beside it; otherwise the camera fills
 * that place. The own picture sits outside the tappable view, so dragging or tapping it does not
 * reach onTap. Its position lives in refs and is written straight to the element, so a move causes
 * no render.
 */
import { VideoOff } from "lucide-react";
import { type PointerEvent, useRef } from "react";
import { useStore } from "../../core/store";
import { LiveVideo } from "../../media/link/LiveVideo";
import { calls } from "../app";
import "./CallStage.css";

interface CallStageProps {
  isVideo: boolean;
  /** the other side's screen covers this one */
  isFilling: boolean;
  onTap(): void;
}

/** What the two show each other. */
export function CallStage({ isVideo, isFilling, onTap }: CallStageProps) {
  const { theirCamera, theirScreen } = useStore(calls.media, ({ theirCamera, theirScreen }) => ({
    theirCamera,
    theirScreen,
  }));
  return (
    <div className="cl2-stage">
      {/* biome-ignore lint/a11y/noStaticElementInteractions: clears the view for the eye alone */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: nothing is gained by a key */}
      <div className="cl2-view" onClick={onTap}>
        <LiveVideo stream={theirScreen} className={isFilling ? "cl2-peer is-screen is-fill" : "cl2-peer is-screen"} />
        <LiveVideo stream={theirCamera} className={theirScreen ? "cl2-small" : "cl2-peer"} />
      </div>
      {isVideo && <OwnPicture isBeside={theirScreen !== undefined} />}
    </div>
  );
}

/** stays so far inside the window */
const MARGIN = 8;

function OwnPicture({ isBeside }: { isBeside: boolean }) {
  const { ownCamera, isMirrored } = useStore(calls.media, ({ ownCamera, isMirrored }) => ({ ownCamera, isMirrored }));
  const grip = useRef({ pointer: -1, x: 0, y: 0 });
  // How far the picture is moved from its place in the layout. It is lost when OwnPicture
  // unmounts, that is, when isVideo turns false.
  const offset = useRef({ x: 0, y: 0 });

  function take({ currentTarget, pointerId, clientX, clientY }: PointerEvent): void {
    currentTarget.setPointerCapture(pointerId);
    // The present offset is taken off, so a second drag goes on where the first ended: with an
    // offset of 12, a press at 300 stores 288, and a move to 310 wishes for 22.
    grip.current = { pointer: pointerId, x: clientX - offset.current.x, y: clientY - offset.current.y };
  }

  function drag({ currentTarget, pointerId, clientX, clientY }: PointerEvent<HTMLElement>): void {
    if (pointerId !== grip.current.pointer) return;
    const { left, top, width, height } = currentTarget.getBoundingClientRect();
    // The measured box already includes the translation. Without taking it off, the limits would
    // shift with every move.
    const home = { x: left - offset.current.x, y: top - offset.current.y };
    // Keeps the wished offset within the window. With start 280, size 100 and room 400 it may run
    // from -272 to 12, so a wish of 50 becomes 12 and the right edge stops at 392.
    const inside = (wish: number, start: number, size: number, room: number) =>
      Math.min(room - MARGIN - size - start, Math.max(MARGIN - start, wish));
    const x = inside(clientX - grip.current.x, home.x, width, innerWidth);
    const y = inside(clientY - grip.current.y, home.y, height, innerHeight);
    offset.current = { x, y };
    currentTarget.style.translate = `${x}px ${y}px`;
  }

  const drop = () => {
    grip.current.pointer = -1;
  };
  const classes = ["cl2-me", !ownCamera && "is-off", isMirrored && "is-mirrored", isBeside && "is-beside"];
  return (
    <span
      className={classes.filter(Boolean).join(" ")}
      onPointerDown={take}
      onPointerMove={drag}
      onPointerUp={drop}
      onPointerCancel={drop}
    >
      <LiveVideo stream={ownCamera} />
      {!ownCamera && <VideoOff aria-hidden="true" />}
    </span>
  );
}
