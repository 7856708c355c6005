/*
 * Paints the background of a chat from a finished look and, for a person's own photo or video, its
 * file. `ChatWall` decides whether there is anything to draw and lays the veil over it;
 * `WallPicture` picks the kind of picture. Motion needs both the look's consent and a wall that
 * isn't `still`.
 */
import { type CSSProperties, useState } from "react";
import "./chatlook.css";
import type { PaintedLook } from "./paint";
import type { WallFile } from "./wallFiles";

interface Props {
  painted: PaintedLook;
  file: WallFile | null;
  /** for small previews: nothing moves */
  still?: boolean;
}

/** What lies behind a chat's messages. */
export function ChatWall({ painted, file, still = false }: Props) {
  // The sign of `dim` picks the veil: 40 lays black at opacity 0.4 over the wall, -25 white at
  // 0.25, and 0 none.
  const { wall, dim, blur } = painted;
  if (wall.kind === "none") return null;
  // Without its file there is no veil either, so the page's own background shows undimmed.
  if ((wall.kind === "photo" || wall.kind === "video") && !file) return null;
  return (
    <div className="zv-wall" aria-hidden="true">
      <WallPicture painted={painted} file={file} moves={painted.motion && !still} blurred={blurStyle(blur)} />
      {dim !== 0 && (
        <div className="zv-wall-veil" style={{ background: dim > 0 ? "#000" : "#fff", opacity: Math.abs(dim) / 100 }} />
      )}
    </div>
  );
}

/** Larger than its frame, so that the blur doesn't fade out at the edges. */
const blurStyle = (blur: number): CSSProperties | undefined =>
  blur ? { filter: `blur(${blur}px)`, transform: "scale(1.08)" } : undefined;

interface PictureProps {
  painted: PaintedLook;
  file: WallFile | null;
  moves: boolean;
  blurred?: CSSProperties;
}

/**
 * The first match wins: plain colour, gradient, then a listed item by its colour, live wall or
 * image, and last the person's file. Plain colours take no blur, as it would change nothing on
 * them.
 */
function WallPicture({ painted: { wall, item }, file, moves, blurred }: PictureProps) {
  if (wall.kind === "color") return <div style={{ background: wall.color }} />;
  if (wall.kind === "gradient")
    return <div style={{ ...blurred, background: `linear-gradient(160deg, ${wall.from}, ${wall.to})` }} />;
  if (item?.color) return <div style={{ background: item.color }} />;
  if (item?.live)
    return (
      <div style={blurred}>
        <LiveWall kind={item.live} still={!moves} />
      </div>
    );
  // The key mounts a new `Picture` for each item; otherwise one failed image would keep the next
  // one hidden.
  if (item) return <Picture key={item.id} src={`/walls/${item.id}.webp`} style={blurred} />;
  if (!file) return null;
  if (!file.video) return <Picture key={file.url} src={file.url} style={blurred} />;
  // Switching the motion off must also stop a video that plays already.
  return (
    <video
      key={`${file.url} ${moves}`}
      src={file.url}
      autoPlay={moves}
      muted
      loop
      playsInline
      preload="metadata"
      style={blurred}
    />
  );
}

/** A picture that doesn't load leaves the page's background. */
function Picture({ src, style }: { src: string; style?: CSSProperties }) {
  // Never set back: a picture that failed stays away until the component is mounted anew.
  const [missing, setMissing] = useState(false);
  if (missing) return null;
  return <img src={src} alt="" decoding="async" draggable={false} style={style} onError={() => setMissing(true)} />;
}

/**
 * The kind becomes a class name, and `is-still` is added when it must not move; the styles do the
 * rest.
 */
export function LiveWall({ kind, still }: { kind: string; still: boolean }) {
  return <div className={`zv-live is-${kind}${still ? " is-still" : ""}`} />;
}
