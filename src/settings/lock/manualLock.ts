import { device } from "../../core/app";
import { emit, listen, type Undo } from "../../core/events";
import { readKept } from "./kept";

// Hiding the screen by hand locks every tab. What they share is a marker, the id of the latest such lock; each tab
// remembers for itself which marker it has opened.

const MARKER_KEY = "zorva:quick-privacy-marker:v1";
const OPENED_KEY = "zorva:quick-privacy-opened:v1";

let marker: string | null = null;
let opened: string | null = null;
/** The storage did not take the latest marker: what it holds is an older one. */
let isRefused = false;

const asMarker = (text: string | null) => (text && /^[0-9a-f-]{36}$/i.test(text) ? text : null);
const sharedMarker = () => (isRefused ? null : asMarker(readKept(MARKER_KEY)));

export function createManualLock(): string {
  marker = device.uuid();
  try {
    device.storage.setItem(MARKER_KEY, marker);
    isRefused = false;
  } catch {
    isRefused = true;
  }
  emit("quick-privacy-lock");
  return marker;
}

/** The manual lock that this tab still has to open. */
export function pendingManualLock(): string | null {
  const latest = sharedMarker() ?? marker;
  return latest === (opened ?? asMarker(readKept(OPENED_KEY, () => sessionStorage))) ? null : latest;
}

export function openManualLock(id: string): boolean {
  if (id !== pendingManualLock()) return false;
  marker = id;
  opened = id;
  try {
    sessionStorage.setItem(OPENED_KEY, id);
  } catch {
    // A reload of this tab asks for the PIN once more.
  }
  return true;
}

/** Opens the lock here and takes it away from the tabs that come later. */
export function dismissManualLock(id: string): void {
  if (openManualLock(id)) forgetManualLock();
}

export function forgetManualLock(): void {
  device.storage.removeItem(MARKER_KEY);
  marker = null;
  isRefused = false;
}

/** Told at once when a lock is pending, and of every new one in any tab. */
export function subscribeManualLock(run: (id: string) => void): Undo {
  const tell = () => {
    const id = pendingManualLock();
    if (id) run(id);
  };
  const hear = ({ key }: StorageEvent) => {
    if (key === MARKER_KEY) tell();
  };
  const stop = listen("quick-privacy-lock", tell);
  addEventListener("storage", hear);
  tell();
  return () => {
    stop();
    removeEventListener("storage", hear);
  };
}
