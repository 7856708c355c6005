import { Sticker } from "lucide-react";
import "./plain.css";

export function PlainSticker({ size = 112 }: { size?: number }) {
  return (
    <span className="v2-sticker-plain" style={{ width: size, minHeight: size }}>
      <Sticker aria-hidden="true" />
      <span data-ui="">ملصق</span>
    </span>
  );
}
