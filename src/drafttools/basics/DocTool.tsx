/*
 * Shows one of two tools for plain text, chosen by a bar. The details tool sends pasted or loaded
 * text and the ticked kinds through `extractDocDetails`, previews the message and offers it to the
 * draft. The comparison tool runs two texts through `diffLines` and shows the differing hunks side
 * by side, without access to the draft. Both compute on a press of the button, not while typing,
 * and hand their inputs to `useOutcome` next to the result.
 */
import { useState } from "react";
import { ChoiceBar, TickBox } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import type { ToolHost } from "../kit/contract";
import { ForDraft } from "../kit/draft";
import { Alert, Hint, Made, Next, Reading, Results, Said, Step } from "../kit/face";
import { Group } from "../kit/group";
import { useOutcome } from "../kit/outcome";
import { TextFileField } from "../kit/text";
import {
  type DetailKind,
  DIFF_KIND_LABELS,
  DOC_DETAIL_LABELS,
  type DocDetails,
  diffLines,
  extractDocDetails,
  type Hunk,
} from "./document";
import "./basics.css";

type Props = Pick<ToolHost, "draft" | "onAdd">;

/**
 * `as const` keeps the ids as literal types, so they match the two modes of the state below.
 */
const MODES = [
  ["details", "اختيار تفاصيل"],
  ["difference", "مقارنة نسختين"],
] as const;

/** Works on a text document: picks details out of it, or compares two versions. */
export function DocTool(props: Props) {
  const [mode, setMode] = useState<"details" | "difference">("details");
  return (
    <>
      <ChoiceBar label="تفاصيل مستند" value={mode} options={MODES} onChange={setMode} />
      {mode === "details" ? <DocDetailsTool {...props} /> : <DocDiffTool />}
    </>
  );
}

/**
 * `Object.entries` types its keys as plain strings, hence the cast. The tick boxes stand in the
 * order of the labels object.
 */
const KINDS = Object.entries(DOC_DETAIL_LABELS) as [DetailKind, string][];

export function DocDetailsTool({ draft, onAdd }: Props) {
  const [text, setText] = useState("");
  const [kinds, setKinds] = useState<DetailKind[]>([]);
  // True while the field is loading a file. The button stays disabled for that time, so that a
  // half-loaded text isn't examined.
  const [isReading, setReading] = useState(false);
  const [isAdded, setAdded] = useState(false);
  const details = useOutcome<DocDetails>({ of: [text, kinds] });

  const choose = (kind: DetailKind, isWanted: boolean) => {
    // A new kind goes to the end, so `extractDocDetails` receives the kinds in the order they were
    // ticked: ticking the third box and then the first gives the third first.
    setKinds(isWanted ? [...kinds, kind] : kinds.filter((one) => one !== kind));
    // The note that details were added belongs to the round before; choosing anew, like editing
    // the text, takes it away.
    setAdded(false);
  };
  // Passed to `ForDraft` as `onAdded`: empties the form for the next round and shows the
  // confirmation. It uses the bare `setText`, because the field's own handler would set `isAdded`
  // back to false.
  const start = () => {
    setText("");
    setKinds([]);
    setAdded(true);
  };
  return (
    <>
      <Step>
        <Hint>الصق نصّ المستند أو اختَر ملف TXT (UTF-8). الملف ما بينرفع وما بينضاف للمحادثة.</Hint>
        <TextFileField
          title="نص المستند"
          fileLabel="ملف نصي"
          textLabel="نص المستند"
          failure="اختَر ملف نصي صالح حجمه ١٦ كيلوبايت أو أقل."
          value={text}
          setValue={(next) => {
            setText(next);
            setAdded(false);
          }}
          setParentBusy={setReading}
        />
        <Group title="شو بدك تشارك؟">
          {KINDS.map(([kind, label]) => (
            <TickBox key={kind} checked={kinds.includes(kind)} onChange={(isWanted) => choose(kind, isWanted)}>
              {label}
            </TickBox>
          ))}
        </Group>
        <Next
          disabled={isReading || !text.trim() || kinds.length === 0}
          onClick={() => details.run(() => extractDocDetails(text, kinds))}
        >
          راجع التفاصيل المختارة
        </Next>
      </Step>
      <Results>
        {details.is === "done" && (
          <Made title="معاينة التفاصيل">
            {details.value.missing.length > 0 && (
              <Reading>{`ناقص أو غير واضح: ${details.value.missing.join("، ")}`}</Reading>
            )}
            {details.value.message && (
              <ForDraft
                text={details.value.message}
                draft={draft}
                onAdd={onAdd}
                label="أضف التفاصيل للمسودة"
                onAdded={start}
              />
            )}
          </Made>
        )}
        {isAdded && <Said>انضافت التفاصيل المختارة، ما انبعت شي.</Said>}
      </Results>
    </>
  );
}

