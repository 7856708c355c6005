/*
 * Lets an owner link and a helper link talk to each other within one page, with arrays in place of
 * the server that carries offers and answers. The test goes through one story in order: connect,
 * add a sound to the standing link, then close the helper and open a second one that the same
 * owner link has to find. Each stage relies on the offers and answers counted before it.
 */
import { expect, test } from "vitest";
import { browserClock } from "../../core/device/browser";
import { browserMedia } from "../../core/device/browserMedia";
import { pause } from "../../core/pause";
import { openHelperLink } from "./helperLink";
import type { HelperLinkOptions, OwnerLinkOptions } from "./link";
import { openOwnerLink } from "./ownerLink";
import type { AssistDescription } from "./record";

// Four times as fast.
const clock: typeof browserClock = {
  now: browserClock.now,
  // Only durations shrink: a heartbeat comes every 500 ms instead of 2000, and silence counts
  // after 2 s instead of 8. The test's own pauses use `browserClock` and keep their full length.
  after: (ms, run) => browserClock.after(ms / 4, run),
  every: (ms, run) => browserClock.every(ms / 4, run),
};
const device = { clock, media: browserMedia };
/**
 * This has no limit of its own; the 30 seconds of the test end a wait that is never fulfilled.
 */
const until = async (isTrue: () => unknown) => {
  while (!isTrue()) await pause(browserClock, 10);
};

function film() {
  const canvas = Object.assign(document.createElement("canvas"), { width: 64, height: 64 });
  const context = canvas.getContext("2d") as CanvasRenderingContext2D;
  let hue = 0;
  // A canvas stream gives new pictures only when something is drawn, and a still one would make
  // the helper ask for a new link.
  const stop = browserClock.every(40, () => {
    hue += 9;
    context.fillStyle = `hsl(${hue}, 90%, 50%)`;
    context.fillRect(0, 0, 64, 64);
  });
  return { stream: canvas.captureStream(25), stop };
}

/** Whether pictures are coming now. */
async function isSeen(stream: MediaStream | undefined): Promise<boolean> {
  const video = document.createElement("video");
  video.muted = true;
  video.srcObject = stream ?? null;
  let pictures = 0;
  const count = () => {
    pictures++;
    video.requestVideoFrameCallback(count);
  };
  video.requestVideoFrameCallback(count);
  void video.play();
  // Four pictures are wanted, as a dead stream may still show its last one. After 5 seconds the
  // answer is false rather than a hang.
  await Promise.race([until(() => pictures > 3), pause(browserClock, 5_000)]);
  video.srcObject = null;
  return pictures > 3;
}

test("picture, frames and sounds go over the link, and reach a helper whose app was opened anew", async () => {
  const { stream, stop } = film();
  const offers: AssistDescription[] = [];
  const answers: AssistDescription[] = [];
  const heard: string[] = [];
  const log: string[] = [];
  const common = { device, iceServers: [], onClosed: (why: string) => void log.push(why), onOpen: () => {} };
  const owner: OwnerLinkOptions = {
    ...common,
    stream,
    publishOffer: async (offer) => void offers.push(offer),
    async waitAnswer(signal, gen) {
      await until(() => signal.aborted || answers.some((one) => one.gen === gen));
      return answers.find((one) => one.gen === gen) as AssistDescription;
    },
    onRecovering: (isRecovering) => void log.push(isRecovering ? "repairs" : "repaired"),
    onMessage: (text) => void heard.push(text),
    onAudio: () => {},
    onChannel: () => void shown.send({ k: "state", paused: "", control: true, typing: false }),
  };
  const seen: { stream?: MediaStream; sounds: number; frames: string[] } = { sounds: 0, frames: [] };
  const helper = (): HelperLinkOptions => ({
    ...common,
    async waitOffer() {
      // It waits for an offer without an answer. After the sound both counts are 2, so the second
      // helper passes over the old offers and takes the third, of generation 2.
      await until(() => offers.length > answers.length);
      return offers.at(-1) as AssistDescription;
    },
    publishAnswer: async (answer) => void answers.push(answer),
    onRecovering: () => {},
    onMessage: (text) => void seen.frames.push(text),
    onStream: (next) => {
      seen.stream = next;
    },
    onAudio: () => seen.sounds++,
  });
  const unwanted = new AbortController();
  // `onChannel` may run before `openOwnerLink` has returned, and needs something to send with
  // until then.
  let shown = { send: (_: object): boolean => false } as Awaited<ReturnType<typeof openOwnerLink>>;
  // It isn't awaited yet: the helper waits for an offer and the owner for the answer, so both have
  // to be under way together.
  const first = openHelperLink(helper(), unwanted.signal);
  shown = await openOwnerLink(owner, unwanted.signal);
  const watching = await first;
  await until(() => watching.send({ k: "back" }));
  await until(() => heard.length > 0);
  expect(await isSeen(seen.stream)).toBe(true);

  // A sound comes over the standing link, which then needs no repair.
  const sound = new AudioContext().createMediaStreamDestination().stream.getAudioTracks()[0] as MediaStreamTrack;
  const sounds = seen.sounds;
  // This settles only once the new offer is answered, which the test does by hand below; awaiting
  // it here would block.
  const shared = shown.addSend(sound);
  await until(() => offers.length === 2);
  await watching.accept(offers[1] as AssistDescription);
  const take = await shared;
  await until(() => seen.sounds > sounds);
  // Taking the sound away and adding it again swaps the track in the same sender, so the number of
  // offers must stay at 2.
  for (let times = 0; times < 10; times++) {
    take();
    await shown.addSend(sound);
  }
  expect(offers).toHaveLength(2);

  watching.close();
  // Emptied, so that the wait below can only end with a frame that came over the new link.
  seen.frames.length = 0;
  const again = await openHelperLink(helper(), unwanted.signal);
  await until(() => seen.frames.length > 0);
  await until(() => again.send({ k: "home" }));
  await until(() => heard.includes('{"k":"home"}'));
  expect(await isSeen(seen.stream)).toBe(true);
  await until(() => log.length > 1);
  // On a busy machine a late heartbeat may have begun another one, which nobody answers here.
  expect(log.slice(0, 2)).toEqual(["repairs", "repaired"]);
  for (const link of [shown, again]) link.close();
  stop();
}, 30_000);
