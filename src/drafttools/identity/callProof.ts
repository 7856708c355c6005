/*
 * Checks that the session of a call was signed with a P-256 key whose fingerprint is already
 * known. The expected and the presented session are parsed and compared first, then come the time,
 * the shape of pin and signature, the key against its pin, and last the signature itself. Whatever
 * throws on that path ends as "invalid". A valid result carries a key, which admitProof keeps in a
 * set owned by its caller so that the same proof is admitted once.
 */
import { device } from "../../core/app";
import { fromHex } from "../../core/bytes";
import { serverNow } from "../../state/app";

/** A call as both sides know it before it begins. */
export interface CallSession {
  caller: string;
  recipient: string;
  callId: string;
  /** random, so that nobody shows an old proof again */
  challenge: string;
  expiresAt: number;
}

export const CALL_PROOF_FIELDS = [
  ["expected", "جلسة متوقعة JSON", 1_000],
  ["presented", "جلسة موقّعة JSON", 1_000],
  ["publicKey", "مفتاح عام مثبت JWK", 1_000],
  ["pin", "بصمة المفتاح المثبتة SHA-256", 64],
  ["signature", "توقيع P-256 بالصيغة الست عشرية", 128],
] as const;

/**
 * The first item of each entry above becomes a key here, so a field added there is demanded of
 * every input.
 */
export type CallProofInput = Record<(typeof CALL_PROOF_FIELDS)[number][0], string>;

export type CallProof =
  | { status: "valid" /** the same for the same proof */; key: string }
  | { status: "not-pinned" | "mismatch" | "expired" | "invalid" };

const LONGEST_INPUT = 1_000;
const LONGEST_LIFE_MS = 60_000;
const ID = /^[\w-]{1,128}$/;
const CHALLENGE = /^[\w-]{22,86}$/;
const CURVE = { name: "ECDSA", namedCurve: "P-256" };

function parseRecord(text: string): Record<string, unknown> {
  // Checked before parsing, so an oversized text costs no parse.
  if (text.length > LONGEST_INPUT) throw new Error("oversized");
  let value: unknown;
  try {
    value = JSON.parse(text);
  } catch {
    throw new Error("invalid");
  }
  // Null and arrays also have the type "object", so they have to be turned away separately.
  if (typeof value !== "object" || value === null || Array.isArray(value)) throw new Error("invalid");
  return value as Record<string, unknown>;
}

const isText = (value: unknown, form: RegExp): value is string => typeof value === "string" && form.test(value);

/** Fails with "oversized" or "invalid". */
export function parseCallSession(text: string): CallSession {
  // Takes the five known fields and drops any others, which are then neither compared nor part of
  // the signed message.
  const { caller, recipient, callId, challenge, expiresAt } = parseRecord(text);
  if (
    !isText(caller, ID) ||
    !isText(recipient, ID) ||
    caller === recipient ||
    !isText(callId, ID) ||
    !isText(challenge, CHALLENGE) ||
    !Number.isSafeInteger(expiresAt)
  )
    throw new Error("invalid");
  return { caller, recipient, callId, challenge, expiresAt: expiresAt as number };
}

/** what the caller's phone has signed */
export function callProofMessage({ caller, recipient, callId, challenge, expiresAt }: CallSession) {
  // An array fixes the order, so the same session gives the same bytes however its JSON was
  // ordered. A change to the items or their order makes existing signatures fail.
  const signed = ["zorva-call-proof-v1", caller, recipient, callId, challenge, expiresAt];
  return new TextEncoder().encode(JSON.stringify(signed));
}

const isSameSession = (one: CallSession, other: CallSession): boolean =>
  (Object.keys(one) as (keyof CallSession)[]).every((field) => one[field] === other[field]);

/**
 * The end must lie ahead, by a minute at most: at 1_000_000 an end of 1_060_000 is fresh, while
 * 1_060_001 and 1_000_000 are not.
 */
const isFresh = ({ expiresAt }: CallSession, now: number): boolean =>
  now < expiresAt && expiresAt - now <= LONGEST_LIFE_MS;

/** Whether somebody with the pinned key has signed the call that was expected. Whatever can't be read is invalid. */
export async function verifyCallProof(input: CallProofInput, start = serverNow()): Promise<CallProof> {
  try {
    // The await matters: without it a rejection would pass by this catch and reach the caller.
    return await verify(input, start);
  } catch {
    return { status: "invalid" };
  }
}

async function verify(input: CallProofInput, start: number): Promise<CallProof> {
  const session = parseCallSession(input.expected);
  if (!isSameSession(session, parseCallSession(input.presented))) return { status: "mismatch" };
  if (!isFresh(session, start)) return { status: "expired" };
  const pin = input.pin.trim().toLowerCase();
  const signature = input.signature.trim();
  // A P-256 signature in Web Crypto is two numbers of 32 bytes each, which makes 128 hex digits.
  if (!/^[\da-f]{64}$/.test(pin) || !/^[\da-f]{128}$/i.test(signature)) return { status: "invalid" };

  // A d is the private part of a key, so a JWK that has one is refused.
  const { kty, crv, x, y, d } = parseRecord(input.publicKey);
  const isPublic = kty === "EC" && crv === "P-256" && typeof x === "string" && typeof y === "string" && d === undefined;
  if (!isPublic) return { status: "invalid" };
  // Extractable, because the fingerprint is taken from the exported key.
  const key = await crypto.subtle.importKey("jwk", { kty, crv, x, y }, CURVE, true, ["verify"]);
  const fingerprint = await device.sha256(await crypto.subtle.exportKey("spki", key));
  if (fingerprint !== pin) return { status: "not-pinned" };

  const algorithm = { name: "ECDSA", hash: "SHA-256" };
  const isSigned = await crypto.subtle.verify(algorithm, key, fromHex(signature), callProofMessage(session));
  // Looks at the clock again, since the work above takes time and the session may have run out
  // meanwhile.
  if (!isFresh(session, serverNow())) return { status: "expired" };
  if (!isSigned) return { status: "invalid" };
  // Leaves the signature out, because ECDSA can give many signatures for one message and each
  // would look like a new proof.
  return { status: "valid", key: JSON.stringify([fingerprint, session.callId, session.challenge]) };
}

const MOST_PROOFS = 40;

/** Lets each valid proof count once. */
export function admitProof(proof: CallProof, used: Set<string>): CallProof["status"] | "repeat" {
  if (proof.status !== "valid") return proof.status;
  if (used.has(proof.key)) return "repeat";
  // A full set refuses new proofs and doesn't drop old keys, which would let those count again.
  if (used.size >= MOST_PROOFS) return "invalid";
  used.add(proof.key);
  return "valid";
}
