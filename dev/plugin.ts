import { readFile } from "node:fs/promises";
import { join, relative } from "node:path";
import { type Connect, normalizePath, type Plugin, type PreviewServer, runnerImport, type ViteDevServer } from "vite";
import type * as standInsModule from "./standIns";

const PAGES = ["/", "/app", "/index.html"];

/** What the stand-ins are made of, also once it is new. Tests, and pages that are made afresh, aren't part of them. */
const OWN_CODE = /^dev\/(?!(?:kit|gameHost|sim|storm)\/|plugin\.ts$).*(?<!\.test)\.ts$/;
/** A change of branches writes many files at once. */
const SETTLED_MS = 100;

/** The script that puts the stand-ins into the page; it must run before the app. */
const pageScript = (address = "/") => `/dev/page.js${new URL(address, "http://page").search}`;
const isMainPage = (address = "/") => PAGES.includes(new URL(address, "http://page").pathname);

/**
 * Serves the app server, the identity service and the phone to the development server and to the preview of the
 * build alike, each with a state of its own. They are loaded on demand: a build knows nothing of them.
 */
export function standIns(): Plugin {
  async function attach(server: ViteDevServer | PreviewServer) {
    const { root } = server.config;
    const file = join(root, "dev/standIns.ts");
    const { module, dependencies } = await runnerImport<typeof standInsModule>(file, { root, logLevel: "error" });
    const all = module.createStandIns();
    server.middlewares.use(all.request);
    server.httpServer?.on("upgrade", all.upgrade);
    server.printUrls = () => printAddresses(server);
    return { ...all, dependencies };
  }

  return {
    name: "stand-ins",

    async configureServer(server) {
      const { open, dependencies } = await attach(server);
      const { httpServer, config } = server;
      httpServer?.once("listening", () => httpServer.once("close", open(config.logger.info)));
      restartOnChange(server, dependencies);
      server.middlewares.use((request, _, next) => {
        if (isMainPage(request.url)) request.url = request.url?.replace(/^[^?]*/, "/");
        next();
      });
    },

    async configurePreviewServer(server) {
      await attach(server);
      const file = join(server.config.root, server.config.build.outDir, "index.html");
      const page: Connect.NextHandleFunction = async (request, response, next) => {
        if (!isMainPage(request.url)) return next();
        try {
          const html = await readFile(file, "utf8");
          response.setHeader("Content-Type", "text/html; charset=utf-8");
          response.end(html.replace("<head>", `<head><script src="${pageScript(request.url)}"></script>`));
        } catch (error) {
          next(error);
        }
      };
      server.middlewares.use(page);
    },

    transformIndexHtml(_, { server, originalUrl }) {
      if (!server || !isMainPage(originalUrl)) return;
      return [{ tag: "script", attrs: { src: pageScript(originalUrl) }, injectTo: "head-prepend" }];
    },
  };
}

/**
 * The stand-ins run as their code was read at the start; a little of it is the app's own. When a change can't be read,
 * the old ones go on.
 */
function restartOnChange(server: ViteDevServer, imported: string[]): void {
  const { root, logger } = server.config;
  let settling: NodeJS.Timeout | undefined;
  server.watcher.on("all", (_, path) => {
    const name = normalizePath(relative(root, path));
    if (!OWN_CODE.test(name) && !imported.includes(normalizePath(path))) return;
    clearTimeout(settling);
    settling = setTimeout(() => {
      logger.info(`${name} changed: new stand-ins start, which know nothing of what was done.`, { timestamp: true });
      server.restart();
    }, SETTLED_MS);
  });
}

/** A name before "localhost" is an origin of its own, so that two windows of one browser are two people. */
function printAddresses({ httpServer, resolvedUrls }: ViteDevServer | PreviewServer): void {
  const address = httpServer?.address();
  const port = typeof address === "object" ? address?.port : undefined;
  const at = (name: string, query = "") => `http://${name}localhost:${port}/${query}`;
  const lines = {
    "Choose a person": at(""),
    "As Sara": at("sara.", "?as=sara"),
    "As Ahmad": at("ahmad.", "?as=ahmad"),
    "On the phone": at("phone.", "?as=sara&phone"),
    Games: at("", "dev/games/"),
  };
  for (const [name, url] of Object.entries(lines)) console.log(`  ${name.padEnd(16)} ${url}`);
  for (const url of resolvedUrls?.network ?? []) console.log(`  ${"In the network".padEnd(16)} ${url}`);
}
