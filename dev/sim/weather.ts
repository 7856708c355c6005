import type { Clock } from "../../src/core/device";

/** Where the code of a page runs. */
export interface Place {
  random(): number;
  /** goes on when the page is gone: what was sent still arrives */
  world: Clock;
  /** ends with the page */
  page: Clock;
  isOpen(): boolean;
  weather(): Weather;
}

/** How a phone's network behaves. The shares are from 0 to 1. */
export interface Weather {
  online: boolean;
  /** as the platform names it */
  network: "wifi" | "cellular";
  /** ms on the way, in each direction, from and to */
  delay: [from: number, to: number];
  /** requests that never reach the server, and packets that never reach the other phone */
  lost: number;
  /** answers that are lost or cut, though the server has done what was asked */
  cut: number;
  /** requests that the server turns down for the moment, or that a stranger answers in its place */
  refused: number;
  /** requests of which nothing is ever heard again */
  silent: number;
  /** ms that a live socket lasts, from and to */
  socketLife: [from: number, to: number];
  /** ms that a way to another phone lasts, from and to */
  linkLife: [from: number, to: number];
  /** wishes for the microphone, the camera, the screen or a sound that are turned down */
  denied: number;
}

export const fair: Weather = {
  online: true,
  network: "wifi",
  delay: [10, 40],
  lost: 0,
  cut: 0,
  refused: 0,
  silent: 0,
  socketLife: [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY],
  linkLife: [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY],
  denied: 0,
};

export const storm: Weather = {
  online: true,
  network: "wifi",
  delay: [20, 2500],
  lost: 0.1,
  cut: 0.12,
  refused: 0.08,
  silent: 0.02,
  socketLife: [500, 20_000],
  linkLife: [5_000, 200_000],
  denied: 0.1,
};
