/*
 * Draws the home page's service tiles from HOME_TILES, setting each against the staff's section
 * modes and the waiting news. Services decides whether a tile is left out, paused or open and what
 * a press does, and Tile only draws the outcome. The single piece of state is the id of the paused
 * tile that was pressed last.
 */
import { type CSSProperties, useState } from "react";
import type { AccountFeatures } from "../../../core/records";
import type { News } from "../../../state/fresh/news";
import { sectionMode } from "../../../state/fresh/sectionMode";
import { Count } from "../../../ui/Count";
import { Section } from "../../../ui/rows";
import { HOME_TILES, type HomeTile } from "./tiles";

interface ServicesProps {
  sections: AccountFeatures["sections"];
  news: News;
}

export function Services({ sections, news }: ServicesProps) {
  // A press on a paused tile is answered on the tile itself.
  const [refused, setRefused] = useState("");
  return (
    <Section title="الخدمات">
      <div className="zv-list zv-svcs">
        {HOME_TILES.map((tile) => {
          // "hidden" drops the tile, "off" keeps it as paused, and other modes leave it working.
          const mode = sectionMode(sections, tile.section);
          if (mode === "hidden") return null;
          const paused = mode === "off";
          const press = () => {
            // One id is kept for the whole list, so at most one tile shows the longer refusal, and
            // pressing a working tile clears it.
            setRefused(paused ? tile.id : "");
            if (!paused) tile.open();
          };
          return (
            <Tile
              key={tile.id}
              tile={tile}
              count={tile.count?.(news) ?? 0}
              paused={paused}
              refused={paused && refused === tile.id}
              onPress={press}
            />
          );
        })}
      </div>
    </Section>
  );
}

interface TileProps {
  tile: HomeTile;
  count: number;
  paused: boolean;
  refused: boolean;
  onPress(): void;
}

function Tile({ tile: { id, title, hint, hue, Glyph }, count, paused, refused, onPress }: TileProps) {
  // The refusal goes before the plain pause, since a refused tile is paused too. With 3 waiting,
  // the updates tile reads "3 جديد"; with 0 it falls back to its hint.
  const line = () => {
    if (refused) return "متوقف مؤقتاً بقرار الإدارة";
    if (paused) return "متوقف مؤقتاً";
    return id === "updates" && count > 0 ? `${count} جديد` : hint;
  };
  // Uses aria-disabled and not disabled, because a disabled button gets no clicks and the refusal
  // could never be shown. The small line is visible only while paused, but aria-describedby still
  // gives its text to screen readers when it is hidden.
  return (
    <button
      type="button"
      className={`zv-svc is-${id}${paused ? " is-paused" : ""}`}
      style={{ "--hue": hue } as CSSProperties}
      aria-disabled={paused || undefined}
      aria-describedby={`svc-${id}`}
      onClick={onPress}
    >
      <span className="zv-svc-ico zv-lean">
        <Glyph />
      </span>
      <b>{title}</b>
      <small id={`svc-${id}`} hidden={!paused} data-tpl="">
        {line()}
      </small>
      <Count of={count} className="zv-svc-n" />
    </button>
  );
}
