/*
 * Plays a WebRTC peer connection inside the simulation: descriptions are exchanged as text, while
 * the connection itself is left to a transport. Calls that make or set descriptions queue up in
 * step(); setting one updates the transceivers, gathers candidates for new credentials and moves
 * the signaling state. Once an offer has its answer, agree() hands the names of both sides'
 * credentials to the transport, whose events come back through the constructor's callback to the
 * page and the channels. Changes to tracks, channels or ICE end in ask(), which fires
 * negotiationneeded if an exchange is still due.
 */
import type { Description, Peer, PeerReport, Sender, Transceiver } from "../../../src/core/device/media";
import type { Undo } from "../../../src/core/events";
import { between, newId } from "../random";
import type { Place } from "../weather";
import { SimulatedChannel } from "./channel";
import { common, type Direction, readSdp, receives, type Session, sends, turned, writeSdp } from "./sdp";
import { Emitter, endTrack, newStream } from "./tracks";
import { SimulatedTransceiver } from "./transceiver";
import { type Air, Transport } from "./transport";

const STEP_MS: [number, number] = [1, 20];
const HOST_MS: [number, number] = [5, 50];

let peers = 0;
/**
 * The partner of a transport is a transport too; this leads from there back to its peer.
 */
const owners = new WeakMap<Transport, SimulatedPeer>();
const wrongState = (why: string) => new DOMException(why, "InvalidStateError");

/** A peer connection that behaves like Chromium's towards the others in the same air. */
export class SimulatedPeer extends Emitter implements Peer {
  onnegotiationneeded = null;
  onsignalingstatechange = null;
  oniceconnectionstatechange = null;
  onconnectionstatechange = null;
  ontrack = null;
  ondatachannel = null;

  signalingState: RTCSignalingState = "stable";
  iceGatheringState: RTCIceGatheringState = "new";
  remoteDescription: Description | null = null;
  readonly transport: Transport;
  readonly channels: SimulatedChannel[] = [];
  private readonly transceivers: SimulatedTransceiver[] = [];
  /**
   * Streams of the other side by their id, kept so that tracks with the same id end up in the same
   * stream object.
   */
  private readonly streams = new Map<string, MediaStream>();

  private local?: { type: RTCSdpType; session: Session };
  /** of this side's present credentials */
  private candidates: string[] = [];
  /** the other side's credentials at the last agreement */
  private agreedWith = "";
  private isRestarting = false;
  /**
   * Undoes the pending local offer; set when an offer is applied in the stable state.
   */
  private takeOfferBack: Undo = () => {};

  private readonly id = String(++peers);
  /**
   * Turns true when the transport first flows while there is a channel, and stays so.
   */
  private hasChannels = false;
  /** whom it was connected with last */
  private last?: SimulatedPeer | undefined;
  /**
   * Steps that were called but haven't begun to run. While there are some, ask() stays quiet.
   */
  private steps = 0;
  private lastStep: Promise<unknown> = Promise.resolve();
  private hasAsked = false;

  constructor(
    private readonly air: Air,
    readonly place: Place,
  ) {
    super();
    // Everything but "flow" is passed on as an event of this peer. On "flow" the partner is noted
    // for createDataChannel(), and the loop runs over a copy, so a channel added meanwhile doesn't
    // join this round.
    this.transport = new Transport(air, place, (what) => {
      if (what !== "flow") return this.fire(what);
      this.hasChannels ||= this.channels.length > 0;
      this.last = this.partner;
      for (const channel of [...this.channels]) channel.flow();
    });
    owners.set(this.transport, this);
  }

  get partner(): SimulatedPeer | undefined {
    return this.transport.partner && owners.get(this.transport.partner);
  }
  get isClosed(): boolean {
    return this.signalingState === "closed";
  }
  get connectionState(): RTCPeerConnectionState {
    return this.isClosed ? "closed" : this.transport.connection;
  }
  get iceConnectionState(): RTCIceConnectionState {
    return this.isClosed ? "closed" : this.transport.ice;
  }
  /**
   * Written anew at each reading, so it holds the candidates found so far. What createOffer() and
   * createAnswer() return has none.
   */
  get localDescription(): Description | null {
    return this.local ? { type: this.local.type, sdp: writeSdp(this.local.session, this.candidates) } : null;
  }

  createOffer = ({ iceRestart = false } = {}) => this.step(() => this.offer(iceRestart));
  createAnswer = () => this.step(() => this.answer());

