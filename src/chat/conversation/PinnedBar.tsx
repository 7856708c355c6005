/*
 * Shows one pinned message of a chat as a button that leads to the next pin. The thread's store
 * holds both the pins and the index of the current one.
 */
import { Pin } from "lucide-react";
import { useStore } from "../../core/store";
import { noI18n } from "../../ui/noI18n";
import { MessageText } from "../bubble/MessageText";
import { writtenText } from "../emoji/stickerCode";
import type { Thread } from "../thread/types";
import "./PinnedBar.css";

export function PinnedBar({ thread }: { thread: Thread }) {
  const { pins, pin } = useStore(thread, (view) => ({ pins: view.pins, pin: view.pin }));
  // Undefined when nothing is pinned or the index is past the end; the bar is then left out.
  const shown = pins[pin];
  if (!shown) return null;
  const words = writtenText(shown.text);
  return (
    <button type="button" className="zv-pin" onClick={thread.actions.jumpToNextPin}>
      <Pin aria-hidden="true" />
      <span>
        <b data-tpl="">{pins.length === 1 ? "رسالة مثبتة" : `رسالة مثبتة ${pin + 1} من ${pins.length}`}</b>
        <small dir="auto" {...noI18n(words !== "")}>
          {words ? <MessageText text={words} /> : shown.text ? "ملصق" : shown.file_mime ? "مرفق" : "رسالة"}
        </small>
      </span>
    </button>
  );
}
