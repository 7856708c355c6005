import type { Plugin } from "vite";

/** Builds the game pages, each one file with everything in it. */
export function gamePages(): Plugin {
  return { name: "game-pages" };
}
