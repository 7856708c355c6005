/*
 * Offers the drawings of the country-flag-icons package under the site's own paths. One map from
 * file name to country code, built from the keys of a country list, feeds both the dev server's
 * answers and the build's assets, so both know the same names.
 */
import { readFileSync } from "node:fs";
import { createRequire } from "node:module";
import { dirname, join } from "node:path";
import type { Plugin } from "vite";

const require = createRequire(import.meta.url);
const { countries }: { countries: Record<string, unknown> } = require("i18n-iso-countries/langs/ar.json");

/** Offers every country's flag as `/flags/<code>.svg`, straight from the package that draws them. */
export function countryFlags(): Plugin {
  const files = new Map(Object.keys(countries).map((code) => [`flags/${code.toLowerCase()}.svg`, code]));
  const drawings = join(dirname(require.resolve("country-flag-icons/package.json")), "3x2");
  const read = (code: string) => readFileSync(join(drawings, `${code}.svg`));
  return {
    name: "country-flags",
    configureServer(server) {
      server.middlewares.use((request, response, next) => {
        // "/flags/sa.svg" loses its slash and finds "SA"; a path with a query finds nothing and
        // goes on to the next handler.
        const code = files.get(request.url?.slice(1) ?? "");
        if (!code) return next();
        response.setHeader("Content-Type", "image/svg+xml");
        response.end(read(code));
      });
    },
    generateBundle() {
      for (const [fileName, code] of files) this.emitFile({ type: "asset", fileName, source: read(code) });
    },
  };
}
