/*
 * Builds the sticker packs once, when the module loads, from three sources that meet by id.
 * STICKER_IDS says which stickers a pack has and in what order, LOOKS gives each its glyph, text
 * and perhaps colours, and PACKS adds the pack's name, icon and place in the palette. The result,
 * STICKER_PACKS, is what the panel lists and what a message's sticker is looked up in. A new
 * sticker needs its id in STICKER_IDS and its look here.
 */
import { STICKER_IDS, type StickerId, type StickerPackId } from "./stickerCode";

// nothing here is translated: stickers say the same to everyone, and packs have their names in the dictionary

export interface Sticker {
  /**
   * The same id goes into the message's code, so it ties old messages to their picture.
   */
  id: StickerId;
  /** an emoji, or "SYR" for the drawn Syrian flag */
  glyph: string;
  /**
   * Drawn under the glyph and also read out as the sticker's label. Its length decides the size of
   * the letters in StickerArt.
   */
  text: string;
  /** the two colours of its ground */
  a: string;
  /**
   * The gradient runs from `a` at the top left to this one at the bottom right.
   */
  b: string;
}

/**
 * A pack as the panel shows it. The order of `items` is that of the ids in STICKER_IDS, not that
 * of LOOKS.
 */
interface StickerPack {
  id: StickerPackId;
  name: string;
  icon: string;
  items: Sticker[];
}

/**
 * A pair and not a list, so a look with one colour or three doesn't compile.
 */
type Colours = readonly [a: string, b: string];

/**
 * Places count here: a pair added, removed or moved gives other colours to the stickers that draw
 * on the palette. Twelve pairs are enough for a pack of twelve without a repeat.
 */
export const STICKER_PALETTE: readonly Colours[] = [
  ["#ff5f8f", "#ff2e63"],
  ["#ffd54a", "#ff9f1a"],
  ["#5fb7ff", "#2e6bff"],
  ["#ff7a59", "#e0301e"],
  ["#b388ff", "#7c4dff"],
  ["#38d6c4", "#0a9d8f"],
  ["#9ad06a", "#5aa02c"],
  ["#ffb3c7", "#ff7aa2"],
  ["#7f8cff", "#4a55d6"],
  ["#6ee7a8", "#1fb36a"],
  ["#ff9a62", "#f2542d"],
  ["#4cc9f0", "#1b7fb0"],
];

/**
 * The Record asks for a look for every id in STICKER_IDS and refuses unknown ones, so a forgotten
 * sticker shows up when the types are checked. After glyph and text come either no colours or two.
 * The 27 stickers of the first three packs bring their own; the other 136 take theirs from the
 * palette. The order of the entries has no effect.
 */
