import type { ToolHost } from "../kit/contract";

type Props = Pick<ToolHost, "draft" | "adapter" | "close">;

export function MeetingConflictTool(_: Props) {
  return null;
}
