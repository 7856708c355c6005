/*
 * Replaces the platform's asynchronous AES-GCM with Node's synchronous ciphers, and offers a
 * SHA-256 in hex. The replaced methods still return promises, but the work is done within the
 * call. Keys imported here are plain objects holding raw bytes, so encrypt and decrypt work only
 * with those.
 */
import { createCipheriv, createDecipheriv, createHash } from "node:crypto";

const TAG_BYTES = 16;

interface RawKey extends CryptoKey {
  raw: Uint8Array;
}
type Gcm = AesGcmParams & { iv: Uint8Array; additionalData?: Uint8Array };

/**
 * A view may cover part of its buffer, so its offset and length are kept.
 */
const bytesOf = (data: BufferSource) =>
  data instanceof ArrayBuffer ? new Uint8Array(data) : new Uint8Array(data.buffer, data.byteOffset, data.byteLength);
/**
 * Copies once more, because a small Node buffer can sit inside a larger shared one.
 */
const bufferOf = (...parts: Uint8Array[]) => new Uint8Array(Buffer.concat(parts)).buffer;

export const sha256 = (data: BufferSource) => createHash("sha256").update(bytesOf(data)).digest("hex");

/**
 * The platform seals on threads of its own, which finish in any order. Simulated phones need the same order each time,
 * so here it is done at once.
 */
export function sealInOrder(): void {
  const inOrder = {
    importKey: async (_format: string, raw: BufferSource) => ({ raw: bytesOf(raw) }),
    async encrypt({ iv, additionalData }: Gcm, { raw }: RawKey, data: BufferSource) {
      const cipher = createCipheriv("aes-256-gcm", raw, iv);
      if (additionalData) cipher.setAAD(additionalData);
      // The tag goes last, as in Web Crypto: 9 bytes become 25.
      return bufferOf(cipher.update(bytesOf(data)), cipher.final(), cipher.getAuthTag());
    },
    async decrypt({ iv, additionalData }: Gcm, { raw }: RawKey, data: BufferSource) {
      const sealed = bytesOf(data);
      const decipher = createDecipheriv("aes-256-gcm", raw, iv);
      if (additionalData) decipher.setAAD(additionalData);
      decipher.setAuthTag(sealed.subarray(-TAG_BYTES));
      // final throws when the tag doesn't match, which rejects the promise.
      return bufferOf(decipher.update(sealed.subarray(0, -TAG_BYTES)), decipher.final());
    },
  };
  for (const [name, value] of Object.entries(inOrder))
    Object.defineProperty(crypto.subtle, name, { value, configurable: true });
}
