import { spawnSync } from "node:child_process";
import { existsSync, statSync } from "node:fs";
import { findBrowser } from "./browser.mjs";

export function run(command, args, options = {}) {
  const windows = process.platform === "win32";
  return spawnSync(command, args, { stdio: "inherit", shell: windows, ...options }).status ?? 1;
}

/** Installs the packages when there are none, or when the lock file is newer than they are. None needs its scripts. */
export function installPackages() {
  const mark = "node_modules/.package-lock.json";
  if (existsSync(mark) && statSync(mark).mtimeMs >= statSync("package-lock.json").mtimeMs) return;
  if (run("npm", ["ci", "--no-audit", "--no-fund", "--ignore-scripts"]) !== 0)
    fail("npm could not install the packages.");
}

/** Tests need a real Chromium, and an emoji font to look right. On Debian as root both install themselves. */
export function installBrowser() {
  if (findBrowser()) return;
  const canInstall = process.platform === "linux" && process.getuid?.() === 0 && existsSync("/usr/bin/apt-get");
  if (canInstall) {
    const quiet = { env: { ...process.env, DEBIAN_FRONTEND: "noninteractive" } };
    run("apt-get", ["update", "-qq"], quiet);
    run("apt-get", ["install", "-y", "-qq", "chromium", "fonts-noto-color-emoji"], quiet);
  }
  if (!findBrowser()) fail("The tests need Chromium: install it, or name its file in the setting BROWSER_PATH.");
}

export function fail(message) {
  console.error(message);
  process.exit(1);
}
