import type { ToolProps } from "../kit/contract";

type Props = ToolProps<"next-visual", "onFile">;

export function Batch46Visual(_: Props) {
  return null;
}
