/*
 * Plays one fixed story between two `Media` and returns what both sides noticed, to be compared
 * with `PEERS_SAY`. `join` makes a peer whose handlers write down each event, `exchange` carries
 * one offer and its answer across, and `until` waits for the effects. The order of the steps is
 * part of the result: each wait keeps the events of one step from mixing with those of the next.
 * Only the `Media` differ between platforms, so equal results mean equal behaviour as far as the
 * story goes.
 */
import type { Clock } from "../device";
import { pause } from "../pause";
import type { Channel, Description, Media, Peer } from "./media";

/** What two peers say in the story below, on every platform that they run on. */
export const PEERS_SAY = {
  one: [
    "wishes to negotiate",
    "have-local-offer",
    "stable",
    "gets audio with a stream",
    "wishes to negotiate",
    "have-local-offer",
    "stable",
    "gets video with a stream",
    "wishes to negotiate",
    "have-local-offer",
    "stable",
    "wishes to negotiate",
    "have-local-offer",
    "stable",
    "hears that the channel is closed",
  ],
  other: [
    "wishes to negotiate",
    "have-remote-offer",
    "gets audio with a stream",
    "stable",
    "wishes to negotiate",
    "have-local-offer",
    "stable",
    "have-remote-offer",
    "gets video with a stream",
    "stable",
    "have-remote-offer",
    "loses video",
    "stable",
    "have-remote-offer",
    "stable",
  ],
  links: ["connecting", "connected over connected", "connecting", "connected over connected"],
  messages: ["over the new way", "over a later channel"],
  unanswered: "never",
  afterwards: ["closed", "InvalidStateError", "ended"],
  anew: ["another app", "connecting", "connected", "gets late", "hears the first words"],
};

/**
 * Two phones connect, both turn their cameras on at the same moment, one turns it off again, the link is renewed, and
 * one of them hangs up. Then its app, opened anew, answers an offer on the link that the other one has kept.
 */
