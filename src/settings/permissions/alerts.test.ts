/*
 * The tests drive the alerts switch and the polling behind it on a simulated device, with the
 * server's answer faked in each. The first counts requests as the account and the switch change,
 * the second moves the clock by hand to see when a message is told.
 */
import { expect, it, onTestFinished, vi } from "vitest";
import type { AppUser } from "../../core/records";
import { createStore } from "../../core/store";
import { createTestDevice } from "../../core/testDevice";
import type { Account, AccountView } from "../../state/account/account";
import { startActivity } from "./activity";
import { createAlerts } from "./alerts";

it("asks for new activity only for an account that wants to be told", () => {
  const { device } = createTestDevice();
  const view = createStore({ user: { id: "sara" } as AppUser, signedIn: true } as AccountView);
  const api = vi.fn(async () => ({ events: [] }));
  const make = () =>
    createAlerts({
      ...device,
      api: api as never,
      account: view as never as Account,
      pendingManualLock: () => false,
      notifyNewActivity: async () => {},
    });
  // The count can be read straight after the act because a new poll calls the api before it first
  // awaits anything.
  const asked = (act: () => void) => {
    api.mockClear();
    act();
    return api.mock.calls.length;
  };

  const alerts = make();
  expect(asked(alerts.start)).toBe(0);
  expect(asked(() => alerts.set(true))).toBe(1);
  expect(asked(() => view.set((now) => ({ ...now, user: { id: "omar" } as AppUser })))).toBe(1);
  expect(asked(() => view.set((now) => ({ ...now, signedIn: false })))).toBe(0);
  // A second instance reads the same storage, so this shows that the choice was kept.
  expect(make().get()).toBe(true);
  alerts.set(false);
  expect(asked(() => view.set((now) => ({ ...now, signedIn: true })))).toBe(0);
});

it("tells of a message only when it is still unread a moment after it came", async () => {
  const { device, pass } = createTestDevice();
  const unread = new Map<string, number>();
  const notifyNewActivity = vi.fn(async () => {});
  const api = async () => ({ events: [...unread].map(([id, at]) => ({ id, at })) });
  const deps = { ...device, api: api as never, pendingManualLock: () => false, notifyNewActivity };
  onTestFinished(startActivity(deps, "sara"));
  await pass(19_000);
  unread.set("seen as it came", device.clock.now());
  unread.set("left", device.clock.now());
  await pass(1_000);
  unread.delete("seen as it came");
  expect(notifyNewActivity).not.toHaveBeenCalled();
  // Both messages came at 19 s, so the poll at 20 s finds them one second old, short of the
  // required five. By the poll at 40 s only "left" remains and is told; at 60 s its id is already
  // in the seen set.
  await pass(40_000);
  expect(notifyNewActivity).toHaveBeenCalledOnce();
});
