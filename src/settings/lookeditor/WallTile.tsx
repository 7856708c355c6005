/*
 * Draws one wallpaper of the library as an option with a sample and its name, and reports its id
 * on a click.
 */
import { Check } from "lucide-react";
import { LiveWall } from "../chatlook/ChatWall";
import type { Wall } from "../chatlook/walls";
import "../gallery/caption.css";

interface WallTileProps {
  item: Wall;
  on: boolean;
  onPick(id: string): void;
}

export function WallTile({ item, on, onPick }: WallTileProps) {
  return (
    <button type="button" role="option" aria-selected={on} onClick={() => onPick(item.id)}>
      <span className="zv-walls-face">
        <Face {...item} />
      </span>
      <span className="zv-caption">
        {on && <Check aria-hidden="true" />}
        <b>{item.name}</b>
      </span>
    </button>
  );
}

/**
 * The order decides: a colour wins over a live drawing, and a wallpaper with neither shows a small
 * picture found by its id.
 */
function Face({ id, color, live }: Wall) {
  if (color) return <i style={{ background: color }} />;
  if (live) return <LiveWall kind={live} still />;
  return (
    <img
      src={`/walls/t/${id}.webp`}
      alt=""
      width={108}
      height={192}
      loading="lazy"
      decoding="async"
      draggable={false}
    />
  );
}
