import { writeFileSync } from "node:fs";

export const OUTCOMES = ".cache/outcomes.json";

/** Tells `test.mjs` what each test came to, by file, and which files broke: `null` is something that names none. */
export default class Outcomes {
  onTestRunEnd(modules, errors) {
    const tests = modules.map((module) => [
      module.relativeModuleId,
      Array.from(module.children.allTests(), (test) => test.result().state),
    ]);
    const broken = new Set(modules.filter((module) => !module.ok()));
    // Beside the tests: a promise that nobody awaited names its file, a worker that died doesn't.
    for (const error of errors) broken.add(modules.find((module) => module.moduleId === error.VITEST_TEST_PATH));
    const names = Array.from(broken, (module) => module?.relativeModuleId ?? null);
    writeFileSync(OUTCOMES, JSON.stringify({ tests, broken: names }));
  }
}
