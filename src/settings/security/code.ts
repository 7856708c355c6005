import { toAsciiDigits } from "../../core/digits";

const CODE_MAX = 12;
/** The shortest code there is: the authenticator app's. */
export const CODE_MIN = 6;

/** What may stand in an app code or a recovery code. */
export const cleanSecurityCode = (text: string): string =>
  toAsciiDigits(text)
    .replace(/[^0-9a-z-]/gi, "")
    .slice(0, CODE_MAX);

/** Keyboards for Arabic may write digits of their own. */
export const onlyDigits = (text: string, max: number): string =>
  toAsciiDigits(text)
    .replace(/[^0-9]/g, "")
    .slice(0, max);

export async function copySilently(text: string): Promise<void> {
  try {
    await navigator.clipboard.writeText(text);
  } catch {
    // The text stays on the screen, to be selected by hand.
  }
}
