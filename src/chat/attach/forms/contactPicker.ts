/*
 * Asks for a single contact through the native shell if the app runs in one, and otherwise through
 * the browser's contact picker; both answers are brought to one name and one phone, either of
 * which may be empty.
 */
import { ZorvaRuntime } from "../../../core/native/runtime";
import { isNativeShell } from "../../../core/native/shell";

interface PickedContact {
  name: string;
  phone: string;
}

interface BrowserContacts {
  select(properties: ["name", "tel"], options: { multiple: false }): Promise<{ name?: string[]; tel?: string[] }[]>;
}

/** Phones' browsers have one, others don't. */
const browserContacts = () => (navigator as { contacts?: BrowserContacts }).contacts;

export const hasContactPicker = (): boolean => isNativeShell() || browserContacts() !== undefined;

/** Nothing when the person backed out. */
export async function pickContact(): Promise<PickedContact | undefined> {
  if (isNativeShell()) {
    // The defaults fill in fields that are undefined. Any status but "selected" counts as no
    // contact.
    const { status, name = "", phone = "" } = await ZorvaRuntime.pickContact();
    return status === "selected" ? { name, phone } : undefined;
  }
  // A missing picker and an empty answer both end as undefined. The browser gives lists, of which
  // the first name and number are taken.
  const [contact] = (await browserContacts()?.select(["name", "tel"], { multiple: false })) ?? [];
  return contact && { name: contact.name?.[0] ?? "", phone: contact.tel?.[0] ?? "" };
}
