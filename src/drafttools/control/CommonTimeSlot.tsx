/*
 * Takes a time window and a recorded consent for each of two people, and a length in minutes, and
 * proposes the first stretch that fits both. The windows are parsed when the button is pressed,
 * not while typing. The outcome is one of three: a slot, "none", or "invalid", and each has its
 * own message.
 */
import { useState } from "react";
import { parseWhole } from "../../core/digits";
import { formatDateTime } from "../../settings/language/format";
import { TickBox } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { Alert, Hint, Next, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { isFilled, NO_WINDOW, WindowFields } from "../kit/WindowFields";
import { firstCommonSlot, isMeetingLength, type LocalWindow, parseLocalWindow } from "./windows";

/** What one of the two has offered. */
interface Side {
  pair: typeof NO_WINDOW;
  /**
   * Belongs to the pair as it stands, so a changed pair needs a new tick.
   */
  hasAgreed: boolean;
}

const NOTHING: Side = { pair: NO_WINDOW, hasAgreed: false };

/** Finds the first time that suits two people. */
export function CommonTimeSlot() {
  const [first, setFirst] = useState(NOTHING);
  const [second, setSecond] = useState(NOTHING);
  const [typed, setTyped] = useState("30");
  const minutes = parseWhole(typed);
  const slot = useOutcome<LocalWindow | "none" | "invalid">({ of: [first, second, typed] });
  // Both sides must have agreed and filled in their windows, and the length must be allowed.
  // `find` relies on this, as it doesn't check the minutes itself.
  const isReady = isMeetingLength(minutes) && [first, second].every((one) => one.hasAgreed && isFilled(one.pair));
  // A window that can't be parsed gives "invalid"; two good windows without a long enough overlap
  // give "none". They are kept apart because the first calls for a correction and the second is a
  // real answer.
  const find = () => {
    const [one, other] = [first, second].map(({ pair }) => parseLocalWindow(pair.start, pair.end));
    return one && other ? (firstCommonSlot(one, other, minutes) ?? "none") : "invalid";
  };
  return (
    <>
      <Step>
        <Hint>
          النافذتان بتوقيت جهازك. سجّل موافقة كل طرف على نافذته اللي أعطاك ياها. الأداة ما تتواصل معهم ولا تحجز.
        </Hint>
        <SideFields name="الطرف الأول" consent="وافق الطرف الأول" side={first} onChange={setFirst} />
        <SideFields name="الطرف الثاني" consent="وافق الطرف الثاني" side={second} onChange={setSecond} />
        <TextField
          label="مدة اللقاء بالدقائق"
          dir="ltr"
          inputMode="numeric"
          maxLength={3}
          value={typed}
          onChange={setTyped}
        />
        <Next disabled={!isReady} onClick={() => slot.run(find)}>
          اقترح وقت مشترك
        </Next>
      </Step>
      <Results>{slot.is === "done" && <Found slot={slot.value} />}</Results>
    </>
  );
}

interface SideFieldsProps {
  name: string;
  consent: string;
  side: Side;
  onChange(side: Side): void;
}

/**
 * Any edit of the window sets the consent back to false, while ticking the box keeps the window.
 */
const SideFields = ({ name, consent, side, onChange }: SideFieldsProps) => (
  <WindowFields label={name} pair={side.pair} onChange={(pair) => onChange({ pair, hasAgreed: false })}>
    <TickBox checked={side.hasAgreed} onChange={(hasAgreed) => onChange({ ...side, hasAgreed })}>
      {consent}
    </TickBox>
  </WindowFields>
);

const MEDIUM = { dateStyle: "medium", timeStyle: "short" } as const;

/**
 * The bdi element keeps the date's own direction from reordering the Arabic sentence around it.
 */
const Time = ({ at }: { at: number }) => (
  <b>
    <bdi {...noI18n(true)}>{formatDateTime(at, MEDIUM)}</bdi>
  </b>
);

/**
 * Once both words are ruled out, what remains is a window with `from` and `to`.
 */
function Found({ slot }: { slot: LocalWindow | "none" | "invalid" }) {
  if (slot === "invalid") return <Alert>راجع التاريخ والفترة.</Alert>;
  if (slot === "none") return <Reading>ما في وقت مشترك بيكفي المدة.</Reading>;
  return (
    <Reading>
      <p>
        اقتراح بلا حجز: <Time at={slot.from} /> إلى <Time at={slot.to} />
      </p>
    </Reading>
  );
}
