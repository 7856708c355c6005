import { App as NativeApp } from "@capacitor/app";
import { device } from "../../core/app";
import type { Undo } from "../../core/events";
import { undoAll } from "../../core/events";
import { undoListener } from "../../core/native/undoListener";
import { createStore, type Readable } from "../../core/store";
import { readAppLock, subscribeAppLock } from "./lock";
import { dismissManualLock, openManualLock, pendingManualLock, subscribeManualLock } from "./manualLock";
import { syncSecureScreen } from "./secureScreen";

/** What stands between the person and the app. A manual lock also hides the app from the other tabs. */
type Barrier = { is: "open" } | { is: "locked" } | { is: "manual"; id: string };

interface LockGate extends Readable<Barrier> {
  start(): Undo;
  /** The right PIN or finger was given. */
  open(): void;
  /** The step back from the lock leads out of the app. */
  leaveApp(): void;
  /** Runs the way out for who has forgotten the PIN; the lock stays when that fails. */
  forgot(leave: () => Promise<unknown>): Promise<void>;
}

const OPEN: Barrier = { is: "open" };
const LOCKED: Barrier = { is: "locked" };

export function createLockGate(): LockGate {
  const { clock, native, page } = device;
  const barrier = createStore<Barrier>(barrierAtStart());
  /** when the app went into the background, by the phone's clock and by the page's */
  let away: [phone: number, page: number] | undefined;

  const release = () => {
    const id = pendingManualLock();
    if (id) dismissManualLock(id);
    barrier.set(OPEN);
  };
  const onPinChange = () => {
    if (!readAppLock()) release();
  };
  const onMove = (isActive: boolean) => {
    if (!isActive) {
      away ??= [clock.now(), performance.now()];
      return;
    }
    const since = away;
    away = undefined;
    const lock = readAppLock();
    if (!lock || !since || lock.after * 1000 > timeAway(since)) return;
    barrier.set((now) => (now.is === "open" ? LOCKED : now));
  };

  return {
    ...barrier,
    start() {
      syncSecureScreen();
      onPinChange();
      const undos = [
        subscribeAppLock(onPinChange),
        subscribeManualLock((id) => barrier.set({ is: "manual", id })),
        page.onVisibility(onMove),
        native.shell ? onAppState(onMove) : () => {},
      ];
      return undoAll(undos);
    },
    open() {
      const shown = barrier.get();
      const pending = pendingManualLock();
      // A newer lock may just have arrived from another tab: it wants a PIN of its own.
      if (pending && !(shown.is === "manual" && openManualLock(shown.id))) return;
      // The phone's own prompt has put the app into the background.
      away = undefined;
      barrier.set(OPEN);
    },
    leaveApp() {
      if (native.shell) void NativeApp.minimizeApp();
    },
    async forgot(leave) {
      await leave();
      release();
    },
  };
}

/** The phone's clock can be put back, and the page's own may stand still while the phone sleeps. */
function timeAway([phone, page]: [phone: number, page: number]): number {
  const byPhone = device.clock.now() - phone;
  return byPhone < 0 ? Number.POSITIVE_INFINITY : Math.max(byPhone, performance.now() - page);
}

function barrierAtStart(): Barrier {
  if (!readAppLock()) return OPEN;
  const id = pendingManualLock();
  return id ? { is: "manual", id } : LOCKED;
}

const onAppState = (run: (isActive: boolean) => void): Undo =>
  undoListener(NativeApp.addListener("appStateChange", ({ isActive }) => run(isActive)));
