/*
 * Shows the announcement from the remote configuration until the user dismisses it.
 */
import { useState } from "react";
import { useRemoteAppConfig } from "../../core/remoteConfig";

export function Announcement() {
  const { enabled, kind, title, text, link } = useRemoteAppConfig(({ announcement }) => announcement);
  // Keeps the dismissed text, not a flag: after "A" is dismissed, a new text "B" shows again. A
  // fresh mount forgets it.
  const [dismissed, setDismissed] = useState("");
  if (!enabled || text === dismissed) return null;
  return (
    <aside className={`v2-announce is-${kind}`} role="status">
      <p>
        {title && <b>{title}</b>} {text}
      </p>
      {link && (
        <a href={link} target="_blank" rel="noopener noreferrer">
          فتح
        </a>
      )}
      <button type="button" aria-label="إغلاق الإعلان" onClick={() => setDismissed(text)}>
        ×
      </button>
    </aside>
  );
}
