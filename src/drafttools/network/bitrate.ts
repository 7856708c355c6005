import type { Sender } from "../../core/device/media";
import { toAsciiDigits } from "../../core/digits";

/** How good a link is: what it can carry in bits a second, the share of packets that get lost, a round trip in seconds. */
interface LinkSample {
  available: number;
  loss: number;
  rtt: number;
}

export const LINKS = {
  weak: { available: 400_000, loss: 0.1, rtt: 0.4 },
  fair: { available: 700_000, loss: 0.04, rtt: 0.23 },
  good: { available: 1_800_000, loss: 0.01, rtt: 0.05 },
} satisfies Record<string, LinkSample>;

const LOWEST = 1_000;
const LOWEST_REQUEST = 10_000;
const HIGHEST = 5_000_000;
const MOST_RISE = 1.15;

const isRequest = (bps: number): boolean => bps >= LOWEST_REQUEST && bps <= HIGHEST;

/** The request in bits a second that somebody has typed in kilobits. */
export function parseRequest(text: string): number | undefined {
  const kilobits = toAsciiDigits(text.trim());
  const bps = Number(kilobits) * 1_000;
  return /^\d{2,4}$/.test(kilobits) && isRequest(bps) ? bps : undefined;
}

/** How much a sender may use of a link, in whole kilobits. It falls at once and rises slowly. */
export function adaptSendCap(sample: LinkSample, requested: number, previous?: number): number | undefined {
  const { available, loss, rtt } = sample;
  const isLink = Number.isFinite(available) && available > 0 && loss >= 0 && loss <= 1 && rtt >= 0 && rtt < Infinity;
  if (!isLink || !isRequest(requested)) return undefined;
  if (previous !== undefined && !(previous >= LOWEST && previous < Infinity)) return undefined;

  const isWeak = loss >= 0.08 || rtt >= 0.38;
  const isFair = loss >= 0.03 || rtt >= 0.21;
  const cap = wholeKilobits(Math.min(requested, available * (isWeak ? 0.5 : isFair ? 0.63 : 0.78)));
  return previous !== undefined && cap > previous ? wholeKilobits(Math.min(cap, previous * MOST_RISE)) : cap;
}

const wholeKilobits = (bps: number): number => Math.max(LOWEST, Math.floor(bps / 1_000) * 1_000);

type Entry = Record<string, unknown>;
type Statistics = ReadonlyMap<string, Entry>;

/** Reads the link of the video that is sent out of the platform's statistics. */
export function readSendStats(statistics: Statistics): LinkSample | undefined {
  const entries = [...statistics.values()];
  const video = entries.find(({ type, kind, mediaType }) => type === "outbound-rtp" && (kind ?? mediaType) === "video");
  const transport = entries.find(({ type, id }) => type === "transport" && video && id === video.transportId);
  const pair = entries.find(
    ({ type, id }) => type === "candidate-pair" && transport && id === transport.selectedCandidatePairId,
  );
  const remote = entries.find(({ type, localId }) => type === "remote-inbound-rtp" && video && localId === video.id);
  const available = pair?.state === "succeeded" && pair.availableOutgoingBitrate;
  const loss = remote?.fractionLost;
  const rtt = pair?.currentRoundTripTime ?? remote?.roundTripTime;
  const isFine = isNumber(available) && isNumber(loss) && loss >= 0 && loss <= 1 && isNumber(rtt) && rtt >= 0;
  return isFine ? { available, loss, rtt } : undefined;
}

const isNumber = (value: unknown): value is number => Number.isFinite(value);

/** The statistics that the platform would give of a video on this link. */
export function statisticsOf({ available, loss, rtt }: LinkSample): Statistics {
  const pair = { state: "succeeded", availableOutgoingBitrate: available, currentRoundTripTime: rtt };
  const entries: (Entry & { id: string })[] = [
    { id: "out", type: "outbound-rtp", kind: "video", transportId: "trans" },
    { id: "trans", type: "transport", selectedCandidatePairId: "pair" },
    { id: "pair", type: "candidate-pair", ...pair },
    { id: "remote", type: "remote-inbound-rtp", localId: "out", fractionLost: loss },
  ];
  return new Map(entries.map((entry) => [entry.id, entry]));
}

/** Whether the sender then says that it keeps to it. */
export async function applySendCap(
  sender: Pick<Sender, "getParameters" | "setParameters">,
  bps: number,
): Promise<boolean> {
  if (!Number.isInteger(bps) || bps < LOWEST || bps > HIGHEST) throw new Error("invalid-rate");
  const parameters = sender.getParameters();
  const [encoding, ...others] = parameters.encodings;
  if (!encoding) throw new Error("no-encoding");
  if (others.length > 0) throw new Error("unsupported-encodings");
  encoding.maxBitrate = bps;
  await sender.setParameters(parameters);
  return sender.getParameters().encodings[0]?.maxBitrate === bps;
}
