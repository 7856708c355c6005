import type { ToolProps } from "../kit/contract";

type Props = ToolProps<"media", "onFile">;

export function MediaBatch(_: Props) {
  return null;
}
