import { useEffect } from "react";
import { useStore } from "../../core/store";
import { withTexts } from "../../settings/language/translator";
import { Late } from "../../ui/Late";
import type { Level } from "../../ui/layerStack";
import { Layer } from "../../ui/layers";
import { lazyScreen } from "../../ui/lazy";
import { assistSession } from "../app";
import { isAssistLive } from "../session/record";
import type { AssistView } from "../session/view";

const SessionScreen = lazyScreen(withTexts("assist", async () => (await import("./SessionScreen")).SessionScreen));

/** Hears of remote help on every page, and shows what there is to show of it. */
export function AssistLayer() {
  useEffect(() => assistSession.attend(), []);
  const kind = useStore(assistSession, kindOf);
  const height = useStore(assistSession, heightKey);
  const level = useStore(assistSession, levelOf);
  if (!kind) return null;
  const isBar = kind === "bar";
  return (
    <Layer
      key={height}
      level={level}
      scope="assistance"
      modal={!isBar}
      // A session ends by its own keys alone.
      onBack={isBar ? undefined : kind === "over" ? assistSession.dismiss : stay}
    >
      <Late scope="assistance" onClose={kind === "over" ? assistSession.dismiss : assistSession.end}>
        <SessionScreen />
      </Late>
    </Layer>
  );
}

function kindOf({ session, ended, sharing }: AssistView): "bar" | "card" | "over" | undefined {
  if (isAssistLive(session)) return session.role === "owner" && session.status === "active" && sharing ? "bar" : "card";
  return session || ended ? "over" : undefined;
}

/** When what was shown ends just as a call rings, the call is to be seen, and the summary waits below. */
function levelOf(view: AssistView): Level {
  const kind = kindOf(view);
  if (kind === "bar") return "seen";
  return kind === "over" && !view.inCall ? "dialog" : "assistance";
}

/**
 * A call that rings lies above it, also when the cards change meanwhile. Once the two talk, what the owner is asked
 * comes to lie above the call, or nobody would see it.
 */
function heightKey(view: AssistView): string {
  const { session, inCall } = view;
  const isAsked = session?.role === "owner" && ["requested", "joined", "active"].includes(session.status);
  return [session?.id, kindOf(view) === "bar", isAsked && inCall].join(" ");
}

function stay(): void {}
