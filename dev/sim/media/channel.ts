import type { Channel } from "../../../src/core/device/media";
import type { Place } from "../weather";
import { Emitter } from "./tracks";
import type { Transport } from "./transport";

/** The peer that a channel belongs to. */
interface Owner {
  readonly place: Place;
  readonly transport: Transport;
  readonly channels: readonly SimulatedChannel[];
  readonly partner?: Owner;
  /** The other side has opened one. */
  announce(label: string, key: object): SimulatedChannel;
}

type Deliver = (other: SimulatedChannel) => void;

/** Loses nothing and keeps the order, as long as the way between the peers comes back. */
export class SimulatedChannel extends Emitter implements Channel {
  onopen = null;
  onmessage = null;
  onclose = null;
  readyState: RTCDataChannelState = "connecting";
  private readonly waiting: Deliver[] = [];
  private arrivesAt = 0;
  /** The other side has heard of it, or this one from there. */
  isAnnounced = false;

  constructor(
    private readonly peer: Owner,
    readonly label: string,
    /** the same on both sides: the id of a negotiated channel, a thing of its own for one that the other side hears of */
    readonly key: number | object,
  ) {
    super();
  }

  send(text: string): void {
    if (this.readyState !== "open") throw new DOMException("The channel is not open.", "InvalidStateError");
    this.carry((other) => other.fire("message", { data: text }));
  }

  close(): void {
    if (this.readyState === "closed") return;
    this.readyState = "closed";
    this.carry((other) => other.close());
    this.peer.place.page.after(0, () => this.fire("close"));
  }

  /** The peers hear each other, for the first time or again. */
  flow(): void {
    if (this.readyState === "connecting") {
      this.readyState = "open";
      if (typeof this.key === "object") this.carry(() => {});
      this.fire("open");
    }
    this.deliver();
    this.other()?.deliver();
  }

  private other(): SimulatedChannel | undefined {
    return this.peer.partner?.channels.find(({ key }) => key === this.key);
  }

  private announce(partner: Owner): SimulatedChannel | undefined {
    if (typeof this.key === "number" || this.isAnnounced) return undefined;
    this.isAnnounced = true;
    return partner.announce(this.label, this.key);
  }

  private carry(deliver: Deliver): void {
    const { world } = this.peer.place;
    this.arrivesAt = Math.max(this.arrivesAt, world.now() + this.peer.transport.latency());
    world.after(this.arrivesAt - world.now(), () => {
      this.waiting.push(deliver);
      this.deliver();
    });
  }

  private deliver(): void {
    const { partner, transport } = this.peer;
    while (this.waiting.length > 0 && partner && transport.hears) {
      const other = this.other() ?? this.announce(partner);
      // An app that was opened anew knows nothing of it.
      if (!other && this.isAnnounced) this.waiting.length = 0;
      if (!other || other.readyState === "connecting") return;
      const deliver = this.waiting.shift();
      if (other.readyState === "open") deliver?.(other);
    }
  }
}
