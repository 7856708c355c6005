/*
 * Looks in a text for a meeting or a list, shows what it found in fields that can be edited, and
 * offers the result to the draft. The source text and the extraction are separate states: typing
 * in the source throws the extraction away, while editing the extraction leaves the source alone.
 * The text for the draft isn't stored but written anew from the extraction at each drawing.
 */
import { useState } from "react";
import type { ToolHost } from "../kit/contract";
import { cut } from "../kit/cut";
import { Area, DraftTextField } from "../kit/draft";
import { Hint, Made, Next, Pair, Reading, Results, Step } from "../kit/face";
import { TextField } from "../kit/TextField";
import { AddToDraftButton } from "./AddToDraftButton";
import { type Extraction, extractMeetingOrList, MAX_TEXT, MAX_TITLE, writeExtraction } from "./extract";

type Props = Pick<ToolHost, "draft" | "onAdd">;

/** Makes a meeting or a list of a text, to be changed and taken into the draft. */
export function MeetingOrListExtract({ draft, onAdd }: Props) {
  const [text, setText] = useState("");
  // Undefined means that nothing has been asked yet, "nothing" that the text was searched without
  // a match. Only the second is told to the reader.
  const [found, setFound] = useState<Extraction | "nothing">();
  return (
    <>
      <Step>
        <Hint>يدعم موعداً مع تاريخ YYYY-MM-DD أو ساعة واضحة، أو قائمة تبدأ بنقاط. ما بينشئ حدث بتقويمك.</Hint>
        <DraftTextField
          label="النص المراد مراجعته"
          rows={4}
          maxLength={MAX_TEXT}
          draft={draft}
          take={cut(draft, MAX_TEXT)}
          takeLabel="اختر نص المسودة"
          value={text}
          onChange={(next) => {
            setText(next);
            // A preview of the earlier text would no longer belong to what is in the field. Edits
            // made in the preview are lost with it.
            setFound(undefined);
          }}
        />
        <Next disabled={!text.trim()} onClick={() => setFound(extractMeetingOrList(text) ?? "nothing")}>
          استخرج معاينة قابلة للتعديل
        </Next>
      </Step>
      <Results>
        {found === "nothing" && <Reading>ما لقيت موعداً أو قائمة بصيغة واضحة.</Reading>}
        {found && found !== "nothing" && <Preview found={found} onChange={setFound} draft={draft} onAdd={onAdd} />}
      </Results>
    </>
  );
}

/**
 * Holds no state of its own. Each field sends up a copy of the whole extraction with one value
 * replaced, so its kind, and with it the choice of fields, stays the same.
 */
function Preview({ found, onChange, ...host }: Props & { found: Extraction; onChange(next: Extraction): void }) {
  const { text, isEmpty } = writeExtraction(found);
  // A time field needs two digits for the hour, so "9:30", 4 characters long, is shown as "09:30",
  // while "10:30" and an empty time pass unchanged. This is for display only: the extraction keeps
  // "9:30" until the field is edited.
  return (
    <Made title="المعاينة القابلة للتعديل">
      {found.kind === "list" ? (
        <Area
          label="بنود القائمة"
          rows={4}
          maxLength={MAX_TEXT}
          value={found.list}
          onChange={(list) => onChange({ ...found, list })}
        />
      ) : (
        <>
          <TextField
            label="عنوان الموعد"
            maxLength={MAX_TITLE}
            value={found.title}
            onChange={(title) => onChange({ ...found, title })}
          />
          <Pair>
            <TextField
              label="تاريخ الموعد"
              type="date"
              value={found.date}
              onChange={(date) => onChange({ ...found, date })}
            />
            <TextField
              label="ساعة الموعد"
              type="time"
              value={found.time.length === 4 ? `0${found.time}` : found.time}
              onChange={(time) => onChange({ ...found, time })}
            />
          </Pair>
        </>
      )}
      <AddToDraftButton value={text} isEmpty={isEmpty} {...host} />
    </Made>
  );
}
