// Writes the table of emoji that the chat's panel offers: node scripts/emoji.mjs
import { readFileSync, writeFileSync } from "node:fs";
import { createRequire } from "node:module";

/**
 * An ES module has no `require` of its own; this one is needed for `require.resolve`, which finds
 * the package's files wherever they are installed.
 */
const require = createRequire(import.meta.url);
/**
 * Takes the path within the package without its ending, so "en/data" reads
 * emojibase-data/en/data.json.
 */
const read = (name) => JSON.parse(readFileSync(require.resolve(`emojibase-data/${name}.json`), "utf8"));

/** Hardly any phone draws what came later. */
const LAST_VERSION = 15;
/** Many phones don't draw these yet either: they stand at the end. */
const NEW_SINCE = 14;

/**
 * Added to the hearts and left out of the people, so the two uses must stay together. Like the
 * other lists here, it is split at spaces, and each emoji must be spelt exactly as in `all`.
 */
const COUPLES = "💏 👩‍❤️‍💋‍👨 👨‍❤️‍💋‍👨 👩‍❤️‍💋‍👩 💑 👩‍❤️‍👨 👨‍❤️‍👨 👩‍❤️‍👩";
/**
 * Moved from the animals to the food.
 */
const SEAFOOD = "🦀 🦞 🦐 🦑 🦪";
/**
 * Moved from the activities to the objects.
 */
const DECORATIONS = "🎋 🎍 🎎 🎏 🎐 🎀 🎁 🎗️ 🎟️ 🎫 🧵 🪡 🧶 🪢";
/**
 * Only added to the objects, and taken out of no category.
 */
const TIMEPIECES = "⌛ ⏳ ⌚ ⏰ ⏱️ ⏲️ 🕰️";
/** signs of Japanese shops */
const SHOP_SIGNS = "🈁 🈂️ 🈷️ 🈶 🈯 🉐 🈹 🈚 🈲 🉑 🈸 🈴 🈳 ㊗️ ㊙️ 🈺 🈵";

/** Phones draw all families alike, and 👪 stands for them. */
const isFamily = (emoji) => /\u200d[👦👧]/u.test(emoji);
/** The man and the woman stand beside them. */
const isEither = (emoji, kind) => emoji.startsWith("🧑\u200d") && /^person(-role|-fantasy)?$/.test(kind);

/** Each takes whole kinds of the Unicode list, without some, and then single ones. */
const CATEGORIES = {
  وجوه: {
    kinds:
      "face-smiling face-affection face-tongue face-hand face-neutral-skeptical face-sleepy face-unwell face-hat face-glasses face-concerned face-negative face-costume cat-face",
    without: "☠️",
  },
  إيماءات: {
    kinds: "hand-fingers-open hand-fingers-partial hand-single-finger hand-fingers-closed hands hand-prop body-parts",
  },
  قلوب: { kinds: "heart emotion", also: `${COUPLES} 🥰 😍 😘 😻 🫶 🫀 🌹 💐 💍 ♥️` },
  ناس: {
    kinds: "person person-gesture person-role person-fantasy person-activity person-resting family person-symbol",
    without: COUPLES,
    drops: (emoji, kind) => isFamily(emoji) || isEither(emoji, kind),
  },
  حيوانات: {
    kinds:
      "animal-mammal monkey-face animal-bird animal-amphibian animal-reptile animal-marine animal-bug plant-flower plant-other sky-weather place-geographic",
    without: SEAFOOD,
  },
  طعام: {
    kinds: "food-fruit food-vegetable food-prepared food-asian food-sweet drink dishware",
    without: "🏺",
    also: SEAFOOD,
  },
  نشاطات: { kinds: "sport person-sport game event award-medal arts-crafts", without: DECORATIONS },
  سفر: {
    kinds:
      "transport-ground transport-air transport-water place-map place-building place-religious place-other transport-sign",
    without: "🏩",
    also: "🧳",
  },
  أشياء: {
    kinds:
      "clothing sound music musical-instrument phone computer light-video book-paper money mail writing office lock tool science medical household other-object",
    also: `${TIMEPIECES} ${DECORATIONS} 🏺 🛎️`,
  },
  رموز: {
    kinds:
      "warning arrow religion zodiac av-symbol gender math punctuation currency other-symbol keycap alphanum geometric",
    without: SHOP_SIGNS,
    also: "☠️",
  },
};

