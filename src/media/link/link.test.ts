/*
 * Exercises how long a description waits for ICE candidates, what each sender is given and how a
 * link is graded, with hand-made peers and senders in place of WebRTC. Where time matters, the
 * code under test sets its timers on the clock of a test device, and `pass` moves that clock on,
 * so waits of seconds can be compared to the millisecond. Preferences come from the shared `prefs`
 * object, which a test has to fill before it applies encodings.
 */
import { expect, test, vi } from "vitest";
import type { Peer, PeerReport, Sender } from "../../core/device/media";
import { createTestDevice } from "../../core/testDevice";
import { normalizePrefs, type Preferences } from "../../settings/prefs/rules";
import { applySenderEncodings, gradeOf, waitIceGathering, watchLinkGrade } from "./link";

/**
 * Vitest lifts `vi.mock` above the imports, so the object its factory refers to is lifted too.
 * `readPrefs` looks into it at each call, which lets one test change the preferences halfway.
 */
const prefs = vi.hoisted(() => ({ read: undefined as Preferences | undefined }));
vi.mock("../../settings/prefs/prefs", () => ({ readPrefs: () => prefs.read }));
vi.stubGlobal("navigator", {});

const HOST = "a=candidate:1 1 udp 1 192.0.2.1 9 typ host generation 0\r\n";
const OUTSIDE = "a=candidate:2 1 udp 1 203.0.113.1 9 typ srflx raddr 192.0.2.1 generation 0\r\n";

// Each row gives the state and SDP at the start, the news with its time in ms, and when the wait
// must end. When the internet answers, the outside candidate at 50 starts the 200 ms for more, and
// the one at 150 doesn't prolong it: 250. In the restart row "complete" is left over and the SDP
// is empty, so only the event at 400 counts. A host candidate alone starts nothing, which leaves
// the timeout of 3,000.
test.each([
  ["already complete", "complete", HOST, [], 0],
  [
    "complete from the last time, then a restart",
    "complete",
    "",
    [
      [50, HOST],
      [400, "complete"],
    ],
    400,
  ],
  [
    "the internet answers",
    "new",
    "",
    [
      [20, HOST],
      [50, OUTSIDE],
      [150, OUTSIDE],
    ],
    250,
  ],
  ["only the phone's own addresses", "new", "", [[20, HOST]], 3_000],
  ["nothing at all, offline", "new", "", [[80, "complete"]], 80],
] as const)("a description may be sent: %s", async (_, state, sdp, events, ready) => {
  const { device, pass } = createTestDevice();
  const peer = Object.assign(new EventTarget(), {
    iceGatheringState: state as string,
    localDescription: { sdp } as { sdp: string },
  });
  const begun = device.clock.now();
  let waited: number | undefined;
  void waitIceGathering(device.clock, peer as unknown as Peer).then(() => {
    waited = device.clock.now() - begun;
  });
  for (const [at, news] of events)
    device.clock.after(at, () => {
      // The peer changes before the event goes out, because the listeners read the peer and not
      // the event.
      if (news === "complete") peer.iceGatheringState = news;
      else peer.localDescription.sdp += news;
      peer.dispatchEvent(new Event(news === "complete" ? "icegatheringstatechange" : "icecandidate"));
    });
  await pass(5_000);
  expect(waited).toBe(ready);
});

function createSender(kind?: string, parameters: object = { encodings: [{ active: true }] }) {
  const sender = {
    track: kind ? { kind, contentHint: "" } : null,
    // A fresh copy each time, since the code writes into what it gets. Otherwise the second round
    // would start from the values of the first.
    getParameters: () => structuredClone(parameters),
    setParameters: vi.fn(async () => {}),
  };
  return sender as typeof sender & Sender;
}

test("each sender gets its share; one that fails doesn't keep it from the others", async () => {
  prefs.read = normalizePrefs({ callQuality: "hd", screenQuality: "saver", noise: "clarity" });
  const broken = createSender("audio");
  broken.setParameters.mockRejectedValue(new Error("gone"));
  // The voice has no encodings at all, so one must be made for it; that is why `active` is missing
  // from what it is expected to get.
  const [voice, camera, screen] = [createSender("audio", {}), createSender("video"), createSender("video")];
  const idle = createSender();
  const peer = { getSenders: () => [broken, idle, voice, camera, screen] } as Partial<Peer> as Peer;

  await applySenderEncodings(peer, screen, "fair");
  const high = { priority: "high", networkPriority: "high" };
  expect(voice.setParameters).toHaveBeenCalledWith({ encodings: [{ maxBitrate: 40_000, ...high }] });
  expect(camera.setParameters).toHaveBeenCalledWith({
    encodings: [{ active: true, maxBitrate: 900_000, maxFramerate: 20, scaleResolutionDownBy: 1.5 }],
    degradationPreference: "balanced",
  });
  expect(screen.setParameters).toHaveBeenCalledWith({
    encodings: [{ active: true, maxBitrate: 220_000, maxFramerate: 5, scaleResolutionDownBy: 1 }],
    degradationPreference: "maintain-resolution",
  });
  expect(idle.setParameters).not.toHaveBeenCalled();
  expect([voice, camera, screen].map(({ track }) => track?.contentHint)).toEqual(["speech", "motion", "detail"]);

  // Saving data in calls outweighs the "hd" of the camera, even on a good link.
  prefs.read = normalizePrefs({ callQuality: "hd", dataSaverCalls: true });
  await applySenderEncodings(peer, screen, "good", true);
  expect(camera.setParameters).toHaveBeenLastCalledWith(
    expect.objectContaining({ encodings: [expect.objectContaining({ maxBitrate: 192_500, maxFramerate: 12 })] }),
  );
  expect(screen.track?.contentHint).toBe("motion");
});

// The limits themselves still belong to the better grade, and either value alone is enough to
// lower it.
test.each([
  [0.03, 300, "good"],
  [0.031, 0, "fair"],
  [0, 301, "fair"],
  [0.1, 600, "fair"],
  [0.101, 0, "poor"],
  [0, 601, "poor"],
])("a link that loses %d and takes %i ms is %s", (loss, roundTrip, grade) => {
  expect(gradeOf(loss, roundTrip)).toBe(grade);
});

// Four readings fit into 12 seconds. The first has 20 of 100 packets lost, which is poor; the
// second adds 100 received and none lost, which is good. The third fails and is left out, and the
// fourth finds no new packets, which counts as no loss. After `stop` nothing may be added.
test("each grade is about the time since the last one, and a failed reading says nothing", async () => {
  const { device, pass } = createTestDevice();
  const inbound = (received: number, lost: number): PeerReport[] => [
    { type: "inbound-rtp", packetsReceived: received, packetsLost: lost },
    { type: "remote-inbound-rtp", packetsLost: 999 },
    { type: "candidate-pair", state: "succeeded", nominated: true, currentRoundTripTime: 0.05 },
    { type: "candidate-pair", state: "waiting", nominated: false, currentRoundTripTime: 9 },
  ];
  const getStats = vi
    .fn()
    .mockResolvedValueOnce(inbound(80, 20))
    .mockResolvedValueOnce(inbound(180, 20))
    .mockRejectedValueOnce(new Error("busy"))
    .mockResolvedValue(inbound(180, 20));
  const grades: string[] = [];
  const stop = watchLinkGrade(device.clock, { getStats } as Partial<Peer> as Peer, (grade) => grades.push(grade));
  await pass(12_000);
  stop();
  await pass(12_000);
  expect(grades).toEqual(["poor", "good", "good"]);
});
