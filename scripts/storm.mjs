// npm run storm -- --seed 1 --runs 1000
// npm run storm -- calls --runs 1000
//
// Plays so many stories of people who write to each other through every kind of trouble, or those of another file in
// `dev/storm`, and prints the seeds of those in which something went wrong. `--tell` prints what happens.
import { readdirSync, readFileSync } from "node:fs";
import { runnerImport } from "vite";
import { readGiven } from "./given.mjs";
import { fail } from "./install.mjs";

const { values, positionals } = readGiven({
  seed: { type: "string", default: "1" },
  runs: { type: "string", default: "1000" },
  tell: { type: "boolean" },
});
const first = Number(values.seed);
const runs = Number(values.runs);
const [name = "messages"] = positionals;

const storms = readdirSync("dev/storm").filter((file) =>
  readFileSync(`dev/storm/${file}`, "utf8").includes("export async function runStorm("),
);
if (!storms.includes(`${name}.ts`)) {
  const names = storms.map((file) => file.replace(".ts", "")).join(", ");
  fail(`There is no storm called "${name}". There are: ${names}.`);
}

const { module } = await runnerImport(`./dev/storm/${name}.ts`, {
  configFile: false,
  logLevel: "error",
});

let failed = 0;
for (let seed = first; seed < first + runs; seed++) {
  const problems = await module.runStorm(seed, values.tell ? console.log : undefined);
  if (problems.length === 0) continue;
  failed++;
  console.log(`seed ${seed}`);
  for (const problem of problems) console.log(`  ${problem}`);
}
console.log(`${runs} storms, ${failed} of them with trouble`);
process.exitCode = failed > 0 ? 1 : 0;
