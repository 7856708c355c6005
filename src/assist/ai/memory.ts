import { createQuestion, type Question } from "../../core/question";
import type { Server } from "../../core/server/server";

export interface AssistantMemory {
  notes: string;
  enabled: boolean;
  /** false while the person has never said whether they want it */
  asked: boolean;
}

export interface Memory extends Question<AssistantMemory> {
  enable(enabled: boolean): Promise<void>;
  clear(): Promise<void>;
  learn(user: string, reply: string): Promise<void>;
}

/** What the server keeps about the person, as far as they agree. `whose` changes with the account. */
export function createMemory({ api }: Pick<Server, "api">, whose: () => unknown): Memory {
  const kept = createQuestion(() => api<AssistantMemory>("/ai/memory", { action: "get" }), { whose });

  /** Shows at once what the person wants, and takes it back when the server doesn't hear of it. */
  async function change(next: Partial<AssistantMemory>, wish: object): Promise<void> {
    const owner = whose();
    const before = kept.get().answer;
    kept.change((now) => ({ ...now, ...next }));
    try {
      await api("/ai/memory", wish);
    } catch {
      if (owner !== whose() || !before) return;
      kept.change(() => before);
      await kept.load();
    }
  }

  return {
    ...kept,
    enable: (enabled) => change({ enabled, asked: true }, { action: "toggle", enabled }),
    clear: () => change({ notes: "" }, { action: "clear" }),
    async learn(user, reply) {
      if (!kept.get().answer?.enabled) return;
      try {
        await api("/ai/memory", { action: "learn", user, reply });
      } catch {
        // It learns from the next one.
      }
      await kept.load();
    },
  };
}
