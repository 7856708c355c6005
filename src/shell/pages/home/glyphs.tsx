/*
 * Draws the icons of the home page's tiles as inline SVG. Each glyph puts its shapes into
 * GlyphFrame, which sets the size and the colour, and most of them wrap the rear shapes in Behind
 * to make them fainter. SVG paints in document order, so the Behind group comes first and the
 * full-strength shapes cover it. Where a path has the evenodd fill rule, its inner outlines become
 * holes: the three dots in the front bubble and the shop's door are see-through, not painted.
 */
import { type ReactNode, useId } from "react";

/** How much of the colour the parts behind take. */
export const GLYPH_SECONDARY_OPACITY = 0.42;

/**
 * The shapes are drawn on a grid of 24 by 24 and shown at 28 pixels, so one unit is about 1.17
 * pixels; new paths must keep to the 24 grid or they are cut off. The fill is currentColor, which
 * lets the surrounding text colour tint the whole glyph unless a shape sets its own paint. It is
 * hidden from screen readers, so whatever holds a glyph must carry the name in text, as the tiles
 * do with their title.
 */
function GlyphFrame({ children }: { children: ReactNode }) {
  return (
    <svg
      className="glyph"
      width="28"
      height="28"
      viewBox="0 0 24 24"
      fill="currentColor"
      aria-hidden="true"
      focusable="false"
    >
      {children}
    </svg>
  );
}

/**
 * The opacity sits on the group and not on each shape, so the group is flattened before it fades
 * and shapes that overlap inside it don't show a darker patch. UpdatesGlyph uses the same constant
 * on a group of its own, because its ring also needs stroke settings.
 */
const Behind = ({ children }: { children: ReactNode }) => <g opacity={GLYPH_SECONDARY_OPACITY}>{children}</g>;

/** Two speech bubbles. */
export const ChatsGlyph = () => (
  <GlyphFrame>
    <Behind>
      <path d="M11 2.5h7A4 4 0 0 1 22 6.5v4.2a4 4 0 0 1-2 3.46V16.4a.7.7 0 0 1-1.2.5L16.2 14.5H11a4 4 0 0 1-4-4v-4a4 4 0 0 1 4-4Z" />
    </Behind>
    <path
      fillRule="evenodd"
      d="M6 8h8.5a4 4 0 0 1 4 4v3.5a4 4 0 0 1-4 4H8.7l-3 2.6a.8.8 0 0 1-1.3-.6v-2.35A4 4 0 0 1 2 15.5V12a4 4 0 0 1 4-4Zm.4 4.65a1.15 1.15 0 1 0 0 2.3 1.15 1.15 0 0 0 0-2.3Zm3.85 0a1.15 1.15 0 1 0 0 2.3 1.15 1.15 0 0 0 0-2.3Zm3.85 0a1.15 1.15 0 1 0 0 2.3 1.15 1.15 0 0 0 0-2.3Z"
    />
  </GlyphFrame>
);

/** Two people and a heart. */
export const FriendsGlyph = () => (
  <GlyphFrame>
    <Behind>
      <circle cx="16.6" cy="11.3" r="2.9" />
      <path d="M15.4 15.5c3.7-.7 6.6 1.3 6.6 4.3 0 .7-.5 1.2-1.2 1.2h-4Z" />
    </Behind>
    <circle cx="8.6" cy="8.6" r="3.9" />
    <path d="M8.6 13.8c-3.9 0-6.6 2.4-6.6 5.7 0 .8.6 1.5 1.5 1.5h10.2c.9 0 1.5-.7 1.5-1.5 0-3.3-2.7-5.7-6.6-5.7Z" />
    <path d="M18.4 7.3 15.9 4.9c-1.6-1.6.6-3.7 2.2-2.2l.3.3.3-.3c1.6-1.5 3.8.6 2.2 2.2Z" />
  </GlyphFrame>
);

/** Three people. */
export const GroupsGlyph = () => (
  <GlyphFrame>
    <Behind>
      <circle cx="4.9" cy="9.3" r="2.7" />
      <circle cx="19.1" cy="9.3" r="2.7" />
      <path d="M6.2 13.3C2.8 12.9.5 15 .5 17.6c0 .7.5 1.2 1.2 1.2h3.1c.1-2.2.6-4 1.4-5.5ZM17.8 13.3c3.4-.4 5.7 1.7 5.7 4.3 0 .7-.5 1.2-1.2 1.2h-3.1c-.1-2.2-.6-4-1.4-5.5Z" />
    </Behind>
    <circle cx="12" cy="7" r="3.7" />
    <path d="M12 12.2c-3.4 0-5.7 2.7-5.7 6.3 0 .9.7 1.6 1.6 1.6h8.2c.9 0 1.6-.7 1.6-1.6 0-3.6-2.3-6.3-5.7-6.3Z" />
  </GlyphFrame>
);

/** A dot inside a broken ring. */
export const UpdatesGlyph = () => (
  <GlyphFrame>
    <circle cx="12" cy="12" r="4.4" />
    <g opacity={GLYPH_SECONDARY_OPACITY} fill="none" stroke="currentColor" strokeWidth="2.6" strokeLinecap="round">
      <path d="M14.6 3.5a8.9 8.9 0 0 1 5.9 5.9M20.5 14.6a8.9 8.9 0 0 1-5.9 5.9M9.4 20.5a8.9 8.9 0 0 1-5.9-5.9M3.5 9.4a8.9 8.9 0 0 1 5.9-5.9" />
    </g>
  </GlyphFrame>
);

