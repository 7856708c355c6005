// The order of the app's floors, from the ground up. A room imports its own floor's files and those below, no rooms need
// each other in a circle, each name of a style has its home in one of them, and no file lies about that nothing imports.
// `npm run check` refuses the rest.
import { readdirSync, readFileSync } from "node:fs";
import { dirname, join } from "node:path";

const FLOORS = [
  ["core"],
  ["ui"],
  ["state"],
  ["settings"],
  ["people"],
  ["media"],
  ["drafttools"],
  ["chat"],
  ["updates", "watch", "assist"],
  ["calls"],
  ["admin"],
  ["shell"],
];

const floorOf = (file) => FLOORS.findIndex((folders) => folders.includes(file.split("/")[1]));
/** A room is a folder two levels deep, as in `chat/thread`; the loose files of a floor are none. */
const roomOf = (file) => file.split("/").slice(1, -1).slice(0, 2).join("/");
const isRoom = (name) => name.includes("/");

const files = readdirSync("src", { recursive: true })
  .map((name) => join("src", name).replaceAll("\\", "/"))
  .filter((name) => /\.tsx?$/.test(name) && !/\.test\.tsx?$|\/test[A-Z]\w*\.tsx?$/.test(name));
const known = new Set(files);
const wrong = [];
/** room to the rooms that it imports, each with the file that does */
const needs = new Map();
const imported = new Set();
/** What the build finds by itself. */
const FOUND = /^src\/main\.tsx$|\/dictionary\.ts$|^src\/settings\/language\/texts\//;

for (const file of files)
  for (const [, path] of readFileSync(file, "utf8").matchAll(/\b(?:from|import|URL)\s*\(?\s*"(\.[^"]+)"/g)) {
    const target = join(dirname(file), path).replaceAll("\\", "/");
    const found = [target, `${target}.ts`, `${target}.tsx`].find((name) => known.has(name));
    imported.add(found);
    if (!found || file === "src/main.tsx") continue;
    if (floorOf(found) > floorOf(file)) wrong.push(`${file} imports ${found}, which lies above it`);
    const [from, to] = [roomOf(file), roomOf(found)];
    if (from === to || !isRoom(from) || !isRoom(to)) continue;
    needs.set(from, (needs.get(from) ?? new Map()).set(to, file));
  }

for (const file of files) if (!imported.has(file) && !FOUND.test(file)) wrong.push(`${file} is imported by nothing`);

// The disks of Macs and Windows don't tell `App` from `app`: an import that names no ending would bring the wrong file.
const names = new Map();
for (const file of files) {
  const name = file.replace(/\.tsx?$/, "").toLowerCase();
  if (names.has(name)) wrong.push(`${names.get(name)} and ${file} are one name on some disks: rename one of them`);
  names.set(name, file);
}

const done = new Set();
function walk(room, way) {
  const start = way.indexOf(room);
  if (start >= 0) {
    const circle = [...way.slice(start), room];
    const steps = circle.slice(1).map((next, step) => `  ${needs.get(circle[step]).get(next)} needs ${next}`);
    wrong.push([`A circle of rooms: ${circle.join(" → ")}`, ...steps].join("\n"));
  } else if (!done.has(room)) {
    for (const next of needs.get(room)?.keys() ?? []) walk(next, [...way, room]);
    done.add(room);
  }
}
for (const room of needs.keys()) walk(room, []);

// The names of styles are global, and screens that are fetched ahead bring theirs to every page: one room alone says what a
// class or a movement is. Another dresses it inside something of its own.
const homes = new Map();
for (const name of readdirSync("src", { recursive: true })) {
  if (!name.endsWith(".css")) continue;
  const file = join("src", name).replaceAll("\\", "/");
  const sheet = readFileSync(file, "utf8").replace(/\/\*.*?\*\//gs, "");
  for (const [, start] of sheet.matchAll(/([^{};]+)\{/g))
    for (const selector of start.replace(/\([^()]*\)/g, "").split(",")) {
      const [style] = selector.trim().match(/^(\.[\w-]+|@keyframes [\w-]+)$/) ?? [];
      if (!style) continue;
      const home = homes.get(style) ?? file;
      homes.set(style, home);
      if (roomOf(home) !== roomOf(file)) wrong.push(`${style} has its home in ${home} and another in ${file}`);
    }
}

if (wrong.length > 0) {
  console.error(wrong.join("\n"));
  process.exitCode = 1;
}