const LOOKS: Record<StickerId, readonly [glyph: string, text: string, ...own: [] | Colours]> = {
  love: ["😍", "أحبك", "#ff5f8f", "#ff2e63"],
  haha: ["😂", "هههههه", "#ffd257", "#f59a0e"],
  cry: ["😭", "عم ببكي", "#6cc4ff", "#2f74e8"],
  angry: ["😡", "عصّبت", "#ff8a5c", "#d9291c"],
  wow: ["😮", "يا سلام", "#c79bff", "#7a45e6"],
  sleepy: ["😴", "نعست", "#8c9bf5", "#3d48b8"],
  cool: ["😎", "ولا يهمك", "#57d4ee", "#127ba6"],
  shy: ["🙈", "خجلتني", "#ffb8cf", "#f26a9b"],
  think: ["🤔", "عم فكّر", "#b4d86f", "#5c9a27"],

  morning: ["☀️", "صباح الخير", "#ffc95c", "#f57f2a"],
  night: ["🌙", "تصبح على خير", "#6f7fe0", "#2a2f7d"],
  coffee: ["☕", "قهوة؟", "#c99468", "#7a4a2a"],
  food: ["🍽️", "الأكل جاهز", "#ff9d66", "#dd4a26"],
  busy: ["⏳", "عندي شغل", "#a9b4c2", "#5b6b80"],
  omw: ["🚗", "جاي بالطريق", "#5ad1b5", "#0d8f83"],
  ok: ["👍", "ماشي", "#7fd08a", "#2d9448"],
  thanks: ["🙏", "شكراً", "#ffa6bd", "#e2557f"],
  sorry: ["😔", "بعتذر", "#9aa8ee", "#5160c4"],

  congrats: ["🎉", "مبروك", "#ff8fb0", "#d6336c"],
  win: ["🏆", "فزنا", "#ffd862", "#e29a08"],
  game: ["🎮", "يلا نلعب", "#9c8bff", "#5a3fe0"],
  fire: ["🔥", "ولعت", "#ffab4f", "#ea3d17"],
  bday: ["🎂", "عيد ميلاد سعيد", "#ff9fd0", "#c445a0"],
  gg: ["🤝", "عاشت إيدك", "#63c7f2", "#2074c9"],
  star: ["⭐", "نجم", "#5a7bd8", "#26397f"],
  heart: ["❤️", "من القلب", "#ffc2cc", "#f0798f"],
  flag: ["SYR", "سوريا", "#18a35a", "#075c33"],

  hello: ["👋", "مرحبا"],
  welcome: ["🤗", "أهلا وسهلا"],
  "hi-there": ["🙋", "هلا والله"],
  salam: ["🕊️", "السلام عليكم"],
  bye: ["🚪", "بخاطركم"],
  "see-you": ["🤙", "بشوفك بعدين"],
  "miss-you": ["🥺", "اشتقتلك"],
  "good-eve": ["🌆", "مسا الخير"],
  "good-night2": ["🌜", "ليلة سعيدة"],
  morning2: ["🌅", "صباح النور"],
  "how-r-u": ["🙂", "كيفك؟"],
  fine: ["😌", "الحمد لله"],

  yalla: ["🏃", "يلا"],
  habibi: ["🤗", "حبيبي"],
  tamam: ["👌", "تمام"],
  sa7: ["✅", "صح"],
  la: ["🙅", "لا"],
  bukra: ["📅", "بكرا"],
  shwayy: ["🤏", "شوي شوي"],
  wallah: ["🤲", "والله"],
  mashallah: ["🧿", "ما شاء الله"],
  inshallah: ["🙏", "إن شاء الله"],
  tislam: ["🌹", "تسلم"],
  aywa: ["👍", "أيوا"],
  "mish-mn3": ["😕", "مش منيح"],
  bs: ["✋", "بس"],
  hayda: ["👉", "هيدا هو"],
  "ya-rab": ["🤍", "يا رب"],

  "luv-u": ["❤️", "بحبك"],
  kiss: ["😘", "بوسة"],
  hug: ["🧸", "بدي حضن"],
  "heart-eyes": ["😍", "شو حلو"],
  rose: ["🌹", "وردة إلك"],
  couple: ["💑", "نحنا سوا"],
  sweet: ["🍯", "يا عسل"],
  "my-life": ["💞", "يا عمري"],
  cutie: ["🥰", "يا قمر"],
  miss2: ["💌", "اشتقت كتير"],
  ring: ["💍", "قلنا إي"],
  forever: ["♾️", "للأبد"],

  sad2: ["😢", "زعلت"],
  tears: ["💧", "نزلت دمعتي"],
  tired: ["😩", "تعبت"],
  broken: ["💔", "انكسر قلبي"],
  mad2: ["😤", "لا تحكي معي"],
  bored: ["🥱", "مليت"],
  stress: ["😰", "توترت"],
  sick: ["🤒", "مرضت"],
  ugh: ["🙄", "أوف"],
  "no-way": ["🙅", "مستحيل"],
  alone: ["🥀", "لحالي"],
  sorry2: ["🥺", "حقك علي"],

  eid: ["🌙", "عيد مبارك"],
  ramadan: ["🏮", "رمضان كريم"],
  wedding: ["👰", "ألف مبروك"],
  baby: ["👶", "يتربى بعزكم"],
  grad: ["🎓", "مبروك التخرج"],
  "new-year": ["🎆", "سنة سعيدة"],
  success: ["🏅", "بالتوفيق"],
  gift: ["🎁", "هدية إلك"],
  cake2: ["🍰", "وين الكاتو؟"],
  ballons: ["🎈", "يلا نحتفل"],
  clap: ["👏", "برافو"],
  confetti: ["🎊", "هيصة"],

  "lets-play": ["🎮", "مين بيلعب؟"],
  gg2: ["🤝", "لعبة حلوة"],
  noob: ["🐣", "لسا عم اتعلم"],
  pro: ["😎", "شغل محترفين"],
  revenge: ["⚔️", "بدي تاري"],
  rematch: ["🔁", "كمان دور"],
  ludo: ["🎲", "دور لودو"],
  chess: ["♟️", "كش ملك"],
  cards: ["🃏", "دق شدة"],
  lucky: ["🍀", "يا حظي"],
  champ: ["👑", "البطل"],
  lag: ["📶", "النت عم يقطع"],

  pizza: ["🍕", "بيتزا؟"],
  burger: ["🍔", "برغر؟"],
  shawarma: ["🌯", "شاورما"],
  falafel: ["🧆", "فلافل سخنة"],
  tea: ["🍵", "كاسة شاي"],
  juice: ["🧃", "عصير بارد"],
  "ice-cream": ["🍦", "بوظة"],
  sweets: ["🍬", "شي حلو"],
  fruit: ["🍉", "بطيخ بارد"],
  bbq: ["🍢", "مشاوي اليوم"],
  salad: ["🥗", "صحتين"],
  hungry2: ["😋", "جعت"],

  goal: ["⚽", "غووول"],
  basket: ["🏀", "سلة"],
  gym: ["🏋️", "عالنادي"],
  run: ["👟", "عم اركض"],
  swim: ["🏊", "يلا نسبح"],
  bike: ["🚴", "عالبسكليت"],
  trophy: ["🏆", "الكاس إلنا"],
  ref: ["👀", "وين الحكم؟"],
  "red-card": ["🟥", "طرد"],
  fans: ["📣", "يلا شباب"],
  win2: ["🥇", "ربحنا"],
  lose2: ["😞", "خسرنا"],

  cat: ["🐱", "مياو"],
  dog: ["🐶", "هاو هاو"],
  bear: ["🐻", "دبدوب"],
  lion: ["🦁", "أسد"],
  fox: ["🦊", "حركات"],
  panda: ["🐼", "بلا حيل"],
  owl: ["🦉", "لسا صاحي؟"],
  horse: ["🐴", "عالسريع"],
  camel: ["🐫", "الصبر جميل"],
  monkey: ["🐵", "بلا شقاوة"],
  bunny: ["🐰", "أرنوب"],
  fish2: ["🐟", "ولا كلمة"],

  "work-now": ["💻", "عم اشتغل"],
  meeting: ["👥", "باجتماع"],
  study: ["📚", "عم ادرس"],
  exam: ["📝", "عندي فحص"],
  deadline: ["⏰", "ما في وقت"],
  idea: ["💡", "لقيتها"],
  done: ["✅", "خلصت"],
  pls: ["🙏", "لو سمحت"],
  "call-me": ["📞", "خلينا نحكي"],
  busy2: ["🔕", "بحكيك بعدين"],
  money: ["💸", "راحت المصاري"],
  salary: ["💰", "نزل الراتب"],

  lol: ["🤣", "متت ضحك"],
  dead: ["💀", "انتهيت"],
  facepalm: ["🤦", "يا ربي"],
  "mind-blown": ["🤯", "طار عقلي"],
  silly: ["🤪", "جنان"],
  pop: ["🍿", "عم اتفرج"],
  sus: ["🤨", "في إنّ"],
  zzz: ["💤", "خخخخ"],
  clown: ["🤡", "مسخرة"],
  ghost: ["👻", "بووو"],
  alien: ["👽", "من كوكب تاني"],
  robot: ["🤖", "أنا مو روبوت"],
};

