/*
 * Tells the owner who sees or controls the phone, and lets him end the session or take control
 * back. The bar reads one view from useAssistSession and passes it, with the session, to the lines
 * that describe sharing and current happenings. Folding hides the shared line, the voice keys and
 * the control keys, while the head, the happenings and an error stay. Whether the helper is in
 * control is worked out once in the bar and handed down, so the wording, the sign and the key
 * agree with each other.
 */
import {
  Check,
  ChevronDown,
  Eye,
  EyeOff,
  Hourglass,
  Lock,
  type LucideIcon,
  Pointer,
  PointerOff,
  RefreshCw,
  UserRoundKey,
} from "lucide-react";
import { type ReactNode, useEffect, useState } from "react";
import { device } from "../../core/app";
import { Pill } from "../../ui/buttons";
import { takesEdge } from "../../ui/edges";
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import { useAssistSession } from "../session/hooks";
import { type AssistSessionRecord, handoverOf, isHandover } from "../session/record";
import { assistOwnerNoticeText, HANDOVER_OWNER_TEXTS } from "../session/texts";
import type { AssistView } from "../session/view";
import { PhoneSign } from "./PhoneSign";
import { AssistTypingPermission } from "./TypingPermission";
import { AssistVoiceKeys } from "./VoiceKeys";
import "./OwnerBar.css";

/**
 * Milliseconds between mounting the empty status element and putting its text in.
 */
const TOLD_AFTER_MS = 300;

/**
 * Made once, outside the component, so the ref stays the same function. React detaches and
 * attaches a ref callback again whenever its identity changes between renders.
 */
const takesTop = takesEdge("--sat-help", 8);

/** Somebody sees this phone. The first line says who, and ends it; the rest unfolds below. */
export function AssistOwnerBar({ name }: { name: string }) {
  const { view, ctl } = useAssistSession();
  const [isOpen, setOpen] = useState(true);
  const { session, paused, error } = view;
  if (!session) return null;
  // Both have to hold. With controlOn set but a session in another mode, the bar still speaks of
  // watching only.
  const isControlled = view.controlOn && session.mode === "control";
  return (
    <section ref={takesTop} className={isControlled ? "as-bar is-control" : "as-bar"} aria-label="المساعدة عن بُعد">
      <header className="as-head">
        <button type="button" className="as-fold" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
          <Sign isHidden={isHandover(paused) || paused === "left-app"} isControlled={isControlled} />
          <span className="as-name">
            <b dir="auto" {...noI18n(true)}>
              {name}
            </b>
            <span>{deedOf(isControlled)}</span>
          </span>
          <ChevronDown className="as-chev" aria-hidden="true" />
        </button>
        <button type="button" className="as-end" onClick={ctl.end}>
          إنهاء الجلسة
        </button>
        <Told name={name} isControlled={isControlled} />
      </header>
      {isOpen && <SharedLine view={view} session={session} />}
      <Happenings view={view} session={session} />
      {isOpen && <AssistVoiceKeys />}
      {error && <Note tone="error">{error}</Note>}
      {isOpen && <ControlKey isControlled={isControlled} />}
      {isOpen && isControlled && <AssistTypingPermission />}
    </section>
  );
}

/**
 * Used by the visible head and by the spoken status, so both say the same.
 */
const deedOf = (isControlled: boolean) => (isControlled ? "يتحكم بجهازك" : "يشاهد شاشتك");

/** The first line for who can't see it: it comes by itself, and changes when control begins. */
function Told({ name, isControlled }: { name: string; isControlled: boolean }) {
  // Some readers miss a text that comes along with its element.
  const [isReady, setReady] = useState(false);
  // after returns the function that cancels the wait, and the effect passes it on as its cleanup.
  // A bar that goes away within the 300 ms sets no state afterwards.
  useEffect(() => device.clock.after(TOLD_AFTER_MS, () => setReady(true)), []);
  return (
    <p className="as-told" role="status">
      {isReady && (
        <>
          <span {...noI18n(true)}>{name}</span> <span>{deedOf(isControlled)}</span>
        </>
      )}
    </p>
  );
}

/**
 * Being hidden goes before being controlled: during a handover the lock shows even if control is
 * still on.
 */
function Sign({ isHidden, isControlled }: { isHidden: boolean; isControlled: boolean }) {
  if (isHidden)
    return (
      <PhoneSign>
        <Lock />
      </PhoneSign>
    );
  return <PhoneSign is={isControlled ? "held" : "seen"}>{isControlled ? <Pointer /> : <Eye />}</PhoneSign>;
}

interface Shown {
  view: AssistView;
  /**
   * The view's own session, already checked by the bar for being there, so the lines below needn't
   * ask again.
   */
  session: AssistSessionRecord;
}

