import { readFileSync } from "node:fs";
import { parseArgs } from "node:util";
import { fail } from "./install.mjs";

/** What a command was given after its name. The comment at its head is its help, and the answer to a wrong word. */
export function readGiven(options) {
  const [head = ""] = readFileSync(process.argv[1], "utf8").match(/^(\/\/.*\n)+/) ?? [];
  const help = head.replace(/^\/\/ ?/gm, "");
  try {
    const { values, positionals } = parseArgs({
      allowPositionals: true,
      options: { ...options, help: { type: "boolean", short: "h" } },
    });
    if (!values.help) return { values, positionals };
  } catch (error) {
    fail(`${error.message}\n\n${help}`);
  }
  console.log(help);
  process.exit();
}
