import type { ToolProps } from "../kit/contract";

type Props = ToolProps<"final-vision", "onAdd">;

export function Batch27Vision(_: Props) {
  return null;
}
