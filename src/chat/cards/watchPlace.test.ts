/*
 * Runs watchPlace against mocked geolocation and permission modules, first as the native shell and
 * then as a browser. The tests take the position callback out of the mock's last call and play the
 * device by calling it with places and errors.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { watchPlace } from "./watchPlace";

type Callback = (position: object | null, error?: object) => void;

const phone = vi.hoisted(() => ({
  isShell: true,
  state: "prompt",
  ensurePermission: vi.fn(async () => {}),
  watchPosition: vi.fn(async (_how: object, _tell: Callback) => "w1"),
  clearWatch: vi.fn(async () => {}),
}));
vi.mock("@capacitor/geolocation", () => ({ Geolocation: phone }));
vi.mock("../../core/native/shell", () => ({ isNativeShell: () => phone.isShell }));
vi.mock("../../settings/permissions/permissions", () => phone);
vi.mock("../../settings/permissions/platform", () => ({ permissionState: async () => phone.state }));

// Only the calls are cleared: isShell stays false once the second test has set it, so the order of
// the tests counts.
beforeEach(() => vi.clearAllMocks());

test("the phone asks first, then tells each place until it is let go", async () => {
  const [hear, lose] = [vi.fn(), vi.fn()];
  const stop = await watchPlace({ hear, lose, quietly: false });
  expect(phone.ensurePermission).toHaveBeenCalledExactlyOnceWith("location", "live");
  const tell = phone.watchPosition.mock.lastCall?.[1];
  // Code 3 isn't the refusal, so neither hear nor lose is called for it.
  tell?.(null, { code: 3 });
  tell?.({ coords: { latitude: 1, longitude: 2, accuracy: 3, speed: 4 } });
  expect(hear).toHaveBeenCalledExactlyOnceWith({ latitude: 1, longitude: 2, accuracy: 3 });
  expect(lose).not.toHaveBeenCalled();
  stop();
  expect(phone.clearWatch).toHaveBeenCalledExactlyOnceWith({ id: "w1" });
});

test("a browser tells of a refusal later; after one, nobody is asked before the permission is there", async () => {
  phone.isShell = false;
  const watch = { hear: vi.fn(), lose: vi.fn() };
  await watchPlace({ ...watch, quietly: false });
  phone.watchPosition.mock.lastCall?.[1](null, { code: 1 });
  expect(watch.lose).toHaveBeenCalledOnce();
  // The state is still "prompt" here, so the quiet watch throws before it reaches watchPosition.
  await expect(watchPlace({ ...watch, quietly: true })).rejects.toThrow();
  phone.state = "granted";
  await watchPlace({ ...watch, quietly: true });
  // Two watches began, the first one and the quiet one with the permission granted; a browser
  // skips ensurePermission.
  expect([phone.ensurePermission, phone.watchPosition].map(({ mock }) => mock.calls.length)).toEqual([0, 2]);
});
