/** Opens a link outside the app. False when the last touch is too long ago: browsers then refuse without a word. */
export function openExternal(address: string): boolean {
  if (!navigator.userActivation.isActive) return false;
  window.open(address, "_blank", "noopener,noreferrer");
  return true;
}