  setLocalDescription(given?: Description): Promise<void> {
    return this.step(() => {
      const isAnswering = this.signalingState === "have-remote-offer";
      const description = given ?? (isAnswering ? this.answer() : this.offer());
      if (isAnswering !== (description.type === "answer")) throw wrongState(`Called in state ${this.signalingState}`);
      // A second offer on top of a pending one doesn't get here, so the way back still leads to
      // the last stable state. It has to be remembered before the local description and the
      // transceivers change.
      if (this.signalingState === "stable") this.takeOfferBack = this.remember();
      const session = readSdp(description);
      // A name that stays the same means the same credentials, whose candidates remain valid; a
      // new name starts the search again.
      const isFresh = session.name !== this.local?.session.name;
      this.local = { type: description.type, session };
      for (const transceiver of this.transceivers) transceiver.say(session, isAnswering);
      if (isFresh) this.gather(session.name);
      this.enter(isAnswering ? "stable" : "have-local-offer");
      // Only an answer completes the exchange on this side; after an offer, agree() waits for the
      // remote answer.
      if (isAnswering) this.agree();
    });
  }

  setRemoteDescription(description: Description): Promise<void> {
    return this.step(() => {
      const { sections } = readSdp(description);
      const isOffer = description.type === "offer";
      // Both sides made an offer at once: this one gives way. Taking it back also restores a mid
      // of null in transceivers that were new in it, which frees those made by addTrack() for the
      // sections below.
      if (isOffer && this.signalingState === "have-local-offer") {
        this.takeOfferBack();
        this.enter("stable");
      }
      if (this.signalingState !== (isOffer ? "stable" : "have-local-offer"))
        throw wrongState(`Called in state ${this.signalingState}`);
      this.remoteDescription = description;
      this.enter(isOffer ? "have-remote-offer" : "stable");
      for (const { mid, kind, direction, stream } of sections) {
        const isFree = (one: SimulatedTransceiver) => one.isForTrack && one.kind === kind && one.mid === null;
        // The mid decides first. Otherwise a transceiver that addTrack() made and that has no mid
        // yet is used, and failing that a new one that just receives. Setting the mid right after
        // keeps the next section from taking the same one.
        const transceiver = this.byMid(mid) ?? this.transceivers.find(isFree) ?? this.add(kind, "recvonly", false);
        transceiver.mid = mid;
        // Directions are written from the sender's view: "sendonly" there allows "recvonly" here.
        transceiver.hear(turned(direction), !isOffer);
        this.receive(transceiver, sends(direction), stream);
      }
      if (!isOffer) this.agree();
    });
  }

  restartIce(): void {
    this.isRestarting = true;
    this.ask();
  }

  addTrack(track: MediaStreamTrack, ...[stream]: MediaStream[]): Sender {
    if (this.isClosed) throw wrongState("The peer is closed.");
    if (this.transceivers.some(({ sender }) => sender.track === track))
      throw new DOMException("The track is being sent already.", "InvalidAccessError");
    const kind = track.kind as "audio" | "video";
    // One that has already sent isn't reused, even if its track was removed; the new track then
    // gets a transceiver of its own.
    const unused = this.transceivers.find((one) => one.kind === kind && !one.sender.track && !one.hasSent);
    const transceiver = unused ?? this.add(kind, "sendrecv", true);
    transceiver.sender.track = track;
    transceiver.stream = stream?.id;
    // A "recvonly" transceiver becomes "sendrecv", an "inactive" one "sendonly". The setter also
    // asks for an exchange.
    transceiver.direction = receives(transceiver.direction) ? "sendrecv" : "sendonly";
    return transceiver.sender;
  }

  removeTrack(sender: Sender): void {
    if (this.isClosed) throw wrongState("The peer is closed.");
    const transceiver = this.transceivers.find((one) => one.sender === sender);
    if (!transceiver?.sender.track) return;
    transceiver.sender.track = null;
    // Takes away just the sending half: "sendrecv" becomes "recvonly", and "sendonly" becomes
    // "inactive". The transceiver itself stays in the list.
    transceiver.direction = common(transceiver.direction, "recvonly");
  }

  addTransceiver(kind: "audio" | "video", { direction = "sendrecv" }: { direction?: Direction } = {}): Transceiver {
    if (this.isClosed) throw wrongState("The peer is closed.");
    return this.add(kind, direction, false);
  }

  getSenders = (): Sender[] => this.transceivers.map(({ sender }) => sender);
  getTransceivers = (): Transceiver[] => [...this.transceivers];

  createDataChannel(label: string, { negotiated = false, id = 0 } = {}): SimulatedChannel {
    if (this.isClosed) throw wrongState("The peer is closed.");
    // A negotiated id is a number that both sides can name; the empty object is equal to nothing
    // but itself.
    const channel = this.addChannel(label, negotiated ? id : {});
    // Older web views lose it when the other side's app was killed and the new one isn't connected yet.
    const { last, partner } = this;
    // Before the first flow there is no last partner, so the first comparison is already false.
    channel.isAnnounced = last?.isClosed === false && last !== partner && partner?.connectionState !== "connected";
    return channel;
  }

