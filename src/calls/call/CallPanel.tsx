/*
 * Draws the whole call as one dialog, from the first ring to the talk: the other side's picture or
 * face, the status, the keys and the sheet that is open. The call's step and the media state come
 * from two stores and together decide which parts are there. Presses act through calls.controls()
 * or change only the panel's own state, such as hidden keys or the size of a shared screen.
 * Whether the call is put aside is decided by the caller; a small panel is inert but stays
 * mounted.
 */
import { Lock, Mic, Minimize2, Scan, Speech, Volume2 } from "lucide-react";
import { Suspense, useId, useLayoutEffect, useRef, useState } from "react";
import type { Person } from "../../core/records";
import { useStore } from "../../core/store";
import { UserBadges } from "../../people/badges/UserBadges";
import { withTexts } from "../../settings/language/translator";
import { Pill } from "../../ui/buttons";
import { afterFullscreen } from "../../ui/layerStack";
import { lazyScreen } from "../../ui/lazy";
import { noI18n } from "../../ui/noI18n";
import { calls } from "../app";
import { AddFriend } from "./AddFriend";
import { CallClock } from "./CallClock";
import { CallFace } from "./CallFace";
import { CallKeys, type CallSheet } from "./CallKeys";
import { CallStage } from "./CallStage";
import { IncomingKeys } from "./IncomingKeys";
import { SoundAndPicture } from "./SoundAndPicture";
import { type CallMedia, type CallState, peerOf } from "./state";
import { callStatus } from "./status";
import { VoiceWave } from "./VoiceWave";
import "./CallPanel.css";

// With the recordings of every phrase.
const TypedVoiceDialog = lazyScreen(async () => (await import("./TypedVoiceDialog")).TypedVoiceDialog);
const InCallAssistMenu = lazyScreen(
  withTexts("assist", async () => (await import("../../assist/screens/InCallAssistMenu")).InCallAssistMenu),
);

interface CallPanelProps {
  /** The person is elsewhere in the app; what plays here goes on. */
  isSmall: boolean;
  /**
   * May contain the peer, who is taken out before the list goes to the sheet for adding a friend.
   */
  friends: Person[];
  onMinimise(): void;
  /**
   * Without it a poor line brings no offer to go on with messages.
   */
  onOpenDropChat?: ((personId: string) => boolean) | undefined;
}

/**
 * Stays mounted from ringing to talking with the same person, and its own state with it. Another
 * peer, or a layer that had to rise again, starts it anew with no sheet open and the keys in
 * sight.
 */
