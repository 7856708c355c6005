import type { ToolProps } from "../kit/contract";

type Props = ToolProps<"final-network", "accountId" | "scopeKey">;

export function Batch27Network(_: Props) {
  return null;
}
