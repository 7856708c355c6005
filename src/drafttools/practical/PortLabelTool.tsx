/*
 * Explains a port's label by a lookup in `explainPortLabel` and shows the answer under the model's
 * name, if one was typed. The model takes no part in the lookup.
 */
import { useState } from "react";
import { noI18n } from "../../ui/noI18n";
import { Hint, Made, Next, Pair, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { explainPortLabel } from "./devices";
import { cleanField } from "./fields";

/**
 * Stands in when the lookup returns null or undefined, so the outcome is a string in either case.
 */
const UNKNOWN = "الوسم مو ضمن الكلمات المعروفة هون. ارجع لدليل الجهاز أو صفحة الشركة المعتمدة.";
const MAX_MODEL = 80;

/** Explains what is printed beside a device's port. */
export function PortLabelTool() {
  const [label, setLabel] = useState("");
  const [model, setModel] = useState("");
  const meaning = useOutcome<string>({ of: [label, model] });
  // Worked out on each render and not kept with the outcome. If cleaning leaves nothing, the
  // model's paragraph is left out and the explanation stands alone.
  const named = cleanField(model, MAX_MODEL);
  return (
    <>
      <Step>
        <Hint>
          اكتب وسم المنفذ اللي شايفه، مثل HDMI أو USB أو Ethernet أو NFC. الأداة ما بتتعرّف على صورة ولا بتخترع مواصفات.
        </Hint>
        <Pair>
          <TextField label="وسم ظاهر على الجهاز" maxLength={30} value={label} onChange={setLabel} />
          <TextField label="اسم الموديل إذا معروف" maxLength={MAX_MODEL} value={model} onChange={setModel} />
        </Pair>
        <Next disabled={!label.trim()} onClick={() => meaning.run(() => explainPortLabel(label) ?? UNKNOWN)}>
          اشرح الوسم الظاهر
        </Next>
      </Step>
      <Results>
        {meaning.is === "done" && (
          <Made title="شرح وسم الجهاز">
            <Reading>
              {named && (
                <p>
                  الموديل حسب إدخالك، مو مؤكّد: <bdi {...noI18n(true)}>{named}</bdi>
                </p>
              )}
              <p>{meaning.value}</p>
            </Reading>
          </Made>
        )}
      </Results>
    </>
  );
}
