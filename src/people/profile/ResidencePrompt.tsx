/*
 * Asks the server whether the account owes its residence and shows the dialog if so. Saving clears
 * `needed`, putting it off sets `dismissed`; either hides the dialog. Whether it stands on the
 * screen is published in `asksResidence`.
 */
import { Suspense, useEffect, useState } from "react";
import type { Notify } from "../../state/actions";
import { lazyScreen } from "../../ui/lazy";
import { asksResidence, owesResidence } from "./residence";

interface ResidencePromptProps {
  enabled: boolean;
  notify: Notify;
}

/**
 * The dialog's code is fetched when it is first shown.
 */
const ResidenceDialog = lazyScreen(() => import("./ResidenceDialog").then((file) => file.ResidenceDialog));

/** Asks an account for its residence until the server has it; once in a run of the app. */
export function ResidencePrompt({ enabled, notify }: ResidencePromptProps) {
  const [needed, setNeeded] = useState(false);
  const [dismissed, setDismissed] = useState(false);

  useEffect(() => {
    if (!enabled) return;
    let gone = false;
    // If the question fails, nobody is bothered with the dialog.
    owesResidence().then(
      (owes) => gone || setNeeded(owes),
      () => gone || setNeeded(false),
    );
    return () => {
      gone = true;
    };
  }, [enabled]);

  const isShown = enabled && needed && !dismissed;
  // The cleanup resets the store on unmounting too, or those who wait for it would wait on.
  useEffect(() => {
    asksResidence.set(isShown);
    return () => asksResidence.set(false);
  }, [isShown]);

  if (!isShown) return null;
  return (
    <Suspense>
      <ResidenceDialog notify={notify} onSaved={() => setNeeded(false)} onLater={() => setDismissed(true)} />
    </Suspense>
  );
}
