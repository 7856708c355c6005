import type { Device } from "../../core/device";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";
import { OWN } from "../../core/storage/storage";

/** One gift of the catalogue. */
export interface GiftItem {
  id: string;
  name: string;
  /** in coins */
  price: number;
  /** what it looks like: chooses its glyph and its scene */
  look: string;
}

export const GIFT_GLYPHS = {
  heart: "❤",
  star: "★",
  crown: "♛",
  diamond: "◆",
  trophy: "🏆",
  rocket: "🚀",
  galaxy: "✦",
} as const;

export type GiftLook = keyof typeof GIFT_GLYPHS;

/** The server may have gifts that this version doesn't know. */
export const isGiftLook = (look: string): look is GiftLook => Object.hasOwn(GIFT_GLYPHS, look);

export const giftGlyph = (item: Pick<GiftItem, "look"> | undefined): string =>
  item && isGiftLook(item.look) ? GIFT_GLYPHS[item.look] : "🎁";

/** Its name as the interface says it: without the vowel a heart is the word for turning a photo over. */
export const giftName = (item: Pick<GiftItem, "name"> | undefined): string =>
  item?.name === "قلب" ? "قَلب" : (item?.name ?? "هدية");

export const giftCost = ({ price }: Pick<GiftItem, "price">, count: number): number => price * count;

export const canAffordGift = (coins: number, item: Pick<GiftItem, "price">, count: number): boolean =>
  coins >= giftCost(item, count);

/** For so long, the same wish is another try of the one that failed. */
const SAME_TRY_MS = 10 * 60_000;
const KEPT = `${OWN}gifts`;

const newGiftKey = (uuid: () => string): string => uuid().replaceAll("-", "");

/** by wish: what has no answer yet */
type Tries = Record<string, { key: string; since: number }>;

/**
 * Names each gift to the server, so that one that is tried again is paid once, also after a new start of the page. What was
 * wished for keeps its key until it was sent; another person, gift or count has another.
 */
export function createGiftKeys({ storage, uuid, clock }: Pick<Device, "storage" | "uuid" | "clock">) {
  /** what the phone refused to keep */
  let unkept: Tries | undefined;
  const isRecent = ({ since }: Tries[string]) => Math.abs(clock.now() - since) < SAME_TRY_MS;
  const read = (): Tries => {
    const kept = unkept ?? ((readLocalJson(KEPT, storage) ?? {}) as Tries);
    return Object.fromEntries(Object.entries(kept).filter(([, one]) => isRecent(one)));
  };
  const keep = (tries: Tries) => {
    unkept = tryLocalJson(KEPT, tries, storage) ? undefined : tries;
  };
  const nameOf = (userId: string, giftId: string, count: number) => [userId, giftId, count].join(" ");
  return {
    keyFor(...wish: Parameters<typeof nameOf>): string {
      const tries = read();
      const name = nameOf(...wish);
      const key = tries[name]?.key ?? newGiftKey(uuid);
      keep({ [name]: { key, since: clock.now() }, ...tries });
      return key;
    },
    sent(...wish: Parameters<typeof nameOf>): void {
      const { [nameOf(...wish)]: _, ...others } = read();
      keep(others);
    },
    /** The next account's gifts have names of their own. */
    forget(): void {
      unkept = undefined;
    },
  };
}
