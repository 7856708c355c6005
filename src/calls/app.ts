import { api, device, whileSignedIn } from "../core/app";
import { createCallEndingQueue } from "./call/endingQueue";

// The app's own set of everything that calls share, made once.

export const callEndingQueue = createCallEndingQueue(device, (id) =>
  // It is carried out even while the page goes away.
  api("/calls", { action: "end", id }, { keepalive: true }),
);

whileSignedIn(() => {
  callEndingQueue.resume();
  return callEndingQueue.endSession;
});
