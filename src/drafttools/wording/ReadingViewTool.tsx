import { useState } from "react";
import { noI18n } from "../../ui/noI18n";
import type { ToolHost } from "../kit/contract";
import { Hint, Made, Step } from "../kit/face";
import { INTRODUCTION, parseReadingView } from "./reading";
import { SourceField } from "./SourceField";
import "./wording.css";

type View = "full" | "summary" | "outline" | "large";

/** Shows a long text as it is easier to read. */
export function ReadingViewTool({ draft }: Pick<ToolHost, "draft">) {
  const [text, setText] = useState("");
  const [view, setView] = useState<View>("full");
  const { summary, hasHeadings, blocks } = parseReadingView(text);
  const views: [View, string, boolean][] = [
    ["full", "النص الكامل", true],
    ["summary", "خلاصة الكاتب", summary !== ""],
    ["outline", "قسّم حسب العناوين", hasHeadings],
    ["large", "خط أكبر", text !== ""],
  ];
  const change = (next: string) => {
    setText(next);
    setView("full");
  };
  return (
    <>
      <Step>
        <Hint>عرض محلي بس. الخلاصة إذا صاحب النص كاتب «الخلاصة:» بأول سطر، والتقسيم إذا حاطّ عناوين تبدأ بـ #.</Hint>
        <SourceField label="النص اللي بدك تعرضه" value={text} onChange={change} draft={draft} />
        <div className="dt-choose">
          {views.map(([id, name, isOffered]) => (
            <button key={id} type="button" aria-pressed={id === view} disabled={!isOffered} onClick={() => setView(id)}>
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
              <details key={at} open className="dt-chapter">
                <summary {...noI18n(label !== INTRODUCTION)}>{label}</summary>
                <Prose>{lines.join("\n")}</Prose>
              </details>
            ))
          ) : (
            <Prose isLarge={view === "large"}>{view === "summary" ? summary : text}</Prose>
          )}
        </Made>
      )}
    </>
  );
}

const Prose = ({ isLarge, children }: { isLarge?: boolean; children: string }) => (
  <pre className={isLarge ? "dt-prose is-large" : "dt-prose"} dir="auto" {...noI18n(true)}>
    {children}
  </pre>
);
