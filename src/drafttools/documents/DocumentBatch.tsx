import type { ToolProps } from "../kit/contract";
import { NamedTool } from "../kit/NamedTool";
import { ContractGlossaryTool } from "./ContractGlossaryTool";
import { FormFillTool } from "./FormFillTool";
import { LessonStepsTool } from "./LessonStepsTool";
import { TopicIndexTool } from "./TopicIndexTool";
import "./documents.css";

type Props = ToolProps<"learning", "draft" | "onAdd" | "readVisible" | "jump" | "isCurrent">;

const NAMES: Record<Props["feature"], string> = {
  forms: "تعبئة استمارة",
  topics: "فهرس المواضيع",
  glossary: "قاموس مصطلحات العقود",
  lessons: "خطوات درس الفيديو",
};

/** Finds what a document, a group or a lesson holds. */
export function DocumentBatch({ feature, draft, onAdd, ...messages }: Props) {
  return (
    <NamedTool name={NAMES[feature]}>
      {feature === "forms" && <FormFillTool draft={draft} onAdd={onAdd} />}
      {feature === "topics" && <TopicIndexTool {...messages} />}
      {feature === "glossary" && <ContractGlossaryTool />}
      {feature === "lessons" && <LessonStepsTool />}
    </NamedTool>
  );
}
