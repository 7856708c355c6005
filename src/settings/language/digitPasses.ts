/*
 * Builds the two callbacks that bring the digits of texts and attributes into the chosen form.
 * Both skip values without digits, chat bubbles and excluded places, and write only a changed
 * value, since even an equal one would count as a DOM mutation.
 */
import { toAsciiDigits } from "../../core/digits";
import { isInChatBubble, isTranslationExcluded, TRANSLATION_SKIP_SELECTOR } from "../../ui/noI18n";
import { followsAtSign, shapeDigits } from "./digits";
import { type Passes, TEXT_SKIP_SELECTOR } from "./watch";

/**
 * Both forms count, as either may have to become the other.
 */
const DIGIT = /[0-9٠-٩]/;
const LEFT_TO_RIGHT = '[dir="ltr"], bdi';

/** The Arabic interface needs no translation, only its digits. */
export function digitPasses(arabicDigits: boolean): Passes {
  const isLeftAlone = (element: Element | null, selector: string) =>
    isInChatBubble(element) || isTranslationExcluded(element, selector);

  return {
    text(node) {
      const { data, parentElement } = node;
      if (!DIGIT.test(data) || isLeftAlone(parentElement, TEXT_SKIP_SELECTOR)) return;
      // Inside left-to-right elements digits turn Western whatever the setting: with
      // `arabicDigits`, "12" becomes "١٢", but in a bdi "١٢" becomes "12".
      const shaped = parentElement?.closest(LEFT_TO_RIGHT)
        ? toAsciiDigits(data)
        : shapeDigits(data, arabicDigits, followsAtSign(node));
      if (shaped !== data) node.data = shaped;
    },
    attribute(element, name) {
      const value = element.getAttribute(name) ?? "";
      if (!DIGIT.test(value) || isLeftAlone(element, TRANSLATION_SKIP_SELECTOR)) return;
      // The hint in a field for codes or numbers shows them as they are typed.
      const isTyped = name === "placeholder" && element.closest(LEFT_TO_RIGHT);
      const shaped = isTyped ? toAsciiDigits(value) : shapeDigits(value, arabicDigits);
      if (shaped !== value) element.setAttribute(name, shaped);
    },
  };
}
