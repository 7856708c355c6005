/*
 * Builds the account picker as one HTML string: a button for each account, then an inline script
 * that reports the choice. Names and emails pass through safe on their way into the markup. The
 * reply depends on how the page was opened: with an opener it sends a sign-in event there and
 * closes, otherwise it posts the chosen id to its parent.
 */
import { avatarUrl } from "../server/people";
import type { Account } from "../server/state";

/**
 * Writes the four signs as numeric character references, "<" as "&#60;" for example. The result
 * fits element text and double-quoted attributes.
 */
const safe = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);

/**
 * The order decides: a banned owner reads as banned, and an owner without a username as a new
 * account.
 */
function note({ username, role, banned }: Account): string {
  if (banned) return "محظور";
  if (!username) return "حساب جديد";
  return role === "owner" ? "المالك" : "";
}

/**
 * Spreading the name splits it by code points, so a first sign made of two UTF-16 units stays
 * whole. An empty name leaves the circle empty.
 */
const face = (account: Account) =>
  account.picture ? `<img src="${avatarUrl(account)}" alt="">` : `<i>${safe([...account.name][0] ?? "")}</i>`;

/**
 * The window in which one chooses a Google account. It answers the page that opened it, or the page around it on the
 * phone, where the picker is a part of the system.
 */
export function chooserPage(accounts: Account[]): string {
  // The button's value carries the account's id, which the script below reads as the person.
  const rows = accounts.map(
    (account) => `<button value="${account.id}">${face(account)}<span><b>${safe(account.name)}</b>
      <small dir="ltr">${safe(account.email)}</small></span><em>${note(account)}</em></button>`,
  );
  // authType and eventId are handed back as they came in the query. postBody puts the account's id
  // in id_token, where answerIdentity looks for it. Both messages name location.origin as target,
  // so a window of another origin doesn't receive them.
  return `<!doctype html>
<html lang="ar" dir="rtl">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>اختر حساباً</title>
<style>
  :root { color-scheme: light dark; --line: color-mix(in srgb, CanvasText 14%, Canvas); }
  body { margin: 0 auto; max-width: 440px; padding: 24px 16px; font: 16px/1.5 system-ui, sans-serif; }
  h1 { font-size: 22px; margin: 0 8px 4px; }
  p { margin: 0 8px 16px; opacity: .7; }
  main { border: 1px solid var(--line); border-radius: 16px; overflow: hidden; }
  button { all: unset; box-sizing: border-box; display: flex; gap: 14px; align-items: center; width: 100%;
    min-height: 64px; padding: 8px 14px; cursor: pointer; }
  button + button { border-block-start: 1px solid var(--line); }
  button:hover, button:focus-visible { background: color-mix(in srgb, CanvasText 7%, Canvas); }
  img, i { width: 44px; height: 44px; border-radius: 50%; flex: none; object-fit: cover; }
  i { display: grid; place-items: center; background: var(--line); font-style: normal; font-weight: 700; }
  span { flex: 1; min-width: 0; }
  b, small { display: block; }
  small { opacity: .65; text-align: end; }
  em { font-style: normal; font-size: 13px; opacity: .7; }
</style>
<h1>اختر حساباً</h1>
<p>للمتابعة إلى زورفا</p>
<main>${rows.join("")}</main>
<script>
  const asked = new URLSearchParams(location.search);
  for (const button of document.querySelectorAll("button")) button.onclick = () => {
    const person = button.value;
    if (!opener) return parent.postMessage({ chosen: person }, location.origin);
    const postBody = "providerId=google.com&id_token=" + encodeURIComponent(person);
    opener.postMessage({ authEvent: { type: asked.get("authType"), eventId: asked.get("eventId"),
      urlResponse: location.origin, sessionId: "s", postBody, tenantId: null, error: null } }, location.origin);
    close();
  };
</script>
</html>`;
}
