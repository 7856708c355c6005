import type { ToolProps } from "../kit/contract";

type Props = ToolProps<"final-caption", "draft" | "onAdd" | "onNavigate">;

export function Batch27Caption(_: Props) {
  return null;
}
