/*
 * Turns a written command into a part of a film, which can then be played or recorded as a new
 * file. The film, its duration and the command lead to a parsed part; the part leads to a run of
 * the player, and a recorded run leads to a copy. These are three separate outcomes, so a refused
 * command, a failed run and a finished copy are shown independently. The command can't be read
 * before the player has told a finite duration.
 */
import { Play, Square } from "lucide-react";
import { type CSSProperties, useRef, useState } from "react";
import { Pill } from "../../ui/buttons";
import { Fact } from "../kit/asides";
import type { ToolHost } from "../kit/contract";
import { FilmPlayer } from "../kit/FilmPlayer";
import { Alert, Hint, Made, Next, Results, Step } from "../kit/face";
import { FileActions } from "../kit/files";
import { Held } from "../kit/Held";
import { NamedTool } from "../kit/NamedTool";
import { useOutcome } from "../kit/outcome";
import { comeIntoSight } from "../kit/sight";
import { TextField } from "../kit/TextField";
import { canRecordFilms, playSegment } from "./segment";
import { canBeRecorded, parseTrimCommand, type TrimSegment } from "./trim";
import { VideoPicker } from "./VideoPicker";
import "./video.css";

/**
 * The keys are the error messages that playSegment fails with. Renaming one there without changing
 * it here would lead to the general message.
 */
const FAILURES: Partial<Record<string, string>> = {
  hidden: "توقّفت المعاينة عند إخفاء الصفحة. جرّب مرة ثانية.",
  late: "تعذّر إنهاء المقطع ضمن الوقت المحدد.",
  recorder: "ما قدرنا نحفظ نسخة فيديو بهالمتصفح.",
};

/** Cuts a film by what one writes. */
export function TrimTool({ onFile }: Pick<ToolHost, "onFile">) {
  const [film, setFilm] = useState<File>();
  /** Infinity where the film doesn't tell it */
  const [duration, setDuration] = useState(0);
  const [hasFailed, setFailed] = useState(false);
  const [command, setCommand] = useState("");
  const player = useRef<HTMLVideoElement>(null);
  // Depends on the film and the command, as a part is checked against the length of one film. The
  // run and the copy in turn depend on the part.
  const part = useOutcome<TrimSegment>({ of: [film, command] });
  const chosen = part.is === "done" ? part.value : undefined;
  const run = useOutcome<void>({ of: [chosen] });
  const copy = useOutcome<File>({ of: [chosen] });
  // The player's controls are off during a run, since a pause by hand would end it as "late".
  const isRunning = run.is === "busy";

  const choose = (film: File) => {
    setFilm(film);
    // Zero means not known yet and keeps the button disabled, so a command can't be checked
    // against the length of the previous film.
    setDuration(0);
    setFailed(false);
    setCommand("");
  };
  const read = () => {
    const part = parseTrimCommand(command, duration);
    // The parser answers undefined for a command it can't use. Throwing turns that into the failed
    // outcome, which shows a fixed text instead of this word.
    if (!part) throw new Error("refused");
    return part;
  };
  const start = (part: TrimSegment, isRecorded: boolean) => {
    // A new recording drops the old copy first. Just playing the part leaves an earlier copy where
    // it is.
    if (isRecorded) copy.clear();
    run.run(async (signal) => {
      const film = player.current;
      // This signal ends the playing when the run is stopped. Without recording, playSegment gives
      // no file, and the copy isn't touched.
      const file = film && (await playSegment(film, part, isRecorded, signal));
      // A run may be stopped just as its file is ready. The second check keeps such a file from
      // appearing after all.
      if (file && !signal.aborted) copy.run(() => file);
    });
  };
  return (
    <NamedTool name="قص الفيديو بأمر مكتوب">
      <Step>
        <Hint>
          اكتب «قص من ١٫٢ إلى ٣» أو «<bdi>trim 00:01 to 00:03</bdi>». القص بالأمر المكتوب فقط، وما في تشغيل ميكروفون.
        </Hint>
        <VideoPicker name="اختَر فيديو للقص" onFile={choose} />
      </Step>
      {film && (
        <>
          <Held isHeld={isRunning}>
            <FilmPlayer
              film={film}
              label="الفيديو للقص"
              player={player}
              controls={!isRunning}
              onDurationChange={({ currentTarget: { duration } }) => setDuration(duration || 0)}
              onError={() => setFailed(true)}
            />
          </Held>
          <Step>
            {hasFailed && <Alert>ما قدرنا نفك ترميز الفيديو.</Alert>}
            {duration === Infinity && <Hint>هالفيديو ما بيقول مدته. شغّله للآخر مرة، وبعدها فيك تقصّه.</Hint>}
            <TextField
              ref={comeIntoSight}
              label="أمر القص المكتوب"
              maxLength={100}
              value={command}
              onChange={setCommand}
            />
            <Next disabled={duration === 0 || duration === Infinity || !command.trim()} onClick={() => part.run(read)}>
              فسّر أمر القص
            </Next>
          </Step>
        </>
      )}
      <Results>
        {part.is === "failed" && <Alert>حدّد بداية ونهاية ضمن مدة الفيديو وبفرق ربع ثانية على الأقل.</Alert>}
        {chosen && <Part part={chosen} isRunning={isRunning} onStart={start} onStop={run.clear} />}
        {run.is === "failed" && <Alert>{failureOf(run.error)}</Alert>}
        {copy.is === "done" && (
          <Made>
            <FilmPlayer film={copy.value} label="نسخة الفيديو المقصوصة" />
            <FileActions
              file={copy.value}
              onFile={onFile}
              attach="راجع إرفاق المقطع المقصوص"
              save="نزّل المقطع المقصوص"
            />
          </Made>
        )}
      </Results>
    </NamedTool>
  );
}

