import type { ReactNode } from "react";
import "./desk.css";

interface AlertProps {
  icon: ReactNode;
  title: string;
  text?: string;
  /** a `mini` pill */
  children?: ReactNode;
}

/** Something that reaches everybody is on. */
export function Alert({ icon, title, text, children }: AlertProps) {
  return (
    <div className="zv-alert" role="alert">
      {icon}
      <div>
        <b>{title}</b>
        {text && <small>{text}</small>}
      </div>
      {children}
    </div>
  );
}

/** Tabs under tabs: they look like chips, as only one steel plate stands on a screen. */
export function Second({ children }: { children: ReactNode }) {
  return <div className="zv-second">{children}</div>;
}
