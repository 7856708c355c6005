/** No phone shows more of the page than this while its keyboard is up. */
const HIGHEST_BESIDE_KEYBOARD = 560;
const TYPED_IN =
  'textarea, [contenteditable="true"], input:not([type="button"], [type="checkbox"], [type="range"], [type="file"])';

/** Tells the styles when the phone's keyboard is up: what isn't typed in makes room. */
export function watchKeyboard(): void {
  const root = document.documentElement;
  const tell = () => {
    const isTyping = document.activeElement?.matches(TYPED_IN) === true;
    root.toggleAttribute("data-keyboard", isTyping && innerHeight < HIGHEST_BESIDE_KEYBOARD);
  };
  for (const event of ["focusin", "focusout", "resize"] as const) addEventListener(event, tell);
}
