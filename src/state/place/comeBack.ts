import { beforeRestart } from "../../core/restart";
import { account, place } from "../app";

const KEY = "zorva.come-back";

beforeRestart(() => {
  try {
    sessionStorage.setItem(KEY, JSON.stringify({ user: account.get().user.id, place: place.get() }));
  } catch {
    // The person finds the way alone.
  }
});

/** After a new start that the app made itself, one is where one was. */
export function comeBack(): void {
  try {
    const kept = JSON.parse(sessionStorage.getItem(KEY) ?? "null");
    sessionStorage.removeItem(KEY);
    if (kept?.user === account.get().user.id && account.get().signedIn) place.go(kept.place.page, kept.place);
  } catch {
    // Home is a good place, too.
  }
}
