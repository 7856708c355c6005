import type { ReactNode } from "react";
import "./states.css";

export function LoadingIndicator({ label }: { label?: ReactNode }) {
  return (
    <div className="id-loading" role="status" aria-live="polite">
      <span className="id-loader" aria-hidden="true" />
      {label}
    </div>
  );
}

export function Skeleton({ rows = 3, block = false }: { rows?: number; block?: boolean }) {
  return (
    <div className="id-skel" role="status" aria-label="جارٍ التحميل">
      {block && <i className="big" />}
      {Array.from({ length: rows }, (_, row) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the bars are all alike
        <i key={row} />
      ))}
    </div>
  );
}

interface EmptyStateProps {
  icon: ReactNode;
  title: ReactNode;
  hint?: ReactNode;
  action?: ReactNode;
}

export function EmptyState({ icon, title, hint, action }: EmptyStateProps) {
  return (
    <div className="id-empty">
      <span className="id-mark" aria-hidden="true">
        {icon}
      </span>
      <b data-tpl="">{title}</b>
      {hint && <p data-tpl="">{hint}</p>}
      {action}
    </div>
  );
}
