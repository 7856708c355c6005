import type { ToolProps } from "../kit/contract";

type Props = ToolProps<
  "next-chat",
  "accountId" | "scopeKey" | "draft" | "onAdd" | "readVisible" | "jump" | "isCurrent"
>;

export function Batch46Chat(_: Props) {
  return null;
}
