/*
 * Collects a recipient and a period, has the period checked and offers an apology for the draft.
 * The button stays off until all fields are filled and the user has ticked that they were
 * reviewed. checkBusyWindow then gives either a window with its note or undefined, which shows as
 * an alert.
 */
import { useState } from "react";
import { device } from "../../core/app";
import { TickBox } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { Fact } from "../kit/asides";
import type { ToolHost } from "../kit/contract";
import { Alert, Hint, Next, Results, Step } from "../kit/face";
import { LocalTimeField } from "../kit/LocalTimeField";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { type BusyWindow, checkBusyWindow, MAX_RECIPIENT } from "./busy";
import { DraftResultBox } from "./DraftResultBox";

/** Words an apology for a time in which one can't answer. */
export function BusyApologyTool({ draft, onAdd }: Pick<ToolHost, "draft" | "onAdd">) {
  const [recipient, setRecipient] = useState("");
  const [start, setStart] = useState("");
  const [end, setEnd] = useState("");
  const [isReviewed, setReviewed] = useState(false);
  // The tick belongs to the inputs too, so an outcome stands for exactly what was confirmed.
  const review = useOutcome<BusyWindow | undefined>({ of: [recipient, start, end, isReviewed] });

  // Wraps a setter so that each edit also takes back the tick. After ticking, changing one letter
  // of the recipient turns the button off until the user confirms again. A new field should go
  // through this as well, or it could change behind a standing confirmation.
  const edit = (change: (text: string) => void) => (text: string) => {
    change(text);
    setReviewed(false);
  };
  // The clock is read when the button is pressed. Whether the period is running now is therefore
  // told as of that moment, and doesn't move on while the result stays open.
  return (
    <>
      <Step>
        <Hint>
          اختَر اسم المستلِم والفترة بالتوقيت المحلي للجهاز. هاد فحص للفترة ومسودة بس، ما بيجدول إرسال أو يتصل بحدا.
        </Hint>
        <TextField label="المستلِم المقصود" maxLength={MAX_RECIPIENT} value={recipient} onChange={edit(setRecipient)} />
        <LocalTimeField label="بداية الانشغال" value={start} onChange={edit(setStart)} />
        <LocalTimeField label="نهاية الانشغال" value={end} onChange={edit(setEnd)} />
        <TickBox checked={isReviewed} onChange={setReviewed}>
          راجعت المستلِم والفترة
        </TickBox>
        <Next
          disabled={!isReviewed || !recipient.trim() || !start || !end}
          onClick={() => review.run(() => checkBusyWindow(recipient, start, end, device.clock.now()))}
        >
          راجع اعتذار الانشغال
        </Next>
      </Step>
      <Results>
        {review.is === "done" && !review.value && <Alert>الفترة لازم تبدأ قبل النهاية وما تتجاوز أسبوع.</Alert>}
        {review.is === "done" && review.value && (
          <>
            <Fact>
              للمستلِم <bdi {...noI18n(true)}>{recipient}</bdi> · بداية الفترة يوم{" "}
              <bdi {...noI18n(true)}>{review.value.weekday}</bdi> ·{" "}
              <span>{review.value.active ? "ضمن فترة الانشغال حالياً" : "خارج فترة الانشغال حالياً"}</span>
            </Fact>
            <DraftResultBox area="اعتذار جاهز للمراجعة" text={review.value.note} draft={draft} onAdd={onAdd} />
          </>
        )}
      </Results>
    </>
  );
}
