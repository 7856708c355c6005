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
    return { status: answer.status, value: JSON.parse(String(answer.body)) as Result & { code?: string } };
  }

  return {
    server,
    ask,
    pass(ms: number): void {
      now += ms;
    },
  };
}
