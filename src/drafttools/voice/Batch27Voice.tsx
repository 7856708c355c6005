import type { ToolProps } from "../kit/contract";

type Props = ToolProps<"final-voice", "draft" | "onFile" | "onAdd">;

export function Batch27Voice(_: Props) {
  return null;
}
