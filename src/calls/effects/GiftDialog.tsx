/*
 * Lets somebody choose a person, a gift and a count, and pays for it through the room's sendGift.
 * The dialog holds ids and looks up the person and the gift in the room's view at each render, so
 * price, coins and presence are current when the button is enabled. A sending takes its key from a
 * store outside the component; the key is kept after a failure and given up after a success, which
 * is how a repeated try stays one payment.
 */
import { Coins } from "lucide-react";
import { useEffect, useEffectEvent, useState } from "react";
import { device, whileSignedIn } from "../../core/app";
import { TabBar } from "../../ui/bars";
import { Pill } from "../../ui/buttons";
import { Dialog, DialogFoot } from "../../ui/Dialog";
import { noI18n } from "../../ui/noI18n";
import { Note, Section } from "../../ui/rows";
import { LoadingIndicator } from "../../ui/states";
import { Glyph } from "./Glyph";
import { canAffordGift, createGiftKeys, giftCost, giftGlyph, giftName } from "./gifts";
import { displayName, type RoomPerson, useEffectsRoom } from "./room";
import "./GiftDialog.css";

/**
 * One store for the module, not one for each opening: closing the dialog after a failure must not
 * lose the key, or the next try would count as another gift.
 */
const keys = createGiftKeys(device);
// Returned, not called: forgetting is left to whileSignedIn.
whileSignedIn(() => keys.forget);

interface GiftDialogProps {
  /** who it is for, when it was opened from somebody */
  to?: RoomPerson | undefined;
  onClose(): void;
}

export function GiftDialog({ to, onClose }: GiftDialogProps) {
  const { view, ctl } = useEffectsRoom();
  const { catalog, counts, coins } = view;
  // As long as it isn't known who oneself is, nobody is filtered out.
  const others = view.members.filter(({ id }) => id !== view.me?.id);
  // Whoever it was opened for, else the first with a seat, else the first at all. With seats -1
  // and 2, the second person is taken. This is worked out once, so people who come or go later
  // don't move the choice.
  const [personId, setPersonId] = useState(() => (to ?? others.find(({ seat }) => seat >= 0) ?? others[0])?.id);
  const [giftId, setGiftId] = useState<string>();
  const [count, setCount] = useState(1);
  const [isSending, setIsSending] = useState(false);
  const [sent, setSent] = useState<{ what: string; name: string }>();

  // An effect event reads the current ctl without being a dependency, so a new ctl doesn't load
  // the gifts again.
  const load = useEffectEvent(() => void ctl.loadGifts());
  useEffect(() => load(), []);

  // Undefined once the chosen person has left the room, which also disables sending.
  const person = others.find(({ id }) => id === personId);
  const gift = catalog.find(({ id }) => id === giftId);
  // Null coins are not loaded yet. That isn't too dear, so no note appears, but canSend still
  // waits for them.
  const isTooDear = gift !== undefined && coins !== null && !canAffordGift(coins, gift, count);
  // Also tells the compiler that gift and person are there, which send relies on after its first
  // line.
  const canSend = gift && person && coins !== null && !isTooDear && !isSending;

  const send = async () => {
    if (!canSend) return;
    setIsSending(true);
    setSent(undefined);
    // The same person, gift and count get the same key until keys.sent is called for them.
    const succeeded = await ctl.sendGift(person.id, gift.id, count, keys.keyFor(person.id, gift.id, count));
    // Before the result is looked at, so that a failed sending can be tried again.
    setIsSending(false);
    // The choice and the key stay as they are: pressing again repeats this payment instead of
    // making a second one.
    if (!succeeded) return;
    // From here on the same choice is a new gift with a new key.
    keys.sent(person.id, gift.id, count);
    const name = giftName(gift);
    const what = count > 1 ? `أرسلت ${name} ×${count} إلى` : `أرسلت ${name} إلى`;
    // The words are kept as text, since the gift is cleared next and the person may leave while
    // the note is still shown.
    setSent({ what, name: displayName(person) });
    // Another one is chosen anew: who presses twice means one.
    setGiftId(undefined);
  };

  return (
    <Dialog title="أرسل هدية" onClose={onClose}>
      <div className="rm-wallet">
        <span>رصيدك</span>
        <b>
          <Coins />
          {coins ?? <LoadingIndicator />}
        </b>
      </div>
      {others.length === 0 ? (
        <Note>لا يوجد أحد غيرك في الغرفة الآن.</Note>
      ) : (
        <Section title={"إلى\u200f"}>
          <div className="zv-chips rm-to" role="radiogroup" aria-label={"إلى\u200f"}>
            {others.map((one) => (
              <Choice
                key={one.id}
                className="zv-chip zv-lean"
                isOn={one === person}
                onChoose={() => setPersonId(one.id)}
              >
                <span {...noI18n(true)}>{displayName(one)}</span>
              </Choice>
            ))}
          </div>
        </Section>
      )}
      <Section title="الهدية">
        <div className="rm-gifts" role="radiogroup" aria-label="الهدية">
          {catalog.map((item) => (
            <Choice
              key={item.id}
              className={`rm-gift is-${item.look}`}
              isOn={item === gift}
              onChoose={() => setGiftId(item.id)}
            >
              <Glyph glyph={giftGlyph(item)} />
              <b>{giftName(item)}</b>
              <small>
                <Coins />
                {item.price}
              </small>
            </Choice>
          ))}
        </div>
      </Section>
      <Section title="العدد">
        <TabBar
          label="العدد"
          tabs={counts.map((choice) => [String(choice), `×${choice}`] as const)}
          value={String(count)}
          onChange={(choice) => setCount(Number(choice))}
        />
      </Section>
      {view.error && <Note tone="error">{view.error}</Note>}
      {sent && (
        <p className="zv-note" role="status">
          <span data-tpl="">{sent.what}</span> <b {...noI18n(true)}>{sent.name}</b>
        </p>
      )}
      {isTooDear && <Note>رصيدك لا يكفي لإرسال هذه الهدية.</Note>}
      <DialogFoot>
        <Pill kind="main" disabled={!canSend} onClick={send}>
          {isSending && <span className="id-loader" aria-hidden="true" />}
          <span data-tpl="">{gift ? `إرسال (${giftCost(gift, count)} عملة)` : "اختر هدية"}</span>
        </Pill>
      </DialogFoot>
    </Dialog>
  );
}

interface ChoiceProps {
  className: string;
  isOn: boolean;
  onChoose(): void;
  children: React.ReactNode;
}

/**
 * One option of a radio group. It keeps no state: the parent says whether it is on, and
 * aria-checked and the is-on class both follow that.
 */
function Choice({ className, isOn, onChoose, children }: ChoiceProps) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: a button, as everywhere in the app
    <button
      type="button"
      role="radio"
      aria-checked={isOn}
      className={isOn ? `${className} is-on` : className}
      onClick={onChoose}
    >
      {children}
    </button>
  );
}
