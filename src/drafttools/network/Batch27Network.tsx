/*
 * Picks one of three network tools by its feature number and shows it under its name.
 */
import type { ComponentType } from "react";
import type { ToolProps } from "../kit/contract";
import { NamedTool } from "../kit/NamedTool";
import { AvailabilityWindowReminder } from "./AvailabilityWindowReminder";
import { BitrateCapTest } from "./BitrateCapTest";
import { SnapshotWatcher } from "./SnapshotWatcher";
import "./network.css";

type Props = ToolProps<"final-network", "accountId" | "scopeKey">;

const TOOLS: Record<Props["feature"], [name: string, Tool: ComponentType]> = {
  5: ["وقت مناسب للرد على مكالمة", AvailabilityWindowReminder],
  10: ["تكيّف جودة الاتصال", BitrateCapTest],
  85: ["متابعة لقطات محلية", SnapshotWatcher],
};

/** Links and times. What a tool holds belongs to one account and one chat. */
export function Batch27Network({ feature, accountId, scopeKey }: Props) {
  // The key below joins account, chat and feature. When one of them changes, React builds the tool
  // anew, so nothing typed for one chat turns up in another.
  const [name, Tool] = TOOLS[feature];
  return (
    <NamedTool key={JSON.stringify([accountId, scopeKey, feature])} name={name}>
      <Tool />
    </NamedTool>
  );
}
