import type { Undo } from "../../core/events";
import type { ScrollTarget, Thread } from "../thread/types";

const FLASH_MS = 1_600;
/** so long a smooth scroll to a message may take */
const AIM_MS = 1_000;

export interface ListScroll {
  /** The rows have been drawn anew: what the reader sees stays where it is. */
  keepPlace(): void;
  go(wish: ScrollTarget): void;
  end: Undo;
}

/** Keeps a list of messages where its reader is, while rows, pictures and the keyboard come and go. */
export function createListScroll(list: HTMLElement, thread: Thread): ListScroll {
  const content = list.firstElementChild as HTMLElement;
  let rows = thread.get().rows;
  let places: { row: Element; top: number }[] = [];
  let height = list.clientHeight;
  let lastTop = list.scrollTop;
  let aim: { row: Element; until: number } | undefined;

  const isAiming = () => aim !== undefined && performance.now() < aim.until;
  const isFollowing = () => thread.get().atBottom && thread.get().older !== "loading";
  const moveTo = (top: number) => {
    list.scrollTop = top;
    lastTop = list.scrollTop;
  };
  const toBottom = () => moveTo(list.scrollHeight);

  function notePlaces(): void {
    const { top, bottom } = list.getBoundingClientRect();
    const drawn = [...content.querySelectorAll("[id^='message-']")];
    places = drawn.flatMap((row) => {
      const place = row.getBoundingClientRect();
      return place.bottom > top && place.top < bottom ? [{ row, top: place.top }] : [];
    });
  }

  /** A long way is a jump, and only its last stretch is seen. */
  function glide(way: number): void {
    const seen = Math.sign(way) * Math.min(Math.abs(way), list.clientHeight);
    if (seen !== way) moveTo(list.scrollTop + way - seen);
    const behavior = document.documentElement.dataset.motion === "off" ? "instant" : "smooth";
    list.scrollBy({ top: seen, behavior });
  }

  /** Again and again: whatever else moves the list ends the gliding. */
  function keepAim(): void {
    if (aim) glide(middleOf(aim.row) - middleOf(list));
  }

  function report(): void {
    const above = list.scrollTop;
    const below = list.scrollHeight - list.clientHeight - above;
    // A picture may have grown below a reader at the end: only who moves up has left it.
    const hasLeft = !thread.get().atBottom || above < lastTop;
    lastTop = above;
    thread.actions.scrolled({ above, below: hasLeft ? below : 0 });
  }

  // The thread tells of new rows before they are drawn.
  const stopNoting = thread.subscribe(() => {
    const next = thread.get().rows;
    if (next !== rows) notePlaces();
    rows = next;
  });
  const sizes = new ResizeObserver(() => {
    // A keyboard or a growing text box takes from the top of the list, not from what was read last.
    const lost = height - list.clientHeight;
    height = list.clientHeight;
    if (isAiming()) keepAim();
    else if (isFollowing()) toBottom();
    else if (lost) moveTo(list.scrollTop + lost);
    // Nothing scrolls where a tall screen isn't full.
    if (list.scrollHeight <= list.clientHeight) report();
  });
  sizes.observe(list);
  sizes.observe(content);
  const sentinel = new IntersectionObserver(
    (entries) => {
      if (entries.at(-1)?.isIntersecting) thread.actions.sawBottom();
    },
    { root: list },
  );
  if (content.lastElementChild) sentinel.observe(content.lastElementChild);
  const letGo = () => {
    aim = undefined;
  };
  list.addEventListener("scroll", report, { passive: true });
  list.addEventListener("pointerdown", letGo, { passive: true });
  list.addEventListener("wheel", letGo, { passive: true });

  return {
    keepPlace() {
      const kept = places.find(({ row }) => row.isConnected);
      places = [];
      const moved = kept ? kept.row.getBoundingClientRect().top - kept.top : 0;
      if (Math.abs(moved) < 0.1) return;
      moveTo(list.scrollTop + moved);
      if (isAiming()) keepAim();
    },
    go(wish) {
      letGo();
      if (wish.to === "bottom") {
        if (wish.smooth) glide(list.scrollHeight - list.clientHeight - list.scrollTop);
        else toBottom();
        return;
      }
      const row = document.getElementById(`message-${wish.id}`);
      if (!row) return;
      aim = { row, until: performance.now() + AIM_MS };
      keepAim();
      row.classList.add("wa-flash");
      setTimeout(() => row.classList.remove("wa-flash"), FLASH_MS);
    },
    end() {
      stopNoting();
      sizes.disconnect();
      sentinel.disconnect();
      list.removeEventListener("scroll", report);
      list.removeEventListener("pointerdown", letGo);
      list.removeEventListener("wheel", letGo);
    },
  };
}

function middleOf(element: Element): number {
  const { top, height } = element.getBoundingClientRect();
  return top + height / 2;
}
