/*
 * Turns a raw frame into a typed event, copying only known fields, so nothing else in it reaches
 * the app. Whatever doesn't fit gives undefined instead of an error.
 */
import type { LiveEvent } from "../records";

const LIVE_FRAME_MAX_CHARS = 600;
const MAX_ID_LENGTH = 80;

/**
 * For texts that are merely shown or optional: cut, not refused. An id, by contrast, would point
 * elsewhere if cut.
 */
const short = (value: unknown) => (typeof value === "string" ? value.slice(0, MAX_ID_LENGTH) : undefined);

const isId = (value: unknown): value is string =>
  typeof value === "string" && value.length >= 1 && value.length <= MAX_ID_LENGTH;

/** Reads a frame of the live socket; nothing for one that the app doesn't know. */
export function parseLiveEvent(frame: unknown): LiveEvent | undefined {
  if (typeof frame !== "string" || frame.length > LIVE_FRAME_MAX_CHARS) return undefined;
  let note: Record<string, unknown> | null;
  try {
    note = JSON.parse(frame);
  } catch {
    return undefined;
  }
  // The JSON `null` is valid but can't be destructured; with `{}` it ends as an unknown `t`.
  const { t, scope, scopeId, from, id, name, room } = note ?? {};
  switch (t) {
    case "call":
    case "social":
    case "assist":
    case "rooms":
      return { t };
    case "groupcall":
      if (!isId(id) || typeof name !== "string") return undefined;
      return { t, id, name: name.slice(0, MAX_ID_LENGTH), room: short(room) };
    case "message":
    case "read":
    case "typing":
      if ((scope !== "dm" && scope !== "group") || !isId(scopeId)) return undefined;
      return { t, scope, scopeId, from: short(from) };
  }
  return undefined;
}