/**
 * Flags of no country, which open the last category.
 */
const FLAGS = "🏁 🚩 🎌 🏴 🏳️ 🏳️‍🌈 🏴‍☠️";
/** at home first, then the neighbours */
const FIRST_REGIONS = "SY SA AE EG IQ JO LB PS KW QA BH OM YE LY TN DZ MA SD SO DJ MR KM TR".split(" ");

/**
 * Turns the number of a subgroup into its name, which is what `kinds` refers to.
 */
const { subgroups } = read("meta/groups");
/**
 * Settles one spelling for each emoji, as later comparisons are by exact text: ⌚ loses the
 * selector U+FE0F, while ⏱️ keeps it. An entry without a subgroup gets an undefined kind, which no
 * category can name.
 */
const all = read("en/data")
  .filter(({ version }) => version <= LAST_VERSION)
  .map(({ emoji, hexcode, type, subgroup, version }) => ({
    // The list asks for a picture also where there is nothing else.
    emoji: type === 1 && !hexcode.includes("FE0F") ? emoji.replace("\ufe0f", "") : emoji,
    kind: subgroups[subgroup],
    isNew: version >= NEW_SINCE,
  }));
/**
 * Holds nothing newer than LAST_VERSION, so a handwritten emoji from a later version is refused as
 * well.
 */
const known = new Set(all.map(({ emoji }) => emoji));

/**
 * Stops the script at a misspelt or unknown emoji before the table is written. Left out, the text
 * gives an empty list.
 */
function listOf(text = "") {
  const list = text.split(" ").filter(Boolean);
  for (const emoji of list) if (!known.has(emoji)) throw new Error(`${emoji} is not in the list`);
  return list;
}

/**
 * The kinds come in the order in which they are written, not in that of the data. `without` and
 * `drops` apply to these kinds alone, so they cannot remove what `also` adds.
 */
function choose({ kinds, without, also, drops = () => false }) {
  const left = new Set(listOf(without));
  const chosen = kinds
    .split(" ")
    .flatMap((kind) => all.filter((one) => one.kind === kind))
    .filter(({ emoji, kind }) => !left.has(emoji) && !drops(emoji, kind));
  const old = chosen.filter(({ isNew }) => !isNew);
  const young = chosen.filter(({ isNew }) => isNew);
  // Older emoji, then the single ones, then those from NEW_SINCE on, so that pictures a phone may
  // lack gather at the end.
  return [...old.map(({ emoji }) => emoji), ...listOf(also), ...young.map(({ emoji }) => emoji)];
}

/**
 * Moves each capital letter to its regional indicator: A is 0x41 and becomes 0x1f1e6. "SY" gives
 * 0x1f1f8 and 0x1f1fe, which phones draw together as one flag.
 */
const flagOf = (region) => String.fromCodePoint(...Array.from(region, (letter) => 0x1f1a5 + letter.charCodeAt(0)));
const firstFlags = FIRST_REGIONS.map(flagOf);
/**
 * Leaves out the flags that already stand in front, so none comes twice.
 */
const otherFlags = all.filter(({ emoji, kind }) => kind === "country-flag" && !firstFlags.includes(emoji));

const table = Object.entries(CATEGORIES).map(([name, choice]) => [name, choose(choice)]);
// Pushed after the others, so the flags are the last category; their order is set here and not by
// `choose`.
table.push(["أعلام", [...listOf(FLAGS), ...firstFlags, ...otherFlags.map(({ emoji }) => emoji)]]);

/**
 * The name becomes an unquoted key in the written file, so it must be a valid identifier, without
 * spaces or hyphens.
 */
const entries = table.map(([name, list]) => `  ${name}: split(\n    "${list.join(" ")}",\n  ),`);
// The path starts at the working directory, so the script has to be run from the root of the
// project.
writeFileSync(
  "src/chat/emoji/table.ts",
  `// Written by scripts/emoji.mjs.

const split = (list: string) => list.split(" ");

/** The emoji of each category, in the order in which both are shown. */
export const EMOJI_CATEGORIES = {
${entries.join("\n")}
};
`,
);
for (const [name, list] of table) console.log(name, list.length);
// All emoji, then the distinct ones. The difference counts repeats, such as 🥰 among both faces and
// hearts.
console.log(table.flatMap(([, list]) => list).length, new Set(table.flatMap(([, list]) => list)).size);
