/**
 * For the rules' own checks: each looks at what holds, throws at the first thing that does not, and gives the number
 * of things that it found right. The complaint is the error's text; without one it tells what was found.
 */
export function createChecks(complaint?: string) {
  let passed = 0;
  const is = (actual: unknown, expected: unknown, what = "") => {
    const [found, wanted] = [JSON.stringify(actual), JSON.stringify(expected)];
    if (found !== wanted) throw new Error(complaint ?? `${what}: ${found} instead of ${wanted}`);
    passed += 1;
  };
  /** A message of null stands for any failure. */
  const fails = (message: string | null, run: () => unknown, what?: string) => {
    let found: string | undefined;
    try {
      run();
    } catch (error) {
      found = (error as Error).message;
    }
    is(message === null ? found !== undefined : found, message ?? true, what);
  };
  return { is, fails, count: () => passed };
}
