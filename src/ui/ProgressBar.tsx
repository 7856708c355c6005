import { X } from "lucide-react";
import { IconButton } from "./buttons";
import "./ProgressBar.css";

interface ProgressBarProps {
  /** what goes on */
  label: string;
  /** of 100; nothing while it isn't known */
  percent?: number | undefined;
  /** Light passes over it while the work goes on. */
  moving?: boolean | undefined;
  /** Only what can stop has it. */
  onCancel?: (() => void) | undefined;
  cancelLabel?: string | undefined;
}

/** How far something long has come. */
export function ProgressBar({ label, percent, moving = true, onCancel, cancelLabel = "إلغاء" }: ProgressBarProps) {
  const isKnown = percent !== undefined;
  return (
    <div className="zv-progress">
      <div
        className={moving ? "zv-progress-bar is-moving" : "zv-progress-bar"}
        role="progressbar"
        aria-label={label}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={isKnown ? Math.round(percent) : undefined}
      >
        <i style={{ inlineSize: isKnown ? `${percent}%` : "100%" }} />
      </div>
      {onCancel && <IconButton label={cancelLabel} icon={<X />} onClick={onCancel} />}
    </div>
  );
}
