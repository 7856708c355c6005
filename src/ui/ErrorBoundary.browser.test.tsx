import { beforeEach, expect, test, vi } from "vitest";
import { ErrorBoundary, reloadAfterChunkError } from "./ErrorBoundary";
import { show } from "./testScreen";

beforeEach(() => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  return () => vi.useRealTimers();
});

const section = { isBroken: false, message: "broken" };
function Section() {
  if (section.isBroken) throw new Error(section.message);
  return "content";
}

function open() {
  const home = vi.fn();
  const draw = () => (
    <ErrorBoundary variant="inline" onHome={home}>
      <Section />
    </ErrorBoundary>
  );
  const { host, redraw } = show(draw());
  const breakDown = () => {
    section.isBroken = true;
    redraw(draw());
    section.isBroken = false;
  };
  const seen = () => {
    if (host.querySelector('[role="alert"]')) return "card";
    return host.querySelector('[role="status"]') ? "healing" : host.textContent;
  };
  const press = (index: number) => host.querySelectorAll("button")[index]?.click();
  return { breakDown, seen, press, home };
}

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

test("heals by itself once, then offers the ways on, and heals again after a quiet time", async () => {
  const { seen, breakDown, press, home } = open();
  breakDown();
  expect(seen()).toBe("healing");
  await pass(450);
  await vi.waitUntil(() => seen() === "content");

  await pass(5900);
  breakDown();
  expect(seen()).toBe("card");
  press(0);
  await vi.waitUntil(() => seen() === "content");

  breakDown();
  await pass(450);
  await vi.waitUntil(() => seen() === "content");
  await pass(6000);
  breakDown();
  expect(seen()).toBe("healing");
  await pass(450);
  await vi.waitUntil(() => seen() === "content");

  breakDown();
  expect(seen()).toBe("card");
  press(1);
  expect(home).toHaveBeenCalledOnce();
  await vi.waitUntil(() => seen() === "content");
});

test("a screen whose file didn't arrive comes by itself once there is a network", async () => {
  sessionStorage.setItem("zorva-chunk-reload", String(Date.now()));
  section.message = "Failed to fetch dynamically imported module";
  const { seen, breakDown } = open();
  breakDown();
  await pass(450);
  await vi.waitUntil(() => seen() === "content");
  breakDown();
  expect(seen()).toBe("card");
  dispatchEvent(new Event("online"));
  await vi.waitUntil(() => seen() === "content");
});

test("a screen whose file is gone starts the app again, once a minute at most", () => {
  sessionStorage.clear();
  const reload = vi.fn();
  vi.useFakeTimers({ toFake: ["Date"], now: 1_700_000_000_000 });
  expect(reloadAfterChunkError(reload)).toBe(true);
  vi.setSystemTime(1_700_000_059_999);
  expect(reloadAfterChunkError(reload)).toBe(false);
  vi.setSystemTime(1_700_000_060_000);
  expect(reloadAfterChunkError(reload)).toBe(true);
  expect(reload).toHaveBeenCalledTimes(2);
});
