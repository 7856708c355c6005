import * as core from "../core/app";
import * as uploads from "../core/uploads";
import { clearAttachmentBlobs, rememberAttachmentBlob } from "../media/files/blobCache";
import { translateText } from "../settings/language/translate";
import { serverClock } from "../state/app";
import { hasReviews } from "./attach/reviews";
import { createChats } from "./services";
import { hasRecordings } from "./voice/recordings";

// The app's own set of everything that chats share, made once.

const HOLD_BUZZ_MS = 12;

const chats = createChats({
  // Messages disappear, and stand in their order, by the server's time.
  device: { ...core.device, clock: serverClock },
  storage: { ...core, generation: core.sessionGeneration },
  server: core,
  uploads,
  live: { isConnected: core.isLiveConnected, typing: core.sendTyping },
  rememberFile: rememberAttachmentBlob,
  translateText: (text) => translateText(text),
  copyText: (text) => navigator.clipboard.writeText(text),
  feelHold() {
    navigator.vibrate?.(HOLD_BUZZ_MS);
    getSelection()?.removeAllRanges();
  },
});

export const { dropExpired, forgetChat, getChatStore, sendQueue, openThread } = chats;

/** Whether a sign-out would take something with it that nobody has sent. */
export const hasUnsent = async (): Promise<boolean> =>
  hasReviews() || (await hasRecordings()) || (await chats.hasUnsent());

core.whileSignedIn(() => clearAttachmentBlobs);