/** A shop with its awning. */
export const MarketGlyph = () => (
  <GlyphFrame>
    <Behind>
      <path
        fillRule="evenodd"
        d="M4 11h16v8.5a2 2 0 0 1-2 2H6a2 2 0 0 1-2-2Zm6 4.5v6h4.2v-6a.8.8 0 0 0-.8-.8h-2.6a.8.8 0 0 0-.8.8Z"
      />
    </Behind>
    <path d="M5.6 2.5h12.8a1.5 1.5 0 0 1 1.4.9l2 4.7a2.9 2.9 0 0 1-2.7 4 3.1 3.1 0 0 1-2.4-1.1A3.1 3.1 0 0 1 14.35 12.1 3.1 3.1 0 0 1 12 11a3.1 3.1 0 0 1-2.35 1.1A3.1 3.1 0 0 1 7.3 11a3.1 3.1 0 0 1-2.4 1.1 2.9 2.9 0 0 1-2.7-4l2-4.7a1.5 1.5 0 0 1 1.4-.9Z" />
  </GlyphFrame>
);

/** Two sparkles, the only glyph with colours of its own. */
export function AssistantGlyph() {
  // The gradient is found by its id, which must be unique in the whole document, so each drawn
  // glyph gets its own from useId. React puts punctuation into these ids; only letters and digits
  // are kept, so ":r1:" becomes "r1" and can stand inside url(#…) without escaping.
  const id = useId().replace(/[^a-zA-Z0-9]/g, "");
  // Fill and stroke share the gradient, so the stroke reads as part of the shape: a width of 1.6
  // adds 0.8 on each side, and the round joins soften the sparkle's sharp points.
  const paint = { fill: `url(#${id})`, stroke: `url(#${id})`, strokeLinejoin: "round" } as const;
  // The gradient runs from the top left to the bottom right of each shape's own box, so both
  // sparkles go through the full range of colours. The colours come from the CSS variables --h-a
  // and --h-b, with the given ones as fallback.
  return (
    <GlyphFrame>
      <linearGradient id={id} x2="1" y2="1">
        <stop style={{ stopColor: "var(--h-a, #6f8cff)" }} />
        <stop offset="1" style={{ stopColor: "var(--h-b, #e06bff)" }} />
      </linearGradient>
      <path
        {...paint}
        strokeWidth="1.6"
        d="M10 4.2c.9 5 2.8 6.9 7.8 7.8-5 .9-6.9 2.8-7.8 7.8-.9-5-2.8-6.9-7.8-7.8 5-.9 6.9-2.8 7.8-7.8Z"
      />
      <path
        {...paint}
        strokeWidth="0.8"
        opacity="0.7"
        d="M18.7 2.2c.4 2.2 1.2 3 3.4 3.4-2.2.4-3 1.2-3.4 3.4-.4-2.2-1.2-3-3.4-3.4 2.2-.4 3-1.2 3.4-3.4Z"
      />
    </GlyphFrame>
  );
}

/** A microphone among four seats. */
export const VoiceRoomsGlyph = () => (
  <GlyphFrame>
    <Behind>
      <rect x="1.8" y="3" width="4.6" height="6" rx="2" />
      <rect x="17.6" y="3" width="4.6" height="6" rx="2" />
      <rect x="1.8" y="14.5" width="4.6" height="6" rx="2" />
      <rect x="17.6" y="14.5" width="4.6" height="6" rx="2" />
    </Behind>
    <rect x="8.8" y="2" width="6.4" height="11.5" rx="3.2" />
    <path d="M7.3 10.2a1 1 0 0 1 1 1 3.7 3.7 0 0 0 7.4 0 1 1 0 1 1 2 0 5.7 5.7 0 0 1-4.7 5.6V20h1.8a1 1 0 1 1 0 2H9.2a1 1 0 1 1 0-2H11v-3.2a5.7 5.7 0 0 1-4.7-5.6 1 1 0 0 1 1-1Z" />
  </GlyphFrame>
);

/** A phone and the hand that points on it. */
export const RemoteAssistGlyph = () => (
  <GlyphFrame>
    <Behind>
      <path d="M6 1.5h8A2.5 2.5 0 0 1 16.5 4v5.2a3.3 3.3 0 0 0-5.8 2.1v3.5L9.5 14a3.3 3.3 0 0 0-4.6 4.6l1.6 2.9H6A2.5 2.5 0 0 1 3.5 19V4A2.5 2.5 0 0 1 6 1.5Z" />
    </Behind>
    <path d="M13.9 9.7a1.6 1.6 0 0 1 1.6 1.6v3.2l4.4.9a2.6 2.6 0 0 1 2.1 2.9l-.5 3.1a1.6 1.6 0 0 1-1.6 1.4h-6.4a2.4 2.4 0 0 1-1.9-.9l-3.9-4.8a1.45 1.45 0 0 1 2-2l2.6 1.9v-5.7a1.6 1.6 0 0 1 1.6-1.6Z" />
  </GlyphFrame>
);
