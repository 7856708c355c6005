import { device } from "../../core/app";

export interface StudioFormat {
  type: string;
  extension: "mp4" | "webm";
}

/** The likeliest to play elsewhere first. */
export const STUDIO_FORMATS: readonly StudioFormat[] = [
  { type: "video/mp4;codecs=avc1.42001f,mp4a.40.2", extension: "mp4" },
  { type: "video/webm;codecs=vp9,opus", extension: "webm" },
  { type: "video/webm;codecs=vp8,opus", extension: "webm" },
  { type: "video/webm", extension: "webm" },
];

/** Nothing where the phone can't record at all. */
export const pickStudioFormat = (records = device.media.records, formats = STUDIO_FORMATS): StudioFormat | undefined =>
  formats.find(({ type }) => records(type));

/**
 * The same, but some phones write MP4 files that don't tell how long they are: nobody could seek in such a film.
 * `keepsLength` records a moment and looks.
 */
export async function chooseStudioFormat(
  keepsLength: (format: StudioFormat) => Promise<boolean>,
  records = device.media.records,
): Promise<StudioFormat | undefined> {
  const first = pickStudioFormat(records);
  if (first?.extension !== "mp4" || (await keepsLength(first))) return first;
  const others = STUDIO_FORMATS.filter(({ extension }) => extension !== "mp4");
  return pickStudioFormat(records, others) ?? first;
}
