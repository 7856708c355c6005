/*
 * Draws the logo as one inline SVG, with the mark at the left and the five letters moved to its
 * right. The gradients and the clip path are defined inside the drawing and reached by
 * `url(#...)`, under ids with a prefix of its own. Two gradients take their colours from CSS
 * variables, so the styles around the logo can change them, while the red one is fixed.
 */
import { useId } from "react";
import "./brand.css";

/**
 * Serves both as the red shape and as the clip path, so the light stroke along it can't run over
 * its edge. A change here moves both.
 */
const SWOOSH = "M1 41.5C14 46.5 33 46 47 39.5 34 48.5 14 49.5 1 41.5Z";

/** The mark and the wordmark. Each drawing has its own ids, since several may stand on one page. */
export function BrandLogo({ className = "" }: { className?: string }) {
  // React's id can hold signs such as colons, which would be trouble in a `url(#...)`. An id like
  // `:r1:` becomes `r1`, and its first gradient `r1upper`.
  const id = useId().replace(/[^a-zA-Z0-9]/g, "");
  return (
    <svg className={`zv-logo ${className}`.trim()} role="img" aria-label="ZORVA" viewBox="0 0 152 48">
      <defs>
        <linearGradient id={`${id}upper`} x1="0" y1="0" x2="1" y2="1">
          <stop offset="0" stopColor="var(--lg-0)" />
          <stop offset="1" stopColor="var(--lg-1)" />
        </linearGradient>
        <linearGradient id={`${id}lower`} x1="0" y1="1" x2="1" y2="0">
          <stop offset="0" stopColor="var(--lg-3)" />
          <stop offset="1" stopColor="var(--lg-2)" />
        </linearGradient>
        <linearGradient id={`${id}red`}>
          <stop offset="0" stopColor="#b30d18" />
          <stop offset="0.55" stopColor="#e3121f" />
          <stop offset="1" stopColor="#ff4a4a" />
        </linearGradient>
        <clipPath id={`${id}swoosh`}>
          <path d={SWOOSH} />
        </clipPath>
      </defs>
      <path fill={`url(#${id}upper)`} d="M8.4 3H45L5 33.5 27.5 11.5H5.6Z" />
      <path fill={`url(#${id}lower)`} d="M39.6 37H3L43 6.5 20.5 28.5H42.4Z" />
      <path fill={`url(#${id}red)`} d={SWOOSH} />
      <path
        clipPath={`url(#${id}swoosh)`}
        d="M22 45.2C32 44.8 41 42.6 47 39.5"
        fill="none"
        stroke="#ffc9c9"
        strokeOpacity="0.55"
        strokeWidth="0.9"
      />
      <g fill={`url(#${id}upper)`} transform="translate(58 12)">
        <path d="M0 0H15.5V4.2L6.2 15.8H15.5V20H0V15.8L9.3 4.2H0Z" />
        <path
          fillRule="evenodd"
          d="M23 0H33L37 4V16L33 20H23L19 16V4ZM24.7 4.3 23.3 5.7V14.3L24.7 15.7H31.3L32.7 14.3V5.7L31.3 4.3Z"
        />
        <path
          fillRule="evenodd"
          d="M41 0H53L57 4V9.5L53.8 12.7 57.6 20H52.8L49.4 13.4H45.3V20H41ZM45.3 4.2V9.2H51.6L52.7 8.1V5.3L51.6 4.2Z"
        />
        <path d="M58.8 0H63.5L67.7 13.2 71.9 0H76.6L70.1 20H65.3Z" />
        <path d="M81.2 0H86L92.5 20H87.8L83.6 6.8 79.4 20H74.7Z" />
      </g>
    </svg>
  );
}
