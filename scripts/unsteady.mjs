/** Tells of the tests that failed at first and passed when they ran once more. */
export default class Unsteady {
  onTestRunEnd(modules) {
    for (const { relativeModuleId, children } of modules)
      for (const test of children.allTests()) {
        if (!test.diagnostic()?.flaky) continue;
        console.log(`\nUnsteady: ${relativeModuleId} > ${test.fullName} passed only at the second try. First:`);
        for (const { stack, message } of test.result().errors ?? []) console.log(withoutPackages(stack ?? message));
      }
  }
}

const withoutPackages = (stack) =>
  stack
    .split("\n")
    .filter((line) => !line.includes("node_modules"))
    .join("\n");
