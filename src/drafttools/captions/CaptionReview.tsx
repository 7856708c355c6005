/*
 * Pairs a recording with timed lines of text and hands both to the tool that the feature number
 * selects. The lines come from a caption file checked against the recording, or, for feature 9 on
 * a loopback page, from the local speech engine. Both ways end in the same review outcome, so the
 * screen below needn't know which was taken except for its wording. The outcomes form a chain: a
 * new recording drops the chosen caption file, and a change to either of them, to the consent or
 * to the engine settings drops the review.
 */
import { Captions, FileHeadphone } from "lucide-react";
import { type ComponentType, memo, useState } from "react";
import { loadOggOpusFile } from "../../media/sound/oggOpus";
import { convertOggOpusToWav16k } from "../../media/sound/opusToWav";
import { readWavFile } from "../../media/sound/wav";
import { type CaptionSegment, loadCaptionFile } from "../../media/speech/captions";
import { isLoopbackPage, localTranscribe } from "../../media/speech/engine";
import { TickBox } from "../../ui/choosing";
import type { ToolHost } from "../kit/contract";
import { Alert, Busy, Hint, Next, Reading, Results, Step } from "../kit/face";
import { FileField, FileName, SoundPlayer } from "../kit/files";
import { useOutcome } from "../kit/outcome";
import type { PickedWav } from "../kit/wav";
import { CaptionAnswer } from "./CaptionAnswer";
import { LiveCaptions } from "./LiveCaptions";
import { type EngineSettings, LocalTranscription } from "./LocalTranscription";
import type { CaptionToolProps } from "./Segments";
import { SpokenNavigation } from "./SpokenNavigation";
import { Transcript } from "./Transcript";
import "./captions.css";

/**
 * The keys are also the type of the feature prop, so a number without an entry here doesn't
 * compile.
 */
const TOOLS: Record<9 | 21 | 53 | 68, { title: string; Tool: ComponentType<CaptionToolProps> }> = {
  9: { title: "مراجعة تفريغ صوت محلي", Tool: Transcript },
  21: { title: "تعليقات نصيّة متزامنة", Tool: LiveCaptions },
  53: { title: "تنقّل من تفريغ أمر صوتي", Tool: SpokenNavigation },
  68: { title: "اسأل عن التسجيل المختار", Tool: CaptionAnswer },
};

type Props = { feature: keyof typeof TOOLS } & Pick<ToolHost, "draft" | "onAdd" | "onNavigate">;

/**
 * With isOgg set, the bytes are still compressed. The caption path is then closed, and transcribe
 * has to convert them first.
 */
interface Recording extends PickedWav {
  isOgg: boolean;
}

const ACCEPT = ".wav,audio/wav";
const ACCEPT_ALL = `${ACCEPT},.ogg,.opus,audio/ogg`;
/**
 * Looked up by the message of the error that readRecording throws. Any other error finds nothing
 * here and gets the general text.
 */
const REFUSALS: Partial<Record<string, string>> = {
  ogg: "ما قدرنا نقرأ Ogg/Opus صالح حتى دقيقة.",
  wav: "اختَر WAV بصيغة PCM 16-bit حتى دقيقة.",
};

/**
 * The extension alone picks the loader, in any case: "a.OGG" is read as Ogg. Where Ogg isn't
 * taken, the same file goes to the WAV reader and is refused with the WAV text.
 */
async function readRecording(file: File, takesOgg: boolean): Promise<Recording> {
  const isOgg = takesOgg && /\.(ogg|opus)$/i.test(file.name);
  const bytes = await (isOgg ? loadOggOpusFile : readWavFile)(file);
  // A loader that gives no bytes is turned into an error whose message is a key of REFUSALS.
  if (!bytes) throw new Error(isOgg ? "ogg" : "wav");
  return { file, bytes, isOgg };
}

