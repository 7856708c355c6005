/*
 * Selects one of the chat tools by feature number and draws it under its heading. On the way it
 * decides two things for all of them: which ones see the draft, and when their state starts
 * afresh.
 */
import { type ComponentType, memo } from "react";
import type { ToolProps } from "../kit/contract";
import { NamedTool } from "../kit/NamedTool";
import { ContactHours } from "./ContactHours";
import { DuplicateReview } from "./DuplicateReview";
import { MeetingOrListExtract } from "./MeetingOrListExtract";
import { MemoryNotes } from "./MemoryNotes";
import { RecoveryCopy } from "./RecoveryCopy";
import { ReplyReminder } from "./ReplyReminder";
import { SharedPlan } from "./SharedPlan";
import { SynonymSearch } from "./SynonymSearch";
import "./chats.css";

type Props = ToolProps<
  "next-chat",
  "accountId" | "scopeKey" | "draft" | "onAdd" | "readVisible" | "jump" | "isCurrent"
>;

const TOOLS: Record<Props["feature"], [heading: string, Tool: ComponentType<Omit<Props, "feature">>]> = {
  14: ["مسودة خطة مشتركة", SharedPlan],
  15: ["نسخة استرجاع مشفّرة", RecoveryCopy],
  17: ["بحث بمعنى الكلمة", SynonymSearch],
  23: ["أوقات التواصل", ContactHours],
  28: ["منظم الذكريات", MemoryNotes],
  29: ["مراجعة الرسائل المتكررة", DuplicateReview],
  31: ["استخرج موعد أو قائمة", MeetingOrListExtract],
  32: ["تذكير بالرد", ReplyReminder],
};

/**
 * The tools that are given the real draft. A tool left out gets an empty string, so one that
 * begins to use the draft has to be entered here.
 */
const READ_THE_DRAFT: readonly Props["feature"][] = [14, 15, 28, 31];

/** Plans, finds and keeps what a chat is about. */
export function Batch46Chat({ draft, ...host }: Props) {
  // The others stay as they are while somebody writes.
  const read = READ_THE_DRAFT.includes(host.feature) ? draft : "";
  // Another account or chat gives another key, and the tool is mounted anew. ContactHours relies
  // on this: it reads its stored plan only when it is mounted.
  return <OpenTool key={`${host.accountId} ${host.scopeKey}`} draft={read} {...host} />;
}

/**
 * The memo skips a drawing only if all props are the same, which is why the draft is blanked
 * above.
 */
const OpenTool = memo(function OpenTool({ feature, ...host }: Props) {
  const [heading, Tool] = TOOLS[feature];
  return (
    <NamedTool name={heading}>
      <Tool {...host} />
    </NamedTool>
  );
});
