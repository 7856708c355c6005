import type { ToolProps } from "../kit/contract";

type Props = ToolProps<"next-audio", "onFile">;

export function Batch46Audio(_: Props) {
  return null;
}
