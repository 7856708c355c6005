import { TYPED_IN } from "../../ui/edges";

/** No phone shows more of the page than this while its keyboard is up. */
const HIGHEST_BESIDE_KEYBOARD = 560;
/** how long a tap takes from the moment in which it takes the focus */
const TAP_MS = 200;

/** Tells the styles when the phone's keyboard is up: what isn't typed in makes room. */
export function watchKeyboard(): void {
  const root = document.documentElement;
  let tapped: ReturnType<typeof setTimeout> | undefined;
  const tell = () => {
    clearTimeout(tapped);
    const isTyping = document.activeElement?.matches(TYPED_IN) === true;
    root.toggleAttribute("data-keyboard", isTyping && innerHeight < HIGHEST_BESIDE_KEYBOARD);
  };
  addEventListener("focusin", (event) => {
    if ((event.target as Element).matches(TYPED_IN)) tell();
  });
  addEventListener("resize", tell);
  // What was tapped stays under the finger until the tap has ended: the page would move away from it.
  addEventListener("focusout", () => {
    clearTimeout(tapped);
    tapped = setTimeout(tell, TAP_MS);
  });
}
