// Pictures of the app as a person sees it:
//   npm run shot -- [--as sara] [--click "text or css"]… [--light] [--en] [--all] [--phone] [--path "/?friend=layla"]
//                   [--still] [--size 360x740] [--wait ms] name
// writes shots/name.png, or with --all name-dark.png, name-light.png and name-en.png.
// --still shows the page without movement, as slow phones have it.
import { mkdirSync, readdirSync } from "node:fs";
import { chromium } from "playwright";
import { createServer } from "vite";
import { findBrowser, mediaFlags } from "./browser.mjs";
import { readGiven } from "./given.mjs";

const { values, positionals } = readGiven({
  as: { type: "string", default: "sara" },
  click: { type: "string", multiple: true, default: [] },
  light: { type: "boolean" },
  en: { type: "boolean" },
  all: { type: "boolean" },
  phone: { type: "boolean" },
  still: { type: "boolean" },
  path: { type: "string", default: "/" },
  size: { type: "string", default: "360x740" },
  wait: { type: "string", default: "800" },
});
const [name = "page"] = positionals;
const [width, height] = values.size.split("x").map(Number);
const looks = values.all
  ? { "-dark": {}, "-light": { mode: "light" }, "-en": { lang: "en" } }
  : { "": { ...(values.light && { mode: "light" }), ...(values.en && { lang: "en" }) } };

// Others may be writing the files it serves: the page stays as it was opened.
const server = await createServer({ logLevel: "error", server: { port: 0, hmr: false, watch: null } });
await server.listen();
const { port } = server.httpServer.address();
const browser = await chromium.launch({ executablePath: findBrowser(), args: mediaFlags });
mkdirSync("shots", { recursive: true });
// After a while every page has the styles of all rooms. A picture shows what they do to each other.
const styles = readdirSync("src", { recursive: true })
  .filter((file) => file.endsWith(".css"))
  .map((file) => `/src/${file.replaceAll("\\", "/")}`);

async function shoot(suffix, look) {
  const context = await browser.newContext({
    viewport: { width, height },
    deviceScaleFactor: 2,
    locale: "ar",
    reducedMotion: values.still ? "reduce" : null,
  });
  const page = await context.newPage();
  page.on("pageerror", (error) => console.error(error.stack));
  const address = new URL(values.path, `http://localhost:${port}`);
  const wishes = { ...(values.as !== "nobody" && { as: values.as }), ...(values.phone && { phone: "" }), ...look };
  for (const [wish, value] of Object.entries(wishes)) address.searchParams.set(wish, value);
  await page.goto(address.href);
  await page.waitForLoadState("networkidle", { timeout: 5000 }).catch(() => {});
  for (const target of values.click) {
    const place = /^[.#[]/.test(target) ? page.locator(target) : page.getByText(target);
    await place.first().click({ timeout: 10_000 });
  }
  await page.evaluate((files) => Promise.all(files.map((file) => import(file))), styles);
  await page.waitForTimeout(Number(values.wait));
  await page.evaluate(() => document.fonts.ready);
  const path = `shots/${name}${suffix}.png`;
  await page.screenshot({ path });
  await context.close();
  console.log(path);
}

try {
  for (const [suffix, look] of Object.entries(looks)) await shoot(suffix, look);
} finally {
  await browser.close();
  await server.close();
}
