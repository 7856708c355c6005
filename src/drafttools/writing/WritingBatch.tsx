import type { ToolProps } from "../kit/contract";

type Props = ToolProps<"work", "draft" | "onAdd">;

export function WritingBatch(_: Props) {
  return null;
}
