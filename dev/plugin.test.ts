/*
 * Starts a Vite server on a temporary folder with a tiny `dev/standIns.ts`, then writes files
 * there and tells the watcher of each change itself. The answer is a line of words taken from
 * those files, so the fetched text shows which code is running. The steps build on each other: the
 * failed restart must leave "two" in place before the mended file adds "three".
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join } from "node:path";
import { createLogger, createServer } from "vite";
import { expect, onTestFinished, test, vi } from "vitest";
import { standIns } from "./plugin";

const A_WHILE = { timeout: 20_000 };

/**
 * The glob takes in `dev/new/word.ts` once it exists, though no import names it.
 */
const STAND_INS = `
  import { word } from "../src/word";
  const others = Object.values(import.meta.glob("./*/word.ts", { eager: true, import: "word" }));
  export const createStandIns = () => ({
    request: (_, response) => response.end([word, ...others].join(" ")),
    upgrade() {},
    open: () => () => {},
  });`;

test("a running server takes over what is saved of its stand-ins, and outlives what can't be read", async () => {
  const root = mkdtempSync(join(tmpdir(), "stand-ins-"));
  const write = (name: string, text: string) => {
    const file = join(root, name);
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, text);
    return file;
  };
  write("dev/standIns.ts", STAND_INS);
  write("src/word.ts", 'export const word = "one"');

  const customLogger = createLogger("silent");
  const complain = vi.spyOn(customLogger, "error");
  // Port 0 takes a free port. With `watch` off, the changes this server hears of are those that
  // `save` emits.
  const server = await createServer({
    root,
    configFile: false,
    customLogger,
    plugins: [standIns()],
    server: { port: 0, watch: null },
  });
  onTestFinished(async () => {
    await server.close();
    rmSync(root, { recursive: true });
  });
  await server.listen();
  const address = server.httpServer?.address();
  const home = `http://localhost:${typeof address === "object" && address?.port}/`;
  const answer = () => fetch(home).then((response) => response.text());
  const save = (name: string, text: string) => server.watcher.emit("all", "change", write(name, text));

  expect(await answer()).toBe("one");
  save("src/word.ts", 'export const word = "two"');
  // A restart runs in the background, so the answer is asked for again until it changes.
  await expect.poll(answer, A_WHILE).toBe("two");
  save("dev/new/word.ts", "export const = ");
  await expect.poll(() => complain.mock.lastCall?.[0], A_WHILE).toBe("server restart failed");
  expect(await answer()).toBe("two");
  save("dev/new/word.ts", 'export const word = "three"');
  await expect.poll(answer, A_WHILE).toBe("two three");
});
