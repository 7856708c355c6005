export function PracticeTool() {
  return null;
}
