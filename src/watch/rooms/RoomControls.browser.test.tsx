/*
 * Clicks through the room's controls in a real browser, with a store and a mocked control in place
 * of the room.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { createStore } from "../../core/store";
import "../../ui/base.css";
import { show } from "../../ui/testScreen";
import { RoomControls } from "./RoomControls";
import type { Together, TogetherView } from "./room";

test("one hand on the film for everybody, once the room allows it", async () => {
  const playback = { state: "paused", position: 4, updatedAt: 0, sequence: 1 } as const;
  const view = createStore({ playback, canControl: false } as unknown as TogetherView);
  // The first order, the jump back, succeeds; the second, to play, fails, and its sentence has to
  // reach onError.
  const control = vi.fn<Together["control"]>().mockResolvedValueOnce().mockRejectedValueOnce(new Error("لا شبكة"));
  const onError = vi.fn();
  show(<RoomControls together={{ ...view, position: () => 4, control } as unknown as Together} onError={onError} />);
  const button = (name: string) => page.getByRole("button", { name });
  await expect.element(button("تشغيل للجميع")).toBeDisabled();
  view.set((now) => ({ ...now, canControl: true }));
  await button("−10").click();
  await button("تشغيل للجميع").click();
  // Ten seconds back from 4 stops at 0 and leaves the room paused. Playing then starts from 4,
  // because the mocked position never moves.
  expect(control.mock.calls).toEqual([
    ["paused", 0],
    ["playing", 4],
  ]);
  await vi.waitFor(() => expect(onError).toHaveBeenCalledWith("لا شبكة"));
});
