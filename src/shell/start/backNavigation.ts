import { emit, type Undo } from "../../core/events";

interface BackDeps {
  /** "dm:" or "group:" and the id of the open chat */
  chatKey(): string | undefined;
  closeChat(): void;
  /** the page behind the chat */
  page(): string;
  /** a step back inside the page; true when there was one */
  otherBack(): boolean;
  /** the phone's back button, on Android only */
  onBackButton?(run: (canGoBack: boolean) => void): Undo;
  minimise?(): void;
}

interface BackNavigation {
  /** Told whenever another page shows, or another chat or none is open. */
  placeChanged(): void;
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
  let lastPage = deps.page();
  const placeChanged = () => {
    const key = chatKey();
    const page = deps.page();
    const isNewPage = page !== lastPage;
    lastPage = page;
    if (key === held?.key) return;
    held?.unlock();
    // A page that opened together with its chat starts at its top.
    held = key ? { key, unlock: lockScroll(isNewPage ? { left: 0, top: 0 } : pagePlace()) } : undefined;
    if (!key || entryKey() === key) return;
    // A chat that opens out of another takes its entry, so that one step back leaves both.
    if (entryKey()) history.replaceState({ ...history.state, zorvaChat: key }, "");
    else pushEntry(key);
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
    else if (!deps.otherBack()) {
      // The entry of a chat that was left by another way is a step that nobody would see.
      const isEmptyStep = entryKey() !== undefined;
      if (canGoBack) history.back();
      if (!canGoBack || isEmptyStep) deps.minimise?.();
    }
  };

  // The browser would bring back the scrolling of the page from which the chat was opened.
  history.scrollRestoration = "manual";
  addEventListener("popstate", onPop);
  const stopButton = deps.onBackButton?.(onBackButton);
  placeChanged();
  return {
    placeChanged,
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

const pagePlace = () => ({ left: window.scrollX, top: window.scrollY });

/** The page behind an open chat stands still, and is found at its place afterwards. */
function lockScroll(place: { left: number; top: number }): Undo {
  const { overflow } = document.body.style;
  document.body.style.overflow = "hidden";
  return () => {
    document.body.style.overflow = overflow;
    window.scrollTo({ ...place, behavior: "instant" });
  };
}
