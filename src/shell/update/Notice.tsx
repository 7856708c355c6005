import type { ReactNode } from "react";
import "./Notice.css";

interface NoticeProps {
  icon: ReactNode;
  /** who speaks, where it isn't the app */
  from?: string;
  title: string;
  children?: ReactNode;
  actions: ReactNode;
}

/** A word about a release, above the page. */
export function Notice({ icon, from, title, children, actions }: NoticeProps) {
  return (
    <aside className="zv-release" role="status">
      {icon}
      <div>
        {from && <small>{from}</small>}
        <b data-tpl="">{title}</b>
        {children}
      </div>
      <div className="zv-release-acts">{actions}</div>
    </aside>
  );
}
