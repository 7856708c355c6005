/*
 * Checks that an early call is held until someone attends, then placed once.
 */
import { expect, it } from "vitest";
import { listen } from "./events";
import { callsArePlaced, startVoiceCall } from "./media";

it("places a call that was asked for before the part that places calls had arrived, and none twice", () => {
  const placed: string[] = [];
  startVoiceCall({ id: "ahmad", name: "أحمد" });
  const attend = () => {
    // Listening has to come first: `callsArePlaced` emits the held call at once.
    const stop = listen("voice-call", ({ id }) => placed.push(id));
    const leave = callsArePlaced();
    return () => {
      leave();
      stop();
    };
  };
  const leave = attend();
  expect(placed).toEqual(["ahmad"]);
  startVoiceCall({ id: "layla", name: "ليلى" });
  leave();
  // Attending again emits nothing, since the held call was cleared the first time.
  attend();
  expect(placed).toEqual(["ahmad", "layla"]);
});
