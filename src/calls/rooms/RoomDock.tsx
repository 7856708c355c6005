/*
 * Draws the controls of a voice room and turns each press into a call on roomSession, on the audio
 * output, or on a callback of the parent. Nothing about the microphone is kept here: micState and
 * micWay derive the main button from the me and room props, a press asks the session for a change,
 * and the button looks different once new props arrive. While the session is busy the main button
 * is disabled, but the side buttons stay usable, so one can still leave.
 */
import { Armchair, ArrowDownToLine, Gift, Hand, LogOut, Mic, MicOff } from "lucide-react";
import type { ReactNode } from "react";
import { useStore } from "../../core/store";
import { audioOutput } from "../../media/app";
import { keepsInSight } from "../../ui/edges";
import { roomSession } from "../app";
import { outputOf } from "../call/OutputKey";
import type { Room, RoomMember } from "../records";
import { isSeated, type MicState, micState, micWay } from "./seats";
import "../../ui/rest.css";
import "./RoomDock.css";

interface RoomDockProps {
  room: Room;
  me: RoomMember;
  onGift(): void;
  onLeave(): void;
}

export function RoomDock({ room, me, onGift, onLeave }: RoomDockProps) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
    <div ref={keepsInSight} className="rm-dock" role="group" aria-label="التحكم">
      <RoomMicButton room={room} me={me} />
      {isSeated(me) && (
        <SideButton icon={<ArrowDownToLine />} label="انزل من المقعد" onClick={() => void roomSession.stand()} />
      )}
      {audioOutput && <AudioRouteButton output={audioOutput} />}
      <SideButton icon={<Gift />} label="هدية" onClick={onGift} />
      <SideButton className="is-leave" icon={<LogOut className="zv-flip" />} label="مغادرة" onClick={onLeave} />
    </div>
  );
}

/**
 * The row for "listener" is left out because its button also depends on micWay and on the raised
 * hand. Since this is a Record over the remaining states, a new MicState won't compile until it
 * has a row here.
 */
const MIC_BUTTONS: Record<Exclude<MicState, "listener">, { look: string; icon: ReactNode; label: string }> = {
  forced: { look: "is-off", icon: <MicOff />, label: "الميكروفون مغلق من المشرف" },
  live: { look: "is-live", icon: <Mic />, label: "كتم الميكروفون" },
  muted: { look: "", icon: <MicOff />, label: "تشغيل الميكروفون" },
};

/** The way to speak, whatever the next step on it is. */
function RoomMicButton({ room, me }: Pick<RoomDockProps, "room" | "me">) {
  const busy = useStore(roomSession, ({ busy }) => busy);
  const state = micState(me);
  // A listener has no microphone to switch, so the button offers the step before that: raising or
  // lowering the hand where micWay says "request", sitting down otherwise. The early return also
  // narrows state to the keys of MIC_BUTTONS.
  if (state === "listener") {
    const isAsking = me.hand > 0;
    return micWay(me, room) === "request" ? (
      <MainButton
        look={isAsking ? "is-pending" : ""}
        icon={<Hand />}
        label={isAsking ? "ألغِ الطلب" : "اطلب الكلمة"}
        disabled={busy}
        onClick={() => void roomSession.hand(!isAsking)}
      />
    ) : (
      <MainButton icon={<Armchair />} label="اجلس على مقعد" disabled={busy} onClick={() => void roomSession.sit()} />
    );
  }
  // One handler serves both directions: live asks for setMic(false), muted for setMic(true). A
  // forced mute disables the button, so it can't be undone from here.
  const isLive = state === "live";
  return (
    <MainButton
      {...MIC_BUTTONS[state]}
      isPressed={isLive}
      disabled={busy || state === "forced"}
      onClick={() => void roomSession.setMic(!isLive)}
    />
  );
}

interface ButtonProps {
  icon: ReactNode;
  label: string;
  onClick(): void;
}

/**
 * Without isPressed, React leaves aria-pressed out, so asking and sitting are announced as plain
 * buttons and the microphone as a toggle.
 */
function MainButton({
  look = "",
  isPressed,
  disabled,
  icon,
  label,
  onClick,
}: ButtonProps & { look?: string; isPressed?: boolean; disabled: boolean }) {
  return (
    <button
      type="button"
      className={`rm-main ${look}`.trim()}
      aria-pressed={isPressed}
      disabled={disabled}
      onClick={() => onClick()}
    >
      {icon}
      <b>{label}</b>
    </button>
  );
}

function SideButton({ className = "", icon, label, onClick }: ButtonProps & { className?: string }) {
  return (
    <button type="button" className={`rm-side ${className}`.trim()} onClick={() => onClick()}>
      {icon}
      <b>{label}</b>
    </button>
  );
}

/** Goes through the places where the phone can play. */
function AudioRouteButton({ output }: { output: NonNullable<typeof audioOutput> }) {
  const { routes, active } = useStore(output);
  // Steps to the route after the active one and wraps round: with three routes and the last
  // active, (2 + 1) % 3 gives 0. An unknown active id yields -1 and so the first route. With no
  // routes the index is NaN and next is undefined, which the check below catches.
  const next = routes[(routes.findIndex(({ id }) => id === active) + 1) % routes.length];
  if (!next || routes.length < 2) return null;
  // The face shows the route in use, while a press chooses the next one.
  const [icon, title] = outputOf(active);
  return (
    <button
      type="button"
      className="rm-side"
      aria-label="مخرج الصوت"
      onClick={() => void output.chooseAudioRoute(next.id)}
    >
      {icon}
      <b>{title}</b>
    </button>
  );
}
