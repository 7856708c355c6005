import { Late } from "../../ui/Late";
import { lazyScreen } from "../../ui/lazy";
import type { StickerId } from "./stickerCode";

const KnownSticker = lazyScreen(async () => (await import("./KnownSticker")).KnownSticker);

/** A sticker in a message. Its place stands at once; what is drawn there comes with the first one. */
export function ChatSticker({ id, size }: { id: StickerId; size: number }) {
  return (
    <span className="v2-sticker" style={{ width: size, height: size }}>
      <Late scope="sticker">
        <KnownSticker id={id} size={size} />
      </Late>
    </span>
  );
}
