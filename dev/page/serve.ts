/*
 * Answers for two plain papers and two scripts, and passes other requests on. The page's script is
 * put together for each request from the address and the server's present state, while the bundles
 * in it are built once. `send` waits for all parts and joins them into one answer.
 */
import type { ServerResponse } from "node:http";
import { fileURLToPath } from "node:url";
import { storedUser } from "../identity/identity";
import { findPerson } from "../server/people";
import type { AppServer } from "../server/server";
import { phoneNameOf, type StandIn } from "../standIn";
import { bundle } from "./bundle";
import type { Start } from "./page";

const API_KEY = "development";

const PAGE = fileURLToPath(new URL("./page.ts", import.meta.url));
const CODES = fileURLToPath(new URL("../phone/codes.ts", import.meta.url));
const PHONE = fileURLToPath(new URL("../phone/phone.ts", import.meta.url));

/** The server's own pages, which the sign-in screen links to. */
const PAPERS: Record<string, string> = { "/terms": "شروط الاستخدام", "/privacy": "سياسة الخصوصية" };

/** The script that runs before the app. What it does follows from the page's address. */
export function serve(server: AppServer): StandIn {
  // Ready before the first page asks. Should it fail, that page hears of it.
  bundle(PAGE).catch(() => {});
  return {
    async request(request, response, next) {
      // The request holds only a path, which `URL` can't read without a base; the host is not
      // used.
      const { pathname, search, searchParams } = new URL(request.url ?? "/", "http://page");
      const paper = PAPERS[pathname];
      if (paper) {
        response.setHeader("content-type", "text/html; charset=utf-8");
        response.end(`<!doctype html><html lang="ar" dir="rtl"><title>${paper}</title><h1>${paper}</h1>`);
        return;
      }
      if (pathname === "/dev/codes.js") return send(response, [bundle(CODES)], next);
      if (pathname !== "/dev/page.js") return next();
      // Without a person, `user` has no value and the page's script leaves the stored sign-in as
      // it is.
      const person = findPerson(server.state, searchParams.get("as") ?? "");
      const start: Start = {
        search,
        apiKey: API_KEY,
        user: person && storedUser(person, API_KEY, server.now()),
        isOnline: !server.state.settings.cutOff.includes(phoneNameOf(request)),
        lang: searchParams.get("lang"),
        mode: searchParams.get("mode"),
      };
      // The order matters: the bundle reads `window.devStart` as soon as it runs.
      const scripts = [`window.devStart = ${JSON.stringify(start)};`, bundle(PAGE)];
      if (searchParams.has("phone")) scripts.push(bundle(PHONE));
      return send(response, scripts, next);
    },
  };
}

async function send(
  response: ServerResponse,
  scripts: (string | Promise<string>)[],
  fail: (error: unknown) => void,
): Promise<void> {
  try {
    // Keeps the order of the parts and takes plain text as well as promises. Nothing is written
    // before all are ready, so a failed build can still go to `fail`.
    const code = await Promise.all(scripts);
    response.setHeader("content-type", "text/javascript; charset=utf-8");
    response.setHeader("cache-control", "no-store");
    response.end(code.join("\n"));
  } catch (error) {
    fail(error);
  }
}
