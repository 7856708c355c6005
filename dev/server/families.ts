import type { AdminOverview } from "../../src/state/fresh/overview";
import type { Call, Desk, Endpoints, OpenEndpoints, Sentence } from "./call";
import type { State } from "./state";

// A new family of endpoints is one new file, or folder, in `endpoints/`; nothing else is edited. Its files export what
// `Family` names. What it remembers, with its types and how it looks when empty, is `records(…)` of `state.ts`.

export interface Family {
  endpoints?: Endpoints;
  openEndpoints?: OpenEndpoints;
  /** what the town has of it at the start; people, chats and files are there already */
  seed?(town: Town): void;
  /** does what has come due; runs before each request */
  due?(desk: Desk): void;
  /** lets go of an account that is about to be deleted */
  forget?(desk: Desk, account: string): void;
  /** What the staff's panel shows of it, as far as this person may see it. Their `summary` is put together. */
  overview?(staff: Pick<Call, "desk" | "me">): AdminOverview;
  /** what it says */
  sentences?: Sentence[];
}

export interface Town {
  state: State;
  now: number;
  newId(): string;
}

export const families = Object.values(
  import.meta.glob<Family>(["./endpoints/**/*.ts", "!**/*.test.ts"], { eager: true }),
);
