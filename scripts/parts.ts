import type { Plugin, Rollup } from "vite";

/** What the build puts round each import: only the import is left of it. */
const PRELOADER = {
  id: "\0vite/preload-helper.js",
  code: `
    export const __vitePreload = (load) => load();
    export const __vitePreloadThunk = (load) => load().then((found) => found());`,
};
const IMPORT = /import\(([`"'])\.\/([^`"']+\.js)\1\)/g;
const PRELOADED = /__vite__mapDeps\(\[[\d,]*\]\)/g;
/** without the end of its line, which the source map counts */
const PRELOAD_TABLE = /const __vite__mapDeps=.*?=>i\.map\(i=>d\[i\]\);/;

/**
 * Names the files of each later part of the app where it is imported, for `core/parts` to have them first. The build's
 * own preloading would leave a lost file lost for the life of the page.
 */
export function appParts(): Plugin {
  return {
    name: "app-parts",
    apply: "build",
    enforce: "post",
    load: { order: "pre", handler: (id) => (id === PRELOADER.id ? PRELOADER.code : undefined) },
    generateBundle: {
      order: "post",
      handler(_, bundle) {
        const chunks = Object.values(bundle).filter((file): file is Rollup.OutputChunk => file.type === "chunk");
        const byName = new Map(chunks.map((chunk) => [chunk.fileName, chunk]));
        const collect = (name: string, found = new Set<string>()): Set<string> => {
          const chunk = byName.get(name);
          if (!chunk || found.has(name)) return found;
          found.add(name);
          for (const css of chunk.viteMetadata?.importedCss ?? []) found.add(css);
          for (const next of chunk.imports) collect(next, found);
          return found;
        };
        const first = new Set(chunks.filter(({ isEntry }) => isEntry).flatMap((chunk) => [...collect(chunk.fileName)]));
        for (const chunk of chunks) {
          chunk.code = chunk.code.replace(PRELOAD_TABLE, "").replace(PRELOADED, "[]");
          chunk.code = chunk.code.replace(IMPORT, (call, _quote, name) => {
            const files = [...collect(`assets/${name}`)].filter((file) => !first.has(file)).map((file) => `/${file}`);
            return `zorvaPart(${JSON.stringify(files)},()=>${call})`;
          });
          if (chunk.code.includes("__vite__mapDeps")) this.error(`${chunk.fileName} still preloads by itself.`);
        }
      },
    },
  };
}
