import {
  type CSSProperties,
  type Dispatch,
  type ReactNode,
  type SetStateAction,
  useEffect,
  useMemo,
  useRef,
  useState,
} from "react";
import { whenNearScreen } from "./nearScreen";
import "./LongList.css";

// Drawing more at once would cost a scrolling phone a frame.
const BLOCK_ROWS = 6;
/** the height of low rows, for how many of them a screen may hold */
const ROW_PX = 62;
export const AHEAD_PX = 500;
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: other rows rest anew
  const restedAt = useMemo(() => performance.now() + REST_MS, [items]);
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
        <Gap key={first} first={first} rows={rows} restedAt={restedAt} setDrawn={setDrawn} />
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
  /** when the rows of the list will have rested */
  restedAt: number;
  setDrawn: Dispatch<SetStateAction<Blocks>>;
}

/** Keeps the place of rows that nobody has seen yet. */
function Gap({ first, rows, restedAt, setDrawn }: GapProps) {
  const gap = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const element = gap.current;
    if (!element) return;
    /** What of it is on the screen, else the block nearest to it. */
    const draw = ({ boundingClientRect: place }: IntersectionObserverEntry) => {
      const last = first + Math.ceil(rows / BLOCK_ROWS) - 1;
      const blockAt = (y: number) => {
        const block = Math.floor(first + ((y - place.top) / place.height) * (rows / BLOCK_ROWS));
        return Math.min(last, Math.max(first, block));
      };
      setDrawn((drawn) => {
        const next = new Set(drawn);
        for (let block = blockAt(0); block <= blockAt(innerHeight); block++) next.add(block);
        return next;
      });
    };
    const wait = restedAt - performance.now();
    if (wait <= 0) return whenNearScreen(element, draw, AHEAD_PX);
    let stop = whenNearScreen(element, draw, 0);
    const rest = setTimeout(() => {
      stop();
      stop = whenNearScreen(element, draw, AHEAD_PX);
    }, wait);
    return () => {
      clearTimeout(rest);
      stop();
    };
  }, [first, rows, restedAt, setDrawn]);
  return <div ref={gap} className="zv-stretch is-ahead" style={{ "--rows": rows } as CSSProperties} />;
}
