import { Plus } from "lucide-react";
import { useLayoutEffect, useRef, useState } from "react";
import { useStore } from "../../core/store";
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
  const place = useRef<() => void>(undefined);
  const rows = useStore(thread, (view) => view.rows);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it is the drawn rows that have moved
  useLayoutEffect(() => {
    const content = bar.current?.parentElement;
    if (!bar.current || !content) return;
    place.current ??= beside(bar.current, content, `message-${message.id}`);
    place.current();
    // Until they fill the screen, the rows grow and the list doesn't.
    const sizes = new ResizeObserver(place.current);
    for (const part of [content, ...content.children]) sizes.observe(part);
    return () => sizes.disconnect();
  }, [rows]);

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

/**
 * Above the message where there is room, else below it, else over it. It stays there while others write, and in sight as
 * long as the message is.
 */
function beside(bar: HTMLElement, content: HTMLElement, messageId: string): () => void {
  const placeOf = () => document.getElementById(messageId)?.getBoundingClientRect();
  const list = content.parentElement?.getBoundingClientRect();
  const first = placeOf();
  if (!list || !first) return () => {};
  const top = list.top + COVERED + GAP;
  const isAbove = first.top - top >= FULL_HEIGHT;
  const film = Number.parseFloat(getComputedStyle(content).getPropertyValue("--film")) || 0;
  const isBelow = list.bottom - film - first.bottom >= FULL_HEIGHT;

  return () => {
    const row = placeOf();
    if (!row) return;
    const above = row.top - bar.offsetHeight - GAP;
    const below = row.bottom + GAP;
    const wanted = isAbove ? above : isBelow ? below : row.top + top - first.top;
    bar.style.top = `${Math.min(Math.max(wanted, top), below) - content.getBoundingClientRect().top}px`;
  };
}
