/*
 * Checks that each credited file is a dependency or lies in the public folder, so credits for
 * removed works fail.
 */
import { existsSync, readFileSync } from "node:fs";
import { expect, it } from "vitest";
import { ASSET_CREDITS } from "./credits";

it("credits nothing that doesn't ship", () => {
  const { dependencies } = JSON.parse(readFileSync("package.json", "utf8"));
  const ships = (file: string) => file in dependencies || existsSync(`public/${file}`);
  expect(ASSET_CREDITS.map(({ file }) => file).filter((file) => !ships(file))).toEqual([]);
});
