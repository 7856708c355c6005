/** What the in-place translator leaves alone; bubbles hold what people wrote. */
export const TRANSLATION_SKIP_SELECTOR =
  'script, style, code, pre, [contenteditable="true"], [data-no-i18n], .v2-bubble';

/** Spread on an element whose text is never translated: names, handles, what a person wrote. */
export function noI18n(flag: boolean | undefined): { "data-no-i18n"?: "" } {
  return flag ? { "data-no-i18n": "" } : {};
}

export function isTranslationExcluded(element: Element | null | undefined, selector: string): boolean {
  if (!element || element.hasAttribute("data-no-i18n")) return true;
  const match = element.closest(selector);
  if (!match) return false;
  return !(match.matches(".v2-bubble") && element.hasAttribute("data-ui"));
}

export function isInChatBubble(element: Element | null | undefined): boolean {
  return Boolean(element?.closest(".v2-bubble"));
}
