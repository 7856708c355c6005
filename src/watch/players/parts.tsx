import { Maximize, Volume2, VolumeX } from "lucide-react";
import { type ReactNode, type RefObject, useEffect, useState } from "react";
import { device } from "../../core/app";
import { Actions } from "../../ui/fields";
import { toggleFullscreen } from "./support";

// What the players of other services have in common.

/** Their pages may open windows, but never take the app's own place. */
export const SANDBOX =
  "allow-scripts allow-same-origin allow-presentation allow-popups allow-popups-to-escape-sandbox allow-forms";

/** Lies over the film: why it doesn't play, and what can be done. */
export function Said({ text, children }: { text: string; children: ReactNode }) {
  return (
    <div className="wp-said">
      <p role="status">{text}</p>
      <Actions>{children}</Actions>
    </div>
  );
}

interface MuteButtonProps {
  muted: boolean;
  label: string;
  disabled: boolean;
  onClick(): void;
  children: ReactNode;
}

export function MuteButton({ muted, label, disabled, onClick, children }: MuteButtonProps) {
  return (
    <button type="button" aria-label={label} disabled={disabled} onClick={onClick}>
      {muted ? <VolumeX /> : <Volume2 />}
      {children}
    </button>
  );
}

const REFUSED_MS = 4_000;

/** A refusal is told for a moment. */
export function FullscreenButton({ box }: { box: RefObject<HTMLElement | null> }) {
  const [refusedAt, setRefusedAt] = useState(0);
  useEffect(() => (refusedAt ? device.clock.after(REFUSED_MS, () => setRefusedAt(0)) : undefined), [refusedAt]);
  return (
    <>
      <button
        type="button"
        className="is-full"
        aria-label="ملء الشاشة"
        onClick={async () => {
          if (!(await toggleFullscreen(box.current))) setRefusedAt(device.clock.now());
        }}
      >
        <Maximize />
      </button>
      {refusedAt > 0 && (
        <p className="wp-refused" role="status">
          تعذر تغيير وضع ملء الشاشة على هذا الجهاز.
        </p>
      )}
    </>
  );
}

export function GuestNote() {
  return <p className="wp-whose is-note">التحكم المشترك مقصور على المضيف/المشرف</p>;
}
