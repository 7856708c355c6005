/*
 * Carries out what a person can do about friends: look somebody up, scan or paste a code, share
 * the own link, send or answer a request, and open a chat. Text from the clipboard goes into the
 * `addFriend` store through `findFriend`, and `lookUp` puts the account it found into the same
 * store. The server calls run inside `perform`; those that change a friendship also reload the
 * social data.
 */
import { api } from "../../core/app";
import { toAsciiDigits } from "../../core/digits";
import { friendLink, PUBLIC_SITE_ORIGIN, parseFriendReference } from "../../core/people/links";
import { canScanCodes } from "../../core/people/scan";
import { createShareOnce } from "../../core/people/share";
import type { Person } from "../../core/records";
import { account, fresh, notify, perform, place } from "../../state/app";
import { showDone } from "../../state/fresh/fresh";
import { type AppLink, appHosts, parseAppLink } from "../../state/place/links";
import { shareInvite } from "../codes/invite";
import { addFriend, closeAddFriend, findFriend, patchAddFriend } from "./addFriend";

/**
 * Read from the account at each call, so a changed user name or another account gives the right
 * link.
 */
export const ownLink = (): string => friendLink(PUBLIC_SITE_ORIGIN, account.get().user.username ?? "");

/** What the links of the app lead to that are no person's. */
const OTHER_LINKS: Partial<Record<AppLink["kind"], string>> = {
  group: "هذه دعوة إلى مجموعة، لا حساب صديق. افتح رابطها لتنضم.",
  channel: "هذه دعوة إلى قناة، لا حساب صديق. افتح رابطها لتتابعها.",
  watch: "هذه دعوة إلى غرفة مشاهدة، لا حساب صديق. افتح رابطها لتدخل.",
  invite: "هذه دعوة إلى زورفا، لا حساب صديق. افتح رابطها لتقبلها.",
  game: "هذه دعوة إلى لعبة، لا حساب صديق. افتح رابطها لتلعب.",
};

/**
 * Asked only after the text failed to parse as a friend reference. Both a text that is no app link
 * and a kind without an entry in `OTHER_LINKS` give undefined, which lets `lookUp` fall back to
 * its general message.
 */
function otherLink(text: string): string | undefined {
  const link = parseAppLink(text.trim(), appHosts());
  return link ? OTHER_LINKS[link.kind] : undefined;
}

/** Finds the account that the text means: a user name, an account's link or its id. */
export function lookUp(text: string): Promise<void> {
  return perform(async () => {
    const reference = parseFriendReference(toAsciiDigits(text), appHosts());
    if (!reference) throw new Error(otherLink(text) ?? "اكتب اسم مستخدم صحيحاً، أو الصق رابط حساب من زورفا.");
    const { by, value } = reference;
    // `by` becomes the parameter's name: an id of 42 asks for `/contacts?id=42`. The value is
    // encoded because a "&" or "#" in it would cut the query short.
    const { contact } = await api<{ contact?: Person | null }>(`/contacts?${by}=${encodeURIComponent(value)}`);
    if (!contact) throw new Error(by === "id" ? "لم نجد هذا المعرّف." : "لم نجد اسم المستخدم.");
    // What was typed meanwhile asks for somebody else.
    if (addFriend.get().field === text) patchAddFriend({ found: contact });
  });
}

/** Opens the camera on a friend's code; a phone that can't read codes takes a copied link instead. */
export async function scanFriend(): Promise<void> {
  // Only `code` changes here, so what is already in the field stays. The clipboard path below goes
  // through `findFriend`, which starts the whole dialog anew.
  if (canScanCodes()) return patchAddFriend({ code: "scan" });
  try {
    const text = (await navigator.clipboard.readText()).trim();
    if (text) findFriend(text);
    else notify("انسخ رابط صديقك أولاً، ثم اضغط هنا.", "bad");
  } catch {
    // Reading the clipboard can be refused, and `navigator.clipboard` doesn't exist on an insecure
    // page; both end here.
    notify("الصق رابط صديقك في خانة البحث.", "bad");
  }
}

/**
 * Shared by all calls of `shareOwnLink`; one created inside the function would start afresh each
 * time.
 */
const shareOnce = createShareOnce();

export async function shareOwnLink(): Promise<void> {
  const outcome = await shareOnce({}, async () => notify(await shareInvite(ownLink())));
  // The platform words its own failures in English.
  if (outcome === "unavailable") notify("المشاركة مو متاحة هلّق. فيك تنسخ الرابط مباشرة.", "bad");
}

/**
 * Keyed by the `state` that the server answers. An answer without a state, or with one not listed,
 * gets the general "request sent" text in `requestFriend`.
 */
const REQUESTED: Partial<Record<string, string>> = {
  friends: "أصبحتما صديقين.",
  added: "أُضيف إلى أصدقائك. يمكنك مراسلته الآن.",
};

export function requestFriend({ id }: Person): Promise<void> {
  return perform(async () => {
    const { state = "" } = await api<{ state?: string }>("/social", { action: "request", target: id });
    // The notice waits for the reload, so it doesn't run ahead of the list.
    await showDone(fresh.loadSocial);
    notify(REQUESTED[state] ?? "أُرسل طلب الصداقة.");
  });
}

export function answerFriend({ id }: Person, action: "accept" | "reject"): Promise<void> {
  const answer = async () => {
    await api("/social", { action, target: id });
    await showDone(fresh.loadSocial);
  };
  return perform(answer, action === "accept" ? "أصبحتما صديقين." : "");
}

/**
 * Closing resets only `open` and `code`; the typed text and the person found stay in the store.
 */
export function messageFriend(person: Person): void {
  closeAddFriend();
  place.openPrivateChat(person);
}
