// Runs in the page before the app: tells it where its servers are, and opens it as a given person.
import type {} from "../../src/core/site";
import { offerAccountWindow } from "./accountWindow";

export interface Start {
  search: string;
  apiKey: string;
  /** the signed-in user as the identity client keeps it */
  user?: { uid: string };
  isOnline: boolean;
  lang: string | null;
  mode: string | null;
}

declare global {
  interface Window {
    devStart: Start;
    /** Tells the app that the phone has a network, or has lost it. */
    setOnline(isOnline: boolean): void;
  }
}

/** The questions of a first run, with the answers that end them. */
const ANSWERED = { "zorva2.permissions-seen": "1" };

const { search, apiKey, user, isOnline, lang, mode } = window.devStart;

window.zorvaSite = {
  serverOrigin: location.origin,
  identityEmulator: location.origin,
  tileOrigin: `${location.origin}/dev/tiles`,
  // Another origin, as in life.
  playerOrigin: `http://players.localhost:${location.port}`,
  googleClientId: "1-development.apps.googleusercontent.com",
  identity: { apiKey },
};
offerAccountWindow();
// Pages that have no such workers, as on the network, see no films.
void navigator.serviceWorker?.register("/dev/films/worker.js", { scope: "/" }).catch(() => {});

window.setOnline = (value) => {
  Object.defineProperty(navigator, "onLine", { value, configurable: true });
  window.dispatchEvent(new Event(value ? "online" : "offline"));
};
if (!isOnline) window.setOnline(false);

// Once for a window and an address: what the person does afterwards survives a reload.
if (search && sessionStorage.getItem("dev.start") !== search) {
  sessionStorage.setItem("dev.start", search);
  // Another tab holds the database of whoever is in already.
  if (user && JSON.parse(localStorage.getItem("zorva.profile.v1") ?? "{}").id !== user.uid) {
    // The client takes its user from here when its own database has none.
    indexedDB.deleteDatabase("firebaseLocalStorageDb");
    localStorage.removeItem("phone.secure");
    localStorage.setItem(`firebase:authUser:${apiKey}:[DEFAULT]`, JSON.stringify(user));
    for (const [key, value] of Object.entries(ANSWERED)) localStorage.setItem(key, value);
  }
  if (lang) localStorage.setItem("zorva-lang", lang);
  if (mode) {
    const prefs = JSON.parse(localStorage.getItem("zorva2.prefs.v1") ?? "{}");
    localStorage.setItem("zorva2.prefs.v1", JSON.stringify({ ...prefs, mode }));
  }
}
