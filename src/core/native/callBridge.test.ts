/*
 * Checks the bridge between the app and the phone's call plugin, and the latch that remembers a
 * wish to answer. Each bridge gets a plugin with just the methods its test needs and a clock fixed
 * at NOW. Details going out, status coming in and reported actions are each compared after the
 * bridge has tidied them.
 */
import { describe, expect, it, vi } from "vitest";
import { listen } from "../events";
import { createAnswerLatch, requestAnswer } from "./answerLatch";
import { type CallDetails, type CallPlugin, createCallBridge } from "./callBridge";

const CALL = "0a1b2c3d-4e5f";
const NOW = 1_000_000;

function bridgeOver(plugin: Partial<CallPlugin>) {
  return createCallBridge({ plugin: plugin as CallPlugin, now: () => NOW });
}

// Spaces and line breaks in a name shrink to one space, and the cut at 60 counts whole emoji, not
// the two code units each one takes. A start of 5.9 is rounded down, while one 60,001 ms ahead of
// the clock or not a number becomes 0. Ids of 7 or 65 characters, or with a "g", never reach the
// plugin.
it.each([
  [
    { callId: CALL, name: "  Ali \n Hassan ", video: true, since: 5.9 },
    { name: "Ali Hassan", video: true, since: 5 },
  ],
  [
    { callId: CALL, name: "💚".repeat(80), since: NOW + 60_001 },
    { name: "💚".repeat(60), video: false, since: 0 },
  ],
  [
    { callId: CALL.toUpperCase(), since: Number.NaN },
    { name: "", since: 0 },
  ],
  [{ callId: "0a1b2c3" }, undefined],
  [{ callId: "0".repeat(65) }, undefined],
  [{ callId: "0a1b2c3g" }, undefined],
] as [Partial<CallDetails>, Partial<CallDetails> | undefined][])("hands %j over as %j", async (details, handed) => {
  const started = vi.fn(async () => ({ started: true }));
  expect(await bridgeOver({ started }).started(details)).toBe(handed !== undefined);
  if (handed) expect(started).toHaveBeenCalledWith(expect.objectContaining({ callId: details.callId, ...handed }));
  else expect(started).not.toHaveBeenCalled();
});

it("reports the call integration as off on a phone that lacks it, and after a failure", async () => {
  const off = { callStyle: false, foreground: false, telecom: false, telecomOn: false, telecomProblem: "" };
  const on = { ...off, telecom: true, telecomOn: true, telecomProblem: "no  account" };
  const fail = () => Promise.reject(new Error("gone"));
  // Without `telecom` the other two telecom fields are reset too, even though the plugin reported
  // them as set.
  expect(await bridgeOver({ status: async () => ({ ...on, telecom: false }) }).status()).toEqual(off);
  expect(await bridgeOver({ status: fail }).status()).toEqual(off);
  // A failed switch isn't reported as done: the answer is the status read from the plugin, with
  // the double space in its problem text reduced to one.
  expect(await bridgeOver({ status: async () => on, setTelecom: fail }).setTelecom(true)).toEqual({
    ...on,
    telecomProblem: "no account",
  });
  expect(await createCallBridge({}).setTelecom(true)).toEqual(off);
});

it("passes known actions on, with a sound call id or none, and outlives a listener that throws", () => {
  let report: (event: { action?: string; callId?: string }) => void = () => {};
  const remove = vi.fn(async () => {});
  const bridge = bridgeOver({
    addListener: async (_, run) => {
      report = run;
      return { remove };
    },
  });
  const heard = vi.fn(() => {
    throw new Error("ours");
  });
  bridge.onAction(heard);
  // "mute" isn't a known action and is dropped. The hangup is still passed on with an unusable id,
  // which becomes an empty one.
  report({ action: "mute", callId: CALL });
  report({ action: "hangup", callId: "?" });
  report({ action: "answer", callId: CALL });
  expect(heard.mock.calls).toEqual([
    ["hangup", ""],
    ["answer", CALL],
  ]);
});

describe("the wish to answer", () => {
  it("waits a minute for its call; the newest counts", () => {
    let now = NOW;
    const latch = createAnswerLatch(() => now);
    latch.request("aaaaaaaa");
    latch.request("BBBBBBBB");
    // Eight characters long but not hexadecimal, so it is refused, and the wish for "bbbbbbbb"
    // stays in place.
    expect(latch.request("nonsense")).toBe(false);
    expect(latch.take("aaaaaaaa")).toBe(false);
    // Exactly a minute is still in time; below, 60,001 ms is too late. A wish can be taken once,
    // so the second try fails.
    now += 60_000;
    expect(latch.take("bbbbBBBB")).toBe(true);
    expect(latch.take("bbbbbbbb")).toBe(false);

    latch.request("cccccccc");
    now += 60_001;
    expect(latch.take("cccccccc")).toBe(false);
  });

  it("is announced when it names a call", () => {
    const heard = vi.fn();
    const stop = listen("call-answer", heard);
    expect([requestAnswer("?"), requestAnswer(CALL)]).toEqual([false, true]);
    expect(heard).toHaveBeenCalledTimes(1);
    stop();
  });
});
