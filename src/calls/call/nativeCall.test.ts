/*
 * Leads one call through its steps and checks, in a single ordered list, what the phone is told
 * and what it may cause. The fake plugin writes down each notice and leaves its listener in `act`,
 * through which the test presses the phone's buttons. The test clock drives the alive notices.
 */
import { expect, test } from "vitest";
import { type CallPlugin, createCallBridge } from "../../core/native/callBridge";
import { createStore } from "../../core/store";
import { createTestDevice } from "../../core/testDevice";
import type { CallRecord } from "../records";
import { showCallToPhone } from "./nativeCall";
import type { CallView } from "./state";

test("the phone knows of the call under way, and may end it", async () => {
  const { device, pass } = createTestDevice();
  const told: unknown[] = [];
  let act: (event: { action?: string; callId?: string }) => void = () => {};
  const plugin = {
    started: async (details) => {
      told.push([details.callId, details.since]);
      return { started: true };
    },
    ended: async () => void told.push("ended"),
    alive: async () => void told.push("alive"),
    addListener: async (_, run) => {
      act = run;
      return { remove: async () => {} };
    },
  } as CallPlugin;
  const calls = createStore<CallView>({ state: { step: "idle" }, problem: "" });
  const hangUp = () => void told.push("hangs up");
  const now = device.clock.now();
  showCallToPhone({ ...calls, hangUp }, createCallBridge({ plugin, now: device.clock.now }), device.clock);

  const call = { id: "0a1b2c3d-1", peer: { id: "user-sara", name: "سارة" }, mode: "audio" } as CallRecord;
  const enter = (state: CallView["state"]) => calls.set({ state, problem: "" });
  // To the phone ringing looks like idle, so this step adds nothing to the list.
  enter({ step: "ringing", call });
  enter({ step: "answering", call });
  enter({ step: "talking", call, since: now });
  // Exactly one beat, hence a single "alive".
  await pass(15_000);
  // The id of another call hangs nothing up; the phone only hears "ended".
  act({ action: "hangup", callId: "0a1b2c3d-2" });
  act({ action: "hangup", callId: call.id });
  act({ action: "answer", callId: call.id });
  enter({ step: "idle" });
  // Time for four more beats, none of which may come after the end.
  await pass(60_000);
  expect(told).toEqual(["ended", [call.id, 0], [call.id, now], "alive", "ended", "hangs up", "ended"]);
});
