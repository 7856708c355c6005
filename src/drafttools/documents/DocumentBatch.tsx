import type { ReactNode } from "react";
import type { ToolProps } from "../kit/contract";
import { NamedTool } from "../kit/NamedTool";
import { ContractGlossaryTool } from "./ContractGlossaryTool";
import { FormFillTool } from "./FormFillTool";
import { LessonStepsTool } from "./LessonStepsTool";
import { TopicIndexTool } from "./TopicIndexTool";
import "./documents.css";

type Props = ToolProps<"learning", "draft" | "onAdd" | "readVisible" | "jump" | "isCurrent">;

const TOOLS: Record<Props["feature"], [name: string, draw: (host: Omit<Props, "feature">) => ReactNode]> = {
  forms: ["تعبئة استمارة", ({ draft, onAdd }) => <FormFillTool draft={draft} onAdd={onAdd} />],
  // It doesn't read the draft, and stays as it is while somebody writes.
  topics: ["فهرس المواضيع", ({ draft, onAdd, ...messages }) => <TopicIndexTool {...messages} />],
  glossary: ["قاموس مصطلحات العقود", () => <ContractGlossaryTool />],
  lessons: ["خطوات درس الفيديو", () => <LessonStepsTool />],
};

/** Finds what a document, a group or a lesson holds. */
export function DocumentBatch({ feature, ...host }: Props) {
  const [name, draw] = TOOLS[feature];
  return <NamedTool name={name}>{draw(host)}</NamedTool>;
}
