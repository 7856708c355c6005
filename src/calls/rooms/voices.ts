import type { Device } from "../../core/device";
import type { Description } from "../../core/device/media";
import type { Undo } from "../../core/events";
import type { SpeakingWatcher } from "../../media/capture/speaking";
import type { RoomMember } from "../records";
import { dialerOf, redialDelay, wantedLinks } from "./links";
import { createRoomMesh, type LinkState, type MeshOptions } from "./mesh";
import { createRoomSounds } from "./sounds";

/** What one phone tells another through the server. */
export interface RoomSignal {
  from: string;
  kind: string;
  data: Description;
}

export type RoomLinks = Readonly<Record<string, LinkState>>;

export interface VoicesOptions extends Pick<MeshOptions, "iceServers" | "send"> {
  device: Pick<Device, "clock" | "media" | "page" | "uuid">;
  selfId: string;
  watchSpeaking?: ((onChange: (ids: string[]) => void) => SpeakingWatcher) | undefined;
  onLinks(links: RoomLinks): void;
  /** user ids, and "me" */
  onSpeaking(ids: string[]): void;
}

/** so long one waits for the offer of somebody who should send one */
const PATIENCE_MS = 6_000;
/** An offer from whoever doesn't send any: a wish for one. */
const WISH: Description = { type: "offer", sdp: "" };

/** What stands between this phone and another one that it should be linked with. */
interface Road {
  /** in a row */
  failures: number;
  stopWaiting: Undo;
}

/** Everybody whom a person hears in a room, and who hears that person: makes the links, and repairs them. */
export function createRoomVoices(options: VoicesOptions) {
  const { device, selfId, iceServers, send } = options;
  const roomSound = createRoomSounds(device);
  const watcher = options.watchSpeaking?.(options.onSpeaking);
  /** by user id: everybody to be linked with */
  const roads = new Map<string, Road>();
  let blocked: readonly string[] = [];
  /** Whom a host has silenced. Their phone may send all the same. */
  let silenced: readonly string[] = [];
  const streams = new Map<string, MediaStream>();
  let links: RoomLinks = {};

  const mesh = createRoomMesh({
    device,
    iceServers,
    send,
    onStream(peerId, stream) {
      if (stream) streams.set(peerId, stream);
      else streams.delete(peerId);
      hear(peerId);
      watcher?.watch(peerId, stream);
    },
    onState(peerId, state) {
      show({ ...links, [peerId]: state });
      const failures = roads.get(peerId)?.failures ?? 0;
      if (state === "connecting") plan(peerId, failures);
      else if (state === "connected") plan(peerId, 0);
      else plan(peerId, failures + 1, isDialer(peerId) ? redialDelay(failures + 1) : undefined);
    },
  });

  const isDialer = (peerId: string) => dialerOf(selfId, peerId) === selfId;

  function show(next: RoomLinks): void {
    links = next;
    options.onLinks(next);
  }

  function hear(peerId: string): void {
    const stream = streams.get(peerId);
    if (stream && !silenced.includes(peerId)) roomSound.play(peerId, stream);
    else roomSound.stop(peerId);
  }

  /** What is to happen on a road unless something else does before. Without a time, nothing. */
  function plan(peerId: string, failures: number, ms?: number): void {
    const road = roads.get(peerId);
    if (!road) return;
    road.stopWaiting();
    road.failures = failures;
    road.stopWaiting = ms === undefined ? nothing : device.clock.after(ms, () => call(peerId));
  }

  function call(peerId: string): void {
    if (isDialer(peerId)) void mesh.dial(peerId);
    else send(peerId, "offer", WISH).catch(nothing);
  }

  function forget(peerId: string): void {
    roads.get(peerId)?.stopWaiting();
    roads.delete(peerId);
    mesh.close(peerId);
    const { [peerId]: _, ...others } = links;
    if (peerId in links) show(others);
  }

  return {
    /** To be told whenever somebody may have come, gone, sat down or stood up. */
    follow(members: readonly RoomMember[], blockedIds: readonly string[]): void {
      const wanted = wantedLinks(selfId, members, blockedIds);
      blocked = blockedIds;
      const before = silenced;
      silenced = members.filter(({ forcedMute }) => forcedMute).map(({ id }) => id);
      for (const peerId of streams.keys()) if (before.includes(peerId) !== silenced.includes(peerId)) hear(peerId);
      for (const peerId of new Set([...roads.keys(), ...Object.keys(links)]))
        if (!wanted.includes(peerId)) forget(peerId);
      for (const peerId of wanted) {
        if (roads.has(peerId)) continue;
        roads.set(peerId, { failures: 0, stopWaiting: nothing });
        // An offer may have been here before the news of who sent it.
        if (!(peerId in links)) plan(peerId, 0, isDialer(peerId) ? 0 : PATIENCE_MS);
      }
    },

    receive({ from, kind, data }: RoomSignal): void {
      if (blocked.includes(from)) return;
      if (kind === "answer") mesh.answered(from, data);
      else if (kind !== "offer") return;
      else if (isDialer(from)) plan(from, 0, 0);
      else void mesh.accept(from, data);
    },

    /** What the others hear from now on. */
    speak(track: MediaStreamTrack | undefined): void {
      mesh.setLocal(track ?? null);
      watcher?.watch("me", track && device.media.stream([track]));
    },

    /** Begins again with everybody. */
    reconnect(): void {
      for (const peerId of roads.keys()) {
        mesh.close(peerId);
        plan(peerId, 0, 0);
      }
      show({});
    },

    /** Tries again where it was given up. */
    resume(): void {
      for (const peerId of roads.keys()) if (links[peerId] === "failed") plan(peerId, 0, 0);
    },

    stop(): void {
      for (const { stopWaiting } of roads.values()) stopWaiting();
      roads.clear();
      mesh.dispose();
      roomSound.stopAll();
      watcher?.stop();
    },
  };
}

function nothing() {}
