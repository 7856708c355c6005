/*
 * Shows a failed load as an alert with a button that calls `load` again; what that returns, a
 * promise included, is ignored.
 */
import { CloudOff } from "lucide-react";
import { Pill } from "./buttons";
import { EmptyState } from "./states";

/** Stands for what could not be loaded. */
export function LoadFailed({ error, load }: { error: string; load(): unknown }) {
  return (
    <div role="alert">
      <EmptyState
        icon={<CloudOff />}
        title={error}
        action={
          <Pill kind="main" onClick={() => void load()}>
            إعادة المحاولة
          </Pill>
        }
      />
    </div>
  );
}
