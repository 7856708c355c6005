import type { ToolHost } from "../kit/contract";

type Props = Pick<ToolHost, "onFile">;

export function AudioMaskTool(_: Props) {
  return null;
}