/** Opens a recording with what is said in it: from a caption file, or written down by this computer. */
export const CaptionReview = memo(function CaptionReview({ feature, ...chat }: Props) {
  const { title, Tool } = TOOLS[feature];
  const writesDown = feature === 9;
  const hasEngine = writesDown && isLoopbackPage();
  const source = useOutcome<Recording>();
  const recording = source.is === "done" ? source.value : undefined;
  // Depends on the recording, so a caption file never outlives the recording that it was chosen
  // for.
  const chosen = useOutcome<File>({ of: [recording] });
  const caption = chosen.is === "done" ? chosen.value : undefined;
  const [mayReview, setMayReview] = useState(false);
  // Kept here and not in LocalTranscription, because the review depends on it and picking a
  // recording has to withdraw isAllowed.
  const [engine, setEngine] = useState<EngineSettings>({ token: "", language: "ar", isAllowed: false });
  // Remembers who the current review comes from. It decides which failure is told, whether the
  // Whisper note appears, and whether the engine's stop button is shown.
  const [isByEngine, setByEngine] = useState(false);
  // Each edit of the engine settings makes a new object, so even a changed language drops a
  // finished review or one under way.
  const review = useOutcome<CaptionSegment[]>({ of: [recording, caption, mayReview, engine] });
  const [player, setPlayer] = useState<HTMLAudioElement | null>(null);
  const isBusy = source.is === "busy" || review.is === "busy";

  // The bytes go along with the file because the captions have to belong to this very recording.
  function open({ bytes }: Recording, file: File): void {
    setByEngine(false);
    review.run(async () => (await loadCaptionFile(file, bytes)).segments);
  }

  // Ogg is decoded only inside the run, so not before the start button, which needs the
  // permission, is pressed. The signal goes to the conversion and to the engine, so that either
  // step can be given up.
  function transcribe({ bytes, isOgg }: Recording): void {
    setByEngine(true);
    review.run(async (signal) => {
      const sound = isOgg ? await convertOggOpusToWav16k(bytes, signal) : bytes;
      return (await localTranscribe(sound, { ...engine, signal })).segments;
    });
  }

  // A tool is drawn only for a review with at least one line; an empty one gets a sentence
  // instead. SoundPlayer reports its audio element through setPlayer, so player can still be null
  // when the tool is first drawn.
  return (
    <>
      <Step title={title}>
        <Hint>
          فِيك تختار تسجيل WAV وملف تفريغه الزمني الجاهز. التطبيق بيطابق البصمة قبل العرض، وما بيرفع شي لخدمة خارجية.
        </Hint>
        <Hint>التفريغ المستورد قابل للخطأ وما بيثبت مين حكى.</Hint>
        {hasEngine && (
          <Hint>بتقدر كمان تختار Ogg/Opus حتى دقيقة للمحرّك المحلي. ما رح ينفك ترميزه للتفريغ قبل موافقتك.</Hint>
        )}
        <FileField
          label="التسجيل WAV"
          accept={hasEngine ? ACCEPT_ALL : ACCEPT}
          icon={<FileHeadphone />}
          outcome={source}
          onPick={() => {
            // Both permissions are for one recording and end when another is picked. Token and
            // language stay, so they needn't be entered again.
            setMayReview(false);
            setEngine((now) => ({ ...now, isAllowed: false }));
          }}
          read={(file) => readRecording(file, hasEngine)}
          failure={(error) => REFUSALS[(error as Error).message] ?? "ما قدرت أقرأ التسجيل."}
        />
        <FileField
          label="تفريغ زمني JSON"
          accept=".json,application/json"
          icon={<Captions />}
          disabled={!recording || recording.isOgg || isBusy}
          outcome={chosen}
          onPick={() => setMayReview(false)}
          read={(file) => file}
          failure=""
        />
        {caption && (
          <p className="dt-note">
            التفريغ المختار: <FileName file={caption} />
          </p>
        )}
        <TickBox disabled={!caption || isBusy} checked={mayReview} onChange={setMayReview}>
          عندي إذن بمراجعة هالتسجيل وتفريغه
        </TickBox>
        <Next
          disabled={!recording || !caption || !mayReview || isBusy}
          onClick={() => recording && caption && open(recording, caption)}
        >
          تحقّق وافتح المراجعة
        </Next>
      </Step>
      {hasEngine && (
        <LocalTranscription
          settings={engine}
          onChange={setEngine}
          hasRecording={recording !== undefined}
          isBusy={isBusy}
          isRunning={review.is === "busy" && isByEngine}
          onStart={() => recording && transcribe(recording)}
          onStop={review.clear}
        />
      )}
      <Results>
        {recording && (
          <div className="dt-listen">
            <SoundPlayer sound={recording.file} label="تشغيل التسجيل المختار" player={setPlayer} />
          </div>
        )}
        {isBusy && <Busy>عم اقرأ الملف على الجهاز…</Busy>}
        {review.is === "failed" && (
          <Alert>
            {isByEngine
              ? "ما اشتغل محرك التفريغ المحلي. تأكّد إنه شغّال ورمز الجلسة مطابق."
              : "ما تطابق التسجيل مع التفريغ، أو ملف التفريغ غير صالح."}
          </Alert>
        )}
        {review.is === "done" && isByEngine && (
          <Hint>هالتفريغ ولّده Whisper على نفس الكمبيوتر. راجعه قبل ما تعتمد عليه.</Hint>
        )}
        {review.is === "done" &&
          (review.value.length > 0 ? (
            <Tool segments={review.value} player={player} {...chat} />
          ) : (
            <Reading>ما في كلام بنتيجة التفريغ.</Reading>
          ))}
      </Results>
    </>
  );
});
