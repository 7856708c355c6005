import type { Device } from "../../src/core/device";
import { createLiveEvents } from "../../src/core/server/liveEvents";
import { createLiveSocket, openLiveConnection } from "../../src/core/server/liveSocket";
import { createServer, type Server } from "../../src/core/server/server";
import { createStorage, type Storage } from "../../src/core/storage/storage";
import type { createSimulatedTown } from "./town";

type Phone = ReturnType<ReturnType<typeof createSimulatedTown>["phone"]>;

const createLive = (device: Device, server: Server) =>
  createLiveSocket({
    open: () => openLiveConnection(device, server),
    onEvent: createLiveEvents(device).routeLiveEvent,
    onState: () => {},
    clock: device.clock,
    random: device.random,
  });

/** What every app begins with: its storage, its server and the live connection, for whoever is signed in. */
export function startSession(device: Device) {
  const storage = createStorage(device);
  const { origin } = device.page;
  const server = createServer(device, storage, { origin, publicOrigin: "" });
  const live = createLive(device, server);
  const follow = () => {
    live.stop();
    if (device.page.visible() && device.identity.userId()) live.start();
  };
  device.page.onVisibility(follow);
  const enter = (id = "") => {
    storage.setSessionIdentity(id);
    follow();
  };
  enter(device.identity.userId());
  device.identity.onChange(enter);
  return { storage, server, live, api: server.api };
}

/** Signs out as a person does, and leaves nothing behind. The page may be opened anew meanwhile. */
export async function signOut(phone: Phone, storage: () => Storage): Promise<void> {
  await Promise.race([storage().endSession(), new Promise<void>((go) => void phone.device.clock.after(5_000, go))]);
  phone.signIn(undefined);
  storage().setSessionIdentity("");
  await storage().wipeLocalSession();
}

/** Something else than usual happens to the next request of this kind. */
function meddle({ network }: Device, action: string, handle: Device["network"]["fetch"]): void {
  const { fetch } = network;
  network.fetch = (url, init) => {
    if (!String(init?.body).includes(`"action":"${action}"`)) return fetch(url, init);
    network.fetch = fetch;
    return handle(url, init);
  };
}

/** It never reaches the server. */
export const loseRequest = (device: Device, action: string) =>
  meddle(device, action, () => Promise.reject(new TypeError("lost")));

/** The server gets it, but its answer never arrives. */
export const loseAnswer = (device: Device, action: string) =>
  meddle(device, action, async (url, init) => {
    await device.network.fetch(url, init);
    return new Promise((_, fail) => init?.signal?.addEventListener("abort", () => fail(new TypeError("lost"))));
  });
