/*
 * Gives the app the browser's capture, recording, playback and peer connections under the `Media`
 * interface. `offers` looks only at whether an API exists; permission is settled when a capture is
 * asked for.
 */
import type { Media, Peer, Recorder } from "./media";

const CAPTURES = {
  microphone: "getUserMedia",
  camera: "getUserMedia",
  screen: "getDisplayMedia",
} as const;

export const browserMedia: Media = {
  // Pages without a secure address have no `mediaDevices`, old web views no capture of the screen.
  offers: (what) =>
    what === "peer"
      ? "RTCPeerConnection" in globalThis
      : typeof navigator.mediaDevices?.[CAPTURES[what]] === "function",
  // Ask `offers` first: without `mediaDevices` this throws at once instead of giving a promise
  // that rejects.
  microphone: (audio) => navigator.mediaDevices.getUserMedia({ audio }),
  camera: (video) => navigator.mediaDevices.getUserMedia({ video }),
  screen: (video) => navigator.mediaDevices.getDisplayMedia({ video, audio: false }),
  blackPicture,
  stream: (tracks) => new MediaStream(tracks),
  records: (type = "") => "MediaRecorder" in globalThis && MediaRecorder.isTypeSupported(type),
  recorder: (stream, options) => new MediaRecorder(stream, options) as Recorder,
  sound: () => new Audio(),
  peer: (configuration) => new RTCPeerConnection(configuration) as Peer,
};

function blackPicture(): MediaStreamTrack {
  const canvas = document.createElement("canvas");
  canvas.width = canvas.height = 16;
  // The default fill is opaque black; an unpainted canvas would be transparent.
  canvas.getContext("2d")?.fillRect(0, 0, 16, 16);
  // With a rate of 0 the canvas isn't sampled as time goes by, which is enough for a picture that
  // never changes.
  return canvas.captureStream(0).getVideoTracks()[0] as MediaStreamTrack;
}
