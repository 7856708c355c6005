// Rules that would hold the page up for seconds run in one worker, one after the other. Each folder of tools keeps its own
// in `longRules.ts`: plain functions that know neither page nor React.
//
//   const long = longRules<typeof import("./longRules")>("sound");
//   cleaned.run(() => long("reduceNoise", samples, strength));

export interface Question {
  id: number;
  folder: string;
  name: string;
  given: unknown[];
}

export interface Answer {
  id: number;
  result?: unknown;
  /** the code with which the rule has failed */
  error?: string;
}

type Rule = (...given: never[]) => unknown;

interface Waiting {
  resolve(result: unknown): void;
  reject(error: Error): void;
}

const waiting = new Map<number, Waiting>();
let worker: Worker | undefined;
let asked = 0;

export const longRules =
  <Rules extends Record<keyof Rules, Rule>>(folder: string) =>
  <Name extends keyof Rules & string>(name: Name, ...given: Parameters<Rules[Name]>) =>
    ask({ id: ++asked, folder, name, given }) as Promise<Awaited<ReturnType<Rules[Name]>>>;

function ask(question: Question): Promise<unknown> {
  worker ??= startWorker();
  worker.postMessage(question);
  return new Promise((resolve, reject) => waiting.set(question.id, { resolve, reject }));
}

function startWorker(): Worker {
  const started = new Worker(new URL("./worker.ts", import.meta.url), { type: "module" });
  started.onmessage = ({ data: { id, result, error } }: MessageEvent<Answer>) => {
    const asker = waiting.get(id);
    waiting.delete(id);
    if (error === undefined) asker?.resolve(result);
    else asker?.reject(new Error(error));
  };
  // Its file was lost, or the phone had no memory left: the next question starts another one.
  started.onerror = () => {
    started.terminate();
    worker = undefined;
    for (const { reject } of waiting.values()) reject(new Error("worker"));
    waiting.clear();
  };
  return started;
}
