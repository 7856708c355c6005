/*
 * Picks the tool for a feature number and passes on what that tool needs. Feature 24 works on the
 * visible messages and gets the means to read and reach them; the others get the draft and the way
 * to add to it.
 */
import type { ComponentType } from "react";
import type { ToolProps } from "../kit/contract";
import { BusyApologyTool } from "./BusyApologyTool";
import { FraudSignalsTool } from "./FraudSignalsTool";
import { IdiomTool } from "./IdiomTool";
import { MediationTool } from "./MediationTool";
import { QuestionReviewTool } from "./QuestionReviewTool";
import { ReadingViewTool } from "./ReadingViewTool";
import { TermGlossaryTool } from "./TermGlossaryTool";
import { ToneReviewTool } from "./ToneReviewTool";

type Props = ToolProps<"next-text", "draft" | "onAdd" | "readVisible" | "jump" | "isCurrent">;

/**
 * Leaving out 24 makes the compiler ask for an entry for each other feature number, so the lookup
 * below can't miss.
 */
const FACES: Record<Exclude<Props["feature"], 24>, ComponentType<Pick<Props, "draft" | "onAdd">>> = {
  2: BusyApologyTool,
  6: ToneReviewTool,
  8: FraudSignalsTool,
  25: TermGlossaryTool,
  35: IdiomTool,
  43: ReadingViewTool,
  49: MediationTool,
};

/** Helps to understand messages, and to be understood. */
export function Batch46Text({ feature, draft, onAdd, ...messages }: Props) {
  if (feature === 24) return <QuestionReviewTool {...messages} />;
  const Face = FACES[feature];
  return <Face draft={draft} onAdd={onAdd} />;
}
