/*
 * Shows a pasted text in one of four ways: whole, only its summary, split by its headings, or in
 * larger type. parseReadingView runs on the text at each render and also decides which views can
 * be chosen. Pressing a view's button brings the button bar into sight, while typing leaves the
 * page where it is.
 */
import { useLayoutEffect, useRef, useState } from "react";
import { Fold } from "../../ui/Fold";
import { noI18n } from "../../ui/noI18n";
import type { ToolHost } from "../kit/contract";
import { Hint, Made, Step } from "../kit/face";
import { bringIntoSight } from "../kit/sight";
import { INTRODUCTION, parseReadingView } from "./reading";
import { SourceField } from "./SourceField";
import "../kit/choose.css";
import "./wording.css";

type View = "full" | "summary" | "outline" | "large";

/** Each press is another one. */
interface Choice {
  view: View;
  /**
   * Tells a press from a reset, so that only a press scrolls.
   */
  isPressed: boolean;
}

const START: Choice = { view: "full", isPressed: false };

/** Shows a long text as it is easier to read. */
export function ReadingViewTool({ draft }: Pick<ToolHost, "draft">) {
  const [text, setText] = useState("");
  const [choice, setChoice] = useState(START);
  const { view } = choice;
  const bar = useRef<HTMLDivElement>(null);
  // Depends on the object and not on the view, so pressing the same view twice scrolls twice. A
  // layout effect runs after the new view is in the page but before it is painted, so the scroll
  // goes by the new layout.
  useLayoutEffect(() => {
    if (choice.isPressed && bar.current) bringIntoSight(bar.current, "start");
  }, [choice]);
  const { summary, hasHeadings, blocks } = parseReadingView(text);
  // The last item says whether the button can be pressed. A text without headings, for example,
  // leaves the outline disabled.
  const views: [View, string, boolean][] = [
    ["full", "النص الكامل", true],
    ["summary", "خلاصة الكاتب", summary !== ""],
    ["outline", "قسّم حسب العناوين", hasHeadings],
    ["large", "خط أكبر", text !== ""],
  ];
  // A new text may lack the summary or headings that the current view needs, so each edit goes
  // back to the full text. START isn't a press, so this doesn't scroll.
  const change = (next: string) => {
    setText(next);
    setChoice(START);
  };
  // In the outline each part is its own fold and starts open; the other views share one block of
  // prose.
  return (
    <>
      <Step>
        <Hint>عرض محلي بس. الخلاصة إذا صاحب النص كاتب «الخلاصة:» بأول سطر، والتقسيم إذا حاطّ عناوين تبدأ بـ #.</Hint>
        <SourceField label="النص اللي بدك تعرضه" value={text} onChange={change} draft={draft} />
        <div ref={bar} className="dt-choose">
          {views.map(([id, name, isOffered]) => (
            <button
              key={id}
              type="button"
              aria-pressed={id === view}
              disabled={!isOffered}
              onClick={() => setChoice({ view: id, isPressed: true })}
            >
              {name}
            </button>
          ))}
        </div>
      </Step>
      {text && (
        <Made title="عرض القراءة">
          {view === "outline" ? (
            blocks.map(({ label, lines }, at) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a part is its place
              <Fold key={at} startsOpen title={<bdi {...noI18n(label !== INTRODUCTION)}>{label}</bdi>}>
                <Prose>{lines.join("\n")}</Prose>
              </Fold>
            ))
          ) : (
            <Prose isLarge={view === "large"}>{view === "summary" ? summary : text}</Prose>
          )}
        </Made>
      )}
    </>
  );
}

/**
 * `pre` keeps the line breaks of the text, including those put back when the outline joins its
 * lines.
 */
const Prose = ({ isLarge, children }: { isLarge?: boolean; children: string }) => (
  <pre className={isLarge ? "dt-prose is-large" : "dt-prose"} dir="auto" {...noI18n(true)}>
    {children}
  </pre>
);
