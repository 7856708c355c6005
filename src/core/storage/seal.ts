import { base64ToBytes, bytesToBase64 } from "../base64";
import type { Device } from "../device";

const PREFIX = "zorva-enc:1:";
const IV_BYTES = 12;
const DEEPEST_LEVEL = 12;

/** Sealed text of any format version. */
export const isSealed = (value: unknown) => typeof value === "string" && value.startsWith("zorva-enc:");

/** Whether the value survives JSON unchanged. Only such values are sealed; files and the like are stored as they are. */
export function isPlainJson(value: unknown, level = 0): boolean {
  if (value === null || typeof value === "string" || typeof value === "boolean") return true;
  if (typeof value === "number") return Number.isFinite(value);
  if (typeof value !== "object" || level > DEEPEST_LEVEL) return false;
  const kind = Object.getPrototypeOf(value);
  if (!Array.isArray(value) && kind !== Object.prototype && kind !== null) return false;
  for (const member of Array.isArray(value) ? value : Object.values(value)) {
    if (!isPlainJson(member, level + 1)) return false;
  }
  return true;
}

/**
 * Seals values with the key that the phone's secure store keeps. The storage key is bound in, so that a sealed value
 * opens nowhere else.
 */
export function createSealing(device: Device) {
  const { secureStore, shell } = device.native;
  let usable: Promise<boolean> | undefined;
  let dataKey: Promise<CryptoKey> | undefined;
  let clearing: Promise<unknown> = Promise.resolve();

  async function probe(): Promise<boolean> {
    if (!shell || !secureStore) return false;
    const key = `__probe_${device.random().toString(36).slice(2)}`;
    try {
      await secureStore.set({ key, value: "ok" });
      const { value } = await secureStore.get({ key });
      await secureStore.remove({ key });
      return value === "ok";
    } catch {
      return false;
    }
  }

  function secureStoreUsable(): Promise<boolean> {
    usable ??= probe();
    return usable;
  }

  async function importDataKey(): Promise<CryptoKey> {
    // A key read while the store is being cleared would be gone a moment later.
    await clearing;
    if (!secureStore) throw new Error("no secure store");
    const { key } = await secureStore.dataKey();
    return crypto.subtle.importKey("raw", base64ToBytes(key), "AES-GCM", false, ["encrypt", "decrypt"]);
  }

  function currentKey(): Promise<CryptoKey> {
    if (dataKey) return dataKey;
    const asked = importDataKey();
    dataKey = asked;
    asked.catch(() => {
      if (dataKey === asked) dataKey = undefined;
    });
    return asked;
  }

  async function sealValue(key: string, value: unknown): Promise<unknown> {
    if (!(await secureStoreUsable())) return value;
    const iv = device.randomBytes(IV_BYTES);
    const text = new TextEncoder().encode(JSON.stringify(value));
    const body = await crypto.subtle.encrypt(binding(key, iv), await currentKey(), text);
    const sealed = new Uint8Array(IV_BYTES + body.byteLength);
    sealed.set(iv);
    sealed.set(new Uint8Array(body), IV_BYTES);
    return PREFIX + bytesToBase64(sealed);
  }

  /** The value itself when it isn't sealed; nothing when it doesn't open. */
  async function openSealedValue(key: string, value: unknown): Promise<unknown> {
    if (typeof value !== "string" || !value.startsWith(PREFIX)) return value;
    try {
      const sealed = base64ToBytes(value.slice(PREFIX.length));
      const algorithm = binding(key, sealed.subarray(0, IV_BYTES));
      const text = await crypto.subtle.decrypt(algorithm, await currentKey(), sealed.subarray(IV_BYTES));
      return JSON.parse(new TextDecoder().decode(text));
    } catch {
      return undefined;
    }
  }

  async function clearSecureStore(): Promise<void> {
    dataKey = undefined;
    if (!shell || !secureStore) return;
    clearing = secureStore.clear().catch(() => {
      // Nothing more can be done; what is sealed stays sealed.
    });
    await clearing;
  }

  return { secureStoreUsable, sealValue, openSealedValue, clearSecureStore };
}

const binding = (key: string, iv: Uint8Array<ArrayBuffer>): AesGcmParams => ({
  name: "AES-GCM",
  iv,
  additionalData: new TextEncoder().encode(key),
});
