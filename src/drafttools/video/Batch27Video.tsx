import type { ToolProps } from "../kit/contract";

type Props = ToolProps<"final-video", "onFile">;

export function Batch27Video(_: Props) {
  return null;
}
