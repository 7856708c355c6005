/*
 * Checks the way from a chosen mode to sound on a call's track, in a real browser. The two tables
 * drive the pure decisions: the class of an address, and what is sent and noted for a mode in
 * given surroundings. The last test plays a real audio element, chooses "theirs" and measures the
 * sent track, then chooses "mine" and expects it to be withdrawn. A plain object takes the place
 * of the peer, with `sent` as its list of tracks.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { device } from "../../core/app";
import type { Peer } from "../../core/device/media";
import { createLife } from "../../core/life";
import { announceMedium } from "../../core/media";
import testVoice from "../../media/sound/testVoice.ogg?url";
import { createMediaRoute, rememberMedium } from "./mediaRoute";
import { classifyMediaSource, type MediaRouteMode, planMediaRoute, type SourceClass } from "./mediaRoutePlan";
import { type CallMedia, NO_MEDIA } from "./state";

test.each([
  ["", "none"],
  ["blob:https://app.test/1", "routable"],
  ["/api/file/1", "routable"],
  ["https://else.test/film.mp4", "foreign"],
  ["https://", "foreign"],
])("the sound of %s is %s", (address, expected) => {
  expect(classifyMediaSource(address, "https://app.test")).toBe(expected);
});

// The phone column is read by substring: "can capture, shares" sets both facts and "" neither.
// Notes must agree in number and order, not only in wording.
test.each<[MediaRouteMode, SourceClass, phone: string, send: string, notes: RegExp[]]>([
  ["both", "routable", "", "in-app", []],
  ["mine", "foreign", "", "none", []],
  ["theirs", "foreign", "", "none", [/موقع آخر/]],
  ["theirs", "none", "can capture", "none", [/شارك شاشتك أولاً/]],
  ["theirs", "none", "can capture, shares", "device", [/DRM/, /اخفضه/]],
  ["both", "none", "can capture, shares", "device", [/DRM/]],
  ["both", "none", "", "none", [/لا يتيح/]],
  ["none", "none", "", "none", [/لا يعمل مشغّل/]],
  ["none", "routable", "", "none", []],
])("%s with a medium that is %s on a phone that '%s': sends %s", (mode, inApp, phone, send, notes) => {
  const plan = planMediaRoute(mode, {
    inApp,
    deviceCapture: phone.includes("capture"),
    sharingScreen: phone.includes("shares"),
  });
  expect(plan.send).toBe(send);
  expect(plan.notes).toEqual(notes.map((note) => expect.stringMatching(note)));
});

test("what plays in the app reaches the other side for as long as it shall, and the phone gets its sound back", async () => {
  const player = document.body.appendChild(document.createElement("audio"));
  onTestFinished(() => player.remove());
  Object.assign(player, { src: testVoice, loop: true });
  await userEvent.click(document.body); // before it no page may play
  // Begins to listen before the element is announced, since it learns of media only through the
  // event.
  const medium = rememberMedium(device);
  announceMedium(player);
  await player.play();

  let view: CallMedia = NO_MEDIA;
  const sent: MediaStreamTrack[] = [];
  const peer = {
    connectionState: "connected",
    signalingState: "stable",
    // The new length of the list serves as the sender, which is enough because `removeTrack` here
    // ignores its argument.
    addTrack: (track: MediaStreamTrack) => sent.push(track),
    removeTrack: () => sent.pop(),
  } as unknown as Peer;
  const tell = vi.fn();
  const life = createLife();
  const route = createMediaRoute({
    ...{ device, peer, life, medium, tell },
    view: () => view,
    patch: (part) => {
      view = { ...view, ...part };
    },
  });
  route.choose("theirs");
  await expect.poll(() => sent.length).toBe(1);
  expect(tell.mock.lastCall?.[0]).toMatchObject({ t: "media", on: true });
  const context = new AudioContext();
  const analyser = new AnalyserNode(context);
  context.createMediaStreamSource(new MediaStream(sent)).connect(analyser);
  const samples = new Float32Array(analyser.fftSize);
  const loudest = () => {
    analyser.getFloatTimeDomainData(samples);
    return Math.max(...samples);
  };
  // Polled, as a single window of samples may fall into a silent moment.
  await expect.poll(loudest).toBeGreaterThan(0.001);

  route.choose("mine");
  // Read without waiting: on this path `apply` awaits nothing, so the removal, the message and the
  // patch are done when `choose` returns.
  expect([sent, tell.mock.lastCall?.[0], view.soundMode]).toEqual([[], { t: "media", on: false }, "mine"]);
  life.end();
  await context.close();
});