  private addChannel(label: string, key: number | object): SimulatedChannel {
    const channel = new SimulatedChannel(this, label, key);
    // Beside one that was open before it needs no offer.
    if (this.hasChannels) this.place.page.after(0, () => channel.flow());
    this.channels.push(channel);
    this.ask();
    return channel;
  }

  /** The other side has made a channel. */
  announce(label: string, key: object): SimulatedChannel {
    const channel = this.addChannel(label, key);
    channel.isAnnounced = true;
    // The page gets the channel before it flows. If the peer isn't connected yet, the transport's
    // next "flow" reaches it instead.
    this.fire("datachannel", { channel });
    if (this.connectionState === "connected") channel.flow();
    return channel;
  }

  async getStats(): Promise<Map<string, PeerReport>> {
    // There and back, in seconds: a latency of 50 ms gives 0.1.
    const currentRoundTripTime = (2 * this.transport.latency()) / 1000;
    const reports: PeerReport[] = this.transceivers.map((transceiver) => transceiver.count());
    if (this.connectionState === "connected")
      reports.push({ type: "candidate-pair", state: "succeeded", nominated: true, currentRoundTripTime });
    // Keys are positions in the list, so with two transceivers the candidate pair is "2", and a
    // further transceiver moves it to "3".
    return new Map(reports.map((report, index) => [String(index), report]));
  }

  close(): void {
    if (this.isClosed) return;
    // This comes first, because isClosed depends on it: from here on fire() is silent and waiting
    // steps do nothing.
    this.signalingState = "closed";
    this.transport.close();
    for (const channel of this.channels) channel.close();
    this.place.page.after(0, () => {
      for (const { receiver } of this.transceivers) endTrack(receiver.track);
    });
  }

  /** Says that an exchange is due: once, until there was one. */
  ask(): void {
    // Waiting for a later task lets the caller finish its change and merges several into one
    // event. addTrack() with a new transceiver asks twice; the second time hasAsked is already
    // true. Each finished step asks again, so a request that came too early isn't lost.
    this.place.page.after(0, () => {
      if (this.steps > 0 || this.signalingState !== "stable" || this.hasAsked || !this.isDue()) return;
      this.hasAsked = true;
      this.fire("negotiationneeded");
    });
  }

  /** What the other side sends to this transceiver, while it comes through. */
  sourceOf({ mid, current }: SimulatedTransceiver): MediaStreamTrack | undefined {
    // Both ends must have agreed on the direction, this one to receive and the other to send. A
    // mid of null finds nothing.
    const other = this.partner?.byMid(mid);
    const isAgreed = current && other?.current && receives(current) && sends(other.current);
    if (!isAgreed || this.connectionState !== "connected" || !this.transport.hears) return undefined;
    return other.sender.track ?? undefined;
  }

  protected override fire(type: string, fields?: object): void {
    if (!this.isClosed) super.fire(type, fields);
  }

  /** One after the other, each taking its time. What the end of the peer interrupts never ends. */
  private step<Result>(run: () => Result): Promise<Result> {
    if (this.isClosed) return Promise.reject(wrongState("The peer is closed."));
    this.steps++;
    const turn = this.lastStep;
    const step = new Promise<Result>((resolve, reject) => {
      const begin = () =>
        this.place.page.after(between(this.place.random, STEP_MS), () => {
          // The promise stays pending, and since later steps wait for it, they don't begin either.
          if (this.isClosed) return;
          this.steps--;
          try {
            resolve(run());
          } catch (error) {
            reject(error);
          }
          this.ask();
        });
      // A step that failed lets the next one begin all the same.
      turn.then(begin, begin);
    });
    this.lastStep = step;
    return step;
  }

  private enter(state: RTCSignalingState): void {
    if (this.isClosed || this.signalingState === state) return;
    this.signalingState = state;
    this.fire("signalingstatechange");
  }

  /**
   * Needs both descriptions, so the callers set theirs first. Clearing hasAsked allows the next
   * negotiationneeded.
   */
  private agree(): void {
    if (!this.remoteDescription || !this.local || this.isClosed) return;
    const { name, isReachable } = readSdp(this.remoteDescription);
    this.agreedWith = name;
    this.hasAsked = false;
    this.transport.agree(this.local.session.name, name, isReachable);
  }

  private isDue(): boolean {
    // Channels need an offer just for the first description; later ones share the connection that
    // it set up.
    const isNew = !this.local && this.channels.length > 0;
    return isNew || this.isRestarting || this.transceivers.some(({ isSettled }) => !isSettled);
  }

