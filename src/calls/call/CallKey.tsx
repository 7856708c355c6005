import type { ReactNode } from "react";

interface CallKeyProps {
  icon: ReactNode;
  text: string;
  /** what a press does, for who can't see the icon */
  label?: string;
  /** switched from where it rests */
  isOn?: boolean;
  disabled?: boolean;
  onClick(): void;
}

export function CallKey({ icon, text, label = text, isOn = false, disabled, onClick }: CallKeyProps) {
  return (
    <button
      type="button"
      className={isOn ? "cl2-key is-on" : "cl2-key"}
      aria-label={label}
      disabled={disabled}
      onClick={onClick}
    >
      <span className="cl2-ico">{icon}</span>
      <b>{text}</b>
    </button>
  );
}
