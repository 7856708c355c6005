import type { Undo } from "../../../src/core/events";
import { between } from "../random";
import type { Place } from "../weather";

/** Every transport by the names that its descriptions gave it. */
export type Air = Map<string, Transport>;

// Chromium's own times.
const SILENCE_MS: [number, number] = [5_000, 7_000];
const GIVE_UP_MS = 10_000;
const SEARCH_MS = 15_000;

type Phase = "new" | "checking" | "connected" | "disconnected" | "failed";

/** Finds a way to the other phone, and notices as slowly as a real one when it is gone. */
export class Transport {
  ice: RTCIceConnectionState = "new";
  connection: RTCPeerConnectionState = "new";
  partner?: Transport;
  private phase: Phase = "new";
  private names = "";
  private theirs = "";
  private isReachable = false;
  private way = { isOpen: false };
  private heard = false;
  private hasConnected = false;
  private isClosed = false;
  private cancel: Undo = () => {};

  constructor(
    private readonly air: Air,
    readonly place: Place,
    private readonly tell: (what: "iceconnectionstatechange" | "connectionstatechange" | "flow") => void,
  ) {}

  /** Something comes from the other side, and goes there. */
  get hears(): boolean {
    const { partner, place } = this;
    const isOnline = place.weather().online && partner?.place.weather().online === true;
    return this.way.isOpen && isOnline && partner.isThere;
  }

  get isThere(): boolean {
    return !this.isClosed && this.place.isOpen();
  }

  /** ms on the way, as the weather at both ends has it */
  latency(): number {
    const delay = ({ place }: Transport) => between(place.random, place.weather().delay);
    return (delay(this) + delay(this.partner ?? this)) / 2;
  }

  /** Both descriptions are there. A way that is open stays in use until there is a new one. */
  agree(mine: string, theirs: string, isReachable: boolean): void {
    const names = `${mine} ${theirs}`;
    if (names === this.names) return;
    this.names = names;
    this.theirs = theirs;
    this.isReachable = isReachable;
    const other = this.air.get(theirs);
    const hasAgreed = other?.names === `${theirs} ${mine}` && other.isThere;
    if (hasAgreed && (isReachable || other.isReachable)) this.meet(other);
    this.search();
  }

  /** Even one that had failed tries again. */
  private search(): void {
    if (this.phase === "new" || this.phase === "failed") this.enter(this.hasConnected ? "disconnected" : "checking");
    this.wait();
  }

  private meet(other: Transport): void {
    const way = { isOpen: true };
    for (const [end, partner] of [
      [this, other],
      [other, this],
    ] as const) {
      // Another app has to be agreed with anew, though the way stands.
      if (end.partner && end.partner !== partner) end.enter("checking");
      end.partner = partner;
    }
    for (const end of [this, other]) {
      end.way = way;
      end.look();
      end.search();
      end.loseWayIn(between(end.place.random, end.place.weather().linkLife));
    }
  }

  /** From then on nothing comes through until both sides have agreed anew. */
  loseWayIn(ms: number): void {
    if (!Number.isFinite(ms)) return;
    const way = this.way;
    this.place.world.after(ms, () => {
      way.isOpen = false;
      this.look();
      this.partner?.look();
    });
  }

  /** To be called whenever something has changed on the way. */
  look(): void {
    if (this.hears === this.heard || !this.isThere) return;
    this.heard = this.hears;
    this.wait();
    if (this.heard && this.phase === "connected") this.tell("flow");
  }

  close(): void {
    this.isClosed = true;
    this.cancel();
    this.partner?.look();
  }

  /** Prepares what comes next if nothing changes. */
  private wait(): void {
    this.cancel();
    const [phase, ms] = this.next();
    if (phase === this.phase) return;
    this.cancel = this.place.page.after(ms, () => {
      if (phase !== "failed" || !this.isAnswered()) this.enter(phase);
      this.wait();
    });
  }

  private next(): [phase: Phase, ms: number] {
    const phase = this.phase;
    if (phase === "connected" && !this.heard) return ["disconnected", between(this.place.random, SILENCE_MS)];
    if (phase !== "checking" && phase !== "disconnected") return [phase, 0];
    if (this.heard) return ["connected", 2 * this.latency()];
    return ["failed", phase === "checking" ? SEARCH_MS : GIVE_UP_MS];
  }

  /** The other side hears the search, but doesn't have our description yet. */
  private isAnswered(): boolean {
    const other = this.air.get(this.theirs);
    return this.phase === "checking" && other?.isThere === true && other.names === "";
  }

  private enter(phase: Phase): void {
    this.phase = phase;
    // To ICE, a connection that has failed is still only a disconnected one.
    const ice = phase === "failed" ? "disconnected" : phase;
    if (ice !== this.ice) {
      this.ice = ice;
      this.tell("iceconnectionstatechange");
    }
    this.connection = phase === "checking" ? "connecting" : phase;
    // Who has given up doesn't answer any more either.
    if (phase === "failed") this.way.isOpen = false;
    this.tell("connectionstatechange");
    if (phase !== "connected") return;
    this.hasConnected = true;
    this.tell("flow");
  }
}
