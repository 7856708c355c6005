/*
 * Opens the gift dialog in a real browser with a made-up room and a fake sendGift, and checks whom
 * it picks, what it lets through and which key goes with a payment. The keys live in the dialog's
 * module, so they last from one opening to the next within these tests. The second test relies on
 * that.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { show } from "../../ui/testScreen";
import { GiftDialog } from "./GiftDialog";
import { EffectsRoom, type RoomPerson } from "./room";

const person = (id: string, name: string, seat: number): RoomPerson => ({ id, name, seat });
const me = person("me", "ليان", 0);
/**
 * A seat below zero: in the room, but not seated.
 */
const omar = person("omar", "عمر", -1);

function open({
  to,
  members = [me, omar, person("sara", "سارة", 2)],
}: {
  to?: RoomPerson;
  members?: RoomPerson[];
} = {}) {
  const view = {
    members,
    me,
    catalog: [
      { id: "g1", name: "نجمة", price: 5, look: "star" },
      { id: "g2", name: "تاج", price: 100, look: "crown" },
    ],
    counts: [1, 5],
    coins: 120,
    error: "",
    gifts: [],
    entries: [],
    speaking: [],
  };
  // Succeeds unless a test queues another answer; its fourth argument is the key that the tests
  // compare.
  const sendGift = vi.fn(async (..._: [userId: string, giftId: string, count: number, key: string]) => true);
  const ctl = { loadGifts: async () => {}, sendGift, giftShown() {}, entryShown() {} };
  const { leave } = show(
    <EffectsRoom value={{ view, ctl }}>
      <GiftDialog to={to} onClose={() => {}} />
    </EffectsRoom>,
  );
  return Object.assign(sendGift, { leave });
}
const choose = (name: string) => page.getByRole("radio", { name }).click();

test("a gift is paid once however often it is tried, and another one is another", async () => {
  const sendGift = open();
  // Opened for nobody in particular, it takes the first other person with a seat: Omar comes first
  // but has -1, Sara has 2.
  await expect.element(page.getByRole("radio", { name: "سارة" })).toBeChecked();
  await expect.element(page.getByRole("button", { name: "اختر هدية" })).toBeDisabled();

  await choose("نجمة");
  const send = page.getByRole("button", { name: "إرسال (5 عملة)" });
  // Just the first press fails. The gift stays chosen after that, so the same button can be
  // pressed again.
  sendGift.mockResolvedValueOnce(false);
  await send.click();
  await send.click();
  await expect.element(page.getByText("أرسلت نجمة إلى")).toBeInTheDocument();
  // Success clears the chosen gift, so the next one has to be picked again.
  await expect.element(page.getByRole("button", { name: "اختر هدية" })).toBeDisabled();
  await choose("نجمة");
  await send.click();
  await choose("عمر");
  await choose("نجمة");
  await send.click();
  const sent = sendGift.mock.calls.map(([userId, giftId, count]) => [userId, giftId, count]);
  // Three to Sara, namely the failure, its repetition and a new gift, then one to Omar.
  expect(sent).toEqual([...Array(3).fill(["sara", "g1", 1]), ["omar", "g1", 1]]);
  const [failed, again, next, other] = sendGift.mock.calls.map((call) => call[3]);
  // The repetition carries the key of the failed try, which marks both as one payment.
  expect(again).toBe(failed);
  // The new gift to Sara has the same person, gift and count as the first, yet another key, since
  // the first was sent.
  expect(new Set([failed, next, other]).size).toBe(3);
});

test("whoever closes it after a failure and tries again pays once, too", async () => {
  const tryOnce = async (isSent: boolean) => {
    const sendGift = open();
    sendGift.mockResolvedValueOnce(isSent);
    await choose("نجمة");
    await page.getByRole("button", { name: "إرسال (5 عملة)" }).click();
    await expect.poll(() => sendGift.mock.calls.length).toBe(1);
    // Leaving takes the dialog's state with it, but not the key.
    sendGift.leave();
    return sendGift.mock.calls[0]?.[3];
  };
  // The failure has to come first: a success would retire the key, and the two would differ.
  expect(await tryOnce(false)).toBe(await tryOnce(true));
});

test("it is for whom it was opened, and not for more than one has", async () => {
  open({ to: omar });
  await expect.element(page.getByRole("radio", { name: "عمر" })).toBeChecked();
  await choose("تاج");
  await page.getByRole("tab", { name: "×5" }).click();
  // 5 × 100 is 500, and there are 120 coins; a single crown could be paid.
  await expect.element(page.getByRole("button", { name: "إرسال (500 عملة)" })).toBeDisabled();
  await expect.element(page.getByText("رصيدك لا يكفي لإرسال هذه الهدية.")).toBeInTheDocument();
});

test("alone there is nobody to give to", async () => {
  open({ members: [me] });
  await expect.element(page.getByText("لا يوجد أحد غيرك في الغرفة الآن.")).toBeInTheDocument();
  await choose("نجمة");
  // The price of 5 is covered by 120 coins, so it is the missing person that keeps the button
  // disabled.
  await expect.element(page.getByRole("button", { name: "إرسال (5 عملة)" })).toBeDisabled();
});
