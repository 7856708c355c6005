import { seedTown } from "./seed/town";
import { createAppServer } from "./server";
import { makeIdToken } from "./tokens";

type Body = Record<string, unknown> | Uint8Array;

/** The town's server at nine in the morning, with a clock that stands until `pass` moves it. */
export function openServer() {
  let now = Date.UTC(2027, 0, 4, 9);
  const server = createAppServer({ now: () => now, random: Math.random, seed: seedTown });

  /** Asks in a person's name: with a body it is a POST. */
  function ask<Result>(who: string, path: string, body?: Body, more: Record<string, string> = {}) {
    const token = makeIdToken({ account: `user-${who}`, signedInAt: now }, now);
    const type = body instanceof Uint8Array ? "application/octet-stream" : "application/json";
    const answer = server.handle({
      method: body ? "POST" : "GET",
      url: `/api${path}`,
      headers: { authorization: `Bearer ${token}`, "content-type": type, ...more },
      body: body instanceof Uint8Array ? body : body && JSON.stringify(body),
    });
    const text = typeof answer.body === "string" ? answer.body : Buffer.from(answer.body).toString();
    const isJson = answer.headers["content-type"]?.startsWith("application/json");
    return {
      status: answer.status,
      headers: answer.headers,
      text,
      value: (isJson ? JSON.parse(text) : {}) as Result & { code?: string },
    };
  }

  /** What the server tells a person over a live socket from now on. */
  function hear(who: string): Record<string, unknown>[] {
    const heard: Record<string, unknown>[] = [];
    const token = makeIdToken({ account: `user-${who}`, signedInAt: now }, now);
    server.connect(token, { send: (text) => heard.push(JSON.parse(text)), close: () => {} });
    return heard;
  }

  return {
    server,
    ask,
    hear,
    pass(ms: number): void {
      now += ms;
    },
  };
}
