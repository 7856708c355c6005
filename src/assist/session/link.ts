import type { Device } from "../../core/device";
import type { Undo } from "../../core/events";
import type { SendFrame } from "./channel";
import type { AssistDescription } from "./record";

// The direct link between the two phones, as a session uses it. Whoever opens one closes it.

interface LinkOptions {
  device: Pick<Device, "clock" | "media">;
  iceServers: RTCIceServer[];
  /** The link is being repaired, or works again. */
  onRecovering(isRecovering: boolean): void;
  /** a frame of the other side that is no heartbeat */
  onMessage(text: string): void;
  /** It has ended by itself, "failed" when it couldn't be repaired. Not called after `close`. */
  onClosed(reason: "closed" | "failed"): void;
  onAudio(stream: MediaStream): void;
  /** The two are connected for the first time. */
  onOpen(): void;
}

export interface OwnerLinkOptions extends LinkOptions {
  /** the screen */
  stream: MediaStream;
  publishOffer(offer: AssistDescription): Promise<unknown>;
  /** the answer to the offer of this generation; fails when none comes */
  waitAnswer(signal: AbortSignal, gen: number): Promise<AssistDescription>;
  /** Frames can be sent: at first, and whenever the other side has opened its app anew. */
  onChannel(): void;
}

export interface HelperLinkOptions extends LinkOptions {
  waitOffer(signal: AbortSignal): Promise<AssistDescription>;
  publishAnswer(answer: AssistDescription): Promise<unknown>;
  onStream(stream: MediaStream): void;
}

interface Link {
  send: SendFrame;
  /** What the other side hears of this one, or nothing. */
  setMic(track: MediaStreamTrack | null): Promise<void>;
  close(): void;
}

export interface OwnerLink extends Link {
  /** Sends one more sound; gives what takes it away. */
  addSend(track: MediaStreamTrack): Promise<Undo>;
  /** Whether the helper's microphone has been open since the last time that this was asked. */
  hasHeard(): Promise<boolean>;
}

export interface HelperLink extends Link {
  accept(offer: AssistDescription): Promise<void>;
}

/** Both fail when the first exchange does, and leave nothing open then. */
export type OpenOwnerLink = (options: OwnerLinkOptions, signal: AbortSignal) => Promise<OwnerLink>;
export type OpenHelperLink = (options: HelperLinkOptions, signal: AbortSignal) => Promise<HelperLink>;
