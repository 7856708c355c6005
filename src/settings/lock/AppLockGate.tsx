import { useEffect, useLayoutEffect, useState } from "react";
import { emit, type Undo } from "../../core/events";
import { hushMedia } from "../../core/media";
import { useStore } from "../../core/store";
import { BootSplash } from "../../ui/BootSplash";
import { Layer } from "../../ui/layers";
import { lazyScreen } from "../../ui/lazy";
import { createLockGate } from "./gate";
import { appLock } from "./lock";
import "./AppLockGate.css";

const LockScreen = lazyScreen(async () => (await import("./LockScreen")).LockScreen);

interface AppLockGateProps {
  /** signs out and takes the PIN away */
  onForgot(): Promise<unknown>;
  /** whether that would lose something */
  hasUnsent(): Promise<boolean>;
}

/** Decides in its first drawing whether the app may be seen. */
export function AppLockGate({ onForgot, hasUnsent }: AppLockGateProps) {
  const [gate] = useState(createLockGate);
  const barrier = useStore(gate);
  const hasPin = useStore(appLock, (lock) => lock !== null);
  const isOpen = barrier.is === "open";

  useEffect(() => gate.start(), [gate]);
  useLayoutEffect(() => (isOpen ? undefined : hideApp()), [isOpen]);
  useEffect(() => {
    if (hasPin) void LockScreen.preload();
  }, [hasPin]);

  if (isOpen) return null;
  const isManual = barrier.is === "manual";
  return (
    <Layer
      level="lock"
      scope="lock"
      modal
      className="lock-layer"
      fallback={<BootSplash />}
      onBack={gate.leaveApp}
      onEscape={stay}
    >
      <LockScreen
        key={isManual ? barrier.id : "locked"}
        manual={isManual}
        onOpen={gate.open}
        onForgot={() => gate.forgot(onForgot)}
        hasUnsent={hasUnsent}
      />
    </Layer>
  );
}

/** A key opens no lock. */
function stay(): void {}

/** Behind the cover nothing can be heard or reached either, by keys or by a screen reader. */
function hideApp(): Undo {
  document.body.classList.add("zorva-manual-privacy");
  emit("locked");
  hushMedia();
  // A browser's own dialog lies above every layer, and takes the presses that are meant for the lock.
  for (const dialog of document.querySelectorAll("dialog")) dialog.close();
  return () => document.body.classList.remove("zorva-manual-privacy");
}
