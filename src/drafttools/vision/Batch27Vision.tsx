/*
 * Offers four tools that start from one photo: three read printed text from it, and one describes
 * its colours and light. A chosen file becomes a canvas, the button starts the reading or the tone
 * description on it, and the feature number decides which result is shown. Both outcomes depend on
 * the canvas, so they belong to one photo.
 */
import { Camera } from "lucide-react";
import { memo } from "react";
import type { ToolProps } from "../kit/contract";
import { Alert, Hint, Next, Results, Step } from "../kit/face";
import { FileField } from "../kit/files";
import { NamedTool } from "../kit/NamedTool";
import { useOutcome } from "../kit/outcome";
import { buildGlyphTemplates, describeTones, loadPictureCanvas, readPrintedText } from "./canvas";
import { Picture } from "./Picture";
import type { Reading } from "./reading";
import { EditableText, FoldingStep, ToneDescription } from "./results";
import { SignTranslation } from "./signs";
import type { Tones } from "./tones";
import "./vision.css";

type Props = ToolProps<"final-vision", "draft" | "onAdd">;

const READ = "اقرأ النص بالصورة";

/**
 * Keyed by feature number, so a new feature doesn't compile until it has its texts here.
 */
const TEXTS: Record<Props["feature"], { title: string; note: string; action: string }> = {
  47: {
    title: "دليل طي الورق من علامة بالصورة",
    note: "دليل لطي ورقة فقط، بيميّز العلامات المطبوعة START أو FOLD أو FINISH. ما بيعرف وضع الورقة أو أي خطوة فعلية من دون العلامة.",
    action: READ,
  },
  57: {
    title: "ترجمة لافتة محلية",
    note: "اقرأ لافتة قصيرة من صورة واختر ترجمة قاموس صغيرة فوق الكلمة. مو مترجم مباشر لكل النصوص. لا تعتمد عليه للملاحة أو لإشارات السلامة.",
    action: READ,
  },
  65: {
    title: "وصف بصري محلي",
    note: "وصف للسطوع والألوان من البكسلات الحقيقية. مو أداة ملاحة أو كشف عوائق.",
    action: "اوصف الألوان والسطوع",
  },
  69: {
    title: "تحويل صورة مطبوعة إلى نص",
    note: "يتعرف محلياً على حروف لاتينية كبيرة وأرقام مطبوعة واضحة. ما بيدعم خط اليد أو العربية بهالنسخة؛ راجع النص قبل استخدامه.",
    action: READ,
  },
};

export function Batch27Vision({ feature, draft, onAdd }: Props) {
  // The others don't read the draft, and stay as they are while somebody writes.
  const readsDraft = feature === 69;
  // An empty string in place of the draft keeps this prop the same while somebody types, so the
  // memoized tool can skip rendering as long as onAdd stays the same, too.
  return <PhotoTool feature={feature} draft={readsDraft ? draft : ""} onAdd={onAdd} />;
}

/** Reads a photo, or tells how light it is. */
const PhotoTool = memo(function PhotoTool({ feature, draft, onAdd }: Props) {
  const { title, note, action } = TEXTS[feature];
  // Three steps that can fail separately: loading the photo, reading its text and describing its
  // tones.
  const picture = useOutcome<HTMLCanvasElement>();
  const canvas = picture.is === "done" ? picture.value : undefined;
  const reading = useOutcome<Reading>({ of: [canvas] });
  const tones = useOutcome<Tones>({ of: [canvas] });
  const guidesFolding = feature === 47;
  const translatesSigns = feature === 57;
  const describesTones = feature === 65;
  const givesText = feature === 69;
  // Its words stand in the picture, which moves down to the result.
  const signs = translatesSigns && reading.is === "done" ? reading.value : undefined;

  function load(file: File): Promise<HTMLCanvasElement> {
    // The templates are needed for reading text, not for tones. Their building starts along with
    // the loading and isn't waited for, so a photo can appear before they are ready.
    if (!describesTones) void buildGlyphTemplates();
    return loadPictureCanvas(file);
  }

  function look(canvas: HTMLCanvasElement): void {
    // One button serves both kinds of work. Just one of the two outcomes is started for a given
    // feature, so the results below can test each by itself.
    if (describesTones) tones.run(() => describeTones(canvas));
    else reading.run(() => readPrintedText(canvas));
  }

  // Once a sign has been read, the photo leaves the first step and is drawn with its words among
  // the results; otherwise it would appear twice. The other tools keep it above.
  return (
    <NamedTool name={title}>
      <Step>
        <Hint>{note}</Hint>
        <FileField
          label="صورة للمراجعة"
          accept="image/png,image/jpeg,image/webp"
          capture="environment"
          icon={<Camera />}
          outcome={picture}
          read={load}
          failure="اختَر صورة PNG أو JPEG أو WebP أصغر من ٦ ميغابايت وبأبعاد مدعومة."
        />
        {canvas && !signs && <Picture canvas={canvas} />}
        <Next still disabled={!canvas || reading.is === "busy"} onClick={() => canvas && look(canvas)}>
          {action}
        </Next>
      </Step>
      <Results>
        {(reading.is === "failed" || tones.is === "failed") && <Alert>ما قدرنا نقرأ الصورة على هالجهاز.</Alert>}
        {tones.is === "done" && <ToneDescription {...tones.value} />}
        {reading.is === "done" && guidesFolding && <FoldingStep words={reading.value.words} />}
        {canvas && signs && <SignTranslation {...signs} canvas={canvas} />}
        {reading.is === "done" && givesText && <EditableText read={reading.value.text} draft={draft} onAdd={onAdd} />}
      </Results>
    </NamedTool>
  );
});
