import type { ToolProps } from "../kit/contract";

type Props = ToolProps<"next-text", "draft" | "onAdd" | "readVisible" | "jump" | "isCurrent">;

export function Batch46Text(_: Props) {
  return null;
}
