import type { CallMode, LiveEvent, Person, SharedContent } from "./records";

/** Two callbacks that settle a waiting request once the second step was verified or refused. */
export interface StepUpRequest {
  resolve(): void;
  reject(error: Error): void;
}

/** Every window event of the app with the type of its detail. On the window each is called "zorva:<name>". */
export interface AppEvents {
  /** the back button or gesture; the first open layer cancels it and closes itself */
  back: undefined;
  live: LiveEvent;
  /** a new message or read mark arrived */
  push: undefined;
  typing: undefined;
  /** whether the live connection stands now */
  "live-state": boolean;
  /** a question of the app has come through to the server, and its answer back */
  "server-answered": undefined;
  "voice-call": Person & { mode: CallMode };
  "call-answer": undefined;
  /** a medium started, be it an element or the film of an outside player; null stops them all */
  "audio-playing": object | null;
  "chat-action": { key: string; action: string; seconds?: number };
  /** detail: the chat key */
  "chat-cleared": string;
  /** detail: the chat key */
  wallpaper: string;
  "watch-link": { url: string };
  shared: SharedContent;
  "step-up": StepUpRequest;
  "update-required": undefined;
  "session-revoked": { message: string };
  banned: { message: string };
  look: undefined;
  scheme: undefined;
  /** detail: the percent */
  "text-size": number;
  /** detail: the highest frame rate that the app wants, 0 for no limit */
  refresh: number;
  "perf-report": undefined;
  "quick-privacy-lock": undefined;
  /** the app's own lock has closed over the page, by hand or by itself */
  locked: undefined;
  syria: undefined;
  "group-call-pick": undefined;
  "group-call-start": { userIds: string[] };
  "draft-privacy": unknown;
  "contact-hours": unknown;
  "assistant-prefs": unknown;
}

export type EventName = keyof AppEvents;
export type Undo = () => void;

/** One undo for many. */
export const undoAll =
  (undos: readonly (Undo | undefined)[]): Undo =>
  () => {
    for (const undo of undos) undo?.();
  };

type Detail<Name extends EventName> = AppEvents[Name] extends undefined ? [] : [detail: AppEvents[Name]];

export interface Events {
  /** Gives false when a listener cancelled the event. */
  emit<Name extends EventName>(name: Name, ...detail: Detail<Name>): boolean;
  listen<Name extends EventName>(
    name: Name,
    run: (detail: AppEvents[Name], event: CustomEvent<AppEvents[Name]>) => void,
  ): Undo;
}

export function createEvents(target: EventTarget): Events {
  return {
    emit: (name, ...[detail]) =>
      target.dispatchEvent(new CustomEvent(`zorva:${name}`, { detail, cancelable: name === "back" })),
    listen(name, run) {
      const hear = (event: Event) => {
        const heard = event as CustomEvent<AppEvents[typeof name]>;
        run(heard.detail, heard);
      };
      target.addEventListener(`zorva:${name}`, hear);
      return () => target.removeEventListener(`zorva:${name}`, hear);
    },
  };
}

/** The page's own events. Code that also runs without a page gets `events` from its device instead. */
export const { emit, listen } = createEvents(typeof window === "undefined" ? new EventTarget() : window);
