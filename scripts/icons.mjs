// Draws the app's icons from public/assets/logo-mark.svg: node scripts/icons.mjs
import { readFileSync } from "node:fs";
import { chromium } from "playwright";
import { findBrowser } from "./browser.mjs";

const mark = readFileSync("public/assets/logo-mark.svg", "utf8");
// A launcher cuts its own shape out of an icon, which therefore fills its square.
const square = mark.replace(/ rx="\d+"/, "");

const icons = [
  { path: "public/brand/zorva-logo.png", drawing: mark, size: 192 },
  { path: "public/assets/brand/zorva-icon-192.png", drawing: square, size: 192 },
  { path: "public/assets/brand/zorva-icon-512.png", drawing: square, size: 512 },
];

const browser = await chromium.launch({ executablePath: findBrowser() });
const page = await browser.newPage();
for (const { path, drawing, size } of icons) {
  await page.setViewportSize({ width: size, height: size });
  await page.setContent(`<style>body { margin: 0 } svg { display: block }</style>${drawing}`);
  await page.screenshot({ path, omitBackground: true });
}
await browser.close();
