// Builds the app as it ships and prints what the first load weighs, compressed, by package and by folder.
import { readFileSync } from "node:fs";
import { relative, sep } from "node:path";
import { gzipSync } from "node:zlib";
import { build } from "vite";

const limit = JSON.parse(readFileSync("package.json", "utf8")).firstLoadLimitKB;
const results = [await build({ logLevel: "warn" })].flat();
const files = new Map(results.flatMap((result) => result.output).map((file) => [file.fileName, file]));

const first = new Set();
/**
 * Follows static imports and the stylesheets a chunk brings along; what is only imported
 * dynamically stays out of the first load. The check of `first` counts a shared file once and ends
 * import cycles.
 */
const take = (name) => {
  const file = files.get(name);
  if (!file || first.has(file)) return;
  first.add(file);
  for (const next of [...(file.imports ?? []), ...(file.viteMetadata?.importedCss ?? [])]) take(next);
};
for (const file of files.values()) if (file.isEntry) take(file.fileName);

const owner = (id) => {
  const path = relative(process.cwd(), id.replace(/^\0/, "").replace(/\?.*/, "")).split(sep);
  const inside = path.lastIndexOf("node_modules");
  if (inside >= 0) return path.slice(inside + 1, path[inside + 1]?.startsWith("@") ? inside + 3 : inside + 2).join("/");
  return path[0] === "src" ? path.slice(0, path.length > 2 ? 2 : 1).join("/") : "the bundler's own";
};

let total = 0;
const shares = new Map();
const add = (name, bytes) => shares.set(name, (shares.get(name) ?? 0) + bytes);
for (const file of first) {
  const content = file.code ?? file.source;
  const size = gzipSync(content).length;
  total += size;
  const modules = Object.entries(file.modules ?? {});
  const rendered = modules.reduce((sum, [, module]) => sum + module.renderedLength, 0);
  // An asset has no modules, so its whole size goes to styles; this also keeps the division below
  // from a zero.
  if (rendered === 0) add("styles", size);
  // A part's share of its file's compressed size follows its uncompressed length.
  else for (const [id, module] of modules) add(owner(id), (size * module.renderedLength) / rendered);
}

const kb = (bytes) => (bytes / 1024).toFixed(1).padStart(7);
for (const [name, bytes] of [...shares].sort((one, other) => other[1] - one[1]))
  console.log(`${kb(bytes)} KB  ${name}`);
for (const [language, name] of Object.entries({ en: "English", tr: "Turkish" })) {
  // Assets have no facade module and are passed over. These sizes are printed beside the total,
  // not added to it.
  const texts = [...files.values()].find((file) => file.facadeModuleId?.endsWith(`/texts/first.ts?${language}`));
  console.log(`${kb(gzipSync(texts.code).length)} KB  more in ${name}`);
}
console.log(`${kb(total)} KB  first load, compressed (limit ${limit})`);
// Exactly at the limit still passes; beyond it, exit code 1 tells the caller.
if (total > limit * 1024) {
  console.error("The first load is over its limit.");
  process.exit(1);
}
