/*
 * Shows the own invitation with its code, link and QR code, lists who joined by it, and then
 * either names one's own inviter or offers a form for a code. All of it is drawn from one summary
 * that `useOwn` loads from `/invites`. After a code was redeemed the summary is loaded again, and
 * the form gives way to the inviter as soon as `invitedBy` is set. The redeeming task belongs to
 * the screen and is passed down to the form, which shows its error and waits while it is busy.
 */
import { Copy, Link, Share2 } from "lucide-react";
import { type SubmitEvent, useEffect, useRef, useState } from "react";
import { api } from "../../core/app";
import { inviteLink, isInviteCode, normalizeInviteCode, PUBLIC_SITE_ORIGIN } from "../../core/people/links";
import { copyText } from "../../core/people/share";
import { inOwnLanguage } from "../../settings/language/builtIn";
import { formatDate } from "../../settings/language/format";
import type { Notify } from "../../state/actions";
import { useBackAction } from "../../ui/back";
import { PageHeader } from "../../ui/bars";
import { Pill } from "../../ui/buttons";
import { Actions } from "../../ui/fields";
import { bringIntoView } from "../../ui/nearScreen";
import { noI18n } from "../../ui/noI18n";
import { Note, PanelSection, Section } from "../../ui/rows";
import { useTask } from "../../ui/useTask";
import { QrCode } from "../codes/QrCode";
import { Missing, useOwn } from "./own";
import { useShare } from "./useShare";
import "./InvitesScreen.css";

interface Inviter {
  name: string;
  username: string;
}

interface InviteSummary {
  code: string;
  /** how many came by it */
  count: number;
  /**
   * The `id` serves as the list's key and isn't shown.
   */
  joined: (Inviter & { id: string; joinedAt: number })[];
  invitedBy?: Inviter | null;
  /**
   * Matters only while `invitedBy` is empty: a known inviter is shown whatever this says. With
   * neither, that part of the page stays away.
   */
  canRedeem: boolean;
}

interface InvitesScreenProps {
  onBack(): void;
  notify: Notify;
  /** of the link that the app was opened with */
  incomingCode?: string | undefined;
  /** a code was accepted */
  onClaimed(): void;
}

/** The own invitation, who came by it, and whose invitation one came by oneself. */
export function InvitesScreen({ onBack, notify, incomingCode, onClaimed }: InvitesScreenProps) {
  useBackAction(onBack);
  const { answer, error, load } = useOwn<InviteSummary>("/invites", "تعذر تحميل الدعوات.");
  const redeeming = useTask();
  const redeem = (code: string) =>
    redeeming.run(async () => {
      // The acceptance is told before the reload, so neither the notice nor `onClaimed` waits for
      // the new summary.
      const inviter = await redeemCode(code);
      notify(`سُجّلت دعوة ${inviter.name}.`);
      onClaimed();
      await load();
    }, "تعذر استخدام الرمز.");

  return (
    <div className="zv-page">
      <PageHeader title="دعوة الأصدقاء" subtitle="ادعُ من تحب وشاهد من انضم عن طريقك" />
      {!answer ? (
        <Missing error={error} load={load}>
          جارٍ التحميل…
        </Missing>
      ) : (
        <>
          {error && <Note tone="error">{error}</Note>}
          <Ticket code={answer.code} notify={notify} />
          <Joined {...answer} />
          {answer.invitedBy ? (
            <Section title="دعاك إلى زورفا">
              <ul className="zv-group">
                <PersonRow {...answer.invitedBy} />
              </ul>
            </Section>
          ) : (
            answer.canRedeem && <Redeem incoming={incomingCode} task={redeeming} onRedeem={redeem} />
          )}
        </>
      )}
    </div>
  );
}

/** A code counts once. What failed may have counted: then only the answer was lost. */
async function redeemCode(code: string): Promise<Inviter> {
  // Suppose the server records the code and the connection breaks before its answer arrives: the
  // request fails here, but the summary then names an inviter, and that counts as success.
  try {
    const { inviter } = await api<{ inviter: Inviter }>("/invites", { action: "redeem", code });
    return inviter;
  } catch (error) {
    // A failure of this second request is dropped on purpose, so that the caller gets the first
    // error, which tells of the redeeming itself.
    const now = await api<InviteSummary>("/invites").catch(() => undefined);
    if (now?.invitedBy) return now.invitedBy;
    throw error;
  }
}

/**
 * The code is shown in two halves, "ABCD2345" as "ABCD" and "2345". The `<wbr>` between them
 * allows a line break without adding a character, so a code selected by hand stays whole.
 */
