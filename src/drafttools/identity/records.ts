import { fold } from "../kit/fold";

export const LONGEST_NAME = 130;

/** What somebody calls himself in one place. */
export interface PersonRecord {
  name: string;
  picture?: File | undefined;
}

/** A name as it is compared; empty when it can't be, as with characters in it that nobody sees. */
export function normaliseRecordName(name: string): string {
  const folded = fold(name, { alef: "أإآٱ", spaces: "single" });
  return folded.length <= LONGEST_NAME && !/[\p{Cc}\p{Cf}]/u.test(folded) ? folded : "";
}

const haveNames = (one: PersonRecord, other: PersonRecord): boolean =>
  [one, other].every(({ name }) => normaliseRecordName(name) !== "");
const havePictures = (one: PersonRecord, other: PersonRecord): boolean => Boolean(one.picture && other.picture);

export const canCompare = (one: PersonRecord, other: PersonRecord): boolean =>
  haveNames(one, other) || havePictures(one, other);

/** What is the same in both; nothing where one of them doesn't have it. */
export interface Likeness {
  names: boolean | undefined;
  pictures: boolean | undefined;
}

export async function compareRecords(
  one: PersonRecord,
  other: PersonRecord,
  digest: (bytes: ArrayBuffer) => Promise<string>,
): Promise<Likeness> {
  const names = haveNames(one, other) ? normaliseRecordName(one.name) === normaliseRecordName(other.name) : undefined;
  if (!one.picture || !other.picture) return { names, pictures: undefined };
  const [first, second] = await Promise.all(
    [one.picture, other.picture].map(async (picture) => digest(await picture.arrayBuffer())),
  );
  return { names, pictures: first === second };
}
