/** How a phone's network behaves. The shares are from 0 to 1. */
export interface Weather {
  online: boolean;
  /** ms on the way, in each direction, from and to */
  delay: [from: number, to: number];
  /** requests that never reach the server */
  lost: number;
  /** answers that are lost or cut, though the server has done what was asked */
  cut: number;
  /** requests that the server turns down for the moment */
  refused: number;
  /** requests of which nothing is ever heard again */
  silent: number;
  /** ms that a live socket lasts, from and to */
  socketLife: [from: number, to: number];
}

export const fair: Weather = {
  online: true,
  delay: [10, 40],
  lost: 0,
  cut: 0,
  refused: 0,
  silent: 0,
  socketLife: [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY],
};

export const storm: Weather = {
  online: true,
  delay: [20, 2500],
  lost: 0.1,
  cut: 0.12,
  refused: 0.08,
  silent: 0.02,
  socketLife: [500, 20_000],
};
