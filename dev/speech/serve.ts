import { createServer } from "node:http";
import { readRequest, send } from "../server/serve";
import type { StandIn } from "../standIn";
import { answerSpeech, CODE } from "./engine";

const PORT = 43782;

/** The port is the one that the app knows. Where another program has it, the app runs without the engine. */
export function serve(): StandIn {
  return {
    open(log) {
      const engine = createServer(async (request, response) => {
        try {
          send(response, answerSpeech(await readRequest(request)));
        } catch {
          // What isn't sound, or was broken off, gets no answer.
          response.destroy();
        }
      });
      engine.on("error", () => log(`  Speech engine    off: port ${PORT} is taken`));
      engine.listen(PORT, "127.0.0.1", () => log(`  Speech engine    code ${CODE}`));
      return () => {
        engine.close();
        engine.closeAllConnections();
      };
    },
  };
}
