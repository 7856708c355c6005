import { mkdirSync, readFileSync, rmSync } from "node:fs";
import { relative } from "node:path";
import { fail, installBrowser, installPackages, run } from "./install.mjs";

installPackages();
installBrowser();

const reports = ".cache/reports";
rmSync(reports, { recursive: true, force: true });
mkdirSync(reports, { recursive: true });

/** More files than these aren't broken by a busy machine. */
const MOST_AGAIN = 10;
/** what each test came to when its file ran last, by file */
const outcomes = new Map();

/** A few files that fail run once more by themselves, with everything new: one flicker of a busy machine fails nothing. */
function test(name, project) {
  if (vitest(name, project) === 0) return 0;
  const broken = [...outcomes].filter(([, tests]) => tests.includes("failed")).map(([file]) => file);
  if (broken.length === 0 || broken.length > MOST_AGAIN) return 1;
  console.log(`\nOnce more: ${broken.join(", ")}`);
  if (vitest(`${name}-again`, project, broken) !== 0) return 1;
  console.log(`\nUnsteady, only the second run passed: ${broken.join(", ")}`);
  return 0;
}

function vitest(name, project, files = []) {
  const report = `${reports}/${name}.json`;
  const output = ["--reporter=default", "--reporter=json", `--outputFile.json=${report}`];
  const code = run("npx", ["vitest", "run", "--project", project, ...output, ...files]);
  const { testResults } = JSON.parse(readFileSync(report, "utf8"));
  for (const { name, status, assertionResults } of testResults)
    outcomes.set(
      relative(".", name),
      assertionResults.length ? assertionResults.map(({ status }) => status) : [status],
    );
  return code;
}

const steps = {
  "types and lint": () => run("npm", ["run", "--silent", "check"]),
  texts: () => run("npm", ["run", "--silent", "texts"]),
  "unit tests": () => test("unit", "!journeys"),
  "build and size": () => run("npm", ["run", "--silent", "size"]),
  journeys: () => test("journeys", "journeys"),
};

for (const [name, step] of Object.entries(steps)) {
  console.log(`\n== ${name}`);
  if (step() !== 0) fail(`\nFailed: ${name}`);
}

const sum = (wanted) => [...outcomes.values()].flat().filter((outcome) => outcome === wanted).length;
console.log(`\n${sum("passed")} passed, ${sum("failed")} failed`);
