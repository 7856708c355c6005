import { mkdirSync, readFileSync, rmSync } from "node:fs";
import { fail, installBrowser, installPackages, run } from "./install.mjs";

installPackages();
installBrowser();

const reports = ".cache/reports";
rmSync(reports, { recursive: true, force: true });
mkdirSync(reports, { recursive: true });

const vitest = (name, ...projects) => [
  "npx",
  ["vitest", "run", ...projects.flatMap((project) => ["--project", project])].concat(
    "--reporter=default",
    "--reporter=json",
    "--reporter=./scripts/unsteady.mjs",
    `--outputFile.json=${reports}/${name}.json`,
  ),
];

const steps = {
  "types and lint": ["npm", ["run", "--silent", "check"]],
  texts: ["npm", ["run", "--silent", "texts"]],
  "unit tests": vitest("unit", "!journeys"),
  "build and size": ["npm", ["run", "--silent", "size"]],
  journeys: vitest("journeys", "journeys"),
};

for (const [name, [command, args]] of Object.entries(steps)) {
  console.log(`\n== ${name}`);
  if (run(command, args) !== 0) fail(`\nFailed: ${name}`);
}

const counts = ["unit", "journeys"].map((name) => JSON.parse(readFileSync(`${reports}/${name}.json`, "utf8")));
const sum = (field) => counts.reduce((total, count) => total + count[field], 0);
console.log(`\n${sum("numPassedTests")} passed, ${sum("numFailedTests")} failed`);