/** What he sees, what he may do, and how the line is. */
function SharedLine({ view, session }: Shown) {
  // perms may be missing. Only an explicit control: false is worded as watching only; a session
  // without perms reads as watching and control.
  const { scope, appLabel, perms } = session;
  // the mark \u200f, which nobody sees, tells it from calling somebody: other languages have two words
  const link = view.recovering ? "إعادة الاتصال…" : view.linked ? "متصل ومشفّر" : "جارٍ الاتصال…\u200f";
  return (
    <p className="as-what">
      <span>المشاركة:</span>{" "}
      {scope === "app" ? (
        appLabel ? (
          <bdi {...noI18n(true)}>{appLabel}</bdi>
        ) : (
          <span>تطبيق واحد</span>
        )
      ) : (
        <span>الجهاز كاملاً</span>
      )}
      {" · "}
      <span>{perms?.control === false ? "مشاهدة فقط" : "مشاهدة وتحكم"}</span>
      {" · "}
      <span>{link}</span>
    </p>
  );
}

/** What the owner has to know or to do now, folded or not. */
function Happenings({ view, session }: Shown) {
  const { ctl } = useAssistSession();
  const { paused, recovering, idleEndsAt } = view;
  // Can come out empty although the pause is a handover. The band then falls back to the general
  // sentence that it is the owner's turn.
  const step = handoverOf(paused);
  // Stays falsy without a pause and during a handover, so a handover shows its own band and never
  // a second one for the same pause.
  const notice = paused && !isHandover(paused) && assistOwnerNoticeText(session, paused);
  return (
    <>
      {isHandover(paused) && (
        <Band
          Icon={UserRoundKey}
          isYours
          title={step ? HANDOVER_OWNER_TEXTS[step] : "حان دورك: أكمل هذه الخطوة بنفسك."}
          text="المساعد لا يرى هذه الشاشة ولا يستطيع لمسها الآن."
        >
          <Pill kind="main" icon={<Check />} onClick={ctl.handoverDone}>
            تم، أكمل
          </Pill>
        </Band>
      )}
      {notice && <Band Icon={EyeOff} text={notice} />}
      {recovering && <Band Icon={RefreshCw} text="انقطع الاتصال لحظة. جارٍ إعادة الاتصال تلقائياً…" />}
      {idleEndsAt > 0 && (
        <Band
          Icon={Hourglass}
          title="لا نشاط من المساعد منذ عشر دقائق. هل ما زلت تحتاج الجلسة؟"
          text="تنتهي تلقائياً خلال دقيقة."
        >
          <Pill kind="main" onClick={ctl.stillHere}>
            أكمل الجلسة
          </Pill>
        </Band>
      )}
    </>
  );
}

interface BandProps {
  /**
   * Capitalized because JSX takes a lower-case tag for the name of an HTML element, not for a
   * component held in a variable.
   */
  Icon: LucideIcon;
  /** The phone is the owner's again. */
  isYours?: boolean;
  /** asks for an answer */
  title?: string;
  text: string;
  /**
   * The key that gives the answer, where the title asks for one.
   */
  children?: ReactNode;
}

/**
 * The title decides how loudly a screen reader speaks: the handover and the idle question have one
 * and interrupt as "alert", while a lost connection has none and waits its turn as "status".
 */
function Band({ Icon, isYours, title, text, children }: BandProps) {
  return (
    <div className={isYours ? "as-band is-yours" : "as-band"} role={title ? "alert" : "status"}>
      <Icon aria-hidden="true" />
      <p>
        {title && <b>{title}</b>} <span>{text}</span>
      </p>
      {children}
    </div>
  );
}

/**
 * Every condition that hides, replaces or disables the key asks for !isControlled first. Once
 * control runs, the stop key is there and enabled, whatever the permissions, the accessibility
 * state or the connection say. Keep that when adding a condition.
 */
function ControlKey({ isControlled }: { isControlled: boolean }) {
  const { view, ctl } = useAssistSession();
  // This device is the view's record of the phone and shadows the imported one inside this
  // function.
  const { session, device, busy, linked } = view;
  // Comes before the accessibility question, so an owner who ruled out control isn't asked to
  // switch on a service for it.
  if (!isControlled && (device.sdk === 0 || session?.perms?.control === false)) return null;
  if (!isControlled && !device.accessibility)
    return (
      <div className="as-do">
        <Note>للسماح بالتحكم فعّل «زورفا — المساعدة عن بُعد» في إمكانية الوصول.</Note>
        <Pill onClick={ctl.openAccessibility}>تفعيل إذن التحكم</Pill>
      </div>
    );
  // Replaces the pointer only while the work runs and nobody controls yet; the icon for stopping
  // is chosen first and stays even when busy.
  const waits = <span className="id-loader" aria-hidden="true" />;
  // One key for both, which stays enabled while it works: else the focus that is on it would be nowhere.
  return (
    <div className="as-do">
      <Pill
        className={isControlled ? "is-warn" : ""}
        icon={isControlled ? <PointerOff /> : busy ? waits : <Pointer />}
        disabled={!isControlled && !linked}
        onClick={isControlled ? ctl.stopControl : ctl.allowControl}
      >
        {isControlled ? "إيقاف التحكم" : "السماح بالتحكم"}
      </Pill>
    </div>
  );
}
