/*
 * Answers the addresses of map pictures with SVG drawn on request and passes other requests on.
 */
import type { StandIn } from "../standIn";
import { drawTile } from "./town";

/** The service of the map's pictures. */
export function serve(): StandIn {
  return {
    request(request, response, next) {
      const [zoom, column, row] = /^\/dev\/tiles\/(\d+)\/(\d+)\/(\d+)\.png$/.exec(request.url ?? "")?.slice(1) ?? [];
      // Row 0 passes, because it is still the text "0" here.
      if (!row) return next();
      response.setHeader("content-type", "image/svg+xml");
      response.setHeader("cache-control", "max-age=3600");
      response.end(drawTile(Number(zoom), Number(column), Number(row)));
    },
  };
}
