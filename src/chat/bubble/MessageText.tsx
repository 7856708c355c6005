import { FlagText } from "../../ui/flags";
import { splitMentions } from "../compose/splitMentions";

interface MessageTextProps {
  text: string;
  /** its mentions mean members, and are set off */
  group?: boolean;
}

/**
 * Links without the sign that ends their sentence, and numbers that are one in spite of what parts them: "+963 944 123 456",
 * "(011) 222 3333"; "SY12 3456 7890 12", "222 3333"; "25 000"; "12-5-2027"; "*100#".
 */
const FROM_THE_LEFT =
  /(https?:\/\/\S*[\p{L}\p{N}/=_-]|(?<![\w+=@]|\p{Nd}\p{P}?)(?:(?:\+|[0٠۰]|\((?=\+?\p{Nd}{1,5}\)))(?:[ ()-]{0,2}\p{Nd}){7,24}|(?:[a-z]{2})?\p{Nd}{2,4}(?:[ -]\p{Nd}{4})+(?: \p{Nd}{1,3})?|\p{Nd}{1,3}(?: \p{Nd}{3})+|\p{Nd}{1,4}(?:-\p{Nd}{1,4}){2,}|\*[\p{Nd}*#]+#)(?![\w@]|[ -]?\p{Nd}))/iu;

/**
 * What somebody wrote. Mentions and phone numbers read from left to right: in an Arabic text "@" would come last, and the
 * groups of a number in turned order. So do links, which then don't decide how the words behind them run.
 */
export function MessageText({ text, group = false }: MessageTextProps) {
  if (!text.includes("@")) return <Words text={text} />;
  return splitMentions(text).map((part, index) => {
    const key = `${index} ${part.text}`;
    if (!part.mention) return <Words key={key} text={part.text} />;
    const Mention = group ? "b" : "bdi";
    return (
      <Mention key={key} className={group ? "v2-mention" : undefined} dir="ltr">
        {part.text}
      </Mention>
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
