/** Curves that the scenes move along; each takes what is outside 0..1, too. */

export const clamp = (x: number): number => Math.min(1, Math.max(0, x));

export const smooth = (x: number): number => {
  const c = clamp(x);
  return c * c * (3 - 2 * c);
};

export const inOut = (x: number): number => {
  const c = clamp(x);
  return c < 0.5 ? 4 * c ** 3 : 1 - (2 - 2 * c) ** 3 / 2;
};

/** Rises past 1 and settles there. */
export const pop = (x: number): number => 1 + 2.4 * (x - 1) ** 3 + 1.4 * (x - 1) ** 2;
