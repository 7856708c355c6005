/*
 * Shows a short-lived chat room between tabs of one browser. AliasRoom creates one `rooms` object
 * and draws from its view: without a room it offers to create or accept an invitation, and with
 * one it shows the time left and either a wait for the other side or the talk. The parts below
 * change nothing themselves; they call methods of `rooms` and are redrawn when its stores change.
 */
import { useEffect, useLayoutEffect, useRef, useState } from "react";
import { device } from "../../core/app";
import { useStore } from "../../core/store";
import { serverClock } from "../../state/app";
import { Pill } from "../../ui/buttons";
import { TickBox } from "../../ui/choosing";
import { Field } from "../../ui/fields";
import { noI18n } from "../../ui/noI18n";
import { Area } from "../kit/draft";
import { Alert, Busy, Hint, Next, Results, Said, Step } from "../kit/face";
import { Choice } from "../kit/group";
import { bringIntoSight } from "../kit/sight";
import { TextField } from "../kit/TextField";
import { TimeLeft } from "../kit/TimeLeft";
import { ALIAS_NAMES, type AliasRooms, createAliasRooms, LONGEST_TEXT, type Room } from "./rooms";
import "../kit/talk.css";
import "./identity.css";

/**
 * Stays undefined where the browser has no BroadcastChannel, so that loading the module doesn't
 * fail there.
 */
const openChannel = "BroadcastChannel" in globalThis ? (name: string) => new BroadcastChannel(name) : undefined;

/** Two tabs of this browser write to each other without names. */
export function AliasRoom() {
  // The initializer runs once per mount, so redraws keep the same room. Calling createAliasRooms
  // directly in the body would make a new one on each draw.
  const [rooms] = useState(() => createAliasRooms({ ...device, clock: serverClock }, openChannel));
  const { room, said, error } = useStore(rooms.view);
  // Hands `leave` to React as the cleanup, so the room is left when the component goes away.
  useEffect(() => rooms.leave, [rooms]);
  return (
    <>
      <Hint>
        غرفة مؤقتة للتجربة بين تبويبات نفس المتصفح ونفس الموقع. الأسماء المستعارة للعرض بس، مو إخفاء هوية أو تشفير، وما
        بتوصل لجهاز تاني. شارك الرمز فقط مع اللي بدك يدخل.
      </Hint>
      {room ? <Inside room={room} rooms={rooms} /> : <Outside rooms={rooms} />}
      <Results>
        {error && <Alert>{error}</Alert>}
        {said && <Said>{said}</Said>}
      </Results>
    </>
  );
}

/**
 * Minutes with their labels. `as const` keeps the numbers as 1 and 5, which the type of the
 * `minutes` state relies on. They become milliseconds only when a room is created: 5 gives
 * 300,000.
 */
const DURATIONS = [
  [1, "دقيقة"],
  [5, "خمس دقائق"],
] as const;

function Outside({ rooms }: { rooms: AliasRooms }) {
  // Consent guards both ways in: neither creating nor accepting is possible until the box is
  // ticked.
  const [isAgreed, setAgreed] = useState(false);
  const [minutes, setMinutes] = useState<1 | 5>(1);
  const [invitation, setInvitation] = useState("");
  // One button is lit: whoever has an invitation wants to use it.
  const [Create, Accept] = invitation.trim() ? [Pill, Next] : [Next, Pill];
  return (
    <>
      <Step>
        <TickBox checked={isAgreed} onChange={setAgreed}>
          أوافق على فتح غرفة محلية مؤقتة
        </TickBox>
        <Choice label="مدة الغرفة" value={minutes} options={DURATIONS} onChange={setMinutes} />
        <Create disabled={!isAgreed} onClick={() => rooms.create(minutes * 60_000)}>
          أنشئ دعوة مؤقتة
        </Create>
      </Step>
      <Step>
        <TextField
          label="رمز الدعوة"
          dir="ltr"
          autoComplete="off"
          autoCapitalize="off"
          spellCheck={false}
          maxLength={60}
          value={invitation}
          onChange={(text) => {
            // An error about the previous code goes away as soon as the code is edited.
            rooms.forgetError();
            setInvitation(text);
          }}
        />
        <Accept disabled={!isAgreed || !invitation.trim()} onClick={() => rooms.accept(invitation)}>
          اقبل الدعوة المحلية
        </Accept>
      </Step>
    </>
  );
}

/**
 * Only the host sees the invitation, and only while the room is pending. Once the other side is
 * in, the talk takes its place.
 */
function Inside({ room, rooms }: { room: Room; rooms: AliasRooms }) {
  return (
    <>
      <RoomTime room={room} rooms={rooms} />
      {room.phase === "pending" && room.side === "host" && (
        <Field
          label="رمز الدعوة المؤقتة"
          dir="ltr"
          readOnly
          value={room.invitation}
          onFocus={({ currentTarget }) => currentTarget.select()}
        />
      )}
      {room.phase === "pending" ? <Busy>بانتظار الطرف التاني.</Busy> : <Talk room={room} rooms={rooms} />}
      <div className="dt-acts">
        <Pill onClick={rooms.close}>أغلق الغرفة وامسح الرسائل</Pill>
        <Pill kind="danger" onClick={rooms.block}>
          احظر هالدعوة
        </Pill>
      </div>
    </>
  );
}

function RoomTime({ room, rooms }: { room: Room; rooms: AliasRooms }) {
  // The seconds are read here and not in Inside, so that each tick redraws this line and leaves
  // the messages and the text being written alone.
  const seconds = useStore(rooms.secondsLeft);
  // `lasts` is in milliseconds: 30 seconds left of 60,000 gives 0.5. The cap keeps the share from
  // passing 1.
  const share = Math.min(1, (seconds * 1_000) / room.lasts);
  return (
    <TimeLeft share={share}>
      أنت: {ALIAS_NAMES[room.side]} · المتبقّي <bdi>{seconds}</bdi> ثانية.
    </TimeLeft>
  );
}

function Talk({ room, rooms }: { room: Room; rooms: AliasRooms }) {
  // Cleared only when `send` returns something truthy, so a message that wasn't accepted stays in
  // the field.
  const [text, setText] = useState("");
  const end = useRef<HTMLDivElement>(null);
  const { messages } = room;
  const latest = messages.at(-1);
  // Runs when the last message changes, not on every letter typed. The ref sits on the writing
  // area below the list, so that is what comes into sight; an empty room scrolls nothing. A layout
  // effect does it before the browser paints.
  useLayoutEffect(() => {
    if (latest && end.current) bringIntoSight(end.current, "nearest");
  }, [latest]);
  return (
    <>
      <ul className="dt-talk" aria-label="رسائل الغرفة المحلية" aria-live="polite">
        {messages.map(({ id, body, side }) => (
          <li key={id} className={side === room.side ? "is-me" : undefined}>
            <b>{ALIAS_NAMES[side]}:</b>{" "}
            <span dir="auto" {...noI18n(true)}>
              {body}
            </span>
          </li>
        ))}
      </ul>
      <div ref={end} className="dt-step">
        <Area label="رسالة مؤقتة" rows={2} maxLength={LONGEST_TEXT} value={text} onChange={setText} />
        <Next disabled={!text.trim()} onClick={() => rooms.send(text) && setText("")}>
          ابعث داخل الغرفة المحلية
        </Next>
      </div>
    </>
  );
}