export async function playPeers(clock: Clock, phones: [Media, Media]): Promise<typeof PEERS_SAY> {
  const links: string[][] = [[], []];
  const messages: unknown[] = [];
  // Has no time limit: a condition that never comes true keeps the story waiting until the test
  // runner ends it.
  const until = async (isDone: () => unknown) => {
    while (!isDone()) await pause(clock, 5);
  };

  async function join(media: Media, index: number) {
    const said: string[] = [];
    const peer = media.peer({ bundlePolicy: "max-bundle" });
    peer.onnegotiationneeded = () => void said.push("wishes to negotiate");
    peer.onsignalingstatechange = () => void said.push(peer.signalingState);
    peer.onconnectionstatechange = () => {
      const { connectionState, iceConnectionState } = peer;
      // Writing both states in one line shows that the ICE state had already changed when the
      // connection told its own.
      links[index]?.push(connectionState === "connected" ? `connected over ${iceConnectionState}` : connectionState);
    };
    peer.ontrack = ({ track, streams: [stream] }) => {
      said.push(`gets ${track.kind} ${stream ? "with" : "without"} a stream`);
      if (stream) stream.onremovetrack = (event) => void said.push(`loses ${event.track.kind}`);
    };
    // Both sides make it with the same id, so neither hears of it through `ondatachannel`.
    const channel = peer.createDataChannel("ctl", { negotiated: true, id: 0 });
    channel.onmessage = ({ data }) => void messages.push(data);
    channel.onclose = () => void said.push("hears that the channel is closed");
    const microphone = await media.microphone({});
    const [voice] = microphone.getAudioTracks() as [MediaStreamTrack];
    peer.addTrack(voice, microphone);
    // The event comes a little after `addTrack`. Starting an exchange earlier could make it fall
    // away, and the recorded list would lack its first line.
    await until(() => said.includes("wishes to negotiate"));
    return { media, peer, channel, said, microphone };
  }

  async function whole(peer: Peer): Promise<Description> {
    // Both conditions are needed: after an ICE restart the state still reads "complete" for a
    // moment, while the new description has no candidates yet. All candidates travel inside the
    // description, so none are sent later.
    await until(() => peer.localDescription?.sdp.includes("a=candidate:") && peer.iceGatheringState === "complete");
    return copy(peer);
  }
  // As it arrives over a network.
  const copy = ({ localDescription }: Peer): Description => JSON.parse(JSON.stringify(localDescription));

  async function exchange(from: Peer, to: Peer): Promise<void> {
    // Without an argument the peer makes what is due: an offer here, and an answer two lines
    // below, where a remote offer has been set.
    await from.setLocalDescription();
    await to.setRemoteDescription(await whole(from));
    await to.setLocalDescription();
    await from.setRemoteDescription(await whole(to));
  }

  const [one, other] = [await join(phones[0], 0), await join(phones[1], 1)];
  const isOpen = ({ readyState }: Channel) => readyState === "open";
  await exchange(one.peer, other.peer);
  await until(() => isOpen(one.channel) && isOpen(other.channel));

  const cameras = await Promise.all([one, other].map(({ media }) => media.camera({})));
  // Both peers add their camera, but only the first sender is kept, for the removal later. The
  // camera joins the microphone's stream, so the other side gets both tracks in one.
  const [sender] = [one, other].map(({ peer, microphone }, index) =>
    peer.addTrack(cameras[index]?.getVideoTracks()[0] as MediaStreamTrack, microphone),
  );
  const wishes = (said: string[]) => said.filter((line) => line === "wishes to negotiate").length;
  await until(() => wishes(one.said) === 2 && wishes(other.said) === 2);
  // Both now have an offer of their own waiting, as when two people press the button at once.
  await Promise.all([one.peer.setLocalDescription(), other.peer.setLocalDescription()]);
  // The first peer's offer wins. Setting it takes back the other one's, which is the "stable"
  // between "have-local-offer" and "have-remote-offer" in its list. Its camera then travels with
  // the answer, so it needs no third wish.
  await exchange(one.peer, other.peer);

  if (sender) one.peer.removeTrack(sender);
  // Wishes are counted from the start: one for the microphone, one for the camera, and this third
  // for taking the camera away.
  await until(() => wishes(one.said) === 3);
  await exchange(one.peer, other.peer);

  one.peer.restartIce();
  await until(() => wishes(one.said) === 4);
  // The renewal leaves no trace in `links`: each side is expected to tell "connecting" and
  // "connected" just once.
  await exchange(one.peer, other.peer);
  one.channel.send("over the new way");
  await until(() => messages.length > 0);

  // It needs no offer.
  other.peer.ondatachannel = ({ channel }) => {
    channel.onmessage = ({ data }) => void messages.push(data);
  };
  // Not negotiated, so the other side gets it through `ondatachannel`. The data link already
  // exists from the first exchange.
  const later = one.peer.createDataChannel("later");
  later.onopen = () => later.send("over a later channel");
  await until(() => messages.length > 1);

  // Started but not awaited, since the peer is closed before it can finish. Awaiting it here would
  // block the story for good.
  const unanswered = other.peer.setLocalDescription().then(
    () => "done",
    () => "failed",
  );
  const said = [...other.said];
  // Taken before closing, to see afterwards that the track has ended.
  const received = other.peer.getTransceivers()[0]?.receiver.track;
  other.channel.onclose = null;
  other.peer.close();
  await until(() => one.said.includes("hears that the channel is closed") && received?.readyState === "ended");
  const refused = await other.peer.createOffer().catch(({ name }) => name);
  const afterwards = [other.peer.connectionState, refused, received?.readyState ?? ""];
  // An open promise can't be asked for its state, so it races against 300 ms on the given clock;
  // if the pause wins, that counts as "never".
  const fate = await Promise.race([unanswered, pause(clock, 300).then(() => "never")]);
  // Copied, because the first peer goes on negotiating below and its handler still writes to the
  // same list.
  const [saidByOne, linked] = [[...one.said], links.flat()];

  const states: string[] = [];
  const heard: string[] = [];
  // A new peer on the second phone stands for the app opened anew: it has another certificate and
  // knows nothing of the earlier connection.
  const again = phones[1].peer({ bundlePolicy: "max-bundle" });
  again.ondatachannel = ({ channel }) => {
    heard.push(`gets ${channel.label}`);
    channel.onmessage = ({ data }) => void heard.push(`hears ${data}`);
  };
  const appOf = (description: Description | null) => /^a=fingerprint:.*$/m.exec(description?.sdp ?? "")?.[0];
  // Has to be read before the new answer is set, which replaces the remote description.
  const lastApp = appOf(one.peer.remoteDescription);
  // Replaces the handler from `join`, so these changes go to `states` and not to `links`.
  one.peer.onconnectionstatechange = () => void states.push(one.peer.connectionState);
  // The restart is asked for in the offer itself, so there is no need to wait for a wish to
  // negotiate. The new peer needs fresh ICE credentials to find a path.
  await one.peer.setLocalDescription(await one.peer.createOffer({ iceRestart: true }));
  await again.setRemoteDescription(await whole(one.peer));
  await again.setLocalDescription();
  const answer = await whole(again);
  // Without an earlier fingerprint the result is "the same app", so a missing line fails the
  // comparison instead of passing unseen.
  const app = lastApp && appOf(answer) !== lastApp ? "another app" : "the same app";
  await one.peer.setRemoteDescription(answer);
  const late = one.peer.createDataChannel("late");
  late.onopen = () => late.send("the first words");
  // Two lines are due, the arrival of the channel and its first message, and the kept peer must be
  // connected again before its states are read.
  await until(() => heard.length > 1 && one.peer.connectionState === "connected");
  for (const peer of [one.peer, again]) peer.close();
  // Closing a peer doesn't stop the tracks that it sent, and microphone and camera would stay on.
  for (const stream of [one.microphone, other.microphone, ...cameras])
    for (const track of stream.getTracks()) track.stop();
  return {
    one: saidByOne,
    other: said,
    links: linked,
    messages: messages.map(String),
    unanswered: fate,
    afterwards,
    anew: [app, ...states, ...heard],
  };
}
