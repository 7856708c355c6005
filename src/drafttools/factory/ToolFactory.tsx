export function ToolFactory() {
  return null;
}
