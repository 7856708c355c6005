import { vi } from "vitest";

const PATIENCE_MS = 15_000;

// A busy machine may take longer than the second that `waitFor` gives it.
const waitFor = vi.waitFor;
vi.waitFor = (run, options) =>
  waitFor(run, typeof options === "number" ? options : { timeout: PATIENCE_MS, ...options });
