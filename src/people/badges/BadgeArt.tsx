/*
 * Draws a badge as an SVG on a square of 128 units: a rosette for the verification kind, a shield
 * otherwise, and the white emblem of its icon on top. The color gives either a flat fill or a
 * gradient defined within the same SVG. Outlines and emblems are made once when the module loads,
 * and size scales them through the viewBox.
 */
import { type ReactNode, useId } from "react";
import { BADGE_COLORS, BADGE_RAINBOW_STOPS, type BadgeEmblem, type BadgeType } from "./badgeTypes";

/** White lines, unless they say otherwise, on a square of 128. */
const EMBLEMS: Record<BadgeEmblem, ReactNode> = {
  seal: <path strokeWidth="12" strokeLinecap="round" strokeLinejoin="round" d="M38 65 55 82 91 45" />,
  crown: (
    <>
      <path fill="#fff" stroke="none" d="M31 48 47 64 64 42 81 64 97 48 88 85H40Z" />
      <path strokeWidth="6" strokeLinecap="round" d="M42 92H86" />
    </>
  ),
  guard: (
    <>
      <path strokeWidth="7" d="M64 37 86 47V65Q83 81 64 91 45 81 42 65V47Z" />
      <path strokeWidth="5" strokeLinecap="round" strokeLinejoin="round" d="M54 65 61 72 74 57" />
    </>
  ),
  headset: (
    <path
      strokeWidth="7"
      strokeLinecap="round"
      strokeLinejoin="round"
      d="M37 67V59A27 27 0 0 1 91 59V67M37 64H47V79H37ZM81 64H91V79H81ZM91 79Q91 89 73 89"
    />
  ),
  star: <path fill="#fff" stroke="none" d="M64 34 73 55 96 57 78 72 84 95 64 82 44 95 50 72 32 57 55 55Z" />,
  gem: (
    <path
      strokeWidth="6"
      strokeLinejoin="round"
      d="M46 42H82L98 60 64 96 30 60ZM30 60H98M46 42 54 60 64 96 74 60 82 42"
    />
  ),
};

const SHIELD = "M64 5 115 24V64Q111 104 64 123 17 104 13 64V24Z";

/** A rosette of 32 points. */
const ROSETTE = Array.from({ length: 32 }, (_, point) => {
  // A 32nd of a full turn for each point. Sine for x and minus cosine for y put point 0 at the
  // top, at 64.0 6.0, and go on clockwise.
  const angle = (point * Math.PI) / 16;
  // Two points outside and two inside by turns, which makes eight teeth: 0 and 1 lie at 58, 2 and
  // 3 at 51.
  const radius = point % 4 < 2 ? 58 : 51;
  return `${(64 + radius * Math.sin(angle)).toFixed(1)} ${(64 - radius * Math.cos(angle)).toFixed(1)}`;
}).join(" ");

interface BadgeArtProps {
  type: Pick<BadgeType, "kind" | "icon" | "color" | "style">;
  size?: number;
}

export function BadgeArt({ type, size = 16 }: BadgeArtProps) {
  const { kind, icon, color, style } = type;
  // Each rainbow is its own: one that several badges shared would go when the first of them is hidden.
  const rainbow = useId();
  const fill = color === "rainbow" ? `url(#${rainbow})` : BADGE_COLORS[color];
  const isPremium = style === "premium";
  // The edge of a rosette that isn't premium, in its own flat color. With a rainbow it is
  // undefined, so the attribute is left out and no edge is drawn.
  const seam = color === "rainbow" ? undefined : fill;
  return (
    <svg className="zv-badge-art" width={size} height={size} viewBox="0 0 128 128" aria-hidden="true">
      {color === "rainbow" && (
        <linearGradient id={rainbow} x2="1" y2="1">
          {BADGE_RAINBOW_STOPS.map((stop, index) => (
            <stop key={stop} offset={index / 4} stopColor={stop} />
          ))}
        </linearGradient>
      )}
      {kind === "verification" ? (
        <polygon
          fill={fill}
          stroke={isPremium ? "#fff" : seam}
          strokeWidth={isPremium ? 3 : 1}
          strokeLinejoin="round"
          points={ROSETTE}
        />
      ) : (
        <path fill={fill} stroke="#fff" strokeWidth={isPremium ? 5 : 3} d={SHIELD} />
      )}
      <g fill="none" stroke="#fff">
        {EMBLEMS[icon]}
      </g>
    </svg>
  );
}
