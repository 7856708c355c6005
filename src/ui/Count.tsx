/** A count as every badge shows it: nothing for none, "99+" above 99. */
export function shortCount(count: number): string {
  if (count === 0) return "";
  return count > 99 ? "99+" : String(count);
}

interface CountProps {
  of: number;
  /** for what it describes */
  id?: string;
  className?: string;
  /** it counts, but calls nobody */
  quiet?: boolean;
}

/** How much waits for the person: a leaning plate, or nothing. */
export function Count({ of, id, className = "", quiet = false }: CountProps) {
  if (of <= 0) return null;
  const classes = ["zv-badge", "zv-lean", quiet && "is-quiet", className];
  return (
    <b id={id} className={classes.filter(Boolean).join(" ")}>
      {shortCount(of)}
    </b>
  );
}
