/*
 * Connects the identity answers to the dev server: the emulator's handler path gets the account
 * chooser, the two Google API paths go to answerIdentity, and other requests move on through next.
 */
import { readBody, sendJson } from "../server/serve";
import type { AppServer } from "../server/server";
import type { StandIn } from "../standIn";
import { chooserPage } from "./chooser";
import { answerIdentity } from "./identity";

/** The identity service where its own client library looks for an emulator. */
export function serve(server: AppServer): StandIn {
  return {
    async request(request, response, next) {
      // The base is there only so that a relative address can be parsed.
      const url = new URL(request.url ?? "/", "http://page");
      if (url.pathname === "/emulator/auth/handler") {
        response.setHeader("content-type", "text/html; charset=utf-8");
        response.end(chooserPage([...server.state.accounts.values()]));
        return;
      }
      // "/securetoken.googleapis.com/v1/token" yields "token".
      const operation = /^\/(?:identitytoolkit|securetoken)\.googleapis\.com\/v1\/(.+)$/.exec(url.pathname)?.[1];
      if (!operation) return next();
      const body = Buffer.from(await readBody(request)).toString();
      const answer = answerIdentity(server, operation, body);
      sendJson(response, "error" in answer ? 400 : 200, answer);
    },
  };
}
