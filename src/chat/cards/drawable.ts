import type { MessagePayload } from "../../core/records";

// A payload is what another phone has sent, and that may run anything. Forms limit lengths; cards draw any.

type Drawn = Exclude<MessagePayload["type"], "call">;
type Loose<Payload> = Partial<Record<keyof Payload, unknown>>;

const LAST_DATE = 8.64e15;
/** The form allows far fewer. */
const MOST_OPTIONS = 100;

const isText = (value: unknown) => typeof value === "string";
const isTextOrNone = (value: unknown) => value === undefined || value === null || isText(value);
const isWithin = (value: unknown, end: number) => typeof value === "number" && Math.abs(value) <= end;

/** Whether a payload has what its card draws. */
const HAS_ALL: { [Type in Drawn]: (payload: Loose<Extract<MessagePayload, { type: Type }>>) => boolean } = {
  location: ({ latitude, longitude, label }) =>
    isWithin(latitude, 90) && isWithin(longitude, 180) && isTextOrNone(label),
  contact: ({ name, phone }) => isText(name) && isText(phone),
  poll: ({ question, options }) =>
    isText(question) &&
    Array.isArray(options) &&
    options.length > 0 &&
    options.length <= MOST_OPTIONS &&
    options.every(isText),
  event: ({ title, startsAt, place, description }) =>
    isText(title) && isWithin(startsAt, LAST_DATE) && isTextOrNone(place) && isTextOrNone(description),
};

/** The kind of card that can draw it; nothing for what this version doesn't know. */
export function drawnKind(payload: MessagePayload): Drawn | undefined {
  const type = payload.type as Drawn;
  return Object.hasOwn(HAS_ALL, type) && HAS_ALL[type](payload) ? type : undefined;
}
