import type { ToolHost } from "../kit/contract";

type Props = Pick<ToolHost, "onFile">;

export function PhotoCoverTool(_: Props) {
  return null;
}
