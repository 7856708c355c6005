/*
 * Sells gifts to people in a room for coins. The catalogue tells the phone what there is and what
 * the person has left. Sending checks the request, moves the cost from the sender's purse to the
 * receiver's total, and adds the gift to the room, where the guests' next sync picks it up. Purses
 * belong to accounts, so a balance carries over from room to room.
 */
import type { GiftItem, GiftLook } from "../../../../src/calls/effects/gifts";
import { type Endpoints, refuse, type Sentence } from "../../call";
import { accountOf } from "../../people";
import { type Account, records } from "../../state";
import { changed, roomOf } from "./room";

const CATALOGUE: Record<GiftLook, Pick<GiftItem, "name" | "price">> = {
  heart: { name: "قلب", price: 1 },
  star: { name: "نجمة", price: 5 },
  trophy: { name: "كأس", price: 20 },
  diamond: { name: "ماسة", price: 50 },
  crown: { name: "تاج", price: 100 },
  rocket: { name: "صاروخ", price: 250 },
  galaxy: { name: "مجرّة", price: 500 },
};
/**
 * The look doubles as the id, which is how a request names its gift.
 */
const GIFTS = Object.entries(CATALOGUE).map(([look, gift]): GiftItem => ({ id: look, ...gift, look }));
const COUNTS = [1, 5, 10, 50];

/** Coins, and the gifts that were sent: a try that is repeated with its key costs nothing more. */
const purses = records<Account, { coins: number; sent: Set<string> }>(() => ({ coins: 1000, sent: new Set() }));

export const giftCatalog = (me: Account) => ({ gifts: GIFTS, counts: COUNTS, coins: purses(me).coins });

export const endpoints: Endpoints = {
  "POST /rooms gift": (call) => {
    const { desk, me, text, number } = call;
    const { room } = roomOf(call);
    const purse = purses(me);
    // This comes before the other checks, so a repeated try gets its balance even if the receiver
    // has left since.
    if (purse.sent.has(text("key"))) return { coins: purse.coins };
    const gift = GIFTS.find(({ id }) => id === text("gift"));
    const guest = room.guests.get(text("userId"));
    const count = number("count");
    // Allowing only the listed counts also keeps zero, negative and broken numbers out of the
    // cost.
    if (!gift || !COUNTS.includes(count)) return refuse(400, "هذه الهدية غير متاحة.", "bad-gift");
    if (!guest || text("userId") === me.id) return refuse(409, "اختر شخصاً موجوداً في الغرفة.", "nobody");
    // A crown ten times costs 100 * 10 = 1000 and empties a new purse; a rocket five times costs
    // 1250 and is refused.
    const cost = gift.price * count;
    if (purse.coins < cost) refuse(409, "عملاتك لا تكفي لهذه الهدية.", "coins");
    purse.coins -= cost;
    // A gift without a key isn't remembered, or each later one without a key would pass for a
    // repeat.
    if (text("key")) purse.sent.add(text("key"));
    guest.received += cost;
    const id = (room.gifts.at(-1)?.id ?? 0) + 1;
    const to = { name: accountOf(desk.state, text("userId")).name };
    room.gifts.push({ id, from: { id: me.id, name: me.name }, to, gift: gift.id, count });
    changed(desk, room);
    return { coins: purse.coins };
  },
};

export const sentences: Sentence[] = [
  ["اختر شخصاً موجوداً في الغرفة.", "Choose someone who is in the room.", "Odadaki birini seç."],
  ["عملاتك لا تكفي لهذه الهدية.", "You don't have enough coins for this gift.", "Bu hediye için jetonun yetmiyor."],
  ["هذه الهدية غير متاحة.", "This gift isn't available.", "Bu hediye mevcut değil."],
];
