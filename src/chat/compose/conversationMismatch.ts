import type { Person } from "../../core/records";
import { leadingRecipientHandle } from "./recipientHandle";

interface Addressed {
  /** counts only when exactly true */
  enabled: unknown;
  conversationId: unknown;
  text?: unknown;
  /** handle to account id */
  addressedAccounts?: Record<string, string>;
  recipientAccountIds?: string[];
}

interface Mismatch {
  readonly code: "addressee-not-in-conversation";
  readonly count: 1;
}

const ADDRESSEE_ELSEWHERE: Mismatch = Object.freeze({ code: "addressee-not-in-conversation", count: 1 });
const FINE = Object.freeze({ warnings: Object.freeze([] as Mismatch[]) });
const MISMATCH = Object.freeze({ warnings: Object.freeze([ADDRESSEE_ELSEWHERE]) });

const MAX_RECIPIENTS = 256;
const isId = (id: unknown) => typeof id === "string" && id.length >= 1 && id.length <= 128;

/** Whether a text opens with the handle of somebody known who is not in the chat. */
export function checkConversationMismatch(addressed: Addressed): { readonly warnings: readonly Mismatch[] } {
  const { enabled, conversationId, text, addressedAccounts = {}, recipientAccountIds = [] } = addressed;
  if (enabled !== true || !isId(conversationId)) return FINE;
  const handle = leadingRecipientHandle(text);
  if (!handle || !Object.hasOwn(addressedAccounts, handle)) return FINE;
  const account = addressedAccounts[handle];
  const count = recipientAccountIds.length;
  const hasRecipients = count > 0 && count <= MAX_RECIPIENTS && recipientAccountIds.every(isId);
  if (!hasRecipients || !account || !isId(account)) return FINE;
  return recipientAccountIds.includes(account) ? FINE : MISMATCH;
}

export interface Recipient {
  id: string;
  username?: string;
}

const HANDLE = /^[a-z0-9_]{1,32}$/;

/** Whose handle is whose, in the order of the handles. One that two people share belongs to nobody. */
export function addressBook(people: readonly Pick<Person, "id" | "username">[]): [handle: string, id: string][] {
  const book = new Map<string, string | undefined>();
  for (const { id, username } of people) {
    const handle = username?.toLowerCase() ?? "";
    if (HANDLE.test(handle)) book.set(handle, book.has(handle) && book.get(handle) !== id ? undefined : id);
  }
  return [...book].filter((entry): entry is [string, string] => entry[1] !== undefined).sort();
}