  private offer(iceRestart = false): Description {
    // New mids go on from the highest one: after "0" and "1" comes "2", and without any the first
    // is "0". They are kept in offered until the offer is set, since an offer may be made and
    // never used.
    let last = Math.max(-1, ...this.transceivers.map(({ mid }) => Number(mid ?? -1)));
    const sections = this.transceivers.map((one) => {
      one.offered = one.mid ?? String(++last);
      return { mid: one.offered, kind: one.kind, direction: one.direction, stream: one.stream };
    });
    return this.describe("offer", sections, iceRestart || this.isRestarting);
  }

  private answer(): Description {
    if (this.signalingState !== "have-remote-offer" || !this.remoteDescription) throw wrongState("No answer is due.");
    const offer = readSdp(this.remoteDescription);
    const sections = offer.sections.flatMap(({ mid, kind }) => {
      const one = this.byMid(mid);
      // If the offer says "sendonly", allowed is "recvonly", and a wished "sendrecv" is answered
      // with "recvonly".
      return one ? { mid, kind, direction: common(one.direction, one.allowed), stream: one.stream } : [];
    });
    // Credentials unlike those last agreed with mean a new connection or a restart, so the answer
    // gets new ones too.
    return this.describe("answer", sections, offer.name !== this.agreedWith);
  }

  private describe(type: RTCSdpType, sections: Session["sections"], isFresh: boolean): Description {
    const present = isFresh ? undefined : this.local?.session.name;
    return { type, sdp: writeSdp({ name: present ?? newId(this.place.random), peer: this.id, sections }, []) };
  }

  private remember(): Undo {
    const { local, candidates, iceGatheringState, isRestarting } = this;
    const transceivers = this.transceivers.map((one) => one.remember());
    // The offer already carries the restart. Taking it back restores the wish, so that the next
    // offer restarts ICE as well.
    this.isRestarting = false;
    return () => {
      Object.assign(this, { local, candidates, iceGatheringState, isRestarting, hasAsked: false });
      for (const undo of transceivers) undo();
    };
  }

  /** The addresses of the phone itself come first, then how the internet sees it. Offline there are none. */
  private gather(name: string): void {
    const { page, random, weather } = this.place;
    const candidates: string[] = [];
    // The array also marks this round of gathering. Once another array is in its place, timers of
    // this round do nothing; taking an offer back restores the old array and with it the old
    // round.
    this.candidates = candidates;
    this.air.set(name, this.transport);
    const isCurrent = () => this.candidates === candidates;
    const find = (type: string) => {
      // What would be found while offline is skipped, not put off.
      if (!isCurrent() || !weather().online) return;
      const candidate = `candidate:${candidates.length} 1 udp 2122260223 192.0.2.7 50000 typ ${type} generation 0`;
      candidates.push(candidate);
      this.fire("icecandidate");
    };
    const enter = (state: RTCIceGatheringState) => {
      if (!isCurrent()) return;
      this.iceGatheringState = state;
      this.fire("icegatheringstatechange");
    };
    const host = between(random, HOST_MS);
    // The second kind takes a round trip more: found at 20 ms with a latency of 40 ms, it comes at
    // 100 ms.
    const reflexive = host + 2 * this.transport.latency();
    page.after(1, () => enter("gathering"));
    page.after(host, () => find("host"));
    page.after(reflexive, () => find("srflx"));
    page.after(reflexive + between(random, [0, 5_000]), () => enter("complete"));
  }

  private add(kind: "audio" | "video", direction: Direction, isForTrack: boolean): SimulatedTransceiver {
    const transceiver = new SimulatedTransceiver(this, kind, direction, isForTrack);
    this.transceivers.push(transceiver);
    this.ask();
    return transceiver;
  }

  private byMid(mid: string | null): SimulatedTransceiver | undefined {
    return this.transceivers.find((one) => one.mid !== null && one.mid === mid);
  }

  private receive(transceiver: SimulatedTransceiver, isSent: boolean, streamId?: string): void {
    // Repeated descriptions fire no second "track" event; only a change between sending and not
    // sending counts.
    if (isSent === transceiver.isReceiving) return;
    transceiver.isReceiving = isSent;
    const { track } = transceiver.receiver;
    if (!isSent) {
      // The track leaves its streams but doesn't end, so it can be announced again when the other
      // side sends once more.
      for (const stream of this.streams.values()) {
        if (!stream.getTracks().includes(track)) continue;
        stream.removeTrack(track);
        stream.dispatchEvent(Object.assign(new Event("removetrack"), { track }));
      }
      return;
    }
    const stream = streamId ? (this.streams.get(streamId) ?? newStream(streamId, [])) : undefined;
    stream?.addTrack(track);
    if (stream) this.streams.set(stream.id, stream);
    this.fire("track", { track, streams: stream ? [stream] : [], transceiver });
  }
}
