/*
 * Shows a panel with two tabs, emoji and stickers, and reports what is pressed to its owner. A
 * pressed emoji goes from the grid to EmojiTab, which stores it among the recent ones and then
 * hands it on; a sticker goes out directly as its code. EmojiTab chooses the list, from a search,
 * the recent ones or a category, and EmojiGrid lets it in block by block as one scrolls. Both tabs
 * share Kinds, the row of icons for choosing a category or a pack.
 */
import { Clock, Smile, Sticker, X } from "lucide-react";
import { memo, type ReactNode, useEffect, useMemo, useRef, useState } from "react";
import { SYRIAN_FLAG_EMOJI, SyrianFlagIcon } from "../../ui/flags";
import { whenNearScreen } from "../../ui/nearScreen";
import { noI18n } from "../../ui/noI18n";
import { SearchField } from "../../ui/SearchField";
import { keepRecentEmoji, readRecentEmoji } from "./recent";
import { StickerArt } from "./StickerArt";
import { stickerCode } from "./stickerCode";
import { STICKER_PACKS } from "./stickers";
import { isEmojiSupported, supportedEmoji } from "./support";
import { EMOJI_CATEGORIES } from "./table";
import "./EmojiPanel.css";

interface Props {
  onPick(emoji: string): void;
  /** receives the sticker's code */
  onSticker(code: string): void;
  onClose(): void;
}

/** In the place of the keyboard: emoji for the text, and stickers that are sent at once. */
export function EmojiPanel({ onPick, onSticker, onClose }: Props) {
  // The tab that isn't chosen is not mounted, so its search, category or pack starts afresh when
  // one comes back.
  const [tab, setTab] = useState<"emoji" | "stickers">("emoji");
  return (
    <section className="zv-emoji" aria-label="لوحة الإيموجي والملصقات">
      <header>
        <div className="zv-tabs" role="tablist">
          <Tab icon={<Smile />} isOn={tab === "emoji"} onClick={() => setTab("emoji")}>
            إيموجي
          </Tab>
          <Tab icon={<Sticker />} isOn={tab === "stickers"} onClick={() => setTab("stickers")}>
            ملصقات
          </Tab>
        </div>
        <button type="button" className="v2-icon-button" aria-label="إغلاق" onClick={onClose}>
          <X />
        </button>
      </header>
      {tab === "emoji" ? <EmojiTab onPick={onPick} /> : <StickerTab onSticker={onSticker} />}
    </section>
  );
}

interface TabProps {
  icon: ReactNode;
  isOn: boolean;
  onClick(): void;
  children: string;
}

function Tab({ icon, isOn, onClick, children }: TabProps) {
  return (
    <button
      type="button"
      role="tab"
      aria-selected={isOn}
      className={isOn ? "is-on zv-lean" : undefined}
      onClick={onClick}
    >
      {icon}
      {children}
    </button>
  );
}

type Category = keyof typeof EMOJI_CATEGORIES;

/**
 * Being a Record over the table's keys, it stops compiling when a category is added without an
 * icon.
 */
const CATEGORY_ICONS: Record<Category, string> = {
  وجوه: "😀",
  إيماءات: "👋",
  قلوب: "❤️",
  ناس: "🧑",
  حيوانات: "🐻",
  طعام: "🍔",
  نشاطات: "⚽",
  سفر: "🚗",
  أشياء: "💡",
  رموز: "🔣",
  أعلام: "🏳️",
};
/**
 * The order of the keys in the table is the order of the icons and of the search. Object.keys
 * gives plain strings, hence the cast.
 */
const CATEGORIES = Object.keys(EMOJI_CATEGORIES) as Category[];
const EMOJI_KINDS: Kind<Category | "recent">[] = [
  { id: "recent", name: "الأخيرة", icon: <Clock /> },
  ...CATEGORIES.map((name) => ({ id: name, name, icon: CATEGORY_ICONS[name] })),
];

function EmojiTab({ onPick }: Pick<Props, "onPick">) {
  // Read once, at the first render: picking the very first emoji doesn't switch the category.
  const [category, setCategory] = useState<Category | "recent">(() =>
    readRecentEmoji().length > 0 ? "recent" : "وجوه",
  );
  const [search, setSearch] = useState("");
  // Spaces alone count as no search. The category stays in its own state meanwhile, so an emptied
  // field leads back to it.
  const wanted = search.trim();
  const list = useMemo(() => {
    if (wanted) return findEmoji(wanted);
    // As it stood when it was opened: what one presses twice must not move away.
    return category === "recent" ? readRecentEmoji() : EMOJI_CATEGORIES[category];
  }, [wanted, category]);
  return (
    <>
      <SearchField placeholder="ابحث بإيموجي…" aria-label="ابحث بإيموجي…" value={search} onChange={setSearch} />
      {!wanted && <Kinds kinds={EMOJI_KINDS} value={category} onChange={setCategory} />}
      {list.length > 0 ? (
        <EmojiGrid
          key={wanted || category}
          list={list}
          isProbed={wanted !== "" || category === "recent"}
          onPick={(emoji) => {
            // Changes the storage but no state here, so the list on the screen stays as it is.
            keepRecentEmoji(emoji);
            onPick(emoji);
          }}
        />
      ) : (
        <p className="zv-emoji-none">{wanted ? "لا توجد نتائج." : "لا توجد إيموجي أخيرة بعد"}</p>
      )}
    </>
  );
}

const MAX_FOUND = 80;

