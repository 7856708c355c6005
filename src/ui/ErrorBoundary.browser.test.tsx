/*
 * Leads an error boundary through its states with a child that throws on demand: healing by
 * itself, the card with its two buttons, and the return of the network. The waiting times are
 * stepped by hand with fake timers.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { LostPart } from "../core/parts";
import { ErrorBoundary } from "./ErrorBoundary";
import { show } from "./testScreen";

beforeEach(() => {
  // React logs errors that a boundary catches; this keeps the expected ones out of the output.
  vi.spyOn(console, "error").mockImplementation(() => {});
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  // Vitest runs a function returned from `beforeEach` after the test, so real timers are back for
  // the next one.
  return () => vi.useRealTimers();
});

const section = { isBroken: false, error: new Error("broken") };
function Section() {
  if (section.isBroken) throw section.error;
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
    // Lowered right after the redraw, so that the next attempt to draw succeeds.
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

  // Just short of the 6000 ms of quiet: the automatic attempt is still spent, so this failure
  // brings the card at once.
  await pass(5900);
  breakDown();
  expect(seen()).toBe("card");
  press(0);
  await vi.waitUntil(() => seen() === "content");

  // The press on the first button gave the automatic attempt back, so this failure heals without
  // waiting for quiet.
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
  // `section` is shared by the module, so this error stays in place for any test added below.
  section.error = new LostPart("/assets/market.js", false);
  const { seen, breakDown } = open();
  breakDown();
  await pass(450);
  await vi.waitUntil(() => seen() === "content");
  breakDown();
  expect(seen()).toBe("card");
  // Nothing is pressed and no timer is stepped: the event alone brings the content back.
  dispatchEvent(new Event("online"));
  await vi.waitUntil(() => seen() === "content");
});
