import { Plus } from "lucide-react";
import { useLayoutEffect, useRef, useState } from "react";
import type { Undo } from "../../core/events";
import type { RowMessage, Thread } from "../thread/types";
import { canReact } from "./offers";
import { useChoice } from "./SelectionBar";
import "./ReactionBar.css";

const QUICK_REACTIONS = ["👍", "❤️", "😂", "😮", "😢", "🙏"];

const MORE_REACTIONS = "🔥 👏 🎉 😍 😡 🤔 😭 🙌 💯 👌 🤝 😅 😎 🥺 ✅ ❌".split(" ");

/** Floats beside the one selected message and scrolls along with it. */
export function ReactionBar({ thread }: { thread: Thread }) {
  const choice = useChoice(thread);
  return choice && canReact(choice) ? <Bar key={choice.one.id} thread={thread} message={choice.one} /> : null;
}

function Bar({ thread, message }: { thread: Thread; message: RowMessage }) {
  const [showsMore, setShowsMore] = useState(false);
  const bar = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => (bar.current ? keepBeside(bar.current, `message-${message.id}`) : undefined), [message.id]);

  const mine = "reactions" in message && message.reactions?.find(({ u }) => u === thread.chat.me.id)?.e;
  const button = (emoji: string) => (
    <button
      key={emoji}
      type="button"
      className={emoji === mine ? "mine" : undefined}
      aria-label={`تفاعل ${emoji}`}
      aria-pressed={emoji === mine}
      onClick={() => thread.actions.toggleReaction(message, emoji)}
    >
      {emoji}
    </button>
  );
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
    <div ref={bar} className="wa-reactbar" role="group" aria-label="تفاعل مع الرسالة" aria-live="off">
      {QUICK_REACTIONS.map(button)}
      <button
        type="button"
        className={showsMore ? "is-open" : undefined}
        aria-label="المزيد من التفاعلات"
        aria-expanded={showsMore}
        onClick={() => setShowsMore(!showsMore)}
      >
        <Plus />
      </button>
      {showsMore && MORE_REACTIONS.map(button)}
    </div>
  );
}

const GAP = 6;
/** with all reactions shown */
const FULL_HEIGHT = 190;
/** The selection toolbar covers the top of the list. */
const COVERED = 50;

/** Above the message where there is room, else below it, else over it. It stays there while others write. */
function keepBeside(bar: HTMLElement, messageId: string): Undo | undefined {
  const content = bar.parentElement;
  const list = content?.parentElement?.getBoundingClientRect();
  const first = document.getElementById(messageId)?.getBoundingClientRect();
  if (!content || !list || !first) return undefined;
  const top = list.top + COVERED;
  const isAbove = first.top - top >= FULL_HEIGHT;
  const below = list.bottom - first.bottom >= FULL_HEIGHT ? first.height : top - first.top;

  const place = () => {
    const row = document.getElementById(messageId)?.getBoundingClientRect();
    const whole = content.getBoundingClientRect();
    if (!row) return;
    if (isAbove) bar.style.bottom = `${whole.bottom - row.top + GAP}px`;
    else bar.style.top = `${row.top + below - whole.top + GAP}px`;
  };
  place();
  const observer = new ResizeObserver(place);
  observer.observe(content);
  return () => observer.disconnect();
}
