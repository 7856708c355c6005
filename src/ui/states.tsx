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

/** A list of people or rooms that is still to come. Some rows are as high as two lines and their buttons. */
export function ListBones({ rows = 7, tall = false }: { rows?: number; tall?: boolean | undefined }) {
  return (
    <div className={tall ? "zv-list is-tall" : "zv-list"} role="status" aria-label="جارٍ التحميل">
      <RowBones rows={rows} />
    </div>
  );
}

/** The same rows in a list that is there already. */
export function RowBones({ rows }: { rows: number }) {
  return Array.from({ length: rows }, (_, row) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: they are all alike
    <div key={row} className="zv-bones is-bones">
      <i className="is-face" />
      <span>
        <i />
        <i />
      </span>
    </div>
  ));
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
