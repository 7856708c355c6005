import { type CSSProperties, type ReactNode, useEffect, useRef, useState } from "react";
import { whenNearScreen } from "./nearScreen";
import "./LongList.css";

// A screen holds about eight; drawing more at once would cost a scrolling phone a frame.
const BLOCK_ROWS = 8;
const AHEAD = 1500;

interface LongListProps<Item> {
  items: readonly Item[];
  /** draws one row, with its key */
  children(item: Item): ReactNode;
}

/** Any number of rows: a block of them is drawn once it comes near the screen, and stays. */
export function LongList<Item>({ items, children }: LongListProps<Item>) {
  return Array.from({ length: Math.ceil(items.length / BLOCK_ROWS) }, (_, index) => (
    <Block
      // biome-ignore lint/suspicious/noArrayIndexKey: a block is a place in the list, whatever rows it holds
      key={index}
      items={items.slice(index * BLOCK_ROWS, (index + 1) * BLOCK_ROWS)}
      isFirst={index === 0}
    >
      {children}
    </Block>
  ));
}

function Block<Item>({ items, isFirst, children }: LongListProps<Item> & { isFirst: boolean }) {
  const [isDrawn, setDrawn] = useState(isFirst);
  const block = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (!isDrawn && block.current) return whenNearScreen(block.current, () => setDrawn(true), AHEAD);
  }, [isDrawn]);
  return (
    <div
      ref={block}
      className={isDrawn ? "zv-group is-flat zv-stretch" : "zv-stretch is-ahead"}
      style={{ "--rows": items.length } as CSSProperties}
    >
      {isDrawn && items.map(children)}
    </div>
  );
}
