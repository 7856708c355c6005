/*
 * Checks the simulated media and peers against recorded browser behaviour, cuts in the line,
 * leftovers and crossing offers. Most tests start from a pair of phones whose peers are joined by
 * a microphone track and a data channel, then exchange descriptions by hand. Time is simulated and
 * stands still unless the town is run or advanced, so a promise that needs time has to go through
 * settle or runUntil. The last test has the peers negotiate by themselves over their channel,
 * under many seeds.
 */
import { expect, test } from "vitest";
import type { Peer } from "../../../src/core/device/media";
import { PEERS_SAY, playPeers } from "../../../src/core/device/testPeers";
import { createSimulatedTown } from "../town";
import type { Weather } from "../weather";
import { liveSource } from "./tracks";

/** Two phones in one town, each with a microphone that it sends to the other. */
async function createPair(seed = 1, weather: Partial<Weather> = {}) {
  const town = createSimulatedTown({ seed, people: ["sara", "ahmad"] });
  const news: string[] = [];

  /** Waits for what takes simulated time. */
  async function settle<Result>(task: Promise<Result>): Promise<Result> {
    // The flag turns for success and failure alike, so a rejection also stops the run. Returning
    // the task then passes on its result or its error; after 60 simulated seconds without either,
    // the wait itself fails.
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
    // Each line begins with the milliseconds since this phone joined, so two stories match only if
    // their timing does too.
    peer.onconnectionstatechange = () => void news.push(`${clock.now() - start} ${name} ${peer.connectionState}`);
    // Both sides create it with the same id, so neither has to announce it to the other.
    const channel = peer.createDataChannel("ctl", { negotiated: true, id: 0 });
    channel.onmessage = ({ data }) => void news.push(`${name} reads ${data}`);
    channel.onclose = () => void news.push(`${name} is left`);
    const hears = () => liveSource(peer.getTransceivers()[0]?.receiver.track);
    return { phone, peer, channel, sender, microphone, hears };
  }
  const [sara, ahmad] = [await join("sara"), await join("ahmad")];

  async function tell(from: Peer, to: Peer): Promise<void> {
    await from.setLocalDescription();
    // Candidates are not sent separately here. The description is therefore read after ten
    // simulated seconds, when it can include those gathered meanwhile.
    await new Promise<void>((resume) => void town.clock.after(10_000, resume));
    if (from.localDescription) await to.setRemoteDescription(from.localDescription);
  }
  // The first tell carries an offer. The second, from a peer that now holds a remote offer, makes
  // an answer.
  const exchange = () => settle(tell(sara.peer, ahmad.peer).then(() => tell(ahmad.peer, sara.peer)));
  const hearEachOther = () => sara.hears() === ahmad.sender.track && ahmad.hears() === sara.sender.track;
  return { town, sara, ahmad, news, settle, exchange, hearEachOther };
}

test("simulated peers speak as those of a browser do", async () => {
  const town = createSimulatedTown({ seed: 1, people: ["sara", "ahmad"] });
  const phones = [town.phone("sara"), town.phone("ahmad")] as const;
  let heard: typeof PEERS_SAY | undefined;
  // Not awaited: the promise needs the clock to move, and only the run below moves it.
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
  // Sent while the line is cut; the channel keeps it and delivers it once the line is back.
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

  // Unlike the cut before, a change of network doesn't heal with time: after 30 seconds both peers
  // have failed.
  sara.phone.changeWeather({ network: "cellular" });
  await town.advance(30_000);
  expect([sara.peer.connectionState, ahmad.peer.connectionState]).toEqual(["failed", "failed"]);
  // Must come before the exchange, so that the new offer asks for a fresh connection.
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
  // The capture ends from outside: the app's onended runs, and the other phone hears nothing more
  // at once.
  sara.phone.take("microphone");
  expect([ended, ahmad.hears()]).toEqual([["audio"], undefined]);

  ahmad.phone.reload();
  // Reloading closes what ahmad's page held, and sara's microphone was already taken, so one peer
  // is left.
  expect(town.stillOpen()).toEqual(["sara: peer"]);
  await town.advance(30_000);
  expect(news.at(-1)).toMatch(/sara failed$/);
  sara.peer.close();
  expect(town.stillOpen()).toEqual([]);

  // With refusal certain, the camera request has to reject and leave nothing open.
  sara.phone.changeWeather({ denied: 1 });
  const refused = settle(sara.phone.device.media.camera({}));
  await expect(refused).rejects.toBeInstanceOf(DOMException);
  expect(town.stillOpen()).toEqual([]);
});

