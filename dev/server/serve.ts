import type { IncomingMessage, ServerResponse } from "node:http";
import { WebSocketServer } from "ws";
import type { StandIn } from "../standIns";
import type { Answer } from "./call";
import type { AppServer } from "./server";

const SUBPROTOCOL = "zorva";

/** The app server over HTTP. People and tests make it misbehave with a POST to `/dev/control`. */
export function serve(server: AppServer): StandIn {
  const sockets = new WebSocketServer({ noServer: true, handleProtocols: () => SUBPROTOCOL });
  return {
    async request(request, response, next) {
      const path = request.url ?? "/";
      if (path === "/dev/control") return control(server, await readBody(request), response);
      if (path !== "/health" && !path.startsWith("/api/")) return next();
      try {
        const headers = Object.fromEntries(Object.entries(request.headers).map(([name, value]) => [name, `${value}`]));
        const body = await readBody(request);
        send(response, server.handle({ method: request.method ?? "GET", url: path, headers, body }));
      } catch (error) {
        next(error);
      }
    },

    upgrade(request, socket, head) {
      if (request.url !== "/api/live") return;
      const protocols = request.headers["sec-websocket-protocol"]?.split(/, */) ?? [];
      const token = protocols.find((protocol) => protocol.startsWith("auth."))?.slice("auth.".length) ?? "";
      sockets.handleUpgrade(request, socket, head, (client) => {
        const connection = server.connect(token, {
          send: (text) => client.send(text),
          close: (code, reason) => client.close(code, reason),
        });
        if (!connection) return client.close(1008, "unauthorized");
        client.on("message", (data) => connection.hear(String(data)));
        client.on("close", connection.closed);
      });
    },
  };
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

function control(server: AppServer, body: Uint8Array, response: ServerResponse): void {
  try {
    sendJson(response, 200, server.control(JSON.parse(Buffer.from(body).toString())));
  } catch (error) {
    sendJson(response, 400, { error: String(error) });
  }
}

function send(response: ServerResponse, { status, headers, body, fate }: Answer): void {
  if (fate === "never") return;
  if (typeof fate === "object") {
    setTimeout(() => send(response, { status, headers, body }), fate.late);
    return;
  }
  const bytes = Buffer.from(body);
  response.writeHead(status, { ...headers, "content-length": bytes.length });
  if (fate !== "cut") response.end(bytes);
  else response.write(bytes.subarray(0, bytes.length / 2), () => response.destroy());
}
