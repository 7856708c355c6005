import type { ToolHost } from "../kit/contract";

type Props = Pick<ToolHost, "draft" | "recipient" | "onAdd">;

export function HandoffReportTool(_: Props) {
  return null;
}
