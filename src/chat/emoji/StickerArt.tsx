/*
 * Draws a sticker as SVG from its data: a speech bubble filled with two colours, a glyph in the
 * middle and the text beneath. All measures are in units of a 120 by 120 view box, so `size`
 * scales the whole without touching the layout. The gradient's id joins the sticker's id with a
 * useId stripped to letters and digits, and the bubble refers to it by that name.
 */
import { useId } from "react";
import { SyrianFlagIcon } from "../../ui/flags";
import { noI18n } from "../../ui/noI18n";
import type { Sticker } from "./stickers";
import "./StickerArt.css";

const BUBBLE =
  "M26 6H94A20 20 0 0 1 114 26V85A20 20 0 0 1 94 105H70L60 116 50 105H26A20 20 0 0 1 6 85V26A20 20 0 0 1 26 6Z";
/**
 * In view box units. Texts of more than 13 characters are fitted to exactly this width, letters
 * and gaps alike.
 */
const MAX_TEXT_WIDTH = 84;

/** A sticker is drawn on the spot, never sent as a picture. */
export function StickerArt({ def: { id, glyph, text, a, b }, size = 112 }: { def: Sticker; size?: number }) {
  // The same sticker may stand on the page many times.
  const ground = `st-${id}-${useId().replace(/[^a-zA-Z0-9]/g, "")}`;
  // The text shrinks in steps: up to 9 characters get 15, 10 to 12 get 14, longer ones 12.5.
  return (
    <svg
      className="zv-sticker"
      role="img"
      aria-label={text}
      viewBox="0 0 120 120"
      width={size}
      height={size}
      {...noI18n(true)}
    >
      <linearGradient id={ground} x2="1" y2="1">
        <stop stopColor={a} />
        <stop offset="1" stopColor={b} />
      </linearGradient>
      <path d={BUBBLE} fill={`url(#${ground})`} stroke="#fff" strokeWidth="5" strokeLinejoin="round" />
      <ellipse cx="42" cy="26" rx="22" ry="9" fill="#fff" opacity="0.22" transform="rotate(-18 42 26)" />
      {glyph === "SYR" ? (
        <foreignObject x="22" y="22" width="76" height="52">
          <div className="zv-sticker-flag">
            <SyrianFlagIcon size={64} />
          </div>
        </foreignObject>
      ) : (
        <text x="60" y="62" fontSize="46" textAnchor="middle" dominantBaseline="central">
          {glyph}
        </text>
      )}
      <text
        className="zv-sticker-text"
        x="60"
        y="93"
        fontSize={text.length > 12 ? 12.5 : text.length > 9 ? 14 : 15}
        textAnchor="middle"
        {...(text.length > 13 && { textLength: MAX_TEXT_WIDTH, lengthAdjust: "spacingAndGlyphs" })}
      >
        {text}
      </text>
    </svg>
  );
}
