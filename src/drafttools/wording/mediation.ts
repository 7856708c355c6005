/*
 * Compares two people's points, one per line, and writes them as three lists for the draft. Points
 * are equal when their folded forms are, while the output keeps the wording as typed.
 */
import { foldTrimmed } from "./folded";

const MOST_POINTS = 6;
const LONGEST_POINT = 240;

export interface Mediation {
  common: string[];
  left: string[];
  right: string[];
}

/** What two people have both said, and what only one of them. */
export function splitMediationPoints(first: string, second: string): Mediation {
  const [ours, theirs] = [pointsOf(first), pointsOf(second)];
  const isIn = (points: string[], point: string) => points.some((other) => foldTrimmed(other) === foldTrimmed(point));
  // Shared points appear in the first person's wording and order.
  return {
    common: ours.filter((point) => isIn(theirs, point)),
    left: ours.filter((point) => !isIn(theirs, point)),
    right: theirs.filter((point) => !isIn(ours, point)),
  };
}

function pointsOf(text: string): string[] {
  const lines = text.split(/\r?\n/).map((line) => line.trim());
  const points = lines.filter(({ length }) => length > 0 && length <= LONGEST_POINT);
  // Cut last, so blank, overlong and repeated lines don't use up the six places. Only exact
  // repeats are dropped here.
  return [...new Set(points)].slice(0, MOST_POINTS);
}

// not translated: it goes into the draft
const NONE = "ما في نقاط بهذا القسم";
const TITLES = { common: "نقاط مشتركة بالنص", left: "نقاط الطرف الأول للنقاش", right: "نقاط الطرف الثاني للنقاش" };

export function writeMediation(points: Mediation): string {
  const list = (part: keyof Mediation) =>
    [TITLES[part], ...(points[part].length > 0 ? points[part].map((point) => `- ${point}`) : [NONE])].join("\n");
  return [list("common"), list("left"), list("right")].join("\n\n");
}
