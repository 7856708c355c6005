import { type ReactNode, Suspense } from "react";
import { ErrorBoundary } from "./ErrorBoundary";

interface Props {
  /** names it in error reports */
  scope: string;
  /** Without it, what was lost is not missed. */
  onClose?(): void;
  children: ReactNode;
}

/** Around what is fetched when it opens: while it is on its way, and when it is lost, all around it goes on. */
export function Late({ scope, onClose, children }: Props) {
  return (
    <ErrorBoundary scope={scope} variant="layer" onHome={onClose}>
      <Suspense>{children}</Suspense>
    </ErrorBoundary>
  );
}
