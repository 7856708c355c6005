import type { ToolProps } from "../kit/contract";

type Props = ToolProps<"safety", "draft">;

export function SafetyBatch(_: Props) {
  return null;
}
