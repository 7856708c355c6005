import { FlagText } from "../../ui/flags";
import { splitMentions } from "../compose/mentions";

/** What somebody wrote; in a group with its mentions set off. */
export function MessageText({ text, group }: { text: string; group: boolean }) {
  if (!group || !text.includes("@")) return <FlagText text={text} />;
  return splitMentions(text).map((part, index) => {
    const key = `${index} ${part.text}`;
    if (!part.mention) return <FlagText key={key} text={part.text} />;
    return (
      <b key={key} className="v2-mention">
        {part.text}
      </b>
    );
  });
}
