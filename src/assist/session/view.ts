import type { Readable } from "../../core/store";
import type { AssistCommand, AssistMark } from "./frames";
import type { AssistPlugin, PhoneApp } from "./plugin";
import type { AssistPause, AssistPerms, AssistScope, AssistSessionRecord } from "./record";

export interface AssistDevice {
  /** the screen is being captured */
  sharing: boolean;
  /** the phone's service is on */
  accessibility: boolean;
  /** Android's API level; 0 outside the Android app, where one can only watch */
  sdk: number;
}

/** All that the screens show of remote help. */
export interface AssistView {
  /** the present session, or the last one until it is dismissed */
  session: AssistSessionRecord | null;
  /** known only where it was made, and only while the session waits */
  code: string;
  /** on the server's clock */
  codeExpiresAt: number;
  /** something the person did is under way */
  busy: boolean;
  /** why the last such thing failed */
  error: string;
  device: AssistDevice;
  /** the phone's apps by name; null until they were loaded */
  apps: readonly PhoneApp[] | null;
  paused: AssistPause | "";
  /** helper: the owner's screen */
  stream: MediaStream | null;
  /** the two phones are connected */
  linked: boolean;
  recovering: boolean;
  /** owner: the screen is being captured for this session */
  sharing: boolean;
  /** owner: the phone lets the helper control it */
  controlOn: boolean;
  micOn: boolean;
  /** whether the other side is heard */
  speakerOn: boolean;
  remoteAudio: MediaStream | null;
  /** owner: the sound of the phone's apps is sent */
  soundOn: boolean;
  /** when a session that nobody uses ends, on this phone's clock; 0 while there is no warning */
  idleEndsAt: number;
  /** the helper may type into password and sign-in fields */
  helperTypes: boolean;
  /** helper: the owner sees what one draws */
  canDraw: boolean;
  /** helper: what became of the last text */
  typeNote: string;
  /** helper: a text is on its way to the owner's phone */
  isTyping: boolean;
  /** this phone is in a call: one speaks there, and not here */
  inCall: boolean;
  ended: { reason: string; by: string } | null;
}

export const initialAssistView: AssistView = {
  session: null,
  code: "",
  codeExpiresAt: 0,
  busy: false,
  error: "",
  device: { sharing: false, accessibility: false, sdk: 0 },
  apps: null,
  paused: "",
  stream: null,
  linked: false,
  recovering: false,
  sharing: false,
  controlOn: false,
  micOn: false,
  speakerOn: true,
  remoteAudio: null,
  soundOn: false,
  idleEndsAt: 0,
  helperTypes: false,
  canDraw: true,
  typeNote: "",
  isTyping: false,
  inCall: false,
  ended: null,
};

/** What a person can do. Nothing here rejects: a failure stands in `error`. */
export interface AssistActions {
  /** the phone's service, for the guide that sets it up */
  nativeHandle(): AssistPlugin | undefined;

  /** owner: makes a code for whoever helps */
  createCode(): Promise<void>;
  cancelCode(): Promise<void>;
  /** helper: comes with a code of six digits */
  join(code: string): Promise<void>;
  /** in a call: offers the own screen, or asks for the other one */
  inviteInCall(callId: string): Promise<void>;
  requestInCall(callId: string): Promise<void>;

  /** owner: lets the helper in, or doesn't */
  consent(scope: AssistScope, app: PhoneApp | null, perms?: AssistPerms): Promise<void>;
  decline(): Promise<void>;
  startSharing(): Promise<void>;
  allowControl(): Promise<void>;
  allowTyping(on: boolean): Promise<void>;
  /** owner: the step that only the owner completes is done */
  handoverDone(): Promise<boolean>;
  /** owner: the session is still wanted */
  stillHere(): void;

  /** helper: false when it wasn't sent */
  sendMark(mark: AssistMark): boolean;
  sendCommand(command: AssistCommand): boolean;

  /** either side takes control back or gives it up */
  stopControl(): Promise<void>;
  setMic(on: boolean): Promise<void>;
  setSpeaker(on: boolean): void;
  setDeviceSound(on: boolean): Promise<void>;
  end(): Promise<void>;
  /** Puts the summary of a session away that is over. */
  dismiss(): void;

  refreshDevice(): Promise<AssistDevice>;
  loadApps(): Promise<void>;
  openAccessibility(): Promise<void>;
  openAppInfo(): Promise<void>;
}

export interface AssistSession extends Readable<AssistView>, AssistActions {
  /** Looks for a session that began on the other phone, unless there is one here. */
  discover(): Promise<void>;
  /** The server has news. */
  hint(): void;
}
