/*
 * Edits, previews and stores a plan of days and hours for one chat on this device. Three states
 * work together: what is stored, what the form says, and the answer below it, which is either a
 * message or a plan to be confirmed. A plan goes from the form through parseContactHours into the
 * preview, and only from there into storage. Stored data passes through the same parser when it is
 * read.
 */
import { Trash2 } from "lucide-react";
import { useState } from "react";
import { readLocalJson, tryForgetLocal, tryLocalJson } from "../../core/storage/localJson";
import { TickBox } from "../../ui/choosing";
import { Aside } from "../kit/asides";
import type { ToolHost } from "../kit/contract";
import { type Answer, Hint, Made, Next, Pair, Reading, Results, Step, Told } from "../kit/face";
import { Group } from "../kit/group";
import { TextField } from "../kit/TextField";
import { type ContactHoursPlan, contactHoursKey, DAY_NAMES, parseContactHours, withDay } from "./hours";

/**
 * Has no days on purpose: the times are a suggestion, but the days have to be chosen.
 */
const EMPTY: ContactHoursPlan = { days: [], start: "09:00", end: "18:00" };

/** Keeps for oneself when one wants to be in touch in this chat. */
export function ContactHours({ accountId, scopeKey }: Pick<ToolHost, "accountId" | "scopeKey">) {
  const key = contactHoursKey(accountId, scopeKey);
  // Read once, when mounted. If there is no usable plan, the form falls back to EMPTY and the
  // section with the stored plan isn't drawn.
  const [stored, setStored] = useState(() => parseContactHours(readLocalJson(key)));
  const [form, setForm] = useState(stored ?? EMPTY);
  // The two kinds are told apart by their fields: a message has "is", a plan has "days".
  const [answer, setAnswer] = useState<Answer | ContactHoursPlan>();

  // Drops the preview with each change, so the plan offered for saving is never older than the
  // form.
  const edit = (changes: Partial<ContactHoursPlan>) => {
    setForm({ ...form, ...changes });
    setAnswer(undefined);
  };
  const preview = () => {
    // The form may hold anything while it is edited, such as an end before the start. Only a plan
    // that the parser accepts becomes a preview.
    const plan = parseContactHours(form);
    const text = "اختَر يوم ووقت بداية قبل النهاية، ضمن نفس اليوم.";
    setAnswer(plan ?? { is: "failed", text });
  };
  // Takes the plan that was previewed and not the form. The state follows only after the write has
  // succeeded, so a failed one leaves the earlier plan on show.
  const save = (plan: ContactHoursPlan) => {
    if (!tryLocalJson(key, plan)) return setAnswer({ is: "failed", text: "التخزين المحلي غير متاح." });
    setStored(plan);
    setAnswer({ is: "said", text: "انحفظت الخطة لهالمحادثة." });
  };
  const forget = () => {
    if (!tryForgetLocal(key)) return setAnswer({ is: "failed", text: "ما قدرت أمسح الخطة." });
    setStored(null);
    // Only the days are cleared. After a plan for days 1 and 3 from 10:00 to 16:00, the form has
    // no days but still those hours, ready for another plan.
    setForm({ ...form, days: [] });
    setAnswer({ is: "said", text: "انمسحت الخطة." });
  };
  // Days are kept as positions in DAY_NAMES, so the order of that list is part of what is stored.
  return (
    <>
      <Step>
        <Hint>خطة خاصة لهالمحادثة على هالجهاز وبحسب ساعته. هالإعداد ما بيوقف الإشعارات أو المكالمات.</Hint>
        {stored && (
          <section className="dt-kept" aria-label="الخطة المحفوظة">
            <p>
              المحفوظ: <Plan {...stored} />
            </p>
            <Aside icon={<Trash2 aria-hidden="true" />} onClick={forget}>
              امسح الأوقات المحفوظة
            </Aside>
          </section>
        )}
        <Group title="الأيام">
          <div className="dt-days">
            {DAY_NAMES.map((name, day) => (
              <TickBox
                key={name}
                checked={form.days.includes(day)}
                onChange={(isWanted) => edit({ days: withDay(form.days, day, isWanted) })}
              >
                {name}
              </TickBox>
            ))}
          </div>
        </Group>
        <Pair>
          <TextField label="بداية الوقت" type="time" value={form.start} onChange={(start) => edit({ start })} />
          <TextField label="نهاية الوقت" type="time" value={form.end} onChange={(end) => edit({ end })} />
        </Pair>
        <Next still={form.days.length === 0} onClick={preview}>
          عاين أوقات التواصل
        </Next>
      </Step>
      <Results>
        {answer && "is" in answer && <Told {...answer} />}
        {answer && "days" in answer && (
          <Made title="معاينة أوقات التواصل">
            <Reading>
              <p>
                <Plan {...answer} />
              </p>
            </Reading>
            <Next onClick={() => save(answer)}>احفظ الأوقات على الجهاز</Next>
          </Made>
        )}
      </Results>
    </>
  );
}

/** Each name is a text of its own: whoever translates them isn't told which ones were chosen together. */
const Plan = ({ days, start, end }: ContactHoursPlan) => (
  <>
    {days.map((day, at) => (
      <span key={day}>
        {at > 0 && "، "}
        <span>{DAY_NAMES[day]}</span>
      </span>
    ))}{" "}
    <bdi dir="ltr">
      {start}–{end}
    </bdi>
  </>
);
