import { useState } from "react";
import type { Notify } from "../../../state/actions";
import { type Deed, useDeeds } from "../../kit/deeds";

/** What one does with a ticket, one thing at a time. A failure stands on the page until the next try. */
export function useTicketDeeds(notify: Notify, onChanged: () => Promise<unknown>) {
  const [error, setError] = useState("");
  const tell: Notify = (text, tone) => (tone === "bad" ? setError(text) : notify(text, tone));
  const { busy, perform } = useDeeds({ notify: tell, onChanged });
  return {
    busy,
    error,
    perform<Answer>(deed: Deed<Answer>): Promise<boolean> {
      if (!busy) setError("");
      return perform(deed);
    },
  };
}
