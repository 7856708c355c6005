import type { ToolHost } from "../kit/contract";

type Props = Pick<ToolHost, "draft" | "onAdd">;

export function DocTool(_: Props) {
  return null;
}
