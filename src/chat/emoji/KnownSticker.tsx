/*
 * Finds a sticker by its id in a map built once from all packs, and draws it.
 */
import { StickerArt } from "./StickerArt";
import type { StickerId } from "./stickerCode";
import { STICKER_PACKS, type Sticker } from "./stickers";

const byId = new Map(STICKER_PACKS.flatMap(({ items }) => items.map((sticker) => [sticker.id, sticker])));

export function KnownSticker({ id, size }: { id: StickerId; size: number }) {
  // The packs are built from the same ids as StickerId, so the cast holds for every id of that
  // type.
  return <StickerArt def={byId.get(id) as Sticker} size={size} />;
}
