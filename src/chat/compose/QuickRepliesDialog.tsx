/*
 * Shows a button that opens the quick replies, and mounts their dialog only while it is open, so
 * each opening reads the stored list afresh.
 */
import { Zap } from "lucide-react";
import { useState } from "react";
import { Late } from "../../ui/Late";
import { lazyScreen } from "../../ui/lazy";
import type { QuickRepliesProps } from "./QuickReplies";

/**
 * The import of the props is type-only and vanishes on compiling, so this module pulls in the
 * dialog's code only through this call.
 */
const QuickReplies = lazyScreen(async () => (await import("./QuickReplies")).QuickReplies);

/** The chip of the quick replies, and their dialog once it is pressed. */
export function QuickRepliesDialog(props: QuickRepliesProps) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <>
      <button type="button" className="v2-draft-tools-trigger" onClick={() => setOpen(true)}>
        <Zap />
        ردود سريعة
      </button>
      {isOpen && (
        <Late scope="quick replies" onClose={close}>
          <QuickReplies {...props} onClose={close} />
        </Late>
      )}
    </>
  );
}