/**
 * Errors such as "seek failed" or "unsupported" have no text of their own and get the general one,
 * as does a thrown value that isn't an Error.
 */
const failureOf = (error: unknown): string =>
  FAILURES[error instanceof Error ? error.message : ""] ?? "تعذّرت معاينة المقطع أو حفظه بالترميز المتاح.";

interface PartProps {
  part: TrimSegment;
  isRunning: boolean;
  /**
   * With isRecorded false the part is just played, which works for a part of any length.
   */
  onStart(part: TrimSegment, isRecorded: boolean): void;
  onStop(): void;
}

/** What can be done with the part of a film that was asked for. */
function Part({ part, isRunning, onStart, onStop }: PartProps) {
  const { start, end } = part;
  const canRecord = canRecordFilms();
  // The limit of 30 seconds concerns recording alone. A part from 2 to 40 seconds can be played,
  // but the button for a copy stays disabled and a hint tells why.
  const isShort = canBeRecorded(part);
  return (
    <Made>
      <Fact>
        المقطع المحدد: <bdi dir="ltr">{`${start.toFixed(2)}–${end.toFixed(2)}`}</bdi> ثانية.
      </Fact>
      <div className="dt-acts">
        <Pill icon={<Play aria-hidden="true" />} disabled={isRunning} onClick={() => onStart(part, false)}>
          شغّل المقطع المحدد
        </Pill>
        {canRecord && (
          <Pill disabled={isRunning || !isShort} onClick={() => onStart(part, true)}>
            جهّز نسخة WebM
          </Pill>
        )}
      </div>
      {!canRecord && <Hint>حفظ نسخة جديدة مو مدعوم هون. المعاينة المحددة متاحة.</Hint>}
      {canRecord && !isShort && <Hint>حفظ نسخة WebM متاح لمقطع حتى ٣٠ ثانية.</Hint>}
      {isRunning && (
        <button
          ref={comeIntoSight}
          type="button"
          className="dt-run"
          style={{ "--length": `${end - start}s` } as CSSProperties}
          onClick={onStop}
        >
          <Square aria-hidden="true" />
          أوقف المعاينة أو الحفظ
        </button>
      )}
    </Made>
  );
}
