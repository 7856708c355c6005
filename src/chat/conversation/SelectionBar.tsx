import { X } from "lucide-react";
import { useEffect } from "react";
import type { Message } from "../../core/records";
import { useStore } from "../../core/store";
import { serverNow } from "../../state/app";
import { Count } from "../../ui/Count";
import { useStepBack } from "../../ui/layers";
import type { Thread } from "../thread/types";
import { type Choice, OFFERS } from "./offers";
import "./SelectionBar.css";

/** What is selected now, with all that decides what can be done with it. */
export function useChoice({ chat, ...thread }: Thread): Choice | undefined {
  const { selected, ...rights } = useStore(thread, ({ selected, stars, closed, canModerate }) => ({
    selected,
    stars,
    closed,
    canModerate,
  }));
  const [one] = selected;
  return one && { ...rights, rows: selected, one, scope: chat.scope, me: chat.me.id, now: serverNow() };
}

interface SelectionBarProps {
  thread: Thread;
  /** hears when the bar covers the head of the chat's screen, and when it is gone */
  onCover?: ((isCovered: boolean) => void) | undefined;
}

/** What can be done with the selected messages. */
export function SelectionBar({ thread, onCover }: SelectionBarProps) {
  const choice = useChoice(thread);
  const isOpen = choice !== undefined;
  const { clearSelection } = thread.actions;
  useStepBack(isOpen, clearSelection);
  useEffect(() => {
    if (!isOpen) return;
    onCover?.(true);
    return () => onCover?.(false);
  }, [isOpen, onCover]);
  if (!choice) return null;
  return (
    <div className="wa-selbar" role="toolbar" aria-label="الرسائل المحددة">
      <button type="button" aria-label="إلغاء التحديد" onClick={clearSelection}>
        <X />
      </button>
      <Count of={choice.rows.length} />
      {Object.entries(OFFERS).map(([id, { label, word = label, Icon, className, fits, run }]) => {
        if (!fits(choice)) return null;
        // What a pending row can't take part in isn't offered for it.
        const start = () => run(thread.actions, choice.rows as Message[], choice);
        return (
          <button key={id} type="button" aria-label={label} title={label} onClick={start}>
            <Icon className={className} />
            <span aria-hidden="true">{word}</span>
          </button>
        );
      })}
    </div>
  );
}
