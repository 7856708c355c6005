import type { AdminOverview } from "../../src/state/fresh/overview";
import type { Account, State } from "./state";

export interface AppRequest {
  method: string;
  /** path and query */
  url: string;
  /** names in lower case */
  headers: Record<string, string>;
  body?: Uint8Array | string;
}

export interface Answer {
  status: number;
  headers: Record<string, string>;
  body: Uint8Array | string;
  /** what happens to the answer on its way */
  fate?: Fate;
}

export type Fate = "cut" | "never" | { late: number };

export type Sentence = [arabic: string, english: string, turkish: string];

/** What every endpoint works with. */
export interface Desk {
  state: State;
  now(): number;
  newId(): string;
  /** Sends a frame to every open socket of these accounts. */
  tell(accounts: Iterable<string>, frame: object): void;
  isConnected(account: string): boolean;
  /** Lets every family of endpoints let go of an account that is about to be deleted. */
  forget(account: string): void;
  /** What the staff's panel shows to one of them, from every family. */
  overview(me: Account): AdminOverview;
  /** all that the server says */
  sentences: Sentence[];
}

export interface OpenCall {
  desk: Desk;
  /** what the path holds where the endpoint's name has a star */
  rest: string;
  headers: Record<string, string>;
  body: Uint8Array;
  /** A field of the JSON body, or else of the query. */
  field(name: string): unknown;
  /** The field as a text, empty when it is none. */
  text(name: string): string;
  /** The field as a number, 0 when it is none. */
  number(name: string): number;
}

export interface Call extends OpenCall {
  me: Account;
}

/**
 * By "METHOD /path", followed by the action where the body names one. A path may end in a star. What an endpoint
 * gives goes out as JSON, `Bytes` as they are.
 */
export type Endpoints = Record<string, (call: Call) => unknown>;
/** The same for requests that need no account. */
export type OpenEndpoints = Record<string, (call: OpenCall) => unknown>;

export class Bytes {
  constructor(
    readonly bytes: Uint8Array | string,
    readonly mime: string,
    readonly headers: Record<string, string> = {},
  ) {}
}

export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
    readonly code?: string,
  ) {
    super(message);
  }
}

export function refuse(status: number, message: string, code?: string): never {
  throw new Refusal(status, message, code);
}

/** Which of a person's phones asks. */
export const phoneOf = ({ headers }: OpenCall): string => headers["x-zorva-device"] ?? "";

/** What opens a group or a channel to whoever has its link: 48 hexadecimal digits. */
export const newToken = ({ newId }: Pick<Desk, "newId">) => `${newId()}${newId()}`.replaceAll("-", "").slice(0, 48);

/** Where links to the app lead. The name before "localhost" belongs to the phone that asks. */
export const siteOf = ({ headers: { host } }: OpenCall) =>
  host ? `http://${host.replace(/^[^.]+\.(?=localhost)/, "")}` : "https://zorva.test";
