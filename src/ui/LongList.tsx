import {
  type CSSProperties,
  type Dispatch,
  type ReactNode,
  type SetStateAction,
  useEffect,
  useRef,
  useState,
} from "react";
import { whenNearScreen } from "./nearScreen";
import "./LongList.css";

// Drawing more at once would cost a scrolling phone a frame.
const BLOCK_ROWS = 6;
/** the height of low rows, for how many of them a screen may hold */
const ROW_PX = 62;
const AHEAD_PX = 500;
/** So long the rows have rested before those beyond the screen are drawn: a search changes them with each letter. */
const REST_MS = 200;

interface LongListProps<Item> {
  items: readonly Item[];
  /** what is searched for: with each other search the list begins anew */
  search?: string;
  /** draws one row, with its key */
  children(item: Item): ReactNode;
}

/** Any number of rows: those that come near the screen are drawn, in blocks, and stay. */
export function LongList<Item>({ items, search = "", children }: LongListProps<Item>) {
  const [drawn, setDrawn] = useState(firstBlocks);
  const [searched, setSearched] = useState(search);
  if (searched !== search) {
    setSearched(search);
    setDrawn(firstBlocks());
  }
  const stretches: ReactNode[] = [];
  const rowsUpTo = (block: number) => Math.min(items.length, block * BLOCK_ROWS);
  for (let block = 0; rowsUpTo(block) < items.length; ) {
    const first = block++;
    if (!drawn.has(first)) while (rowsUpTo(block) < items.length && !drawn.has(block)) block++;
    const rows = rowsUpTo(block) - rowsUpTo(first);
    stretches.push(
      drawn.has(first) ? (
        <div key={first} className="zv-group is-flat zv-stretch" style={{ "--rows": rows } as CSSProperties}>
          {items.slice(rowsUpTo(first), rowsUpTo(block)).map(children)}
        </div>
      ) : (
        <Gap key={first} first={first} rows={rows} items={items} setDrawn={setDrawn} />
      ),
    );
  }
  return stretches;
}

type Blocks = ReadonlySet<number>;

/** What the screen may show. */
const firstBlocks = (): Blocks =>
  new Set(Array.from({ length: Math.ceil(innerHeight / ROW_PX / BLOCK_ROWS) }, (_, block) => block));

interface GapProps {
  first: number;
  rows: number;
  items: readonly unknown[];
  setDrawn: Dispatch<SetStateAction<Blocks>>;
}

/** Keeps the place of rows that nobody has seen yet. */
function Gap({ first, rows, items, setDrawn }: GapProps) {
  const gap = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: other rows rest anew
  useEffect(() => {
    const element = gap.current;
    if (!element) return;
    const draw = ({ boundingClientRect: place, rootBounds }: IntersectionObserverEntry) => {
      const { top, bottom } = rootBounds ?? { top: 0, bottom: innerHeight };
      const blockAt = (y: number) => first + ((y - place.top) / place.height) * (rows / BLOCK_ROWS);
      const from = Math.max(first, Math.floor(blockAt(top)));
      const to = Math.min(blockAt(place.bottom), blockAt(bottom));
      setDrawn((drawn) => {
        const next = new Set(drawn);
        for (let block = from; block <= to; block++) next.add(block);
        return next;
      });
    };
    let stop = whenNearScreen(element, draw, 0);
    const rest = setTimeout(() => {
      stop();
      stop = whenNearScreen(element, draw, AHEAD_PX);
    }, REST_MS);
    return () => {
      clearTimeout(rest);
      stop();
    };
  }, [first, rows, items, setDrawn]);
  return <div ref={gap} className="zv-stretch is-ahead" style={{ "--rows": rows } as CSSProperties} />;
}
