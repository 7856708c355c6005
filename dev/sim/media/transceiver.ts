import type { PeerReport, Sender, Transceiver } from "../../../src/core/device/media";
import type { Undo } from "../../../src/core/events";
import { between, newId } from "../random";
import type { Place } from "../weather";
import { common, type Direction, type Session, sends } from "./sdp";
import { liveSource, newTrack, setSource } from "./tracks";
import type { Transport } from "./transport";

/** The peer that a transceiver belongs to. */
interface Owner {
  readonly place: Place;
  readonly transport: Transport;
  readonly isClosed: boolean;
  /** What was agreed doesn't hold any more. */
  ask(): void;
  sourceOf(transceiver: SimulatedTransceiver): MediaStreamTrack | undefined;
}

const REPLACE_MS: [number, number] = [1, 15];
const PACKETS_PER_MS = { audio: 1 / 20, video: 1 / 8 };
const FRAMES_PER_MS = 1 / 66;

export class SimulatedTransceiver implements Transceiver {
  mid: string | null = null;
  /** the mid in the offer that is being made */
  offered = "";
  /** the stream that the sender's track belongs to */
  stream?: string;
  /** what this side said last, out of what the other side allowed */
  said?: Direction;
  allowed: Direction = "sendrecv";
  /** what both have agreed on */
  current: Direction | null = null;
  isReceiving = false;
  hasSent = false;
  readonly sender: SimulatedSender;
  readonly receiver: { track: MediaStreamTrack };
  private readonly counted;

  constructor(
    private readonly peer: Owner,
    readonly kind: "audio" | "video",
    private wished: Direction,
    /** made for a track, and free for one that the other side offers */
    readonly isForTrack: boolean,
  ) {
    this.sender = new SimulatedSender(peer, kind);
    this.receiver = { track: newTrack(kind, newId(peer.place.random)) };
    this.counted = { at: peer.place.page.now(), received: 0, lost: 0, frames: 0 };
    setSource(this.receiver.track, () => peer.sourceOf(this));
  }

  get direction(): Direction {
    return this.wished;
  }
  set direction(direction: Direction) {
    this.wished = direction;
    this.peer.ask();
  }

  get isSettled(): boolean {
    return this.mid !== null && common(this.wished, this.allowed) === this.said;
  }

  /** This side's description is set. */
  say({ sections }: Session, isAnswer: boolean): void {
    const section = sections.find(({ mid }) => mid === (isAnswer ? this.mid : this.offered));
    if (!section) return;
    this.mid = section.mid;
    this.said = section.direction;
    if (isAnswer) this.settle(section.direction);
    else this.allowed = "sendrecv";
  }

  /** The other side's description is set. */
  hear(allowed: Direction, isAnswer: boolean): void {
    if (isAnswer) this.settle(common(this.said ?? "inactive", allowed));
    else this.allowed = allowed;
  }

  private settle(direction: Direction): void {
    this.current = direction;
    this.hasSent ||= sends(direction);
  }

  /** Gives the way back to before an offer. */
  remember(): Undo {
    const { mid, said, allowed } = this;
    return () => void Object.assign(this, { mid, said, allowed });
  }

  /** Packets since the last time, lost as the weather at both ends has it. */
  count(): PeerReport {
    const { transport, place } = this.peer;
    const now = place.page.now();
    const passed = liveSource(this.receiver.track) ? now - this.counted.at : 0;
    const lost = Math.max(place.weather().lost, transport.partner?.place.weather().lost ?? 0);
    const packets = Math.round(passed * PACKETS_PER_MS[this.kind]);
    const missing = Math.round(packets * lost);
    this.counted.at = now;
    this.counted.lost += missing;
    this.counted.received += packets - missing;
    if (this.kind === "video") this.counted.frames += Math.round(passed * FRAMES_PER_MS);
    const { received: packetsReceived, lost: packetsLost, frames: framesDecoded } = this.counted;
    return { type: "inbound-rtp", kind: this.kind, packetsReceived, packetsLost, framesDecoded };
  }
}

class SimulatedSender implements Sender {
  track: MediaStreamTrack | null = null;
  private parameters: RTCRtpSendParameters = {
    transactionId: "",
    encodings: [{}],
    codecs: [],
    headerExtensions: [],
    rtcp: {},
  };
  private isRead = false;

  constructor(
    private readonly peer: Owner,
    private readonly kind: string,
  ) {}

  async replaceTrack(track: MediaStreamTrack | null): Promise<void> {
    if (this.peer.isClosed) throw new DOMException("The peer is closed.", "InvalidStateError");
    if (track && track.kind !== this.kind) throw new TypeError("The track is of another kind.");
    const { page, random } = this.peer.place;
    await new Promise<void>((resume) => page.after(between(random, REPLACE_MS), resume));
    this.track = track;
  }

  getParameters(): RTCRtpSendParameters {
    this.isRead = true;
    return structuredClone(this.parameters);
  }

  async setParameters(parameters: RTCRtpSendParameters): Promise<void> {
    if (!this.isRead) throw new DOMException("The parameters have to be read first.", "InvalidStateError");
    this.isRead = false;
    this.parameters = structuredClone(parameters);
  }
}
