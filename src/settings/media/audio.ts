/*
 * Turns a noise mode into microphone constraints, an audio bitrate and an Opus profile.
 * `tuneOpusSdp` writes a profile into a session description by editing its text with `splice`, and
 * returns the text unchanged when it offers no Opus.
 */
import type { NoiseMode } from "./choices";

/** `voiceIsolation` is newer than the standard types. */
type MicConstraints = MediaTrackConstraints & { voiceIsolation?: ConstrainBoolean };

/**
 * "auto" and "clarity" share the default and differ only in the bitrate. The values are wishes,
 * not `exact` demands, so a microphone that can't meet them still opens.
 */
export function micConstraints(mode: NoiseMode): MicConstraints {
  const processing = (echoCancellation: boolean, noiseSuppression: boolean, autoGainControl: boolean) => ({
    channelCount: 1,
    sampleRate: 48_000,
    echoCancellation,
    noiseSuppression,
    autoGainControl,
  });
  switch (mode) {
    case "natural":
      return processing(true, false, false);
    case "music":
      return { ...processing(false, false, false), channelCount: { ideal: 2 } };
    case "echo":
      return processing(true, false, true);
    case "strong":
      return { ...processing(true, true, true), voiceIsolation: { ideal: true } };
    default:
      return processing(true, true, true);
  }
}

export function audioBitrateFor(mode: NoiseMode, bitrate: number): number {
  if (mode === "music") return 96_000;
  // Clarity has a floor: 24_000 becomes 40_000, while 64_000 stays.
  return mode === "clarity" ? Math.max(40_000, bitrate) : bitrate;
}

export const audioEncodingParams = (maxBitrate: number) =>
  ({ maxBitrate, priority: "high", networkPriority: "high" }) as const;

const opus = (bitrate: number, { stereo = 0, pauses = 0 } = {}) =>
  `minptime=10;useinbandfec=1;usedtx=${pauses};stereo=${stereo};sprop-stereo=${stereo};maxaveragebitrate=${bitrate};maxplaybackrate=48000;cbr=0`;

export const OPUS_PROFILES = {
  call: opus(48_000),
  music: opus(128_000, { stereo: 1 }),
  /** sends nothing while a person is silent: most people in a room are */
  room: opus(24_000, { pauses: 1 }),
};
type OpusProfile = keyof typeof OPUS_PROFILES;

export const opusProfileFor = (mode: NoiseMode): OpusProfile => (mode === "music" ? "music" : "call");

/** Sets the codec's parameters in an offer or answer and leaves every other byte alone. */
export function tuneOpusSdp(sdp: string, profile: OpusProfile): string {
  const rtpmap = /^a=rtpmap:(\d+) opus\/48000\/2.*$/im.exec(sdp);
  if (!rtpmap) return sdp;
  const line = `a=fmtp:${rtpmap[1]} ${OPUS_PROFILES[profile]}`;
  // The space after the number keeps payload 11 from matching 111. The dot stops before "\r", so
  // the line ending survives the replacement.
  const present = new RegExp(`^a=fmtp:${rtpmap[1]} .*$`, "m").exec(sdp);
  const tuned = present
    ? splice(sdp, present.index, present[0].length, line)
    : splice(sdp, rtpmap.index + rtpmap[0].length, 0, `\r\n${line}`);

  // Positions are taken from the tuned text, since the splice has moved what follows.
  const at = tuned.indexOf(line);
  const sections = [...tuned.matchAll(/^m=/gm)].map(({ index }) => index);
  const start = sections.filter((index) => index < at).at(-1);
  const end = sections.find((index) => index > at);
  // Only the section that holds the line counts; a packet time under another "m=" doesn't. Without
  // any section none is added.
  if (start === undefined || /^a=ptime:/m.test(tuned.slice(start, end))) return tuned;
  return splice(tuned, at + line.length, 0, "\r\na=ptime:20");
}

const splice = (text: string, at: number, remove: number, insert: string) =>
  text.slice(0, at) + insert + text.slice(at + remove);
