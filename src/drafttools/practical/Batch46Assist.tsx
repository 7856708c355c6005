import type { ToolProps } from "../kit/contract";

type Props = ToolProps<"next-assist", "draft" | "onAdd">;

export function Batch46Assist(_: Props) {
  return null;
}
