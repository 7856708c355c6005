/*
 * Checks in a real browser that a screen loaded on demand gets over a failed load. In both tests a
 * mocked loader rejects once and then gives the component. The first goes through an error
 * boundary and a press on its button, the second through two preloads before anything is drawn.
 */
import { Component, type ReactNode, Suspense } from "react";
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { lazyScreen } from "./lazy";
import { show } from "./testScreen";

class Retry extends Component<{ children: ReactNode }> {
  override state = { failed: false };
  static getDerivedStateFromError() {
    return { failed: true };
  }
  override render() {
    if (!this.state.failed) return this.props.children;
    return (
      <button type="button" onClick={() => this.setState({ failed: false })}>
        retry
      </button>
    );
  }
}

const Market = ({ name }: { name: string }) => <h1>{name}</h1>;
const heading = (name: string) => expect.element(page.getByRole("heading", { name })).toBeVisible();

test("a failed load is forgotten: the next try loads again", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const load = vi.fn().mockRejectedValueOnce(new Error("offline")).mockResolvedValue(Market);
  const Screen = lazyScreen<{ name: string }>(load);
  show(
    <Retry>
      <Suspense fallback="loading">
        <Screen name="apps" />
      </Suspense>
    </Retry>,
  );
  const retry = page.getByRole("button", { name: "retry" });
  await expect.element(retry).toBeVisible();
  expect(load).toHaveBeenCalledTimes(1);
  // The failed promise is kept for a short while after React has met it, so an early press only
  // brings the same error and the button back. Pressing again until the heading shows bridges that
  // time.
  await vi.waitFor(async () => {
    if (retry.elements().length) await retry.click();
    await heading("apps");
  }, 10_000);
  expect(load).toHaveBeenCalledTimes(2);
});

test("a screen that is there draws at once, even after a failed preload", async () => {
  const load = vi.fn().mockRejectedValueOnce(new Error("offline")).mockResolvedValue(Market);
  const Screen = lazyScreen<{ name: string }>(load);
  // The first preload swallows the rejection and forgets it at once, so the second calls the
  // loader again. Its settled promise then carries the status that lets `use` return without
  // suspending.
  await Screen.preload();
  await Screen.preload();
  const Fallback = vi.fn(() => null);
  const { host } = show(
    <Suspense fallback={<Fallback />}>
      <Screen name="apps" />
    </Suspense>,
  );
  expect(host.textContent).toBe("apps");
  expect(Fallback).not.toHaveBeenCalled();
});