/**
 * Used for the input fields and again as headings in the result, so a reader can match each side
 * to its source.
 */
const FIRST = "النسخة الأولى";
const SECOND = "النسخة الثانية";

export function DocDiffTool() {
  const [first, setFirst] = useState("");
  const [second, setSecond] = useState("");
  // One flag per field, since both files can be loading at once; with a shared flag, the first to
  // finish would free the button too early.
  const [readsFirst, setReadsFirst] = useState(false);
  const [readsSecond, setReadsSecond] = useState(false);
  // Undefined is a result of its own here: the texts couldn't be compared. An empty list means
  // that they were compared and are equal.
  const difference = useOutcome<Hunk[] | undefined>({ of: [first, second] });
  return (
    <>
      <Step>
        <Hint>قارن ملفّين TXT أو نصّين على هالجهاز. المقارنة ما بترفع ولا بتضيف نص للمحادثة.</Hint>
        <TextFileField title={FIRST} value={first} setValue={setFirst} setParentBusy={setReadsFirst} />
        <TextFileField title={SECOND} value={second} setValue={setSecond} setParentBusy={setReadsSecond} />
        <Next
          disabled={readsFirst || readsSecond || !first.trim() || !second.trim()}
          onClick={() => difference.run(() => diffLines(first, second))}
        >
          قارن النسختين
        </Next>
      </Step>
      <Results>{difference.is === "done" && <Differences hunks={difference.value} />}</Results>
    </>
  );
}

function Differences({ hunks }: { hunks: Hunk[] | undefined }) {
  // Must come before the length check, as undefined has no length. The message names the
  // conditions: neither version empty, and at most 350 lines in each.
  if (!hunks) return <Alert>اختَر نسختين غير فارغتين، كل وحدة حتى ٣٥٠ سطر.</Alert>;
  if (hunks.length === 0) return <Reading>ما في فرق بين النصّين.</Reading>;
  return (
    <Made title="فروقات المستند">
      {hunks.map(({ kind, before, after }) => (
        <div key={`${before[0]?.line} ${after[0]?.line}`} className="dt-diff">
          <h4>{DIFF_KIND_LABELS[kind]}</h4>
          <Version title={FIRST} lines={before} />
          <Version title={SECOND} lines={after} isAfter />
        </div>
      ))}
    </Made>
  );
}

function Version({ title, lines, isAfter }: { title: string; lines: Hunk["before"]; isAfter?: true }) {
  // A pure addition or removal has lines on one side only; the other side then shows no heading at
  // all.
  if (lines.length === 0) return null;
  // The number is isolated with `bdi` so that it doesn't get reordered with the text beside it,
  // and `dir="auto"` lets each document line take its own direction. A blank line gets a label, as
  // it would otherwise look like a missing one.
  return (
    <div className={isAfter ? "is-after" : undefined}>
      <h5>{title}</h5>
      {lines.map(({ line, text }) => (
        <p key={line}>
          <bdi>{line}</bdi>:{" "}
          {text ? (
            <span dir="auto" {...noI18n(true)}>
              {text}
            </span>
          ) : (
            "سطر فارغ"
          )}
        </p>
      ))}
    </div>
  );
}
