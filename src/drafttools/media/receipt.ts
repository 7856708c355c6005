import { base64ToBytes } from "../../core/base64";
import type { Device } from "../../core/device";

// A photo receipt says which file somebody had in hands when they signed it.

export type ReceiptResult = "unknown" | "invalid" | "match" | "mismatch";

interface ReceiptClaim {
  file: File;
  /** as JSON */
  receipt: string;
  issuer: string;
  /** the issuer's public key in base64 */
  key: string;
  /** The person vouches for the key. */
  trust: boolean;
}

interface Receipt {
  issuer: string;
  sha256: string;
  signature: string;
}

export const MAX_RECEIPT = 2_048;
const MAX_FILE = 25_000_000;
const KEY_BYTES = 32;
const SIGNATURE_BYTES = 64;

/** Bytes in base64, when there are exactly so many. */
export function decodeBase64Exact(text: string, count: number): Uint8Array<ArrayBuffer> | null {
  if (text.length !== Math.ceil(count / 3) * 4 || !/^[A-Za-z0-9+/]+={0,2}$/.test(text)) return null;
  try {
    const bytes = base64ToBytes(text);
    return bytes.length === count ? bytes : null;
  } catch {
    // Its last character stands for bits that no byte has.
    return null;
  }
}

export async function checkPhotoReceipt(
  claim: ReceiptClaim,
  { sha256 }: Pick<Device, "sha256">,
): Promise<ReceiptResult> {
  const { file, receipt, issuer, key, trust } = claim;
  // Missing on pages without a secure address.
  const subtle = crypto.subtle as SubtleCrypto | undefined;
  if (!trust || !receipt.trim() || !key.trim() || !issuer.trim() || !subtle) return "unknown";
  if (file.size === 0 || file.size > MAX_FILE || receipt.length > MAX_RECEIPT) return "invalid";
  try {
    const signed = readReceipt(receipt, issuer);
    const keyBytes = decodeBase64Exact(key.trim(), KEY_BYTES);
    const signature = signed && decodeBase64Exact(signed.signature, SIGNATURE_BYTES);
    if (!signature || !keyBytes) return "invalid";
    const publicKey = await importKey(subtle, keyBytes);
    if (!publicKey) return "unknown";
    const message = new TextEncoder().encode(`zorva-photo-receipt-v1\n${issuer}\n${signed.sha256}`);
    if (!(await subtle.verify("Ed25519", publicKey, signature, message))) return "invalid";
    return (await sha256(await file.arrayBuffer())) === signed.sha256 ? "match" : "mismatch";
  } catch {
    // Whatever can't be checked proves nothing.
    return "invalid";
  }
}

function readReceipt(text: string, issuer: string): Receipt | undefined {
  const { sha256, signature, ...rest } = (JSON.parse(text) ?? {}) as Partial<Receipt>;
  const isSound =
    /^[A-Za-z0-9_-]{1,64}$/.test(issuer) &&
    rest.issuer === issuer &&
    typeof sha256 === "string" &&
    /^[0-9a-f]{64}$/.test(sha256) &&
    typeof signature === "string";
  return isSound ? { issuer, sha256, signature } : undefined;
}

/** Nothing where the platform doesn't know this kind of key yet. */
async function importKey(subtle: SubtleCrypto, key: Uint8Array<ArrayBuffer>): Promise<CryptoKey | undefined> {
  try {
    return await subtle.importKey("raw", key, "Ed25519", false, ["verify"]);
  } catch (error) {
    if (error instanceof DOMException && error.name === "NotSupportedError") return undefined;
    throw error;
  }
}
