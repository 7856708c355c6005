/*
 * Finds the meaning and an English counterpart of a Levantine saying in a fixed table. Both the
 * question and the variants of each entry go through `keyOf`, and the keys must be equal as a
 * whole: a saying inside a longer sentence is not found. The first entry with an equal variant is
 * returned, otherwise undefined.
 */
import { foldTrimmed } from "./folded";

export interface Idiom {
  meaning: string;
  /** what one says in English then */
  english: string;
}

/**
 * A spelling that differs only in what `keyOf` levels out needs no variant of its own; one with
 * other words or letters, such as "ع راسي" beside "على راسي", does.
 */
const LEVANTINE_IDIOMS: readonly (Idiom & { variants: string[] })[] = [
  {
    variants: ["إيد وحدة ما بتصفق", "يد واحدة لا تصفق"],
    meaning: "الشغل المشترك بده تعاون، وما بيقدر عليه شخص لحاله.",
    english: "It takes two hands to clap.",
  },
  {
    variants: ["اللي إيده بالمي مو متل اللي إيده بالنار", "اللي إيده بالمي مش متل اللي إيده بالنار"],
    meaning: "اللي بعيد عن المشكلة ما بيحس فيها متل اللي عايشها، وبتنقال كعتب على اللي بيستسهلها.",
    english: "It is easy to judge from the sidelines.",
  },
  {
    variants: ["مد رجليك على قد لحافك", "مد رجلك على قد لحافك"],
    meaning: "نصيحة إنك تصرف على قد إمكانياتك.",
    english: "Live within your means.",
  },
  {
    variants: ["القرد بعين أمه غزال"],
    meaning: "اللي بيحب حدا بيشوفه حلو كيف ما كان، وغالباً بتنقال بمزح.",
    english: "Love is blind.",
  },
  {
    variants: ["على راسي", "ع راسي"],
    meaning: "تعبير احترام أو قبول طلب بلطف.",
    english: "Of course, happy to.",
  },
  {
    variants: ["يسلمو إيديك", "تسلم إيديك", "يسلموا إيديك"],
    meaning: "شكر ومدح لحدا عمل شي بإيديه، متل أكلة طيبة أو شغل مرتّب.",
    english: "Thanks, you did a great job.",
  },
  {
    variants: ["يعطيك العافية", "الله يعطيك العافية"],
    meaning: "تحية وتقدير لحدا عم يشتغل أو خلّص شغله.",
    english: "Thanks for your hard work.",
  },
  {
    variants: ["رجعت حليمة لعادتها القديمة"],
    meaning: "حدا رجع لعادة كان تركها، وبتنقال بعتب أو سخرية.",
    english: "Back to your old tricks.",
  },
  {
    variants: ["ما في دخان بلا نار"],
    meaning: "المتكلم بشك إن للإشاعة أصل، مو دليل إنّها صحيحة.",
    english: "Where there is smoke, there is fire.",
  },
  {
    variants: ["الصيت ولا الغنى"],
    meaning: "السمعة بين الناس أهم من المال، وأحياناً بتنقال بسخرية عن اللي بيهمّه المظهر.",
    english: "A good name is worth more than riches.",
  },
];

/** Quotation marks, whatever ends a sentence, and emoji. */
const AROUND = /^[^\p{L}]+|[^\p{L}\p{M}]+$/gu;

/**
 * Strips the surroundings, folds, then makes a final "ة" and "ه" equal, so "الله يعطيك العافيه 🌹"
 * has the same key as the variant with "العافية". Spaces between words stay: "علىراسي" is not "على
 * راسي".
 */
const keyOf = (text: string): string => foldTrimmed(text.replace(AROUND, "")).replaceAll("ة", "ه");

/** What a Levantine saying means. */
export function lookUpIdiom(text: string): Idiom | undefined {
  // Without a letter in the text the key is empty, which no variant has.
  const asked = keyOf(text);
  // This is the entry of the table itself and no copy, so changing it would change later answers.
  return LEVANTINE_IDIOMS.find(({ variants }) => variants.some((variant) => keyOf(variant) === asked));
}
