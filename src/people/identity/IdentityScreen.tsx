/*
 * Shows the own identity card, lets its style and tagline be changed, shares it, and finds another
 * person's card by its number. The saved card sits in `answer` and unsaved choices in `look`; laid
 * over each other they make `shown`, which the preview and the form use, while sharing works from
 * the saved card. Saving puts the server's reply into `answer` and drops from `look` what has been
 * stored. Saving and finding are separate tasks with errors of their own, but they share one
 * `busy`, so their buttons are disabled together.
 */
import { Check, Hash, Link, Share2 } from "lucide-react";
import { type SubmitEvent, useState } from "react";
import { api } from "../../core/app";
import { toAsciiDigits } from "../../core/digits";
import { friendLink, PUBLIC_SITE_ORIGIN } from "../../core/people/links";
import { copyText } from "../../core/people/share";
import { inOwnLanguage } from "../../settings/language/builtIn";
import type { Notify } from "../../state/actions";
import { useBackAction } from "../../ui/back";
import { PageHeader } from "../../ui/bars";
import { ActionButton, ActionGrid, Pill } from "../../ui/buttons";
import { Field } from "../../ui/fields";
import { bringIntoView } from "../../ui/nearScreen";
import { Note, PanelSection } from "../../ui/rows";
import { useTask } from "../../ui/useTask";
import { IDENTITY_STYLES, IdentityCard, type IdentityCardInfo } from "./IdentityCard";
import { Missing, useOwn } from "./own";
import { useShare } from "./useShare";

/**
 * Applied by the input's `maxLength`, which counts UTF-16 units, so an emoji can take two or more
 * of the 40.
 */
const LONGEST_TAGLINE = 40;

/**
 * Built from the user name, not from the public number, for the own card and for one that was
 * found.
 */
const linkOf = ({ username }: IdentityCardInfo) => friendLink(PUBLIC_SITE_ORIGIN, username);

interface IdentityScreenProps {
  onBack(): void;
  notify: Notify;
  onOpenPerson(username: string): void;
}

/** The own card, and others' by their number. */
export function IdentityScreen({ onBack, notify, onOpenPerson }: IdentityScreenProps) {
  useBackAction(onBack);
  const { answer, setAnswer, error, load } = useOwn<{ card: IdentityCardInfo }>("/identity", "تعذر تحميل البطاقة.");
  // Holds only what was changed and not yet saved. An absent key means "as on the card", whereas
  // an empty tagline is a choice of its own: it clears the line.
  const [look, setLook] = useState<Partial<Look>>({});
  const saving = useTask();
  const finding = useTask();
  const card = answer?.card;
  // The later spread wins: a card with "gold" and "Hi" under a look of `{ style: "rose" }` shows
  // "rose" and "Hi".
  const shown = card && { ...card, ...look };

  const save = () =>
    saving.run(async () => {
      // Both are saved at once: what was changed on another phone meanwhile would be undone.
      const { card: now } = await api<{ card: IdentityCardInfo }>("/identity");
      // If only the style was changed here and another phone set the tagline to "B", the new style
      // goes out together with "B". These two constants are also what `look` is compared with
      // afterwards: "ab" was sent, "abc" stands in the field by then, so "abc" remains as unsaved.
      const { style, tagline } = { ...now, ...look };
      const kept = await api<Look>("/identity", { action: "style", style, tagline });
      // Takes the values that the server kept, not those sent, because `LookForm` compares against
      // them to tell whether anything is left to save.
      setAnswer((now) => now && { ...now, card: { ...now.card, style: kept.style, tagline: kept.tagline } });
      // What was chosen or typed meanwhile isn't saved yet.
      setLook((now) => ({
        ...(now.style && now.style !== style && { style: now.style }),
        ...(now.tagline !== undefined && now.tagline !== tagline && { tagline: now.tagline }),
      }));
      notify("حُفظ شكل البطاقة.");
    }, "تعذر حفظ الشكل.");

  const busy = saving.busy || finding.busy;
  return (
    <div className="zv-page">
      <PageHeader title="هويتي الرقمية" subtitle="بطاقتك الشخصية في زورفا" />
      {!card || !shown ? (
        <Missing error={error} load={load}>
          جارٍ تحميل البطاقة…
        </Missing>
      ) : (
        <>
          <IdentityCard card={{ ...shown, tagline: shown.tagline.trim() }} link={linkOf(card)} />
          <Sharing card={card} notify={notify} />
          <LookForm
            card={card}
            look={shown}
            busy={busy}
            error={saving.error}
            onLook={setLook}
            onSave={() => void save()}
          />
          <Finder task={finding} busy={busy} onOpenPerson={onOpenPerson} />
        </>
      )}
    </div>
  );
}

