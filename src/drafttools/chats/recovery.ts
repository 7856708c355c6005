/*
 * Seals a text into a JSON file with a key derived from a passphrase, and opens it again. The salt
 * and the IV travel in the file, while the context is only authenticated, so opening needs the
 * same context given anew. Both directions share the key derivation and cipher settings, and check
 * their input before the slow derivation.
 */
import { base64ToBytes, bytesToBase64 } from "../../core/base64";

// A copy of a draft that only its passphrase opens, and only in the chat that it was made in.

export const MAX_TEXT = 4_000;
export const PASSPHRASE = { min: 12, max: 128 };
export const MAX_FILE = 40_000;

/**
 * Files don't record this number, so changing it would make the existing ones impossible to open.
 */
const ROUNDS = 310_000;
const SALT_BYTES = 16;
const IV_BYTES = 12;
const TAG_BYTES = 16;
/**
 * Counts base64 characters. The longest text takes at most 4,000 × 3 = 12,000 bytes; with the
 * 16-byte tag that makes 16,024 characters, well within this.
 */
const MAX_CIPHER = 24_000;

interface RecoveryCopyFile {
  v: 1;
  salt: string;
  iv: string;
  cipher: string;
}

/**
 * Encoding an array keeps the parts apart, so two different pairs can't give the same string.
 */
export const recoveryContext = (accountId: string, scopeKey: string): string =>
  JSON.stringify(["zorva-chat-recovery-v1", accountId, scopeKey]);

const bytesOf = (text: string) => new TextEncoder().encode(text);

export async function deriveRecoveryKey(passphrase: string, salt: Uint8Array<ArrayBuffer>): Promise<CryptoKey> {
  const { subtle } = crypto;
  const secret = await subtle.importKey("raw", bytesOf(passphrase), "PBKDF2", false, ["deriveKey"]);
  const derivation = { name: "PBKDF2", hash: "SHA-256", salt, iterations: ROUNDS };
  return subtle.deriveKey(derivation, secret, { name: "AES-GCM", length: 256 }, false, ["encrypt", "decrypt"]);
}

const cipherWith = (iv: Uint8Array<ArrayBuffer>, context: string) => ({
  name: "AES-GCM",
  iv,
  additionalData: bytesOf(context),
  tagLength: TAG_BYTES * 8,
});

export async function sealRecoveryCopy(
  text: string,
  passphrase: string,
  context: string,
  randomBytes: (length: number) => Uint8Array<ArrayBuffer>,
): Promise<string> {
  insist(isText(text) && isPassphrase(passphrase) && context);
  // Drawn anew for each copy, so sealing the same text twice gives different files.
  const [salt, iv] = [randomBytes(SALT_BYTES), randomBytes(IV_BYTES)];
  const key = await deriveRecoveryKey(passphrase, salt);
  const cipher = await crypto.subtle.encrypt(cipherWith(iv, context), key, bytesOf(text));
  const file: RecoveryCopyFile = {
    v: 1,
    salt: bytesToBase64(salt),
    iv: bytesToBase64(iv),
    cipher: bytesToBase64(new Uint8Array(cipher)),
  };
  return JSON.stringify(file);
}

/** Fails alike for whatever is wrong. */
export async function openRecoveryCopy(file: string, passphrase: string, context: string): Promise<string> {
  insist(file.length <= MAX_FILE && isPassphrase(passphrase) && context);
  const { v, salt, iv, cipher } = JSON.parse(file) as Record<string, unknown>;
  insist(v === 1);
  // Base64 turns 16 bytes into 24 characters and 12 bytes into 16.
  const [saltBytes, ivBytes, sealed] = [decode(salt, 24), decode(iv, 16), decode(cipher, MAX_CIPHER)];
  // The sealed bytes end in the tag, so anything no longer than the tag holds no text.
  insist(saltBytes.length === SALT_BYTES && ivBytes.length === IV_BYTES && sealed.length > TAG_BYTES);
  const key = await deriveRecoveryKey(passphrase, saltBytes);
  // Rejects when the passphrase, the context or any sealed byte differs.
  const plain = await crypto.subtle.decrypt(cipherWith(ivBytes, context), key, sealed);
  // Malformed UTF-8 throws instead of being replaced, and a leading byte order mark stays part of
  // the text.
  const text = new TextDecoder("utf-8", { fatal: true, ignoreBOM: true }).decode(plain);
  insist(isText(text));
  return text;
}

const isText = (text: string) => text.trim() !== "" && text.length <= MAX_TEXT;

export const isPassphrase = ({ length }: string): boolean => length >= PASSPHRASE.min && length <= PASSPHRASE.max;

function decode(text: unknown, longest: number): Uint8Array<ArrayBuffer> {
  insist(typeof text === "string" && text.length <= longest);
  return base64ToBytes(text);
}

function insist(condition: unknown): asserts condition {
  if (!condition) throw new Error("recovery-copy");
}
