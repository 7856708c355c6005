import { FlagText } from "../../ui/flags";
import { splitMentions } from "../compose/splitMentions";

interface MessageTextProps {
  text: string;
  /** its mentions mean members, and are set off */
  group?: boolean;
}

const anyOf = (forms: RegExp[]) => forms.map(({ source }) => source).join("|");

/** Where another number begins, and not a further group of the one before it. */
const NEXT_NUMBER = new RegExp(
  anyOf([
    // behind "0944123456"; but "+963944123 456" goes on
    /(?<=(?<!\+|(?<!\p{Nd})[0٠۰]{2})\p{Nd}{9})(?= [ (]?\p{Nd})/u,
    // before "25,000" and "10:30"
    /(?<=\p{Nd})(?= [ (]?\p{Nd}+[.,:٫٬،]\p{Nd}{1,3}(?!\p{Nd}))/u,
    // before "12/5"; but "0212 123 45 67/68" is one
    /(?<=\p{Nd})(?<!\p{Nd}{3} \p{Nd}{2})(?= [ (]?\p{Nd}{1,2}\/\p{Nd})/u,
  ]),
  "u",
);

/** Numbers that are one in spite of what parts them. None is endless: a page full of stars would take long to search. */
const NUMBERS = anyOf([
  // "+963 944 123 456", "(011) 222 3333", "0212 123 45 67/68"
  /(?:\+|[0٠۰]|\((?=\+?\p{Nd}{1,5}\)))(?:[ ()-]{0,2}\p{Nd}){7,24}(?:\/\p{Nd}{1,2})?/u,
  // "963 11 222 3333", "70-123456", "SY12 3456 7890 12"; but what stands before "0944 123 456" may be an hour
  /(?:[a-z]{2}|(?!\p{Nd}{1,2} [0٠۰]))\p{Nd}(?:[ -]?\p{Nd}){6,99}/u,
  // "25 000"
  /\p{Nd}{1,3}(?: \p{Nd}{3})+/u,
  // "1-5-2027"
  /\p{Nd}{1,4}(?:-\p{Nd}{1,4}){2,}/u,
  // "*100#"
  /\*[\p{Nd}*#]{1,99}#/u,
]);

/** These, and links without the sign that ends their sentence. */
const FROM_THE_LEFT = new RegExp(
  `(https?://\\S*[\\p{L}\\p{N}/=_-]|(?<![\\w+=@]|\\p{Nd}\\p{P}?)(?:${NUMBERS})(?![\\w@]|[ :-]?\\p{Nd}))`,
  "iu",
);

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
  return text.split(NEXT_NUMBER).flatMap((part, place) =>
    part.split(FROM_THE_LEFT).map((piece, index) => {
      const key = `${place} ${index} ${piece}`;
      if (index % 2 === 0) return <FlagText key={key} text={piece} />;
      // A link may hold Arabic words.
      const Piece = /^http/i.test(piece) ? "bdi" : "bdo";
      return (
        <Piece key={key} dir="ltr">
          {piece}
        </Piece>
      );
    }),
  );
}