export function CallPanel({ isSmall, friends, onMinimise, onOpenDropChat }: CallPanelProps) {
  const state = useStore(calls, ({ state }) => state);
  const media = useStore(calls.media, withoutMeters);
  // True while the keys are hidden for the picture. A tap sets it only when there is a picture,
  // and it is taken back below once the picture goes.
  const [isClean, setClean] = useState(false);
  const [isFilling, setFilling] = useState(false);
  // One value holds the open sheet, so there can't be two at once. It isn't reset when the step
  // changes, which is why each sheet is also tied to isTalking.
  const [sheet, openSheet] = useState<CallSheet>();
  const panel = useRef<HTMLElement>(null);
  const id = useId();
  // No key may be pressed by the way: a call can come in the middle of a sentence.
  useLayoutEffect(() => {
    const focus = () => panel.current?.focus();
    focus();
    afterFullscreen(focus);
  }, []);

  const peer = peerOf(state);
  // All hooks stand above this return, since React needs them in the same order in each draw.
  if (!peer) return null;
  const isTalking = state.step === "talking";
  const isIncoming = state.step === "ringing";
  // Either source is enough: a ringing video call counts by its mode before the media say so, and
  // a voice call becomes a video call as soon as media.isVideo is true.
  const isVideo = media.isVideo || modeOf(state) === "video";
  // The stage is the room for a picture, and hasPicture tells that one is there. A video call that
  // still rings has a stage only; a voice call in which the other side shares the screen has both.
  const hasStage = isVideo || media.theirScreen !== undefined;
  const hasPicture = isTalking && (media.theirCamera ?? media.theirScreen) !== undefined;
  // What was hidden for a picture is there without it.
  if (isClean && !hasPicture) setClean(false);
  // "is-blank" is a stage without a picture while the two talk, as in a video call with the other
  // camera off; before that, a missing picture is nothing special.
  const classes = [
    "cl2",
    hasStage && "has-stage",
    hasPicture && "has-picture",
    hasStage && isTalking && !hasPicture && "is-blank",
    isTalking && "is-live",
    media.isCut && "is-weak",
    isIncoming && "is-incoming",
    isClean && "is-clean",
    isSmall && "is-min",
  ];
  // Used in the head in any case, and a second time as the large heading while there is no
  // picture.
  const name = (
    <>
      {peer.name}
      <UserBadges person={peer} userId={peer.id} size={18} still />
    </>
  );
  // Asked for anew in each draw, as it may be missing. Without a line the dialog for typed replies
  // isn't drawn, even when its sheet is the open one.
  const line = calls.controls()?.line;
  const closeSheet = () => openSheet(undefined);
  // The description names the heading first and the head second. With a picture the heading is
  // gone, and the head, which also holds the name, describes the dialog alone.
  return (
    <section
      ref={panel}
      className={classes.filter(Boolean).join(" ")}
      role="dialog"
      aria-modal={!isSmall}
      aria-label={isVideo ? "مكالمة فيديو" : "مكالمة صوتية"}
      aria-describedby={`${id}name ${id}head`}
      inert={isSmall}
      tabIndex={-1}
    >
      <div className="cl2-bg" aria-hidden="true" />
      {hasStage && <CallStage isVideo={isVideo} isFilling={isFilling} onTap={() => setClean(hasPicture && !isClean)} />}
      <div className="cl2-bar">
        {isTalking && (
          <>
            <button type="button" className="v2-icon-button" aria-label="تصغير المكالمة" onClick={onMinimise}>
              <Minimize2 />
            </button>
            <LinkQuality />
          </>
        )}
        {isTalking && media.theirScreen && (
          <button
            type="button"
            className="v2-icon-button"
            aria-label="تغيير حجم الشاشة المعروضة"
            onClick={() => setFilling(!isFilling)}
          >
            <Scan />
          </button>
        )}
      </div>
      <div id={`${id}head`} className="cl2-head">
        <b dir="auto" {...noI18n(true)}>
          {name}
        </b>
        {isIncoming ? (
          <small>{state.call.mode === "video" ? "زورفا · مكالمة فيديو واردة" : "زورفا · مكالمة صوتية واردة"}</small>
        ) : (
          <small>
            <Lock aria-hidden="true" />
            <span>مشفّرة بين الطرفين</span>
          </small>
        )}
      </div>
      <div className="cl2-info">
        <div>
          {!hasPicture && <CallFace key={peer.avatarUrl} person={peer} isWaiting={!isTalking} />}
          {!hasPicture && (
            <h2 id={`${id}name`} dir="auto" {...noI18n(true)}>
              {name}
            </h2>
          )}
          {!isIncoming && (
            <p className="cl2-status" role="status">
              {callStatus(state, { ...media, isVideo })}
            </p>
          )}
          {isTalking && !isSmall && media.isPoor && !sheet && onOpenDropChat && (
            <Pill mini icon={<Mic />} onClick={() => openSheet("leave")}>
              اتصال ضعيف؟ افتح خيار الرسائل
            </Pill>
          )}
          {isTalking && !isSmall && !hasStage && <VoiceWave />}
          {isTalking && !isSmall && <CallClock />}
        </div>
      </div>
      {media.isSynthetic && (
        <p className="cl2-notice" role="status">
          <Speech aria-hidden="true" />
          <span>صوت اصطناعي من الطرف الآخر</span>
        </p>
      )}
      {media.isSharing && (
        <div className="cl2-strip" role="status">
          <span>شاشتك تُعرض الآن</span>
          <Pill mini onClick={() => calls.controls()?.stopScreenShare()}>
            إيقاف
          </Pill>
        </div>
      )}
      {media.isSilenced && (
        <Pill kind="main" className="cl2-play" icon={<Volume2 />} onClick={() => calls.controls()?.playVoice()}>
          تشغيل الصوت
        </Pill>
      )}
      {isIncoming ? <IncomingKeys /> : <CallKeys openSheet={openSheet} />}
      {isTalking && (sheet === "sound" || sheet === "leave") && (
        <SoundAndPicture isLeaving={sheet === "leave"} onClose={closeSheet} onOpenDropChat={onOpenDropChat} />
      )}
      <Suspense>
        {isTalking && sheet === "typed" && line && <TypedVoiceDialog line={line} onClose={closeSheet} />}
        {isTalking && sheet === "help" && <InCallAssistMenu callId={state.call.id} onDone={closeSheet} />}
      </Suspense>
      {isTalking && sheet === "add" && (
        <AddFriend peer={peer} friends={friends.filter(({ id }) => id !== peer.id)} onClose={closeSheet} />
      )}
    </section>
  );
}

/** The link's quality is measured all the time, and has a place of its own. */
const withoutMeters = ({ grade: _, ...media }: CallMedia) => media;

/**
 * While preparing there is no call record yet, so the mode lies in the state itself. A state with
 * neither, such as idle, gives undefined.
 */
const modeOf = (state: CallState) =>
  state.step === "preparing" ? state.mode : "call" in state ? state.call.mode : undefined;

const QUALITY = { good: "جودة الاتصال جيدة", fair: "جودة الاتصال متوسطة", poor: "جودة الاتصال ضعيفة" };

/**
 * Reads the grade by itself, so a new measurement draws these bars and not the panel around them.
 * The bars are bare elements; the grade shows in the class, as "is-poor", and is put into words by
 * the label.
 */
function LinkQuality() {
  const grade = useStore(calls.media, ({ grade }) => grade);
  return (
    <span className={`cl2-link is-${grade}`} role="img" aria-label={QUALITY[grade]}>
      <i />
      <i />
      <i />
    </span>
  );
}
