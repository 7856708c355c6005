/*
 * Reads tone and closing from pasted examples of one's writing and words a reply with them.
 * `readStyle` runs on the button and only its findings are kept; `styleReply` then builds the
 * reply while rendering, from the content and language of that moment. A null style means that the
 * examples could not be used, and an alert takes the place of the preview.
 */
import { useState } from "react";
import { TickBox } from "../../ui/choosing";
import type { ToolHost } from "../kit/contract";
import { Area } from "../kit/draft";
import { Alert, Hint, Next, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { TONE_LABELS, type WritingLanguage } from "./compose";
import { SuggestionPreview } from "./SuggestionPreview";
import { readStyle, type Style, styleReply } from "./style";
import { WritingLanguageSelect } from "./WritingLanguageSelect";

/** Words a reply as one has written before. */
export function StyleReply({ draft, onAdd }: Pick<ToolHost, "draft" | "onAdd">) {
  const [examples, setExamples] = useState("");
  const [isAllowed, setAllowed] = useState(false);
  const [content, setContent] = useState("");
  const [language, setLanguage] = useState<WritingLanguage>("shami");
  // Content and language count as well, though `readStyle` sees neither, because the reply shown
  // below is worded from them.
  const style = useOutcome<Style | null>({ of: [examples, isAllowed, content, language] });

  // Consent holds for the text it was given for: an edit takes the tick back, and the button stays
  // disabled until it is set again.
  const changeExamples = (text: string) => {
    setExamples(text);
    setAllowed(false);
  };
  // Goes through `changeExamples`, so consent leaves with the examples. The chosen language stays.
  const clear = () => {
    changeExamples("");
    setContent("");
  };
  return (
    <>
      <Step>
        <Hint>
          الصق مثالَين إلى خمسة من كتابتك، كل مثال بسطر. الاقتراح بيستخدم النبرة والخاتمة الشائعة فقط، ما بيقرأ رسائلك
          القديمة.
        </Hint>
        <Area label="أمثلة من أسلوبك" rows={4} maxLength={1_800} value={examples} onChange={changeExamples} />
        <TickBox checked={isAllowed} onChange={setAllowed}>
          اسمح باستعمال الأمثلة هون
        </TickBox>
        <Area label="مضمون الرد" maxLength={1_200} value={content} onChange={setContent} />
        <WritingLanguageSelect value={language} onChange={setLanguage} />
        <Next
          disabled={!isAllowed || !content.trim() || !examples.trim()}
          onClick={() => style.run(() => readStyle(examples.split("\n").filter((line) => line.trim())))}
        >
          اقترح ردّ بأسلوبي
        </Next>
      </Step>
      <Results>
        {style.is === "done" && !style.value && (
          <Alert>حط مثالَين مختلفين على الأقل، وما يزيد كل مثال عن ٤٠٠ حرف.</Alert>
        )}
        {style.is === "done" && style.value && (
          <div className="dt-made">
            <Hint>
              النبرة الأقرب: <b>{TONE_LABELS[style.value.tone]}</b>
            </Hint>
            <SuggestionPreview
              text={styleReply(content, style.value, language)}
              draft={draft}
              onAdd={onAdd}
              clear={clear}
            />
          </div>
        )}
      </Results>
    </>
  );
}
