import { useStore } from "../../core/store";
import { assistSession } from "../app";
import { assistPeerName, isAssistLive } from "../session/record";
import { CodeCard } from "./CodeCard";
import { ConsentCard } from "./ConsentCard";
import { AssistOwnerBar } from "./OwnerBar";
import { AssistSharingSetupCard } from "./SharingSetupCard";

/** What the owner has to say or to do at this point of a session. */
export function AssistOwnerCard() {
  const { session, sharing } = useStore(assistSession, ({ session, sharing }) => ({ session, sharing }));
  if (!isAssistLive(session)) return null;
  if (session.status === "waiting") return <CodeCard />;
  // What was ticked for one helper says nothing of the next.
  if (session.status !== "active") return <ConsentCard key={session.id} session={session} />;
  return sharing ? <AssistOwnerBar name={assistPeerName(session)} /> : <AssistSharingSetupCard />;
}