/** Both negotiate whenever they wish to, over the channel between them; sara insists when their offers cross. */
function negotiate({ peer, channel }: Awaited<ReturnType<typeof createPair>>["sara"], isPolite: boolean): void {
  let isOffering = false;
  let isBeingAnswered = false;
  const send = () => {
    if (channel.readyState === "open") channel.send(JSON.stringify(peer.localDescription));
  };
  peer.onnegotiationneeded = async () => {
    // Set before the wait, so an offer arriving while this one is being made counts as crossing
    // it.
    isOffering = true;
    await peer.setLocalDescription();
    send();
    isOffering = false;
  };
  channel.onmessage = async ({ data }) => {
    const description = JSON.parse(String(data));
    const isOffer = description.type === "offer";
    // While an answer is being applied, the state is not yet stable, but an offer right behind it
    // doesn't cross anything. isBeingAnswered lets that one through.
    const isReady = !isOffering && (peer.signalingState === "stable" || isBeingAnswered);
    // If both have offered, sara drops ahmad's offer and waits for her answer. Ahmad, the polite
    // one, goes on, and setting the remote offer rolls his own back.
    if (isOffer && !isReady && !isPolite) return;
    isBeingAnswered = !isOffer;
    await peer.setRemoteDescription(description);
    isBeingAnswered = false;
    if (!isOffer) return;
    await peer.setLocalDescription();
    send();
  };
}

test("however offers cross, both agree in the end; and the same seed tells the same story", async () => {
  async function story(seed: number) {
    const { town, sara, ahmad, news, exchange, settle } = await createPair(seed, { delay: [10, 800] });
    // The first exchange is done by hand, since later offers travel over the channel and it must
    // be open by then.
    await exchange();
    await town.runUntil(() => sara.channel.readyState === "open" && ahmad.channel.readyState === "open", 60_000);
    const people = [sara, ahmad];
    for (const person of people) negotiate(person, person === ahmad);
    for (let deed = 0; deed < 12; deed++) {
      // Choices are drawn from the town's random source too, so the seed decides the deeds as well
      // as the delays.
      const { peer, phone } = people[Math.floor(town.random() * 2)] ?? sara;
      const cameras = peer.getSenders().filter(({ track }) => track?.kind === "video");
      // With a camera present, 40% of deeds remove it, 12% restart (0.6 × 0.2) and 48% add
      // another. Without one, it is 20% and 80%.
      if (town.random() < 0.4 && cameras[0]) peer.removeTrack(cameras[0]);
      else if (town.random() < 0.2) peer.restartIce();
      else {
        const camera = await settle(phone.device.media.camera({}));
        for (const track of camera.getTracks()) peer.addTrack(track, camera);
      }
      await town.advance(town.random() * 1_500);
    }
    // A quiet minute lets the last offers and answers arrive before the two sides are compared.
    await town.advance(60_000);
    // A sender whose track was removed has none, so it adds nothing to the list.
    const sent = ({ peer }: typeof sara) => peer.getSenders().flatMap(({ track }) => track?.id ?? []);
    const seen = ({ peer }: typeof sara) =>
      peer.getTransceivers().flatMap(({ receiver }) => liveSource(receiver.track)?.id ?? []);
    expect([sara.peer.signalingState, ahmad.peer.signalingState], `seed ${seed}`).toEqual(["stable", "stable"]);
    // Sorted, because the two sides need not list the tracks in the same order.
    expect([seen(ahmad).sort(), seen(sara).sort()], `seed ${seed}`).toEqual([sent(sara).sort(), sent(ahmad).sort()]);
    return [...news, ...sent(sara)];
  }
  const stories: string[][] = [];
  for (let seed = 0; seed < 200; seed++) stories.push(await story(seed));
  expect(await story(7)).toEqual(stories[7]);
  // Two seeds must differ; otherwise the equality above would also hold if the seed had no effect.
  expect(stories[8]).not.toEqual(stories[7]);
});
