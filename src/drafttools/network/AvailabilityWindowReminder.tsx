/*
 * Takes the free times of two people, works out the stretch they share and then tells whether it
 * is still to come, running or over. The typed texts become timestamps when the button is pressed,
 * and commonFreeWindow compares them with the device's clock. The result stays on the page with a
 * line that follows the clock each second; nothing here places a call.
 */
import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { everyVisible } from "../../core/everyVisible";
import { formatDateTime } from "../../settings/language/format";
import { Pill } from "../../ui/buttons";
import { TickBox } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { Fact } from "../kit/asides";
import { Alert, Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { isFilled, NO_WINDOW, type TypedWindow, WindowFields } from "../kit/WindowFields";
import { commonFreeWindow, type FreeWindow, parseLocalDateTime } from "./window";

/**
 * A date that isn't in the calendar becomes NaN, for which commonFreeWindow finds no common time.
 */
const read = ({ start, end }: TypedWindow): FreeWindow => ({
  start: parseLocalDateTime(start),
  end: parseLocalDateTime(end),
});

/** Finds when two people can talk, and says when it is time. */
export function AvailabilityWindowReminder() {
  const [hasMissed, setMissed] = useState(false);
  const [hasAgreed, setAgreed] = useState(false);
  const [mine, setMine] = useState(NO_WINDOW);
  const [theirs, setTheirs] = useState(NO_WINDOW);
  // Undefined is a finished result too: no common time. That is why the page asks for "done" first
  // and for the value after it.
  const common = useOutcome<FreeWindow | undefined>({ of: [hasMissed, hasAgreed, mine, theirs] });
  // Filled doesn't mean valid. An end before its start gets past this and shows up as the alert.
  const isReady = hasMissed && hasAgreed && isFilled(mine) && isFilled(theirs);
  return (
    <>
      <Step>
        <Hint>
          اختَر مواعيدكم بس إذا الطرف التاني وافق عليها. منقارن بدقة على توقيت هالجهاز. التذكير محلي واللوحة لازم تضل
          مفتوحة، وما في اتصال تلقائي.
        </Hint>
        <TickBox checked={hasMissed} onChange={setMissed}>
          في مكالمة فائتة بدي انتبه إلها
        </TickBox>
        <TickBox checked={hasAgreed} onChange={setAgreed}>
          الطرف التاني وافق أستخدم وقت تفرغه هون
        </TickBox>
        <WindowFields label="وقتي" pair={mine} onChange={setMine} />
        <WindowFields label="وقت الطرف الآخر" pair={theirs} onChange={setTheirs} />
        <Next
          disabled={!isReady}
          onClick={() => common.run(() => commonFreeWindow(read(mine), read(theirs), device.clock.now()))}
        >
          اضبط تذكير الوقت المشترك
        </Next>
      </Step>
      <Results>
        {common.is === "done" &&
          (common.value ? (
            <Made title="نتيجة وقت مشترك">
              <Reading>
                <p>
                  الوقت المشترك: <Span {...common.value} />
                </p>
                <Now {...common.value} />
              </Reading>
              <Pill onClick={common.clear}>ألغِ تذكير الوقت المشترك</Pill>
            </Made>
          ) : (
            <Alert>ما في وقت مشترك مدته دقيقة على الأقل، أو ترتيب البداية والنهاية غير صالح.</Alert>
          ))}
      </Results>
    </>
  );
}

const SHORT = { dateStyle: "short", timeStyle: "short" } as const;

/**
 * The bdi keeps the dates and the dash in their own order inside the Arabic sentence.
 */
const Span = ({ start, end }: FreeWindow) => (
  <bdi {...noI18n(true)}>
    {formatDateTime(start, SHORT)} – {formatDateTime(end, SHORT)}
  </bdi>
);

function Now({ start, end }: FreeWindow) {
  // The clock function itself is handed over, so React calls it once for the first value.
  const [now, setNow] = useState(device.clock.now);
  // What everyVisible returns goes back to React as the clean-up, so the ticking ends when the
  // result is taken away.
  useEffect(() => everyVisible(device, () => setNow(device.clock.now()), 1_000), []);
  // The start belongs to the window and the end doesn't. Free time that is already running is cut
  // to begin now, so this line is then skipped at once.
  if (now < start) return <Fact>التذكير بانتظار بداية الوقت.</Fact>;
  return <Fact>{now < end ? "بلّش وقتكم المشترك. فيك تختار تتصل بإيدك." : "انتهت فترة التفرغ المشتركة."}</Fact>;
}
