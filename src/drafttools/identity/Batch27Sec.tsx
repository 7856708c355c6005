import type { ToolProps } from "../kit/contract";

type Props = ToolProps<"final-sec", "draft" | "accountId" | "scopeKey" | "onAdd">;

export function Batch27Sec(_: Props) {
  return null;
}
