/*
 * Answers requests for `/dev/films/` files ending in webm, webp or js with the files beside this
 * module, and hands other requests on with `next`. A `bytes=` range gets status 206 and that
 * slice; without one the whole file goes out with 200.
 */
import { readFileSync } from "node:fs";
import type { StandIn } from "../standIn";

const TYPES: Record<string, string> = { webm: "video/webm", webp: "image/webp", js: "text/javascript" };

/** The town's films and their pictures, any part of each: without parts a browser seeks to the start only. */
export function serve(): StandIn {
  return {
    request(request, response, next) {
      const [name, type = ""] = /^\/dev\/films\/(\w+\.(webm|webp|js))$/.exec(request.url ?? "")?.slice(1) ?? [];
      if (!name) return next();
      const bytes = readFileSync(new URL(name, import.meta.url));
      const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? "") ?? [];
      const start = Number(from ?? 0);
      // A range names its last byte, `end` the one after it. Of 1000 bytes, `bytes=200-299` sends
      // 200 up to 300, and `bytes=900-` runs to 1000.
      const end = Math.min(bytes.length, to ? Number(to) + 1 : bytes.length);
      // `service-worker-allowed` lets a worker served from this folder take the whole site as its
      // scope.
      const headers = {
        "content-type": TYPES[type],
        "accept-ranges": "bytes",
        "content-length": end - start,
        "service-worker-allowed": "/",
        ...(from && { "content-range": `bytes ${start}-${end - 1}/${bytes.length}` }),
      };
      response.writeHead(from ? 206 : 200, headers).end(bytes.subarray(start, end));
    },
  };
}