/** `offset`: the place in the palette where the pack's colours begin, for those without colours of their own. */
const PACKS: readonly [id: StickerPackId, name: string, icon: string, offset?: number][] = [
  ["feel", "مشاعر", "😍"],
  ["daily", "يومياتنا", "☕"],
  ["fun", "احتفال", "🎉"],
  ["greet", "تحيات", "👋", 0],
  ["slang", "عبارات", "💬", 3],
  ["love", "حب", "💖", 7],
  ["sad", "حزن وغضب", "😢", 1],
  ["party", "مناسبات", "🎊", 5],
  ["game2", "ألعاب", "🎮", 2],
  ["food2", "أكل وشرب", "🍕", 9],
  ["sport", "رياضة", "⚽", 4],
  ["animals", "حيوانات", "🐻", 6],
  ["work", "شغل ودراسة", "💼", 8],
  ["funny", "مضحك", "🤪", 10],
];

/**
 * The order of PACKS is the order on the screen, and its first pack is the one that the sticker
 * tab opens with. The three packs without an offset fall back to 0, which has no effect while all
 * their stickers have their own colours.
 */
export const STICKER_PACKS: StickerPack[] = PACKS.map(([id, name, icon, offset = 0]) => {
  // Ids must be parted by exactly one space: a second one would give an empty id, which has no
  // look, and taking that apart below would throw while the module loads. split gives plain
  // strings, hence the cast.
  const ids = STICKER_IDS[id].split(" ") as StickerId[];
  // `place` counts from 0 within the pack. An id put in the middle moves those after it on by one,
  // and with them their palette colours; one added at the end changes nothing for the others.
  const items = ids.map((sticker, place) => {
    // `own` is what is left after glyph and text: an empty array or the pair of colours.
    const [glyph, text, ...own] = LOOKS[sticker];
    // The remainder lets the palette start over at its end. In food2, with offset 9, pizza at
    // place 0 takes pair 9, and falafel at place 3 takes 12 % 12, pair 0. Slang has 16 stickers,
    // so its colours come round again: yalla at place 0 and mish-mn3 at place 12 both get pair 3.
    const [a, b] = own.length ? own : (STICKER_PALETTE[(place + offset) % STICKER_PALETTE.length] as Colours);
    return { id: sticker, glyph, text, a, b };
  });
  // The offset is left out: it has done its work once the colours stand in the items.
  return { id, name, icon, items };
});
