import { expect, test } from "vitest";
import type { Peer } from "../../../src/core/device/media";
import { PEERS_SAY, playPeers } from "../../../src/core/device/testPeers";
import { createSimulatedTown } from "../town";
import { storm, type Weather } from "../weather";
import { liveSource } from "./tracks";

/** Two phones in one town, each with a microphone that it sends to the other. */
async function createPair(seed = 1, weather: Partial<Weather> = {}) {
  const town = createSimulatedTown({ seed, people: ["sara", "ahmad"] });
  const news: string[] = [];

  /** Waits for what takes simulated time. */
  async function settle<Result>(task: Promise<Result>): Promise<Result> {
    let isOver = false;
    const end = () => {
      isOver = true;
    };
    task.then(end, end);
    await town.runUntil(() => isOver, 60_000);
    return isOver ? task : Promise.reject(new Error("It never ends."));
  }

  async function join(name: string) {
    const phone = town.phone(name, { weather });
    const { media, clock } = phone.device;
    const microphone = await settle(media.microphone({}));
    const peer = media.peer({});
    const sender = peer.addTrack(microphone.getAudioTracks()[0] as MediaStreamTrack, microphone);
    const start = clock.now();
    peer.onconnectionstatechange = () => void news.push(`${clock.now() - start} ${name} ${peer.connectionState}`);
    const channel = peer.createDataChannel("ctl", { negotiated: true, id: 0 });
    channel.onmessage = ({ data }) => void news.push(`${name} reads ${data}`);
    channel.onclose = () => void news.push(`${name} is left`);
    const hears = () => liveSource(peer.getTransceivers()[0]?.receiver.track);
    return { phone, peer, channel, sender, microphone, hears };
  }
  const [sara, ahmad] = [await join("sara"), await join("ahmad")];

  async function tell(from: Peer, to: Peer): Promise<void> {
    await from.setLocalDescription();
    await new Promise<void>((resume) => void town.clock.after(10_000, resume));
    if (from.localDescription) await to.setRemoteDescription(from.localDescription);
  }
  const exchange = () => settle(tell(sara.peer, ahmad.peer).then(() => tell(ahmad.peer, sara.peer)));
  const hearEachOther = () => sara.hears() === ahmad.sender.track && ahmad.hears() === sara.sender.track;
  return { town, sara, ahmad, news, settle, exchange, hearEachOther };
}

test("simulated peers speak as those of a browser do", async () => {
  const town = createSimulatedTown({ seed: 1, people: ["sara", "ahmad"] });
  const phones = [town.phone("sara"), town.phone("ahmad")] as const;
  let heard: typeof PEERS_SAY | undefined;
  playPeers(town.clock, [phones[0].device.media, phones[1].device.media]).then((all) => {
    heard = all;
  });
  await town.runUntil(() => heard !== undefined, 60_000);
  expect(heard).toEqual(PEERS_SAY);
  expect(town.stillOpen()).toEqual([]);
});

test("a short cut heals by itself, a long one with a restart, and both hear each other again", async () => {
  const { town, sara, ahmad, news, exchange, hearEachOther } = await createPair();
  await exchange();
  await town.advance(1_000);
  expect(hearEachOther()).toBe(true);

  ahmad.phone.changeWeather({ online: false });
  sara.channel.send("are you there?");
  await town.advance(9_000);
  expect([sara.hears(), sara.peer.connectionState, ahmad.peer.connectionState]).toEqual([
    undefined,
    "disconnected",
    "disconnected",
  ]);
  ahmad.phone.changeWeather({ online: true });
  await town.advance(1_000);
  expect(hearEachOther()).toBe(true);
  expect(news.at(-1)).toMatch(/connected$/);
  expect(news).toContain("ahmad reads are you there?");

  sara.phone.changeWeather({ network: "cellular" });
  await town.advance(30_000);
  expect([sara.peer.connectionState, ahmad.peer.connectionState]).toEqual(["failed", "failed"]);
  sara.peer.restartIce();
  await exchange();
  await town.advance(1_000);
  expect(hearEachOther()).toBe(true);
});

test("the town knows what is still open, whoever ended it", async () => {
  const { town, sara, ahmad, settle, exchange, news } = await createPair();
  await exchange();
  await town.advance(1_000);
  expect(town.stillOpen()).toEqual(["sara: microphone", "sara: peer", "ahmad: microphone", "ahmad: peer"]);

  const ended: string[] = [];
  const [track] = sara.microphone.getAudioTracks();
  if (track) track.onended = () => void ended.push(track.kind);
  sara.phone.take("microphone");
  expect([ended, ahmad.hears()]).toEqual([["audio"], undefined]);

  ahmad.phone.reload();
  expect(town.stillOpen()).toEqual(["sara: peer"]);
  await town.advance(30_000);
  expect(news.at(-1)).toMatch(/sara failed$/);
  sara.peer.close();
  expect(town.stillOpen()).toEqual([]);

  sara.phone.changeWeather({ denied: 1 });
  const refused = settle(sara.phone.device.media.camera({}));
  await expect(refused).rejects.toBeInstanceOf(DOMException);
  expect(town.stillOpen()).toEqual([]);
});

test("a stormy link is the same for the same seed", async () => {
  async function story(seed: number) {
    const { town, news, exchange } = await createPair(seed, { ...storm, denied: 0 });
    await exchange();
    await town.advance(300_000);
    return news;
  }
  const first = await story(3);
  expect(first.length).toBeGreaterThan(3);
  expect(await story(3)).toEqual(first);
  expect(await story(4)).not.toEqual(first);
});
