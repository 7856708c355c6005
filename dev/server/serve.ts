/*
 * Carries requests and live sockets from Node to the app server and its answers back. A request is
 * read whole, handed to `server.handle`, and sent with whatever fate the answer bears. A socket is
 * accepted first and then bound to a connection, with its phone's name remembered, so that a later
 * control command can cut that phone off.
 */
import type { IncomingMessage, ServerResponse } from "node:http";
import { type WebSocket, WebSocketServer } from "ws";
import { phoneNameOf, type StandIn } from "../standIn";
import type { Answer, AppRequest } from "./call";
import type { AppServer } from "./server";

const SUBPROTOCOL = "zorva";

/**
 * The app server over HTTP. People and tests make it misbehave with a `Command` sent to `/dev/control`:
 * curl localhost:5173/dev/control -d '{"next": {"path": "/messages", "method": "POST", "fate": "cut"}}'
 */
export function serve(server: AppServer): StandIn {
  // The handshake names the plain subprotocol, not the entry in the client's list that holds the
  // token.
  const sockets = new WebSocketServer({ noServer: true, handleProtocols: () => SUBPROTOCOL });
  const phones = new WeakMap<WebSocket, string>();

  async function control(request: IncomingMessage, response: ServerResponse): Promise<void> {
    try {
      const result = server.control(JSON.parse(Buffer.from(await readBody(request)).toString()));
      // Read after the command has run, because a reset replaces the whole state, settings
      // included.
      const { cutOff } = server.state.settings;
      for (const client of sockets.clients) if (cutOff.includes(phones.get(client) ?? "")) client.terminate();
      sendJson(response, 200, result);
    } catch (error) {
      sendJson(response, 400, { error: String(error) });
    }
  }

  return {
    async request(request, response, next) {
      const path = request.url ?? "/";
      if (path === "/dev/control") return control(request, response);
      // `/health` and `/admin` must end there, even without a query; other paths go on to `next`.
      if (!/^\/(health$|api\/|admin$|download\/)/.test(path)) return next();
      try {
        send(response, server.handle(await readRequest(request)));
      } catch (error) {
        // A phone that hangs up, as a paused upload does, is no fault of the server.
        if (request.complete) next(error);
      }
    },

    upgrade(request, socket, head) {
      if (request.url !== "/api/live") return;
      const protocols = request.headers["sec-websocket-protocol"]?.split(/, */) ?? [];
      // A browser can't set headers on a WebSocket, so the token comes as a subprotocol: "zorva,
      // auth.abc" gives "abc".
      const token = protocols.find((protocol) => protocol.startsWith("auth."))?.slice("auth.".length) ?? "";
      sockets.handleUpgrade(request, socket, head, (client) => {
        const connection = server.connect(token, {
          send: (text) => client.send(text),
          close: (code, reason) => client.close(code, reason),
        });
        phones.set(client, phoneNameOf(request));
        // Refusing after the handshake lets the client see a close code and a reason.
        if (!connection) return client.close(1008, "unauthorized");
        client.on("message", (data) => connection.hear(String(data)));
        client.on("close", connection.closed);
      });
    },
  };
}

export async function readRequest(request: IncomingMessage): Promise<AppRequest> {
  const headers = Object.fromEntries(Object.entries(request.headers).map(([name, value]) => [name, `${value}`]));
  return { method: request.method ?? "GET", url: request.url ?? "/", headers, body: await readBody(request) };
}

export async function readBody(request: IncomingMessage): Promise<Uint8Array> {
  const parts: Buffer[] = [];
  for await (const part of request) parts.push(part);
  return Buffer.concat(parts);
}

export function sendJson(response: ServerResponse, status: number, value: unknown): void {
  response.writeHead(status, { "content-type": "application/json; charset=utf-8" });
  response.end(JSON.stringify(value));
}

export function send(response: ServerResponse, { status, headers, body, fate }: Answer): void {
  // The response is left open, so the phone waits until it gives up by itself.
  if (fate === "never") return;
  if (typeof fate === "object") {
    // The second call passes no fate, so it goes straight on to writing.
    setTimeout(() => send(response, { status, headers, body }), fate.late);
    return;
  }
  const bytes = Buffer.from(body);
  response.writeHead(status, { ...headers, "content-length": bytes.length });
  // The length announced is that of the whole body. For a cut answer of 5 bytes, 2 are written,
  // and the connection is destroyed once they are out, so the phone sees a body that broke off.
  if (fate !== "cut") response.end(bytes);
  else response.write(bytes.subarray(0, bytes.length / 2), () => response.destroy());
}
