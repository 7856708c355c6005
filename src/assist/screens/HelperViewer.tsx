/*
 * Draws the helper's side of a live session: a waiting card until its status is "active", then the
 * owner's screen with tools, dock and menu. The session record and the commands go through the
 * shared assistSession store. How the picture is looked at, such as turned or drawn upon, lives in
 * a viewer that OwnerScreen makes for itself and hands to the stage, the strokes, the tools and
 * the menu. OwnerScreen also holds which panel is open, so the menu and the typing box exclude
 * each other.
 */
import { Ellipsis, Keyboard, Minimize, Pencil, RotateCwSquare, Undo2 } from "lucide-react";
import { type ReactNode, useRef, useState } from "react";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { useStepBack } from "../../ui/layers";
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import { assistSession } from "../app";
import { useAssistSession } from "../session/hooks";
import { type AssistSessionRecord, assistPeerName, isAssistLive } from "../session/record";
import { Card, CardFoot } from "./Card";
import { PhoneSign } from "./PhoneSign";
import { SharedScope } from "./SharedScope";
import { TypingBox } from "./TypingBox";
import { ViewerMenu } from "./ViewerMenu";
import { readPicture, Stroke, ViewerStage } from "./ViewerStage";
import { AssistVoiceKeys, Key } from "./VoiceKeys";
import { createViewer, isTransformed, type Viewer } from "./viewer";
import "./HelperViewer.css";

/** The helper's side of a session. */
export function AssistHelperViewer() {
  const session = useStore(assistSession, ({ session }) => session);
  if (!isAssistLive(session)) return null;
  // Any live status other than "active" ends up at the waiting card.
  return session.status === "active" ? <OwnerScreen session={session} /> : <Waiting name={assistPeerName(session)} />;
}

/**
 * Nothing of the picture is mounted here. The viewer and its stage come into being with
 * OwnerScreen, once the status is "active".
 */
function Waiting({ name }: { name: string }) {
  const { view, ctl } = useAssistSession();
  return (
    <Card label="بانتظار الموافقة" className="is-middle">
      <PhoneSign is="knocking" isBig />
      <p className="as-eye">المساعدة عن بُعد</p>
      <h2 id="as-title" data-tpl="">{`بانتظار موافقة ${name}`}</h2>
      <p id="as-line" className="as-text">
        لن يظهر شيء قبل أن يوافق صاحب الجهاز ويبدأ المشاركة بنفسه.
      </p>
      <CardFoot error={view.error}>
        <Pill kind="danger" onClick={ctl.end}>
          إلغاء
        </Pill>
      </CardFoot>
    </Card>
  );
}

