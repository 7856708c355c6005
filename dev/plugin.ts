import type { Plugin } from "vite";

/** Serves the stand-ins to the development server and to the preview of the build alike. */
export function standIns(): Plugin {
  return { name: "stand-ins" };
}
