export function DuplicateFilesTool() {
  return null;
}
