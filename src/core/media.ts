import type { Device } from "./device";
import { emit, listen, type Undo } from "./events";
import type { CallMode, Person } from "./records";

const EARLY_CALL_MS = 10_000;
let areCallsPlaced = false;
/** asked for right after the start, before the part that places calls was there */
let earlyCall: { call: Person & { mode: CallMode }; until: number } | undefined;

export function startVoiceCall(peer: Person, mode: CallMode = "audio"): void {
  const call = { ...peer, mode };
  if (!areCallsPlaced) earlyCall = { call, until: performance.now() + EARLY_CALL_MS };
  emit("voice-call", call);
}

/** Whoever places calls says so; a call that was asked for just before is asked for again. */
export function callsArePlaced(): Undo {
  areCallsPlaced = true;
  if (earlyCall && performance.now() < earlyCall.until) emit("voice-call", earlyCall.call);
  earlyCall = undefined;
  return () => {
    areCallsPlaced = false;
  };
}

export function openGroupCallPicker(): void {
  emit("group-call-pick");
}

export function requestGroupCall(userIds: string[]): void {
  emit("group-call-start", { userIds });
}

/** Every player says so right before it plays, so that one medium is heard at a time. */
export function announceMedium(element: HTMLMediaElement): void {
  emit("audio-playing", element);
}

/** Nothing is heard any more, as if another medium had begun. Calls and rooms go on. */
export const hushMedia = (): void => void emit("audio-playing", new Audio());

/** The other half: pauses the element as soon as another medium starts. */
export function yieldToOthers(element: HTMLMediaElement): Undo {
  return listen("audio-playing", (playing) => {
    if (playing === element) return;
    element.pause();
    if (playing === null) void leaveFullscreen(element);
  });
}

/** The same as a `ref`, for as long as the element stands. */
export const joinOthers = (element: HTMLMediaElement | null) => (element ? yieldToOthers(element) : undefined);

/** Whoever stops all media is a call, which would ring behind a full screen. */
export async function leaveFullscreen(element: Element): Promise<void> {
  if (document.fullscreenElement !== element) return;
  await document.exitFullscreen().catch(() => {
    // It has been left already.
  });
}

export function stopTracks(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop();
}

export function stopAllMedia({ events, page }: Pick<Device, "events" | "page">): void {
  events.emit("audio-playing", null);
  page.pauseMedia();
}
