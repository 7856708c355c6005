import { browserClock, createBrowserDevice } from "./device/browser";
import { createIdentityService } from "./identity/auth";
import { untilPainted } from "./painted";
import { createLiveEvents } from "./server/liveEvents";
import { createLiveSocket, openLiveConnection } from "./server/liveSocket";
import { createServer } from "./server/server";
import { hasIdentity, site } from "./site";
import { createStorage } from "./storage/storage";

// The app's own set of everything that core offers, made once over the phone it runs on.

const identityService = createIdentityService(browserClock, hasIdentity ? loadIdentityClient : undefined);
export const { identityAuth, ensureIdentityPersistence } = identityService;
export const device = createBrowserDevice(identityService.identity);

export const storage = createStorage(device);
export const {
  deviceOwner,
  endSession,
  localKeys,
  localRead,
  localRemove,
  localWrite,
  onSessionWipe,
  rowSealing,
  sealLegacyCache,
  secureStoreUsable,
  setSessionIdentity,
  snapshotKey,
  whileSignedIn,
  wipeLocalSession,
} = storage;
/** Grows when the account on this device changes or its data is wiped. What began in an older one is dropped. */
export const sessionGeneration = storage.generation;

/** A large part of the app: a known person sees the app before its code is read. */
async function loadIdentityClient() {
  await untilPainted();
  const { createIdentityClient } = await import("./identity/client");
  return createIdentityClient(site, device, secureStoreUsable);
}

export const server = createServer(device, storage, {
  origin: site.serverOrigin || (device.native.shell ? site.publicOrigin : device.page.origin),
  publicOrigin: site.publicOrigin,
  fallbackOrigin: site.fallbackOrigin,
  onOrigin(origin) {
    serverOrigin = origin;
  },
});
export let serverOrigin: string = server.origin();
export const {
  api,
  apiFetch,
  cached,
  checkApiResponse,
  ensureServerOrigin,
  gameResourceAccess,
  identityHeaders,
  noteServerFeatures,
  privateFile,
  serverFetch,
  serverHas,
} = server;

// The answer empties the browser's store of files. It heeds that only where cookies may go along.
onSessionWipe(() => device.network.fetch(`${serverOrigin}/api/goodbye`, { mode: "no-cors", credentials: "include" }));

const liveEvents = createLiveEvents(device);
export const { isTyping } = liveEvents;
export const liveSocket = createLiveSocket({
  open: () => openLiveConnection(device, server),
  onEvent: liveEvents.routeLiveEvent,
  onState: (connected) => device.events.emit("live-state", connected),
  clock: device.clock,
  random: device.random,
});
export const sendTyping = liveSocket.typing;
export const isLiveConnected = liveSocket.isConnected;
