/*
 * Chooses among three screens from the session store: the end summary whenever the session isn't
 * live, otherwise the owner's card for the role "owner" and the helper's viewer for any other
 * role.
 */
import { useStore } from "../../core/store";
import { assistSession } from "../app";
import { isAssistLive } from "../session/record";
import { EndSummary } from "./EndSummary";
import { AssistHelperViewer } from "./HelperViewer";
import { AssistOwnerCard } from "./OwnerCard";

/** What there is of a session at this moment. */
export function SessionScreen() {
  const { isLive, role } = useStore(assistSession, ({ session }) => ({
    isLive: isAssistLive(session),
    role: session?.role,
  }));
  if (!isLive) return <EndSummary />;
  return role === "owner" ? <AssistOwnerCard /> : <AssistHelperViewer />;
}