function Sharing({ card, notify }: { card: IdentityCardInfo; notify: Notify }) {
  const { name, username, publicId } = card;
  const share = useShare(notify);
  const url = linkOf(card);
  const shareCard = async () => {
    // The share text leaves the interface, so its words are translated before they are handed
    // over. `Promise.all` keeps the order of the list, on which the two names rely. `map` also
    // passes the index, which a second parameter of `inOwnLanguage` would receive.
    const [title, identity] = await Promise.all(["بطاقتي في زورفا", "الهوية"].map(inOwnLanguage));
    await share({ title, text: `${name} (@${username})\n${identity}: ${publicId}`, url });
  };
  return (
    <ActionGrid>
      <ActionButton icon={<Share2 />} label="مشاركة البطاقة" onClick={() => void shareCard()} />
      <ActionButton icon={<Link />} label="نسخ الرابط" onClick={() => void copyText(url, notify)} />
      <ActionButton icon={<Hash />} label="نسخ رقم الهوية" onClick={() => void copyText(publicId, notify)} />
    </ActionGrid>
  );
}

/** What a person chooses of the card; the rest comes from the account. */
type Look = Pick<IdentityCardInfo, "style" | "tagline">;

interface LookFormProps {
  card: IdentityCardInfo;
  /**
   * The merged look, with both fields filled, unlike the partial one that `onLook` changes.
   */
  look: Look;
  busy: boolean;
  error: string;
  /**
   * Takes a function of the latest unsaved look, so that a style and a tagline changed in quick
   * succession both survive.
   */
  onLook(change: (look: Partial<Look>) => Partial<Look>): void;
  onSave(): void;
}

function LookForm({ card, look, busy, error, onLook, onSave }: LookFormProps) {
  // Trimmed for the comparison only: with "Hi" saved, "Hi " counts as saved and the button stays
  // off. The field keeps the space, since trimming while typing would swallow the one between two
  // words.
  const isSaved = look.style === card.style && look.tagline.trim() === card.tagline;
  return (
    <PanelSection title="شكل البطاقة" hint="الرقم والاسم يأتيان من حسابك ولا يتغيران من هنا.">
      <div className="zv-idcards" role="radiogroup" aria-label="شكل البطاقة">
        {IDENTITY_STYLES.map(([id, name]) => (
          // biome-ignore lint/a11y/useSemanticElements: it is drawn as a small card
          <button
            key={id}
            type="button"
            role="radio"
            aria-checked={id === look.style}
            className={`zv-idcard is-${id}`}
            onClick={() => onLook((now) => ({ ...now, style: id }))}
          >
            {name}
            {id === look.style && <Check aria-hidden="true" />}
          </button>
        ))}
      </div>
      <Field
        label="سطر تحت الاسم (اختياري)"
        dir="auto"
        maxLength={LONGEST_TAGLINE}
        placeholder="مثال: من دمشق إلى كل مكان"
        value={look.tagline}
        onChange={({ target }) => onLook((now) => ({ ...now, tagline: target.value }))}
      />
      {error && <Note tone="error">{error}</Note>}
      <Pill kind="main" disabled={busy || isSaved} onClick={onSave}>
        حفظ
      </Pill>
    </PanelSection>
  );
}

interface FinderProps {
  /**
   * Owned by the screen, which needs its `busy` to hold back saving during a search.
   */
  task: ReturnType<typeof useTask>;
  busy: boolean;
  onOpenPerson(username: string): void;
}

function Finder({ task, busy, onOpenPerson }: FinderProps) {
  const [text, setText] = useState("");
  const [found, setFound] = useState<IdentityCardInfo>();
  // What is sent is this form, not the typed one; the field itself stays untouched. Blank input
  // becomes empty and can't be searched for.
  const id = toAsciiDigits(text).trim();
  const find = (event: SubmitEvent) => {
    event.preventDefault();
    if (busy || !id) return;
    // Without this a failed search would show its error above the former person's card. It also
    // takes that card off the page, so the next one mounts anew and `bringIntoView` runs for it.
    setFound(undefined);
    void task.run(async () => {
      const { card } = await api<{ card: IdentityCardInfo }>("/identity", { action: "lookup", id });
      setFound(card);
    }, "تعذر البحث.");
  };
  return (
    <PanelSection
      title="ابحث ببطاقة شخص"
      hint={
        <>
          اكتب رقم هويته، مثل <bdi>ZV-12345678</bdi>.
        </>
      }
    >
      <form className="zv-find" onSubmit={find}>
        <input
          className="zv-field"
          dir="ltr"
          enterKeyHint="search"
          autoCapitalize="characters"
          autoComplete="off"
          spellCheck={false}
          aria-label="رقم الهوية"
          placeholder="ZV-00000000"
          value={text}
          onChange={({ target }) => setText(target.value)}
        />
        <Pill type="submit" disabled={busy || !id}>
          بحث
        </Pill>
      </form>
      {task.error && <Note tone="error">{task.error}</Note>}
      {found && (
        <div ref={bringIntoView} className="zv-found-card">
          <IdentityCard card={found} link={linkOf(found)} />
          <Pill kind="main" onClick={() => onOpenPerson(found.username)}>
            فتح حسابه
          </Pill>
        </div>
      )}
    </PanelSection>
  );
}
