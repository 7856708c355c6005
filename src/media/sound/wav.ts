import { latin, viewOf } from "../../core/bytes";

// WAV files of uncompressed 16-bit sound, at most a minute long: what the speech engine and the sound tools work on.

export type Bytes = Uint8Array<ArrayBuffer>;

interface Format {
  channels: 1 | 2;
  /** frames in a second */
  rate: number;
  /** bytes of a frame */
  stride: number;
}

/** Where the samples of a file lie. A frame is one sample of each channel. */
export interface WavInfo extends Format {
  /** the byte at which the first frame begins */
  data: number;
  frames: number;
}

export interface OpenWav extends WavInfo {
  view: DataView;
}

export const MAX_WAV_BYTES = 12_000_000;
const MIN_WAV_BYTES = 46;
const MAX_SECONDS = 60;
export const WAV_HEADER_BYTES = 44;
const FORMAT_BYTES = 16;
const PCM = 1;

const TOOL_RATES = [8_000, 16_000, 24_000, 32_000, 44_100, 48_000];
const SPEECH_RATES = [...TOOL_RATES, 11_025, 22_050];

/** Null for anything but a file that is sound in every part. */
export const parseWav = (bytes: Bytes): WavInfo | null => read(bytes, SPEECH_RATES);

/** The same for the sound tools, which know fewer rates. */
export const parseToolWav = (bytes: Bytes): WavInfo | null => read(bytes, TOOL_RATES);

const hasGoodSize = (size: number) => size >= MIN_WAV_BYTES && size <= MAX_WAV_BYTES;

function read(bytes: Bytes, rates: number[]): WavInfo | null {
  if (!hasGoodSize(bytes.length)) return null;
  const view = viewOf(bytes);
  if (latin(bytes, 0, 4) !== "RIFF" || latin(bytes, 8, 12) !== "WAVE") return null;
  if (view.getUint32(4, true) !== bytes.length - 8) return null;

  let format: Format | null = null;
  let samples: Pick<WavInfo, "data" | "frames"> | null = null;
  for (let at = 12; at < bytes.length; ) {
    if (bytes.length - at < 8) return null;
    const type = latin(bytes, at, at + 4);
    const size = view.getUint32(at + 4, true);
    const data = at + 8;
    at = data + size + (size % 2);
    if (at > bytes.length) return null;
    if (type === "fmt ") {
      format = !format && size === FORMAT_BYTES ? readFormat(view, data, rates) : null;
      if (!format) return null;
    }
    if (type === "data") {
      if (samples || !format || size === 0 || size % format.stride !== 0) return null;
      samples = { data, frames: size / format.stride };
    }
  }
  if (!format || !samples || samples.frames > format.rate * MAX_SECONDS) return null;
  return { ...format, ...samples };
}

function readFormat(view: DataView, at: number, rates: number[]): Format | null {
  const channels = view.getUint16(at + 2, true);
  const rate = view.getUint32(at + 4, true);
  const stride = view.getUint16(at + 12, true);
  const isKnown =
    view.getUint16(at, true) === PCM &&
    (channels === 1 || channels === 2) &&
    rates.includes(rate) &&
    stride === channels * 2 &&
    view.getUint32(at + 8, true) === stride * rate &&
    view.getUint16(at + 14, true) === 16;
  return isKnown ? { channels, rate, stride } : null;
}

/** The bytes of a chosen file, or nothing when it is none that `parseWav` takes. */
export const readWavFile = (file: File): Promise<Bytes | null> => readFile(file, parseWav);
export const readToolWavFile = (file: File): Promise<Bytes | null> => readFile(file, parseToolWav);

async function readFile(file: File, parse: typeof parseWav): Promise<Bytes | null> {
  if (!/\.wav$/i.test(file.name) || !hasGoodSize(file.size)) return null;
  const bytes = new Uint8Array(await file.arrayBuffer());
  return parse(bytes) && bytes;
}

export function openWav(bytes: Bytes): OpenWav {
  const wav = parseWav(bytes);
  if (!wav) throw new Error("wav");
  return { ...wav, view: viewOf(bytes) };
}

export function openToolWav(bytes: Bytes): OpenWav {
  const wav = parseToolWav(bytes);
  if (!wav) throw new Error("unsupported");
  return { ...wav, view: viewOf(bytes) };
}

export const sampleAt = ({ view, data, stride }: OpenWav, frame: number, channel = 0): number =>
  view.getInt16(data + frame * stride + channel * 2, true);

export function wavSeconds(bytes: Bytes): number {
  const { frames, rate } = openToolWav(bytes);
  return frames / rate;
}

export function wavDurationMs(bytes: Bytes): number {
  const { frames, rate } = openWav(bytes);
  return Math.floor((frames * 1000) / rate);
}

/** From the scale of -1 to 1, on which the platform holds sound, to that of `writeWav`. */
export const toInt16 = (value = 0): number => Math.max(-1, Math.min(1, value)) * 32_767;

/** A whole file of silence, whose sound begins at `WAV_HEADER_BYTES`. */
export function silentWav(rate: number, channels: number, frames: number): Bytes {
  const stride = channels * 2;
  const size = frames * stride;
  const bytes = new Uint8Array(WAV_HEADER_BYTES + size);
  const view = viewOf(bytes);
  const name = (at: number, letters: string) => bytes.set(new TextEncoder().encode(letters), at);
  name(0, "RIFF");
  view.setUint32(4, bytes.length - 8, true);
  name(8, "WAVEfmt ");
  view.setUint32(16, FORMAT_BYTES, true);
  view.setUint16(20, PCM, true);
  view.setUint16(22, channels, true);
  view.setUint32(24, rate, true);
  view.setUint32(28, rate * stride, true);
  view.setUint16(32, stride, true);
  view.setUint16(34, 16, true);
  name(36, "data");
  view.setUint32(40, size, true);
  return bytes;
}

/** A whole file. `sample` is asked for each value on the 16-bit scale; a fraction is rounded, halves upwards. */
export function writeWav(
  rate: number,
  channels: number,
  frames: number,
  sample: (frame: number, channel: number) => number,
): Bytes {
  const bytes = silentWav(rate, channels, frames);
  const view = viewOf(bytes);
  let at = WAV_HEADER_BYTES;
  for (let frame = 0; frame < frames; frame++)
    for (let channel = 0; channel < channels; channel++, at += 2)
      view.setInt16(at, Math.max(-32_768, Math.min(32_767, Math.round(sample(frame, channel)))), true);
  return bytes;
}
