import type { ReactNode } from "react";
import type { ToolProps } from "../kit/contract";
import { CvDraft } from "./CvDraft";
import { MessageComposer } from "./MessageComposer";
import { StudyCards } from "./StudyCards";
import { StyleReply } from "./StyleReply";

type Props = ToolProps<"work", "draft" | "onAdd">;

const TOOLS: Record<Props["feature"], (host: Omit<Props, "feature">) => ReactNode> = {
  writing: (host) => <MessageComposer {...host} />,
  style: (host) => <StyleReply {...host} />,
  study: () => <StudyCards />,
  career: (host) => <CvDraft {...host} />,
};

/** Aids for writing and studying. They arrange one's own words and make none up. */
export const WritingBatch = ({ feature, ...host }: Props) => TOOLS[feature](host);
