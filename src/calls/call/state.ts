import type { CallMode, Person } from "../../core/records";
import type { LinkGrade } from "../../media/link/link";
import type { CallRecord } from "../records";
import type { MediaRouteMode } from "./mediaRoutePlan";

export type CallState =
  | { step: "idle" }
  /** the microphone is opened, and ways to this phone are looked for */
  | { step: "preparing"; peer: Person; mode: CallMode }
  /** it rings there */
  | { step: "calling"; call: CallRecord }
  /** it rings here */
  | { step: "ringing"; call: CallRecord }
  | { step: "answering"; call: CallRecord }
  /** it was answered, and the phones look for each other */
  | { step: "connecting"; call: CallRecord }
  /** `since`: when they first found each other */
  | { step: "talking"; call: CallRecord; since: number };

export interface CallView {
  state: CallState;
  /** why a call ended or something in it failed, until it is dismissed */
  problem: string;
  /** whose call broke off: a voice message may go on where it ended */
  brokenWith?: string;
  /** The server counts this account in another call. It can be ended to make this one. */
  stuck?: Person & { mode: CallMode };
}

/** What is heard and seen in a call, from both sides, and how well. */
export interface CallMedia {
  /** the connection is there, if only to be */
  isOpen: boolean;
  isMuted: boolean;

  /** this account may use video */
  mayShow: boolean;
  /** Somebody has shown something, or it is a video call: the picture takes the screen. */
  isVideo: boolean;
  isCameraOn: boolean;
  isCameraBusy: boolean;
  /** the person is asked whether to turn the camera on */
  isCameraInvited: boolean;
  isSwitching: boolean;
  isMirrored: boolean;
  ownCamera?: MediaStream;
  isSharing: boolean;

  theirVoice?: MediaStream;
  theirCamera?: MediaStream;
  theirScreen?: MediaStream;
  /** What is heard is not their own voice. */
  isSynthetic: boolean;
  /** The platform plays their voice only after a tap. */
  isSilenced: boolean;

  /** who hears the media that are played here */
  soundMode: MediaRouteMode;
  soundNotes: string[];
  /** The other side lets its media be heard, too. */
  isTheirSoundOn: boolean;
  isTheirSoundMuted: boolean;

  /** The connection is cut, and being kept. */
  isCut: boolean;
  grade: LinkGrade;
  /** The link has been poor for a while. */
  isPoor: boolean;
}

export const NO_MEDIA: CallMedia = {
  isOpen: false,
  isMuted: false,
  mayShow: false,
  isVideo: false,
  isCameraOn: false,
  isCameraBusy: false,
  isCameraInvited: false,
  isSwitching: false,
  isMirrored: true,
  isSharing: false,
  isSynthetic: false,
  isSilenced: false,
  soundMode: "mine",
  soundNotes: [],
  isTheirSoundOn: false,
  isTheirSoundMuted: false,
  isCut: false,
  grade: "good",
  isPoor: false,
};

/** The call, once the server knows it. */
export const callOf = (state: CallState): CallRecord | undefined => ("call" in state ? state.call : undefined);

export const peerOf = (state: CallState): Person | undefined =>
  (state.step === "preparing" ? state : callOf(state))?.peer;
