export function AppPulse() {
  return null;
}
