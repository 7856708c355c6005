/*
 * Answers requests for the name "players". Two paths give a script bundled from this folder, and
 * the others all give the same page, whose script then reads the path to choose the player it acts
 * as. Other names, and paths under `/dev/`, go on to the next handler.
 */
import { fileURLToPath } from "node:url";
import { bundle } from "../page/bundle";
import { phoneNameOf, type StandIn } from "../standIn";

const fileOf = (name: string) => fileURLToPath(new URL(`./${name}.ts`, import.meta.url));

const PAGE = `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<style>
  body { display: grid; height: 100vh; margin: 0; background: #000; color: #fff; font: 13px sans-serif }
  video { width: 100%; height: 100%; min-height: 0 }
  p { position: fixed; inset: auto 0 0; margin: 0; padding: 8px; text-align: center; pointer-events: none }
</style><body><script src="/frame.js"></script>`;

/** The players of other services, on a name of their own: `/<their host>/<path>`. */
export function serve(): StandIn {
  return {
    async request(request, response, next) {
      const path = (request.url ?? "/").replace(/\?.*/, "");
      if (phoneNameOf(request) !== "players" || path.startsWith("/dev/")) return next();
      const script = { "/www.youtube.com/iframe_api": "youtube", "/frame.js": "frame" }[path];
      try {
        // The bundle is awaited before a header is set, so a failure can still be handed on with
        // nothing of the answer written.
        const body = script ? await bundle(fileOf(script)) : PAGE;
        response.setHeader("content-type", script ? "text/javascript; charset=utf-8" : "text/html; charset=utf-8");
        response.end(body);
      } catch (error) {
        next(error);
      }
    },
  };
}
