/*
 * Draws the line of tools over a conversation that is embedded in a page. Its text names the kind
 * of chat, or says that the messages come from the device while offline. Support tickets get tools
 * for their own wallpaper, which `wall` manages; other chats get search, the timer for
 * disappearing messages and, except in channels, the wallpaper.
 */
import { ImageIcon, Search, Timer } from "lucide-react";
import { chatRef } from "../../core/chatRef";
import { emit } from "../../core/events";
import type { ChatScope } from "../../core/records";
import { useStore } from "../../core/store";
import type { Thread } from "../thread/types";
import { openTimer } from "./ThreadDialogs";
import type { TicketWall } from "./useTicketWall";
import "./ToolsBar.css";

/**
 * A scope without an entry falls back to the label of a private chat.
 */
const LABELS: Partial<Record<ChatScope, string>> = {
  group: "محادثة المجموعة",
  channel: "المنشورات",
  ticket: "محادثة الدعم",
};

/** The line over a conversation that is part of another page. */
export function ToolsBar({ thread, wall }: { thread: Thread; wall: TicketWall }) {
  const { scope } = thread.chat;
  // Selected messages bring up the selection bar. While it is there, `inert` keeps these tools out
  // of reach of pointer and keyboard.
  const { isOffline, isCovered } = useStore(thread, (view) => ({
    isOffline: view.offline,
    isCovered: view.selected.length > 0,
  }));
  return (
    <div className="v2-conversation-tools" inert={isCovered}>
      <span>{isOffline ? "رسائل محفوظة على جهازك" : (LABELS[scope] ?? "محادثة خاصة")}</span>
      {scope === "ticket" ? <WallTools wall={wall} /> : <ChatTools thread={thread} />}
    </div>
  );
}

function ChatTools({ thread }: { thread: Thread }) {
  // All three are reduced to booleans, so that typing in the search or switching from one duration
  // to another leaves these values as they are.
  const { isSearching, isTimed, closed } = useStore(thread, (view) => ({
    isSearching: view.search.state === "open",
    isTimed: view.disappear > 0,
    closed: view.closed,
  }));
  const { openSearch, closeSearch } = thread.actions;
  return (
    <>
      <button
        type="button"
        aria-label="بحث في المحادثة"
        aria-pressed={isSearching}
        onClick={isSearching ? closeSearch : openSearch}
      >
        <Search aria-hidden="true" />
        بحث
      </button>
      {!closed && (
        <button
          type="button"
          aria-label="الرسائل ذاتية الاختفاء"
          aria-pressed={isTimed}
          onClick={() => openTimer(thread)}
        >
          <Timer aria-hidden="true" />
          {isTimed ? "تختفي" : "اختفاء"}
        </button>
      )}
      {/* A channel has no look of its own. */}
      {thread.chat.scope !== "channel" && (
        <button type="button" onClick={() => emit("wallpaper", chatRef(thread.chat.scope, thread.chat.scopeId))}>
          <ImageIcon aria-hidden="true" />
          خلفية
        </button>
      )}
    </>
  );
}

function WallTools({ wall }: { wall: TicketWall }) {
  return (
    <>
      <label>
        <ImageIcon aria-hidden="true" />
        خلفية
        <input
          ref={wall.picker}
          type="file"
          accept="image/jpeg,image/png,image/webp"
          onChange={(event) => {
            // The file must be taken out first, because clearing the input's value empties its
            // `files` too.
            const file = event.target.files?.[0];
            // Without this, choosing the same file a second time would fire no change event.
            event.target.value = "";
            // There is no file when the selection was emptied.
            if (file) wall.choose(file);
          }}
        />
      </label>
      {wall.address && (
        <button type="button" onClick={wall.remove}>
          إزالة
        </button>
      )}
    </>
  );
}