function findEmoji(text: string): string[] {
  // An emoji may stand in the table more than once; the set keeps its first place and drops the
  // rest.
  const found = new Set<string>();
  for (const emoji of CATEGORIES.flatMap((name) => EMOJI_CATEGORIES[name])) {
    if (found.size === MAX_FOUND) break;
    // The comparison comes first, so the phone is asked about matches alone. "🔥" also finds emoji
    // joined from several, if 🔥 is one of their parts.
    if (emoji.includes(text) && isEmojiSupported(emoji)) found.add(emoji);
  }
  return [...found];
}

/** A little more than the grid shows at a time. */
const BLOCK = 48;

interface GridProps {
  list: readonly string[];
  /** the phone is known to draw them all */
  isProbed: boolean;
  onPick(emoji: string): void;
}

/** Asks the phone what it draws only of what comes near: that takes a while for all. */
function EmojiGrid({ list, isProbed, onPick }: GridProps) {
  // How many blocks are shown. The key that EmojiTab gives the grid changes with the search or
  // category, which brings this back to 1.
  const [near, setNear] = useState(1);
  const end = useRef<HTMLSpanElement>(null);
  // 123 emoji become blocks of 48, 48 and 27. They are cut anew only for another list, so each
  // block stays the same array while `near` grows.
  const blocks = useMemo(
    () => Array.from({ length: Math.ceil(list.length / BLOCK) }, (_, n) => list.slice(n * BLOCK, (n + 1) * BLOCK)),
    [list],
  );
  const hasMore = near < blocks.length;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the end may still be in sight when a block has come in
  useEffect(() => {
    // With three blocks `near` goes from 1 to 3; then the span is gone, the ref is null and
    // nothing is watched any more. What whenNearScreen returns serves as the effect's cleanup.
    if (end.current) return whenNearScreen(end.current, () => setNear((count) => count + 1), 200);
  }, [near]);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it hears the presses of the buttons in it
    // biome-ignore lint/a11y/useKeyWithClickEvents: a key press on a button clicks it
    <div
      className="zv-emoji-grid"
      onClick={({ target }) => {
        // One listener serves all the buttons. The press may land on a drawing inside a button, so
        // closest looks upwards; between the buttons it finds null and nothing is picked.
        const button = (target as Element).closest("button");
        if (button) onPick(button.value);
      }}
      {...noI18n(true)}
    >
      {blocks.slice(0, near).map((block) => (
        <EmojiBlock key={block[0]} emoji={block} isProbed={isProbed} />
      ))}
      {hasMore && <span ref={end} />}
    </div>
  );
}

/**
 * Memoized because the grid renders again for each new block: those already there keep their
 * props, so the phone isn't asked about them again. Emoji it can't draw are left out here, so a
 * block may come out shorter than 48.
 */
const EmojiBlock = memo(({ emoji, isProbed }: { emoji: readonly string[]; isProbed: boolean }) =>
  (isProbed ? emoji : supportedEmoji(emoji)).map((one) => (
    // not translated: it stands in a grid that isn't
    <button key={one} type="button" value={one} aria-label={`إضافة ${one}`}>
      {emojiGlyph(one)}
    </button>
  )),
);

/** Many phones have no picture of the Syrian flag. */
const emojiGlyph = (emoji: string): ReactNode =>
  emoji === SYRIAN_FLAG_EMOJI ? <SyrianFlagIcon size="1.1em" /> : emoji;

const PACK_KINDS = STICKER_PACKS.map(({ id, name, icon }) => ({ id, name, icon }));

function StickerTab({ onSticker }: Pick<Props, "onSticker">) {
  // The index may give undefined as far as the types know; then no pack is found and the grid
  // stays empty.
  const [chosen, setChosen] = useState(STICKER_PACKS[0]?.id);
  const pack = STICKER_PACKS.find(({ id }) => id === chosen);
  return (
    <>
      <Kinds kinds={PACK_KINDS} value={chosen} onChange={setChosen} />
      <div key={chosen} className="zv-emoji-grid is-stickers" {...noI18n(true)}>
        {pack?.items.map((sticker) => (
          <button
            key={sticker.id}
            type="button"
            aria-label={sticker.text}
            onClick={() => onSticker(stickerCode(sticker.id))}
          >
            <StickerArt def={sticker} size={84} />
          </button>
        ))}
      </div>
    </>
  );
}

interface Kind<Id> {
  id: Id;
  name: string;
  icon: ReactNode;
}

interface KindsProps<Id> {
  kinds: readonly Kind<Id>[];
  value: Id | undefined;
  /**
   * Id is inferred from `kinds` and `value` alone; NoInfer makes the state setter passed here be
   * checked against it instead of taking part.
   */
  onChange(id: NoInfer<Id>): void;
}

function Kinds<Id extends string>({ kinds, value, onChange }: KindsProps<Id>) {
  return (
    <div className="zv-emoji-kinds">
      {kinds.map(({ id, name, icon }) => (
        <button
          key={id}
          type="button"
          aria-label={name}
          aria-pressed={id === value}
          onClick={({ currentTarget }) => {
            // The pressed icon then slides to the middle of its row, which brings its neighbours
            // into sight; "nearest" avoids needless scrolling up or down.
            onChange(id);
            currentTarget.scrollIntoView({ behavior: "smooth", inline: "center", block: "nearest" });
          }}
        >
          {icon}
        </button>
      ))}
    </div>
  );
}
