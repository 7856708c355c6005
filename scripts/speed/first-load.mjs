// What a first visit fetches before the signed-in frame stands. What its script consists of, `npm run size` tells.
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { gzipSync } from "node:zlib";
import { at, folder, rest, sum } from "./app.mjs";

const KB = 1024;
/**
 * Text is weighed as gzip at its highest level, other files as they lie on disk.
 */
const compressed = (file) => {
  const bytes = readFileSync(file);
  return /\.(html|js|css|svg|webmanifest)$/.test(file) ? gzipSync(bytes, { level: 9 }).length : bytes.length;
};

export async function measureFirstLoad(world, name) {
  const phone = await world.open("sara");
  await rest(2_500);
  // The first opening has had its rest before the cache goes off and the listener is added, so the
  // count starts with the second load.
  await phone.tools.send("Network.setCacheDisabled", { cacheDisabled: true });
  const asked = [];
  phone.page.on("request", (request) => asked.push(new URL(request.url()).pathname));
  await phone.page.goto(phone.home, { waitUntil: "commit" });
  await phone.page.evaluate((frame) => window.yard.painted(frame), at.frame);
  // Splits the list at the moment the frame is painted: requests up to here are the first load,
  // those of the next six seconds are candidates for `later`.
  const before = asked.length;
  await rest(6_000);
  await phone.close();

  const built = join(folder, name);
  const files = (paths) => {
    // /api/live drops out, /assets/a.js stays. Each path left must exist in the build folder,
    // where its size is read; repeats count once.
    const own = paths.filter((path) => !/^\/(api|dev|identitytoolkit|securetoken|health)\b/.test(path));
    const sized = [...new Set(own)].map((path) => [path, compressed(join(built, path === "/" ? "index.html" : path))]);
    return sized.sort((one, other) => other[1] - one[1]);
  };
  const html = readFileSync(join(built, "index.html"), "utf8");
  const first = files(asked.slice(0, before));
  // A file asked for again after the frame stays with the first ones only.
  const later = files(asked.slice(before)).filter(([path]) => !first.some(([known]) => known === path));
  const named = first.filter(([path]) => /\.(js|css)$/.test(path) && html.includes(path));
  const size = (list) => sum(list.map(([, bytes]) => bytes)) / KB;
  return {
    named: size(named),
    first: size(first),
    later: size(later),
    files: first.map(([path, bytes]) => `${(bytes / KB).toFixed(1).padStart(8)} KB  ${path}`),
  };
}
