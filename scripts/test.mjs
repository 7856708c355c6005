import { existsSync, mkdirSync, readFileSync, rmSync } from "node:fs";
import { fail, installBrowser, installPackages, run } from "./install.mjs";
import { OUTCOMES } from "./outcomes.mjs";

installPackages();
installBrowser();

mkdirSync(".cache", { recursive: true });

/** More files than these aren't broken by a busy machine. */
const MOST_AGAIN = 10;
/** what each test came to when its file ran last, by file */
const outcomes = new Map();

/** A few files that fail run once more by themselves, with everything new: one flicker of a busy machine fails nothing. */
function test(project) {
  const { code, broken } = vitest(project);
  if (code === 0) return 0;
  // What names no file can't run again by itself.
  if (broken.length === 0 || broken.length > MOST_AGAIN || broken.includes(null)) return 1;
  console.log(`\nOnce more: ${broken.join(", ")}`);
  if (vitest(project, broken).code !== 0) return 1;
  console.log(`\nUnsteady, only the second run passed: ${broken.join(", ")}`);
  return 0;
}

function vitest(project, files = []) {
  rmSync(OUTCOMES, { force: true });
  const reporters = ["--reporter=default", "--reporter=./scripts/outcomes.mjs"];
  const code = run("npx", ["vitest", "run", "--project", project, ...reporters, ...files]);
  // It died before the tests' end, whatever its code says.
  if (!existsSync(OUTCOMES)) return { code: 1, broken: [] };
  const { tests, broken } = JSON.parse(readFileSync(OUTCOMES, "utf8"));
  for (const [file, states] of tests) outcomes.set(file, states);
  return { code, broken };
}

const steps = {
  "types and lint": () => run("npm", ["run", "--silent", "check"]),
  texts: () => run("npm", ["run", "--silent", "texts"]),
  "unit tests": () => test("!journeys"),
  "build and size": () => run("npm", ["run", "--silent", "size"]),
  journeys: () => test("journeys"),
};

for (const [name, step] of Object.entries(steps)) {
  console.log(`\n== ${name}`);
  if (step() !== 0) fail(`\nFailed: ${name}`);
}

const sum = (wanted) => [...outcomes.values()].flat().filter((outcome) => outcome === wanted).length;
console.log(`\n${sum("passed")} passed, ${sum("failed")} failed`);
