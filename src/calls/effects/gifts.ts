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

const newGiftKey = (uuid: () => string): string => uuid().replaceAll("-", "");

/**
 * Names each gift to the server, so that one that is tried again is paid once. What was wished for keeps its key until
 * it was sent; another person, gift or count has another.
 */
export function createGiftKeys(uuid: () => string, now: () => number = Date.now) {
  const keys = new Map<string, { key: string; since: number }>();
  const wish = (userId: string, giftId: string, count: number) => JSON.stringify([userId, giftId, count]);
  return {
    keyFor(userId: string, giftId: string, count: number): string {
      const name = wish(userId, giftId, count);
      const known = keys.get(name);
      if (known && Math.abs(now() - known.since) < SAME_TRY_MS) return known.key;
      const key = newGiftKey(uuid);
      keys.set(name, { key, since: now() });
      return key;
    },
    sent(userId: string, giftId: string, count: number): void {
      keys.delete(wish(userId, giftId, count));
    },
  };
}
