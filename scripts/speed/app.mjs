// The app, built as it ships and served with its stand-ins and a crowd of people.
import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { chromium } from "playwright";
import { build, preview } from "vite";
import { WebSocket } from "ws";
import { findBrowser } from "../browser.mjs";
import { probe } from "./probe.mjs";

process.env.CROWD = "1";
/** from the project's root */
export const folder = ".cache/speed";

/** Builds the app as it ships, or with the names that its code has. */
export const buildApp = (name, { named = false, sourcemap = false } = {}) =>
  build({ logLevel: "error", build: { outDir: join(folder, name), sourcemap, ...(named && { minify: false }) } });

export const browser = await chromium.launch({
  executablePath: findBrowser(),
  args: ["--enable-precise-memory-info", "--js-flags=--expose-gc"],
});

/** The places and buttons that the yardsticks look for. */
export const at = {
  frame: 'nav[aria-label="التنقل الرئيسي"]',
  chats: 'nav [aria-label="المحادثات"]',
  row: ".zv-chat",
  bubble: ".v2-bubble",
  list: ".v2-messages",
  older: ".v2-older",
  back: '[aria-label="الرجوع للمحادثات"]',
  box: '[aria-label="رسالتك"]',
  search: '[aria-label="بحث في المحادثات"]',
};

export async function serveApp(name) {
  const outDir = join(folder, name);
  const server = await preview({ logLevel: "error", build: { outDir }, preview: { port: 0, host: "localhost" } });
  const { port } = server.httpServer.address();
  const address = (person, path = "/") => `http://${person}.localhost:${port}${path}`;

  const world = {
    address,
    close: () => server.close(),

    /** Puts the first page as it is painted under /plain/: the same sight, which no script has to draw. */
    async keepPlainPage() {
      const { page, home, close } = await world.open("sara");
      await rest(1_500);
      await page.goto(home, { waitUntil: "commit" });
      const html = await page.evaluate(async (frame) => {
        await window.yard.painted(frame);
        const plain = document.documentElement.cloneNode(true);
        // The stand-ins' own script burdens both pages.
        for (const own of plain.querySelectorAll('script:not([src^="/dev/"]), [rel="modulepreload"]')) own.remove();
        return plain.outerHTML;
      }, at.frame);
      await close();
      mkdirSync(join(outDir, "plain"), { recursive: true });
      writeFileSync(join(outDir, "plain/index.html"), `<!doctype html>${html}`);
    },

    /** A phone of its own, signed in as a person, with the browser's own tools at hand. */
    async open(person, { phone = false, counts = false, fakeTime = false, path } = {}) {
      const context = await browser.newContext({
        viewport: { width: 360, height: 740 },
        locale: "ar",
        serviceWorkers: "block",
      });
      if (fakeTime) await context.clock.install();
      context.setDefaultTimeout(120_000);
      await context.addInitScript(probe, { counts });
      const page = await context.newPage();
      const tools = await context.newCDPSession(page);
      await tools.send("Performance.enable", { timeDomain: "threadTicks" });
      const home = address(person, path ?? `/?as=${person}${phone ? "&phone" : ""}`);
      await page.goto(home);
      if (!path) await page.locator(at.frame).waitFor();
      const slowDown = (rate) => tools.send("Emulation.setCPUThrottlingRate", { rate });

      const metrics = async () => {
        const { metrics } = await tools.send("Performance.getMetrics");
        return Object.fromEntries(metrics.map(({ name, value }) => [name, value]));
      };
      return {
        page,
        tools,
        home,
        slowDown,
        metrics,
        close: () => context.close(),
        /** ms that the page's main thread works while something is done; other programs don't count */
        async work(act) {
          const before = await metrics();
          await act();
          const after = await metrics();
          return (after.TaskDuration - before.TaskDuration) * 1000;
        },
        /** what React drew and what changed in the page while something was done */
        async drawn(act) {
          await page.evaluate(() => void window.yard.take());
          await act();
          return page.evaluate(() => window.yard.take());
        },
        async openChats() {
          await page.locator(at.chats).click();
          await page.locator(at.row).first().waitFor();
        },
        /** ms from the press on a chat's row until its first message is painted */
        async openChat(name) {
          return page.evaluate(
            async ([row, bubble, wanted]) => {
              const find = () =>
                [...document.querySelectorAll(row)].find(({ textContent }) => textContent.includes(wanted));
              // The list may be drawn anew once more.
              while (!find()) await new Promise(requestAnimationFrame);
              return window.yard.painted(bubble, () => find().click());
            },
            [at.row, at.bubble, name],
          );
        },
        async closeChat() {
          await page.locator(at.back).click();
          await page.locator(at.bubble).first().waitFor({ state: "detached" });
        },
        /** what the page holds once the rest has been cleared away: MB of objects, nodes in it, and loose ones beside it */
        async held() {
          for (let turn = 0; turn < 3; turn++) await tools.send("HeapProfiler.collectGarbage");
          const { JSHeapUsedSize, Nodes } = await metrics();
          const shown = await page.evaluate(() => {
            const walker = document.createTreeWalker(document, NodeFilter.SHOW_ALL);
            let nodes = 1;
            while (walker.nextNode()) nodes++;
            return { nodes, elements: document.querySelectorAll("*").length };
          });
          return { mb: JSHeapUsedSize / 2 ** 20, ...shown, loose: Nodes - shown.nodes };
        },
      };
    },

    /** Lets the stand-in server do or suffer something. */
    async control(command) {
      const answer = await fetch(`http://localhost:${port}/dev/control`, {
        method: "POST",
        body: JSON.stringify(command),
      });
      const result = await answer.json();
      if (result.error) throw new Error(result.error);
      return result;
    },

    /** A person's live connection without a page. */
    async connect(person) {
      const script = await (await fetch(`http://localhost:${port}/dev/page.js?as=${person}`)).text();
      const { user } = JSON.parse(/window\.devStart = (.*);$/m.exec(script)[1]);
      const protocols = ["zorva", `auth.${user.stsTokenManager.accessToken}`];
      const socket = new WebSocket(`ws://localhost:${port}/api/live`, protocols);
      await new Promise((done, fail) => socket.on("open", done).on("error", fail));
      return { say: (frame) => socket.send(JSON.stringify(frame)), close: () => socket.close() };
    },
  };
  return world;
}

export const rest = (ms) => new Promise((done) => setTimeout(done, ms));
export const median = (values) => [...values].sort((one, other) => one - other)[values.length >> 1];
export const sum = (values) => values.reduce((total, value) => total + value, 0);
