import type { ToolProps } from "../kit/contract";

type Props = ToolProps<"learning", "draft" | "onAdd" | "readVisible" | "jump" | "isCurrent">;

export function DocumentBatch(_: Props) {
  return null;
}
