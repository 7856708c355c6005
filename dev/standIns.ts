import type { IncomingMessage } from "node:http";
import { addCrowd } from "./server/seed/crowd";
import { seedTown } from "./server/seed/town";
import { type AppServer, createAppServer } from "./server/server";
import { isOnNetwork, phoneNameOf, type StandIn } from "./standIn";

/** A folder of `dev/` joins in with a `serve.ts` that exports a `serve` like this. */
const folders = import.meta.glob<{ serve(server: AppServer): StandIn }>("./*/serve.ts", { eager: true });

/** With CROWD set, people live here whose lists and chats are as long as they get. */
const seed: typeof seedTown = (now, newId) => {
  const town = seedTown(now, newId);
  if (process.env.CROWD) addCrowd(town, now, newId);
  return town;
};

/** All of them around one app server of their own. */
export function createStandIns(): Required<StandIn> {
  const server = createAppServer({ now: Date.now, random: Math.random, seed });
  const all = Object.values(folders).map(({ serve }) => serve(server));
  const isCutOff = (request: IncomingMessage) =>
    isOnNetwork(request) && server.state.settings.cutOff.includes(phoneNameOf(request));
  return {
    request(request, response, next) {
      if (isCutOff(request)) {
        request.socket.destroy();
        return;
      }
      const ask = (index: number): void => {
        const one = all[index];
        if (!one) next();
        else if (!one.request) ask(index + 1);
        else one.request(request, response, (error) => (error ? next(error) : ask(index + 1)));
      };
      ask(0);
    },
    upgrade(request, socket, head) {
      if (isCutOff(request)) socket.destroy();
      else for (const one of all) one.upgrade?.(request, socket, head);
    },
    open(log) {
      const closes = all.map((one) => one.open?.(log));
      return () => {
        for (const close of closes) close?.();
      };
    },
  };
}
