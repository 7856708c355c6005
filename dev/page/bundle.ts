/*
 * Builds scripts in memory with Vite and keeps them by file name.
 */
import { build } from "vite";

const made = new Map<string, Promise<string>>();

/** A file and what it imports as one classic script, made once. */
export function bundle(file: string): Promise<string> {
  const known = made.get(file);
  if (known) return known;
  const script = build({
    configFile: false,
    publicDir: false,
    logLevel: "warn",
    build: {
      write: false,
      target: "chrome111",
      minify: false,
      rolldownOptions: { input: file, output: { format: "iife" } },
    },
  }).then((result) => {
    const [output] = [result].flat().flatMap((one) => ("output" in one ? one.output : []));
    return output?.type === "chunk" ? output.code : "";
  });
  // The promise is kept, not the text: calls during a build share it, and a failed build rejects
  // for later callers too.
  made.set(file, script);
  return script;
}
