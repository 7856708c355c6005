/*
 * Holds what a list shows when it has no rows to show: bones while loading, a failure with a
 * button to try again, or words for an empty list. ListFace chooses between these and the list
 * itself, and ListFailed runs the list's own `load` again through `perform`.
 */
import { CloudOff, FolderOpen, MailOpen } from "lucide-react";
import type { ReactNode } from "react";
import { useStore } from "../../core/store";
import { actions, perform } from "../../state/app";
import { useToldError } from "../../state/useOwnError";
import { Pill } from "../../ui/buttons";
import { EmptyState, ListBones } from "../../ui/states";

interface ListFaceProps {
  /** the list is known, from the device or the server */
  known: boolean;
  /**
   * Called here only by the button that tries again; the first load has to be started elsewhere.
   */
  load(): Promise<unknown>;
  /** its rows have two lines and buttons */
  tall?: boolean;
  children: ReactNode;
}

/** A list, or what stands for it until it is known. */
export function ListFace({ known, load, tall, children }: ListFaceProps) {
  // This is the error of the shared action state, so one left by other work also counts as a
  // failure while the list is unknown.
  const failed = useStore(actions, ({ error }) => error !== "");
  // Comes before the failure on purpose: a list that is already known stays in view when a later
  // action fails.
  if (known) return children;
  return failed ? <ListFailed load={load} /> : <ListBones tall={tall} />;
}

function ListFailed({ load }: Pick<ListFaceProps, "load">) {
  return (
    <EmptyState
      icon={<CloudOff />}
      title="تعذر فتح القائمة."
      hint={useToldError()}
      action={
        <Pill kind="main" onClick={() => void perform(load)}>
          إعادة المحاولة
        </Pill>
      }
    />
  );
}

interface EmptyListProps {
  icon: ReactNode;
  text: string;
  action?: ReactNode;
}

export function EmptyList({ icon, text, action }: EmptyListProps) {
  return (
    <div className="zv-empty is-none">
      <span className="id-mark" aria-hidden="true">
        {icon}
      </span>
      <p>{text}</p>
      {action}
    </div>
  );
}

/**
 * Any value but "unread" is taken for a folder, so callers must not draw this for "all".
 */
export function EmptyFilter({ filter }: { filter: string }) {
  return filter === "unread" ? (
    <EmptyList icon={<MailOpen />} text="لا رسائل غير مقروءة." />
  ) : (
    <EmptyList icon={<FolderOpen />} text="لا محادثات في هذا المجلد. اضغط مطولاً على محادثة ثم «نقل إلى مجلد»." />
  );
}
