/** What differs from one deployment to the next. */
export interface Site {
  /** the app server; empty: the page's own origin, and inside the phone's shell the public site */
  serverOrigin: string;
  /** where the phone turns when the public site doesn't answer; empty: nowhere */
  fallbackOrigin: string;
  /** the public site: friend links, invitations and the app's package */
  publicOrigin: string;
  apkAddress: string;
  /** the service that serves the map's pictures as `/zoom/column/row.png` */
  tileOrigin: string;
  /** where outside players load from, as in `<origin>/<their host>/<path>`; empty: their public addresses */
  playerOrigin: string;
  /** the maps service that a place opens in */
  mapsOrigin: string;
  /** the web client id of the Google sign-in */
  googleClientId: string;
  /** the one staff code kept for the owner */
  ownerStaffCode: string;
  /** where this app's own code lies, as "owner/name" */
  sourceRepository: string;
  identity: IdentitySettings;
  /** a stand-in for the identity service, in development */
  identityEmulator: string;
}

interface IdentitySettings {
  apiKey: string;
  authDomain: string;
  projectId: string;
  appId: string;
  storageBucket?: string;
  messagingSenderId?: string;
  measurementId?: string;
  databaseURL?: string;
}

declare global {
  interface Window {
    /** Set by the page before the app loads, so that one build serves more than one place. */
    zorvaSite?: Partial<Omit<Site, "identity">> & { identity?: Partial<IdentitySettings> };
  }
}

const env: Record<string, string | undefined> = import.meta.env;
const given = typeof window === "undefined" ? {} : (window.zorvaSite ?? {});
const withoutSlash = (origin: string) => origin.replace(/\/+$/, "");

const identityEmulator = given.identityEmulator ?? env.VITE_IDENTITY_EMULATOR ?? "";
const standIn = identityEmulator && "development";
const publicOrigin = withoutSlash(given.publicOrigin ?? env.VITE_PUBLIC_ORIGIN ?? "https://zorva.example");

export const site: Site = {
  serverOrigin: withoutSlash(given.serverOrigin ?? env.VITE_SERVER_ORIGIN ?? ""),
  fallbackOrigin: withoutSlash(given.fallbackOrigin ?? env.VITE_FALLBACK_ORIGIN ?? ""),
  publicOrigin,
  apkAddress: given.apkAddress ?? env.VITE_APK_ADDRESS ?? `${publicOrigin}/zorva.apk`,
  tileOrigin: withoutSlash(given.tileOrigin ?? env.VITE_TILE_ORIGIN ?? "https://tile.openstreetmap.org"),
  playerOrigin: withoutSlash(given.playerOrigin ?? env.VITE_PLAYER_ORIGIN ?? ""),
  mapsOrigin: withoutSlash(given.mapsOrigin ?? env.VITE_MAPS_ORIGIN ?? "https://www.google.com"),
  googleClientId: given.googleClientId ?? env.VITE_GOOGLE_CLIENT_ID ?? "",
  ownerStaffCode: given.ownerStaffCode ?? env.VITE_OWNER_STAFF_CODE ?? "ZV-1000",
  sourceRepository: given.sourceRepository ?? env.VITE_SOURCE_REPOSITORY ?? "zorva/app",
  identityEmulator,
  // Without a key, domain, project and app there is no sign-in; the stand-in takes any.
  identity: {
    apiKey: env.VITE_IDENTITY_API_KEY ?? standIn,
    authDomain: env.VITE_IDENTITY_AUTH_DOMAIN ?? standIn,
    projectId: env.VITE_IDENTITY_PROJECT_ID ?? standIn,
    appId: env.VITE_IDENTITY_APP_ID ?? standIn,
    storageBucket: env.VITE_IDENTITY_STORAGE_BUCKET,
    messagingSenderId: env.VITE_IDENTITY_SENDER_ID,
    measurementId: env.VITE_IDENTITY_MEASUREMENT_ID,
    databaseURL: env.VITE_IDENTITY_DATABASE_URL,
    ...given.identity,
  },
};

const { apiKey, authDomain, projectId, appId } = site.identity;
/** Whether this build can sign anybody in. */
export const hasIdentity = Boolean(apiKey && authDomain && projectId && appId);
