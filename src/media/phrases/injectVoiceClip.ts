import { base64ToBytes } from "../../core/base64";
import { type Clock, untilAborted } from "../../core/device";
import type { Sender } from "../../core/device/media";
import { announceClips } from "./phrases";
import type { PhraseLanguage } from "./texts";

interface VoiceClip {
  clock: Clock;
  /** what carries the microphone to the other side */
  sender: Sender;
  mic: MediaStreamTrack;
  /** the whole file, in any format that the phone can play */
  audioBytes: ArrayBuffer;
  lang: PhraseLanguage;
  speed: number;
  signal: AbortSignal;
  /** The other side begins to hear it, or hears the microphone again. */
  announce(isActive: boolean): void;
}

const SLOWEST = 0.8;
const FASTEST = 1.2;
/** seconds, at the slowest speed, with the notice in front */
const LONGEST = 14;
const TIMEOUT_MS = 15_000;
const START_SECONDS = 0.08;
const PAUSE_SECONDS = 0.12;

/** Plays a recording to the other side of a call in place of the microphone, behind a notice that it is synthetic. */
export async function injectVoiceClip(clip: VoiceClip): Promise<void> {
  const { sender, mic, audioBytes, lang, signal, announce } = clip;
  signal.throwIfAborted();
  const context = new AudioContext();
  const output = context.createMediaStreamDestination();
  const [voice] = output.stream.getAudioTracks() as [MediaStreamTrack];
  /** Nothing more is heard of it, though the way back to the microphone may take a moment. */
  const silence = () => {
    voice.stop();
    context.close().catch(() => {
      // It is closed already.
    });
  };
  signal.addEventListener("abort", silence);
  let isCarried = false;
  let isAnnounced = false;
  try {
    await untilAborted(context.resume(), signal);
    const sounds = [base64ToBytes(announceClips[lang]).buffer, audioBytes.slice(0)];
    const decoded = Promise.all(sounds.map((sound) => context.decodeAudioData(sound)));
    const [notice, phrase] = (await untilAborted(decoded, signal)) as [AudioBuffer, AudioBuffer];
    if (phrase.duration === 0 || notice.duration + phrase.duration / SLOWEST > LONGEST) throw new Error("duration");
    if (sender.track !== mic || mic.readyState !== "live") throw new Error("inactive-sender");
    await sender.replaceTrack(voice);
    isCarried = true;
    signal.throwIfAborted();
    isAnnounced = true;
    announce(true);
    await play(clip, output, notice, phrase);
  } finally {
    signal.removeEventListener("abort", silence);
    silence();
    try {
      if (isCarried && sender.track === voice && mic.readyState === "live") await sender.replaceTrack(mic);
    } finally {
      if (isAnnounced) announce(false);
    }
  }
}

async function play(
  { clock, speed, signal }: VoiceClip,
  output: MediaStreamAudioDestinationNode,
  notice: AudioBuffer,
  phrase: AudioBuffer,
): Promise<void> {
  const { context } = output;
  const start = (buffer: AudioBuffer, at: number, playbackRate = 1) => {
    const source = new AudioBufferSourceNode(context, { buffer, playbackRate });
    source.connect(output);
    source.start(at);
    return source;
  };
  const begin = context.currentTime + START_SECONDS;
  start(notice, begin);
  const last = start(phrase, begin + notice.duration + PAUSE_SECONDS, Math.min(FASTEST, Math.max(SLOWEST, speed)));
  let stopWaiting = () => {};
  const isOver = new Promise<void>((resolve, reject) => {
    last.onended = () => resolve();
    stopWaiting = clock.after(TIMEOUT_MS, () => reject(new Error("synth-timeout")));
  });
  await untilAborted(isOver, signal).finally(stopWaiting);
}
