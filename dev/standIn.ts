import type { IncomingMessage, ServerResponse } from "node:http";
import type { Duplex } from "node:stream";

/** One thing that the app finds around itself, as the development server answers for it. */
export interface StandIn {
  request?(request: IncomingMessage, response: ServerResponse, next: (error?: unknown) => void): void;
  /** Takes a WebSocket over, or leaves it to others. */
  upgrade?(request: IncomingMessage, socket: Duplex, head: Buffer): void;
  /** Opens a port of its own beside the development server's, and gives what closes it. */
  open?(log: (line: string) => void): () => void;
}

/** What the phone fetches over the network; the app's own files lie on it. */
export const isOnNetwork = ({ url = "" }: IncomingMessage) =>
  /^\/(?:api|health|admin|download|identitytoolkit|securetoken|dev\/tiles)\b/.test(url);

/** A phone is known by the name that stands before "localhost" in its address. */
export const phoneNameOf = (request: IncomingMessage) => request.headers.host?.split(/[.:]/)[0] ?? "";
