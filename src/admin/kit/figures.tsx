import { formatCount } from "../../settings/language/format";
import { type StatCell, StatGrid } from "../../ui/profile";
import { NOTHING } from "./texts";
import "./figures.css";

interface Figure extends Omit<StatCell, "value"> {
  value: number | string | undefined;
  /** It waits for the staff, while it isn't 0. */
  due?: boolean;
  bad?: boolean;
}

/** Figures, three to a row; the first one takes what is left over. */
export function Figures({ cells }: { cells: readonly Figure[] }) {
  return (
    <div className="zv-figures">
      <StatGrid
        cells={cells.map(({ value, due, bad, ...cell }) => ({ ...cell, value: <Value {...{ value, due, bad }} /> }))}
      />
    </div>
  );
}

function Value({ value = NOTHING, due, bad }: Pick<Figure, "value" | "due" | "bad">) {
  if (typeof value === "string") return <bdi>{value}</bdi>;
  const tone = value === 0 ? "is-nil" : due ? "is-due" : bad ? "is-bad" : "";
  return <span className={tone}>{formatCount(value)}</span>;
}

interface ColumnsProps {
  counts: readonly number[];
  /** by count: what it says when one rests on it */
  titles?: readonly string[];
  /** for who can't see it; without it the words beside it say all */
  label?: string;
  tall?: boolean;
  /** the least height of a column, in percent */
  least: number;
}

/** A column for each count, the latest last: it still counts, so it leans. */
export function Columns({ counts, titles, label, tall, least }: ColumnsProps) {
  const most = Math.max(1, ...counts);
  const top = counts.indexOf(most);
  return (
    <div
      className={tall ? "zv-columns is-tall" : "zv-columns"}
      {...(label ? { role: "img", "aria-label": label } : { "aria-hidden": true })}
    >
      {counts.map((count, index) => (
        <i
          // biome-ignore lint/suspicious/noArrayIndexKey: a column is its place
          key={index}
          className={tall && index === top ? "is-top" : undefined}
          style={{ height: `${Math.max(least, (count / most) * 100)}%` }}
          title={titles?.[index] ?? String(count)}
        />
      ))}
    </div>
  );
}
