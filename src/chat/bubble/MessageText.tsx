import { FlagText } from "../../ui/flags";

/** What somebody wrote; in a group with its mentions set off. */
export function MessageText({ text }: { text: string; group: boolean }) {
  return <FlagText text={text} />;
}
