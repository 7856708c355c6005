import { api } from "../../core/app";
import { listen, type StepUpRequest, type Undo } from "../../core/events";
import { ApiError } from "../../core/server/answer";
import { createStore, type Readable } from "../../core/store";

interface StepUp extends Readable<readonly StepUpRequest[]> {
  /** Takes the requests that need a second step; the undo refuses those still waiting. */
  start(): Undo;
  /** One right code lets every waiting request go on, also those that came while it was checked. */
  confirm(code: string): Promise<void>;
  cancel(): void;
}

export function createStepUp(): StepUp {
  const waiting = createStore<readonly StepUpRequest[]>([]);
  const settle = (answer: (request: StepUpRequest) => void) => {
    const requests = waiting.get();
    waiting.set([]);
    requests.forEach(answer);
  };
  const cancel = () => settle(({ reject }) => reject(new ApiError("أُلغي التحقق.", 403)));
  return {
    ...waiting,
    start() {
      const stop = listen("step-up", (request) => waiting.set((now) => [...now, request]));
      return () => {
        stop();
        cancel();
      };
    },
    async confirm(code) {
      await api("/account-security", { action: "2fa-verify", code });
      settle(({ resolve }) => resolve());
    },
    cancel,
  };
}
