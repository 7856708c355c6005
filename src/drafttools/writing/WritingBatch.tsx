import type { ToolProps } from "../kit/contract";
import { CvDraft } from "./CvDraft";
import { MessageComposer } from "./MessageComposer";
import { StudyCards } from "./StudyCards";
import { StyleReply } from "./StyleReply";

/** Aids for writing and studying. They arrange one's own words and make none up. */
export function WritingBatch({ feature, ...host }: ToolProps<"work", "draft" | "onAdd">) {
  if (feature === "writing") return <MessageComposer {...host} />;
  if (feature === "style") return <StyleReply {...host} />;
  if (feature === "study") return <StudyCards />;
  return <CvDraft {...host} />;
}
