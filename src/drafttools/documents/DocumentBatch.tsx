import type { ToolProps } from "../kit/contract";
import { ContractGlossaryTool } from "./ContractGlossaryTool";
import { FormFillTool } from "./FormFillTool";
import { LessonStepsTool } from "./LessonStepsTool";
import { TopicIndexTool } from "./TopicIndexTool";

type Props = ToolProps<"learning", "draft" | "onAdd" | "readVisible" | "jump" | "isCurrent">;

/** Finds what a document, a group or a lesson holds. */
export function DocumentBatch({ feature, draft, onAdd, ...messages }: Props) {
  if (feature === "forms") return <FormFillTool draft={draft} onAdd={onAdd} />;
  if (feature === "topics") return <TopicIndexTool {...messages} />;
  if (feature === "glossary") return <ContractGlossaryTool />;
  return <LessonStepsTool />;
}
