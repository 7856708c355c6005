import * as core from "../core/app";
import * as uploads from "../core/uploads";
import { clearAttachmentBlobs, rememberAttachmentBlob } from "../media/files/blobCache";
import { translateText } from "../settings/language/translate";
import { serverClock } from "../state/app";
import { createChats } from "./services";

// The app's own set of everything that chats share, made once.

const HOLD_BUZZ_MS = 12;

export const { dropExpired, forgetChat, getChatStore, sendQueue, openThread } = createChats({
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

core.whileSignedIn(() => clearAttachmentBlobs);
