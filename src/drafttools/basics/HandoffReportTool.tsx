/*
 * Collects the parts of a problem report, previews the finished text and offers it for the draft.
 * What is typed and which parts are ticked are kept in separate states, and each render builds the
 * report anew from both. While that gives no report, the preview button stays disabled. The
 * previewed text goes to `ForDraft`, which gets `start` as its `onAdded` to empty the form.
 */
import { useState } from "react";
import { TickBox } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import type { ToolHost } from "../kit/contract";
import { Area, ForDraft } from "../kit/draft";
import { Made, Next, Results, Said, Step, Warning } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { buildHandoffReport, HANDOFF_SECTIONS, type HandoffSectionId, type HandoffTexts } from "./handoff";

type Props = Pick<ToolHost, "draft" | "recipient" | "onAdd">;

/** Helps to describe a problem to whoever is to look into it. */
export function HandoffReportTool({ draft, recipient, onAdd }: Props) {
  const [texts, setTexts] = useState<HandoffTexts>({});
  // Never needs "problem", which buildHandoffReport takes in regardless. The order of ticking
  // doesn't matter, as the report follows HANDOFF_SECTIONS.
  const [included, setIncluded] = useState<HandoffSectionId[]>([]);
  const [isAdded, setAdded] = useState(false);
  // Undefined while the problem or a ticked part is blank or too long, so ticking a part without
  // writing in it disables the preview.
  const report = buildHandoffReport(texts, included);
  const preview = useOutcome<string>({ of: [report] });

  const write = (id: HandoffSectionId, text: string) => {
    setTexts({ ...texts, [id]: text });
    setAdded(false);
  };
  const include = (id: HandoffSectionId, isWanted: boolean) => {
    // Unticking leaves the text in `texts`, so ticking the part again brings it back.
    setIncluded(isWanted ? [...included, id] : included.filter((one) => one !== id));
    setAdded(false);
  };
  const start = () => {
    setTexts({});
    setIncluded([]);
    // `write` and `include` take this notice away again, so it lasts until the next change to the
    // form.
    setAdded(true);
  };
  return (
    <>
      <Step>
        <p className="dt-note">
          التقرير بيضل مسودة بهالمحادثة مع <bdi {...noI18n(true)}>{recipient}</bdi> لحد ما تختار ترسله. ما بنضيف أي
          معلومات من الجهاز تلقائياً.
        </p>
        <Warning>لا تكتب كلمة مرور أو رمز تحقق.</Warning>
        {HANDOFF_SECTIONS.map(({ id, label, longest }) => (
          <fieldset key={id} className="dt-part" aria-label={label}>
            {id === "problem" ? (
              <legend>{label}</legend>
            ) : (
              <TickBox checked={included.includes(id)} onChange={(isWanted) => include(id, isWanted)}>
                {`ضمّن ${label}`}
              </TickBox>
            )}
            {(id === "problem" || included.includes(id)) && (
              <Area
                aria-label={`نص ${label}`}
                rows={id === "device" ? 2 : 3}
                maxLength={longest}
                value={texts[id] ?? ""}
                onChange={(text) => write(id, text)}
              />
            )}
          </fieldset>
        ))}
        <Next disabled={!report} onClick={() => report && preview.run(() => report)}>
          عاين التقرير
        </Next>
      </Step>
      <Results>
        {preview.is === "done" && (
          <Made title="معاينة التقرير">
            <ForDraft text={preview.value} draft={draft} onAdd={onAdd} label="أضف التقرير للمسودة" onAdded={start} />
          </Made>
        )}
        {isAdded && <Said>انضاف التقرير للمسودة وما انبعت.</Said>}
      </Results>
    </>
  );
}