/** The whole of the owner's screen, with what one can do there. */
function OwnerScreen({ session }: { session: AssistSessionRecord }) {
  // Still null while createViewer runs below, so the viewer gets a function that reads the picture
  // on demand instead of the picture itself.
  const stage = useRef<HTMLDivElement>(null);
  // The initializer runs once per mounted screen. A viewer made on every render would lose the
  // drawing mode and the way the picture was turned or moved.
  const [viewer] = useState(() =>
    createViewer({ session: assistSession, now: () => performance.now(), shown: () => readPicture(stage.current) }),
  );
  const isDrawing = useStore(viewer, ({ isDrawing }) => isDrawing);
  const [open, setOpen] = useState<"menu" | "typing">();
  const close = () => setOpen(undefined);
  // One value serves both panels: with the menu open, toggle("typing") replaces it by the typing
  // box, and a second toggle("typing") leaves nothing open.
  const toggle = (what: "menu" | "typing") => setOpen(open === what ? undefined : what);

  // controlLive may be absent, and only a plain true counts as control.
  const isLive = session.controlLive === true;
  // When control stops, the box vanishes although `open` still says "typing". It shows again if
  // control returns before another panel is chosen or closed.
  const isTyping = isLive && open === "typing";
  // Hooks have to run on every render, so the flag switches this one on and off rather than a
  // condition around the call.
  useStepBack(isTyping, close);
  // The filter drops the entries that are false: with control on and no drawing the result is
  // "as-view-in is-control".
  const classes = ["as-view-in", isLive && "is-control", isDrawing && "is-drawing"].filter(Boolean).join(" ");
  return (
    <section className="as-view zv-dark" role="dialog" aria-modal="true" aria-label="شاشة صاحب الجهاز">
      <div className={classes}>
        <header className="as-view-head">
          <p className="as-name">
            <b dir="auto" {...noI18n(true)}>
              {assistPeerName(session)}
            </b>
            <SharedLine session={session} />
          </p>
          <button type="button" className="as-end" onClick={assistSession.end}>
            إنهاء
          </button>
        </header>
        <ViewerStage ref={stage} viewer={viewer} session={session} />
        <Stroke viewer={viewer} />
        <Tools viewer={viewer} />
        {isTyping && <TypingBox />}
        <footer className="as-dock">
          <AssistVoiceKeys />
          {!isLive && session.mode !== "control" && <Note>عرض فقط. التحكم يبدأ فقط إذا سمح صاحب الجهاز به.</Note>}
          <div className="as-keys">
            {isLive && (
              <>
                <NamedKey icon={<Undo2 />} name="رجوع" onClick={() => assistSession.sendCommand({ k: "back" })} />
                <NamedKey icon={<Keyboard />} name="كتابة نص" isOn={isTyping} onClick={() => toggle("typing")} />
              </>
            )}
            <NamedKey icon={<Ellipsis />} name="المزيد" isOn={open === "menu"} onClick={() => toggle("menu")} />
          </div>
        </footer>
        {open === "menu" && <ViewerMenu viewer={viewer} session={session} onClose={close} />}
      </div>
    </section>
  );
}

function SharedLine({ session: { scope, appLabel, controlLive } }: { session: AssistSessionRecord }) {
  return (
    <span>
      <span>
        <SharedScope scope={scope} appLabel={appLabel} />
        {" · "}
        <span>{controlLive ? "تحكم مفعّل" : "عرض فقط"}</span>
      </span>
    </span>
  );
}

function Tools({ viewer }: { viewer: Viewer }) {
  // isMoved is worked out from the viewer's look, so the reset key is offered only while
  // isTransformed finds something to undo.
  const { isDrawing, isMoved } = useStore(viewer, (look) => ({
    isDrawing: look.isDrawing,
    isMoved: isTransformed(look),
  }));
  // Permission to draw can go away while drawing is on. The pencil key therefore shows for either
  // of the two, else there would be no key here to leave the mode.
  const canDraw = useStore(assistSession, ({ canDraw }) => canDraw);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
    <div className="as-tools" role="group" aria-label="أدوات العرض والإرشاد">
      {(canDraw || isDrawing) && (
        <Key
          icon={<Pencil />}
          label="رسم سهم أو علامة على شاشته"
          className="is-draw"
          isOn={isDrawing}
          onClick={viewer.toggleDrawing}
        />
      )}
      <Key icon={<RotateCwSquare />} label="تدوير العرض" onClick={viewer.turn} />
      {isMoved && <Key icon={<Minimize />} label="إعادة العرض" onClick={viewer.reset} />}
      <p>{isDrawing ? "ارسم بإصبعك: يظهر سهمك على شاشته لثوانٍ" : "قرّب الصورة بإصبعين"}</p>
    </div>
  );
}

interface NamedKeyProps {
  icon: ReactNode;
  /**
   * Stands as text inside the button, which gives the key its name for screen readers as well.
   */
  name: string;
  /** When given at all, the key can be pressed in and out. */
  isOn?: boolean;
  onClick(): void;
}

/**
 * With isOn left out, React writes no aria-pressed at all, so the back key is a plain button. With
 * false it writes "false", and the key is announced as a toggle that is out.
 */
function NamedKey({ icon, name, isOn, onClick }: NamedKeyProps) {
  return (
    <button type="button" aria-pressed={isOn} onClick={onClick}>
      <span className={isOn ? "as-key is-on" : "as-key"}>{icon}</span>
      {name}
    </button>
  );
}
