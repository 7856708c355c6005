/*
 * Runs createAudioOutput against a made-up phone and follows the active route through choosing,
 * refusal, reset and playing aloud. Refusals are rejected promises, and work that the output
 * starts without handing back a promise is awaited with vi.waitFor.
 */
import { expect, test, vi } from "vitest";
import type { AudioRouteId } from "../../core/native/runtime";
import { createAudioOutput } from "./audioOutput";

test("a phone that has to ask for Bluetooth does so before it lists it; what it refuses is not chosen", async () => {
  const earpiece = { id: "earpiece", name: "" } as const;
  const bluetooth = { id: "bluetooth", name: "Buds" } as const;
  let mayUse = false;
  const runtime = {
    audioRoutes: async () => ({ routes: mayUse ? [earpiece, bluetooth] : [earpiece], needsBluetooth: !mayUse }),
    requestBluetooth: async () => {
      mayUse = true;
    },
    setAudioRoute: vi.fn(async () => {}),
    // This rejection sends reset on to setSpeaker, which the test waits for below.
    resetAudio: async () => Promise.reject(new Error("old phone")),
    setSpeaker: vi.fn(async () => {}),
  };
  const output = createAudioOutput(runtime);
  await output.loadAudioRoutes();
  await output.chooseAudioRoute("bluetooth");
  expect(output.get()).toEqual({ routes: [earpiece, bluetooth], active: "bluetooth" });
  // After the refusal the routes are loaded again. This phone names no active one, so the
  // Bluetooth choice stands.
  runtime.setAudioRoute.mockRejectedValue(new Error("gone"));
  await output.chooseAudioRoute("earpiece");
  expect(output.get().active).toBe("bluetooth");
  output.reset();
  await vi.waitFor(() => expect(runtime.setSpeaker).toHaveBeenCalledWith({ on: false }));
  expect(output.get().active).toBe("earpiece");
});

test("a room plays aloud, unless the person wears something", async () => {
  const runtime = {
    audioRoutes: vi.fn(async () => ({ routes: [], active: "earpiece" as AudioRouteId, needsBluetooth: true })),
    requestBluetooth: vi.fn(),
    setAudioRoute: vi.fn(async () => {}),
    resetAudio: vi.fn(async () => {}),
    setSpeaker: async () => {},
  };
  const { get, playAloud } = createAudioOutput(runtime);
  const stop = playAloud();
  await vi.waitFor(() => expect(get().active).toBe("speaker"));
  // Nothing else plays aloud, so the count falls to 0 and the phone is reset at once.
  stop();
  expect(runtime.resetAudio).toHaveBeenCalledOnce();
  runtime.audioRoutes.mockResolvedValue({ routes: [], active: "wired", needsBluetooth: true });
  playAloud();
  await vi.waitFor(() => expect(get().active).toBe("wired"));
  // Playing aloud loads the routes without leave to ask, even though needsBluetooth is true.
  expect(runtime.requestBluetooth).not.toHaveBeenCalled();
});
