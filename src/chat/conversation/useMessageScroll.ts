import { type RefObject, useLayoutEffect, useRef, useSyncExternalStore } from "react";
import { useStore } from "../../core/store";
import type { Thread } from "../thread/types";
import { createListScroll, type ListScroll } from "./listScroll";

/** Does all the scrolling of the list of messages, whose only child holds the rows. */
export function useMessageScroll(thread: Thread): RefObject<HTMLDivElement | null> {
  const list = useRef<HTMLDivElement>(null);
  const scroll = useRef<ListScroll>(null);
  const rows = useStore(thread, (view) => view.rows);
  // `useStore` would take a second wish for the first one where both say the same.
  const wish = useSyncExternalStore(thread.subscribe, () => thread.get().scroll);

  useLayoutEffect(() => {
    if (!list.current) return;
    const followed = createListScroll(list.current, thread);
    scroll.current = followed;
    return followed.end;
  }, [thread]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: it is the drawn rows that have moved
  useLayoutEffect(() => scroll.current?.keepPlace(), [rows]);
  useLayoutEffect(() => {
    if (wish) scroll.current?.go(wish);
  }, [wish]);
  return list;
}
