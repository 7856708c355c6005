import type { ToolProps } from "../kit/contract";

type Props = ToolProps<"next-control", "accountId" | "scopeKey" | "draft" | "onAdd" | "onReplace">;

export function Batch46Control(_: Props) {
  return null;
}
