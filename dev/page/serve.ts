import { fileURLToPath } from "node:url";
import { storedUser } from "../identity/identity";
import { findPerson } from "../server/people";
import type { AppServer } from "../server/server";
import { phoneNameOf, type StandIn } from "../standIns";
import { bundle } from "./bundle";
import type { Start } from "./page";

const API_KEY = "development";

const fileHere = (name: string) => fileURLToPath(new URL(name, import.meta.url));

/** The script that runs before the app. What it does follows from the page's address. */
export function serve(server: AppServer): StandIn {
  return {
    async request(request, response, next) {
      const { pathname, search, searchParams } = new URL(request.url ?? "/", "http://page");
      if (pathname !== "/dev/page.js") return next();
      const person = findPerson(server.state, searchParams.get("as") ?? "");
      const start: Start = {
        search,
        apiKey: API_KEY,
        user: person && storedUser(person, API_KEY, Date.now()),
        isOnline: !server.state.settings.cutOff.includes(phoneNameOf(request)),
        lang: searchParams.get("lang"),
        mode: searchParams.get("mode"),
      };
      try {
        const scripts = [bundle(fileHere("./page.ts"))];
        if (searchParams.has("phone")) scripts.push(bundle(fileHere("../phone/phone.ts")));
        const code = await Promise.all(scripts);
        response.setHeader("content-type", "text/javascript; charset=utf-8");
        response.setHeader("cache-control", "no-store");
        response.end([`window.devStart = ${JSON.stringify(start)};`, ...code].join("\n"));
      } catch (error) {
        next(error);
      }
    },
  };
}
