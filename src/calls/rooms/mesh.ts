import type { Device } from "../../core/device";
import type { Description, Peer, Sender } from "../../core/device/media";
import type { Undo } from "../../core/events";
import { waitIceGathering } from "../../media/link/link";
import { tuneOpusSdp } from "../../settings/media/audio";

const CONNECT_LIMIT_MS = 15_000;
/** so long a link that was lost may come back by itself */
const GRACE_MS = 8_000;

export type LinkState = "connecting" | "connected" | "failed";

export interface MeshOptions {
  device: Pick<Device, "clock" | "media" | "uuid">;
  iceServers(): Promise<RTCIceServer[]>;
  send(peerId: string, kind: "offer" | "answer", description: Description): Promise<unknown>;
  /** what a person says from now on, or nothing when that ends */
  onStream(peerId: string, stream: MediaStream | undefined): void;
  /** A link that has failed is closed already. */
  onState(peerId: string, state: LinkState): void;
}

interface Link {
  readonly peerId: string;
  /** of its offer, which the answer repeats */
  readonly name: string;
  state: LinkState;
  peer?: Peer;
  sender?: Sender;
  stopWaiting: Undo;
}

export type RoomMesh = ReturnType<typeof createRoomMesh>;

/**
 * The audio links between this phone and others, one to a person. A step of a connection that is closed meanwhile never
 * ends, so nobody should wait for one.
 */
export function createRoomMesh({ device, iceServers, send, onStream, onState }: MeshOptions) {
  const { clock, media } = device;
  const links = new Map<string, Link>();
  let local: MediaStreamTrack | null = null;
  let isOver = false;

  const isCurrent = (link: Link) => links.get(link.peerId) === link;

  function enter(link: Link, state: LinkState): void {
    if (!isCurrent(link) || link.state === state) return;
    link.state = state;
    if (state === "failed") close(link.peerId);
    onState(link.peerId, state);
  }

  function failIn(link: Link, ms: number): void {
    link.stopWaiting();
    link.stopWaiting = clock.after(ms, () => enter(link, "failed"));
  }

  function drop(peerId: string): void {
    const link = links.get(peerId);
    if (!link) return;
    links.delete(peerId);
    link.stopWaiting();
    link.peer?.close();
  }

  function close(peerId: string): void {
    if (!links.has(peerId)) return;
    drop(peerId);
    onStream(peerId, undefined);
  }

  function watch(link: Link, peer: Peer): void {
    peer.ontrack = ({ track, streams }) => {
      if (isCurrent(link)) onStream(link.peerId, streams[0] ?? media.stream([track]));
    };
    peer.onconnectionstatechange = () => {
      const { connectionState: state } = peer;
      if (state === "failed" || state === "closed") enter(link, "failed");
      else if (state === "connected") {
        link.stopWaiting();
        enter(link, "connected");
      } else if (link.state === "connected") {
        link.stopWaiting();
        if (state === "disconnected") failIn(link, GRACE_MS);
      }
    };
  }

  /** Takes the place of any link that is there; whatever still works on that one stops at its next step. */
  async function make(peerId: string, name: string, exchange: (link: Link, peer: Peer) => Promise<void>) {
    if (isOver) return;
    drop(peerId);
    const link: Link = { peerId, name, state: "connecting", stopWaiting() {} };
    links.set(peerId, link);
    failIn(link, CONNECT_LIMIT_MS);
    onState(peerId, "connecting");
    try {
      const servers = await iceServers();
      if (!isCurrent(link)) return;
      link.peer = media.peer({ iceServers: servers, bundlePolicy: "max-bundle" });
      watch(link, link.peer);
      await exchange(link, link.peer);
    } catch {
      enter(link, "failed");
    }
  }

  /** The microphone may have changed again by the time that it is on the link. */
  async function feed(link: Link): Promise<void> {
    const track = local;
    await link.sender?.replaceTrack(track);
    if (track !== local) await feed(link);
  }

  function speakOver(link: Link, sender: Sender): void {
    link.sender = sender;
    feed(link).catch(ignore);
  }

  /** The candidates go with the description: none are sent one by one. */
  async function say(link: Link, peer: Peer, { type, sdp }: Description): Promise<void> {
    await peer.setLocalDescription({ type, sdp: roomSdp(sdp) });
    await waitIceGathering(clock, peer);
    const complete = peer.localDescription?.sdp;
    if (!complete || !isCurrent(link)) return;
    const kind = type === "offer" ? "offer" : "answer";
    await send(link.peerId, kind, { type, sdp: `${complete}a=${NAME}:${link.name}\r\n` });
  }

  return {
    dial: (peerId: string) =>
      make(peerId, device.uuid(), async (link, peer) => {
        speakOver(link, peer.addTransceiver("audio", { direction: "sendrecv" }).sender);
        await say(link, peer, await peer.createOffer());
      }),

    accept: (peerId: string, offer: Description) =>
      make(peerId, nameOf(offer), async (link, peer) => {
        await peer.setRemoteDescription(offer);
        const [first, ...more] = peer.getTransceivers();
        const audio = [first, ...more].find((one) => one?.receiver.track.kind === "audio") ?? first;
        if (audio) {
          audio.direction = "sendrecv";
          speakOver(link, audio.sender);
        }
        await say(link, peer, await peer.createAnswer());
      }),

    /** An answer to an offer that was replaced meanwhile would only spoil the new one. */
    answered(peerId: string, answer: Description): void {
      const link = links.get(peerId);
      const isAwaited = link?.peer?.signalingState === "have-local-offer" && ["", link.name].includes(nameOf(answer));
      if (isAwaited) link.peer?.setRemoteDescription(answer).catch(ignore);
    },

    /** What all links carry from this moment. */
    setLocal(track: MediaStreamTrack | null): void {
      local = track;
      for (const link of links.values()) feed(link).catch(ignore);
    },

    close,

    dispose(): void {
      isOver = true;
      for (const peerId of [...links.keys()]) close(peerId);
    },
  };
}

const roomSdp = (sdp: string): string => tuneOpusSdp(sdp, "room");

/** A line of our own, which the platform skips. */
const NAME = "x-offer";

const nameOf = ({ sdp }: Description): string => new RegExp(`^a=${NAME}:(\\S+)`, "m").exec(sdp)?.[1] ?? "";

/** A link that doesn't come about in time fails by itself. */
function ignore() {}
