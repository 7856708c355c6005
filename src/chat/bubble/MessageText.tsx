import { FlagText } from "../../ui/flags";
import { splitMentions } from "../compose/splitMentions";

interface MessageTextProps {
  text: string;
  /** its mentions mean members, and are set off */
  group?: boolean;
}

/** Apart from links, which hold their order themselves. */
const PHONE = /(?<![^\s(:]|\p{Nd}:)((?:\+|[0٠۰])(?:[ -]?\p{Nd}){7,})(?![\w@\p{Nd}])/u;

/**
 * What somebody wrote. Mentions and phone numbers read from left to right: in an Arabic text "@" would come last, and the
 * groups of a number in turned order.
 */
export function MessageText({ text, group = false }: MessageTextProps) {
  if (!text.includes("@")) return <WithPhones text={text} />;
  return splitMentions(text).map((part, index) => {
    const key = `${index} ${part.text}`;
    if (!part.mention) return <WithPhones key={key} text={part.text} />;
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

function WithPhones({ text }: { text: string }) {
  return text.split(PHONE).map((piece, index) => {
    const key = `${index} ${piece}`;
    // Every other piece is a number.
    if (index % 2 === 0) return <FlagText key={key} text={piece} />;
    return (
      <bdo key={key} dir="ltr">
        {piece}
      </bdo>
    );
  });
}
