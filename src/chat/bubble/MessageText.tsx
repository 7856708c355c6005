import { FlagText } from "../../ui/flags";
import { splitMentions } from "../compose/splitMentions";

interface MessageTextProps {
  text: string;
  /** its mentions mean members, and are set off */
  group?: boolean;
}

/** What somebody wrote. A mention reads from left to right: in an Arabic text its "@" would come last. */
export function MessageText({ text, group = false }: MessageTextProps) {
  if (!text.includes("@")) return <FlagText text={text} />;
  return splitMentions(text).map((part, index) => {
    const key = `${index} ${part.text}`;
    if (!part.mention) return <FlagText key={key} text={part.text} />;
    if (!group)
      return (
        <bdi key={key} dir="ltr">
          {part.text}
        </bdi>
      );
    return (
      <b key={key} className="v2-mention" dir="ltr">
        {part.text}
      </b>
    );
  });
}
