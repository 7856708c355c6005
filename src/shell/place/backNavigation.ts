import { emit, type Undo } from "../../core/events";

export interface BackDeps {
  /** "dm:" or "group:" and the id of the open chat */
  chatKey(): string | undefined;
  closeChat(): void;
  /** a step back inside the page; true when there was one */
  otherBack(): boolean;
  /** the phone's back button, on Android only */
  onBackButton?(run: (canGoBack: boolean) => void): Undo;
  minimise?(): void;
}

export interface BackNavigation {
  /** Told whenever another chat, or none, is open. */
  chatChanged(): void;
  /** The open chat's own back button. */
  back(): void;
  end: Undo;
}

/** Ties an open chat to one entry of the browser's history, and lets every open layer take a back step first. */
export function startBackNavigation(deps: BackDeps): BackNavigation {
  const { chatKey, closeChat } = deps;
  /** False when an open dialog or sheet took the step for itself. */
  const isFree = () => emit("back");
  const entryKey = () => (history.state as { zorvaChat?: string } | null)?.zorvaChat;
  const pushEntry = (key: string) => history.pushState({ ...history.state, zorvaChat: key }, "");

  let held: { key: string; unlock: Undo } | undefined;
  const chatChanged = () => {
    const key = chatKey();
    if (key === held?.key) return;
    held?.unlock();
    held = key ? { key, unlock: lockScroll() } : undefined;
    if (key && entryKey() !== key) pushEntry(key);
  };

  const onPop = () => {
    const key = chatKey();
    if (!key || entryKey() === key) return;
    if (isFree()) closeChat();
    else pushEntry(key);
  };
  const onBackButton = (canGoBack: boolean) => {
    if (!isFree()) return;
    if (chatKey()) history.back();
    else if (!deps.otherBack()) canGoBack ? history.back() : deps.minimise?.();
  };

  addEventListener("popstate", onPop);
  const stopButton = deps.onBackButton?.(onBackButton);
  chatChanged();
  return {
    chatChanged,
    back() {
      if (!isFree()) return;
      if (entryKey() === chatKey()) history.back();
      else closeChat();
    },
    end() {
      removeEventListener("popstate", onPop);
      stopButton?.();
      held?.unlock();
    },
  };
}

/** The page behind an open chat keeps its place. */
function lockScroll(): Undo {
  const { scrollX, scrollY } = window;
  const { overflow } = document.body.style;
  document.body.style.overflow = "hidden";
  return () => {
    document.body.style.overflow = overflow;
    window.scrollTo({ left: scrollX, top: scrollY, behavior: "instant" });
  };
}
