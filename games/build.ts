import { readdirSync, readFileSync } from "node:fs";
import { dirname, join, resolve } from "node:path";
import { build, type Connect, normalizePath, type Plugin } from "vite";

/** Pages for development alone: answered by both servers, never part of the build. */
const devPages: Record<string, string> = { "/dev/games/": "dev/gameHost/index.html" };

const TAG = /<link rel="stylesheet" href="([^"]+)"\s*\/?>|<script([^>]*) src="([^"]+)"([^>]*)><\/script>/g;

/**
 * The text of a page's script or style sheet with everything that it imports. A script becomes one classic
 * script: it is imported for its effects alone, so exports that only tests use fall away.
 */
async function bundle(file: string, minify: boolean): Promise<string> {
  const isScript = !file.endsWith(".css");
  const result = await build({
    configFile: false,
    root: dirname(file),
    publicDir: false,
    logLevel: "warn",
    plugins: [
      {
        name: "script-for-its-effects",
        resolveId: (id) => (id === "page-script" ? "\0page-script" : null),
        load: (id) => (id === "\0page-script" ? `import ${JSON.stringify(file)}` : null),
      },
    ],
    build: {
      write: false,
      target: "chrome111",
      minify,
      cssMinify: minify,
      sourcemap: !minify && isScript && "inline",
      rolldownOptions: isScript ? { input: "page-script", output: { format: "iife" } } : { input: file },
    },
  });
  const files = [result].flat().flatMap((one) => ("output" in one ? one.output : []));
  const text = files.map((one) => (one.type === "chunk" ? (isScript ? one.code : "") : String(one.source)));
  return text.join("").trim();
}

/** A page with its scripts and style sheets put into it, so that opening it is one request. */
async function buildGamePage(file: string, minify: boolean): Promise<string> {
  const html = readFileSync(file, "utf8").replace(/<!--[\s\S]*?-->\s*/g, "");
  const parts = await Promise.all(
    Array.from(html.matchAll(TAG), async ([tag, style, before = "", script = "", after = ""]) => {
      const text = await bundle(resolve(dirname(file), style ?? script), minify);
      return { tag, text: style ? `<style>${text}</style>` : `<script${before}${after}>${text}</script>` };
    }),
  );
  return parts.reduce((page, { tag, text }) => page.replace(tag, () => text), html);
}

/** Every `index.html` in this folder is a page, served under the path that it has here. */
function gamePageFiles(root: string): Record<string, string> {
  const files = readdirSync(join(root, "games"), { recursive: true, encoding: "utf8" }).map(normalizePath);
  const pages = files.filter((file) => file.endsWith("/index.html"));
  return Object.fromEntries(pages.map((file) => [`/games/${dirname(file)}/`, `games/${file}`]));
}

/** The game pages: built afresh for each request while developing, and once into the built app. */
export function gamePages(): Plugin {
  let root = process.cwd();

  const serve =
    (pages: () => Record<string, string>): Connect.NextHandleFunction =>
    async (request, response, next) => {
      const path = new URL(request.url ?? "/", "http://page").pathname;
      const address = path.replace(/index\.html$/, "").replace(/\/?$/, "/");
      const file = pages()[address];
      if (!file) return next();
      try {
        const page = await buildGamePage(join(root, file), false);
        response.setHeader("Content-Type", "text/html; charset=utf-8");
        response.setHeader("Cache-Control", "no-store");
        response.end(page);
      } catch (error) {
        next(error);
      }
    };

  return {
    name: "game-pages",
    configResolved(config) {
      root = config.root;
    },
    configureServer(server) {
      server.middlewares.use(serve(() => ({ ...gamePageFiles(root), ...devPages })));
    },
    configurePreviewServer(server) {
      server.middlewares.use(serve(() => devPages));
    },
    async generateBundle() {
      for (const [address, file] of Object.entries(gamePageFiles(root))) {
        const source = await buildGamePage(join(root, file), true);
        this.emitFile({ type: "asset", fileName: `${address.slice(1)}index.html`, source });
      }
    },
  };
}
