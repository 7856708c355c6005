/** By pack, in the order in which they are shown. Messages carry the ids: none is ever renamed. */
export const STICKER_IDS = {
  feel: "love haha cry angry wow sleepy cool shy think",
  daily: "morning night coffee food busy omw ok thanks sorry",
  fun: "congrats win game fire bday gg star heart flag",
  greet: "hello welcome hi-there salam bye see-you miss-you good-eve good-night2 morning2 how-r-u fine",
  slang: "yalla habibi tamam sa7 la bukra shwayy wallah mashallah inshallah tislam aywa mish-mn3 bs hayda ya-rab",
  love: "luv-u kiss hug heart-eyes rose couple sweet my-life cutie miss2 ring forever",
  sad: "sad2 tears tired broken mad2 bored stress sick ugh no-way alone sorry2",
  party: "eid ramadan wedding baby grad new-year success gift cake2 ballons clap confetti",
  game2: "lets-play gg2 noob pro revenge rematch ludo chess cards lucky champ lag",
  food2: "pizza burger shawarma falafel tea juice ice-cream sweets fruit bbq salad hungry2",
  sport: "goal basket gym run swim bike trophy ref red-card fans win2 lose2",
  animals: "cat dog bear lion fox panda owl horse camel monkey bunny fish2",
  work: "work-now meeting study exam deadline idea done pls call-me busy2 money salary",
  funny: "lol dead facepalm mind-blown silly pop sus zzz clown ghost alien robot",
} as const;

type Words<Text extends string> = Text extends `${infer First} ${infer Rest}` ? First | Words<Rest> : Text;
export type StickerPackId = keyof typeof STICKER_IDS;
export type StickerId = Words<(typeof STICKER_IDS)[StickerPackId]>;

const known = new Set(Object.values(STICKER_IDS).flatMap((ids) => ids.split(" ")));
const isSticker = (id: string): id is StickerId => known.has(id);

const CODE = /^\[\[sticker:([a-z0-9-]{2,24})\]\]$/;

/** What a message says that is a sticker. */
export const stickerCode = (id: StickerId): string => `[[sticker:${id}]]`;

/** The text as a person wrote it, for places without room for a sticker: nothing but a code says nothing there. */
export const writtenText = (text: string | null | undefined): string => (!text || parseStickerCode(text) ? "" : text);

/** The sticker whose code the whole text is. */
export function parseStickerCode(text: string): { id: StickerId } | null {
  const id = CODE.exec(text.trim())?.[1];
  return id && isSticker(id) ? { id } : null;
}
