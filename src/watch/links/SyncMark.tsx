import type { ReactNode } from "react";
import type { WatchMode, WatchSync } from "./providers";
import "./SyncMark.css";

const FACETS: Record<WatchSync, ReactNode> = {
  full: (
    <>
      <path d="M1.4 16.6 6.3 1.4H13L8.1 16.6Z" />
      <path d="M12 16.6 16.9 1.4H23.6L18.7 16.6Z" />
    </>
  ),
  independent: (
    <>
      <path d="M.9 16.6 5.8 1.4H10L5.1 16.6Z" />
      <path fill="none" d="M15 16.6 19.9 1.4H24.1L19.2 16.6Z" />
    </>
  ),
  none: <path fill="none" d="M6.6 16.6 11.5 1.4H18.4L13.5 16.6Z" />,
};

/** Two facets, closed: everybody sees the same moment; apart: each on their own; one alone: it plays elsewhere. */
export function SyncMark({ sync }: { sync: WatchSync }) {
  return (
    <svg className="wp-mark" viewBox="0 0 25 18" aria-hidden="true">
      {FACETS[sync]}
    </svg>
  );
}

const SYNC_OF: Record<WatchMode, WatchSync> = {
  native: "full",
  "sync-embed": "full",
  embed: "independent",
  preview: "none",
};

/** A short leaning label that tells how something plays here. */
export function ModeTag({ mode, children }: { mode: WatchMode; children: ReactNode }) {
  return (
    <span className={`wp-tag zv-lean is-${mode}`}>
      <SyncMark sync={SYNC_OF[mode]} />
      {children}
    </span>
  );
}
