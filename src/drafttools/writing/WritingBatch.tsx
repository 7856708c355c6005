import type { ComponentType } from "react";
import type { ToolHost, ToolProps } from "../kit/contract";
import { CvDraft } from "./CvDraft";
import { MessageComposer } from "./MessageComposer";
import { StudyCards } from "./StudyCards";
import { StyleReply } from "./StyleReply";

type Props = ToolProps<"work", "draft" | "onAdd">;

const TOOLS: Record<Props["feature"], ComponentType<Pick<ToolHost, "draft" | "onAdd">>> = {
  writing: MessageComposer,
  style: StyleReply,
  study: StudyCards,
  career: CvDraft,
};

/** Aids for writing and studying. They arrange one's own words and make none up. */
export function WritingBatch({ feature, ...host }: Props) {
  const Tool = TOOLS[feature];
  return <Tool {...host} />;
}
