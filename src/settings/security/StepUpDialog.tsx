import { Suspense, useEffect, useState } from "react";
import { useStore } from "../../core/store";
import { lazyScreen } from "../../ui/lazy";
import { createStepUp } from "./stepUp";

const StepUpForm = lazyScreen(async () => (await import("./StepUpForm")).StepUpForm);

/** Asks for the second step of sensitive requests; mounted as long as the app shows its frame. */
export function StepUpDialog() {
  const [stepUp] = useState(createStepUp);
  const isAsked = useStore(stepUp, ({ length }) => length > 0);
  useEffect(() => stepUp.start(), [stepUp]);
  return isAsked ? (
    <Suspense>
      <StepUpForm onConfirm={stepUp.confirm} onCancel={stepUp.cancel} />
    </Suspense>
  ) : null;
}
