import { FlagText } from "../../ui/flags";
import { splitMentions } from "../compose/splitMentions";

interface MessageTextProps {
  text: string;
  /** its mentions mean members, and are set off */
  group?: boolean;
}

/** Links and phone numbers. */
const FROM_THE_LEFT = /(https?:\/\/\S+|(?<![^\s(:]|\p{Nd}:)(?:\+|[0٠۰])(?:[ -]?\p{Nd}){7,}(?![\w@\p{Nd}]))/iu;

/**
 * What somebody wrote. Mentions and phone numbers read from left to right: in an Arabic text "@" would come last, and the
 * groups of a number in turned order. So do links, which then don't decide how the words behind them run.
 */
export function MessageText({ text, group = false }: MessageTextProps) {
  if (!text.includes("@")) return <Words text={text} />;
  return splitMentions(text).map((part, index) => {
    const key = `${index} ${part.text}`;
    if (!part.mention) return <Words key={key} text={part.text} />;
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

function Words({ text }: { text: string }) {
  return text.split(FROM_THE_LEFT).map((piece, index) => {
    const key = `${index} ${piece}`;
    if (index % 2 === 0) return <FlagText key={key} text={piece} />;
    // A link may hold Arabic words.
    const Piece = /^h/i.test(piece) ? "bdi" : "bdo";
    return (
      <Piece key={key} dir="ltr">
        {piece}
      </Piece>
    );
  });
}