function Ticket({ code, notify }: { code: string; notify: Notify }) {
  const share = useShare(notify);
  // The QR code, the visible line, the copy button and the share all use this one address.
  const url = inviteLink(PUBLIC_SITE_ORIGIN, code);
  const shareInvitation = async () => {
    const texts = ["دعوة إلى زورفا", "انضم إلي في زورفا، تطبيق المحادثات والمكالمات.", "رمز دعوتي"];
    // The three names follow the order of `texts`; moving an entry there means moving its name
    // here.
    const [title, text, label] = await Promise.all(texts.map(inOwnLanguage));
    await share({ title, text: `${text}\n${label}: ${code}`, url });
  };
  return (
    <PanelSection title="رابط دعوتي">
      <div className="zv-ticket">
        <div>
          <span>رمز الدعوة</span>
          <b dir="ltr" {...noI18n(true)}>
            {code.slice(0, 4)}
            <wbr />
            {code.slice(4)}
          </b>
        </div>
        <QrCode text={url} label="رمز QR للدعوة" />
      </div>
      <p className="zv-url" dir="ltr" {...noI18n(true)}>
        {url}
      </p>
      <Pill kind="main" icon={<Share2 />} onClick={() => void shareInvitation()}>
        مشاركة
      </Pill>
      <Actions>
        <Pill icon={<Link />} onClick={() => void copyText(url, notify)}>
          نسخ الرابط
        </Pill>
        <Pill icon={<Copy />} onClick={() => void copyText(code, notify)}>
          نسخ الرمز
        </Pill>
      </Actions>
    </PanelSection>
  );
}

/**
 * The total shown is the server's `count`, not the length of `joined`, while the note for an empty
 * list goes by the list itself.
 */
function Joined({ count, joined }: InviteSummary) {
  return (
    <Section title="الذين انضموا عن طريقك">
      <p className="zv-sum" data-tpl="">
        {count === 1 ? `${count} شخص` : `${count} أشخاص`}
      </p>
      {joined.length === 0 ? (
        <Note>لم ينضم أحد بعد. شارك رابطك أو رمز QR مع أصدقائك.</Note>
      ) : (
        <ul className="zv-group">
          {joined.map(({ id, ...person }) => (
            <PersonRow key={id} {...person} />
          ))}
        </ul>
      )}
    </Section>
  );
}

/**
 * Used for those who joined and for the inviter. An inviter comes without `joinedAt`, and then no
 * date is drawn.
 */
function PersonRow({ name, username, joinedAt }: Inviter & { joinedAt?: number }) {
  return (
    <li className="zv-row is-static">
      <span className="zv-txt" {...noI18n(true)}>
        <b>
          <bdi>{name}</bdi>
        </b>
        <small>
          <bdi dir="ltr">{`@${username}`}</bdi>
        </small>
      </span>
      {joinedAt && (
        <time className="zv-value" dateTime={new Date(joinedAt).toISOString()}>
          {formatDate(joinedAt, { day: "numeric", month: "long", year: "numeric" })}
        </time>
      )}
    </li>
  );
}

interface RedeemProps {
  incoming: string | undefined;
  task: ReturnType<typeof useTask>;
  /** true when the code was accepted */
  onRedeem(code: string): Promise<boolean>;
}

function Redeem({ incoming, task: { busy, error }, onRedeem }: RedeemProps) {
  const form = useRef<HTMLFormElement>(null);
  const [text, setText] = useState("");
  useEffect(() => {
    // Without a code from a link, the field keeps what was typed; a new incoming code replaces it.
    // The form mounts only once the summary is there, so a code that came earlier is filled in
    // then.
    if (!incoming) return;
    setText(incoming);
    // Whoever follows an invitation came for this, not for their own code.
    form.current?.scrollIntoView({ block: "center" });
  }, [incoming]);
  // Derived at each render and never written back, so the field shows the text as typed while the
  // check and the server get the normalized code.
  const code = normalizeInviteCode(text);
  const isCode = isInviteCode(code);
  const redeem = async (event: SubmitEvent) => {
    event.preventDefault();
    // The field is emptied only when the code was accepted; after a failure the text stays, ready
    // to be corrected. An invalid code or a running task ends the condition before anything is
    // sent.
    if (isCode && !busy && (await onRedeem(code))) setText("");
  };
  return (
    <PanelSection
      title="هل دعاك أحد؟"
      hint="أدخل رمز دعوته خلال 14 يوماً من إنشاء حسابك. يُستخدم رمز واحد فقط، ولا تتغير به أي صلاحية."
    >
      <form ref={form} className="zv-find" onSubmit={redeem}>
        <input
          className="zv-field is-invite"
          dir="ltr"
          maxLength={24}
          enterKeyHint="done"
          autoCapitalize="characters"
          autoComplete="off"
          spellCheck={false}
          aria-label="رمز الدعوة"
          placeholder="ABCD2345"
          value={text}
          onChange={({ target }) => setText(target.value)}
        />
        <Pill kind={isCode ? "main" : "quiet"} type="submit" disabled={busy || !isCode}>
          تأكيد
        </Pill>
      </form>
      {error && (
        <div ref={bringIntoView}>
          <Note tone="error">{error}</Note>
        </div>
      )}
    </PanelSection>
  );
}
