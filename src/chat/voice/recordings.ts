import { deviceOwner, localKeys, localRead, localRemove, localWrite, whileSignedIn } from "../../core/app";

/** by chat; a full phone keeps it only here */
const held = new Map<string, File>();
/** by chat; one reads and writes there first, and listens to it by a press on the microphone */
const aside = new Map<string, File>();
const keyOf = (chat: string) => `${deviceOwner()}:recording:${chat}`;

/** What was recorded in a chat waits there until it is sent or deleted, also when the app ends meanwhile. */
export const recordingIn = async (chat: string): Promise<File | undefined> =>
  held.get(chat) ?? (await localRead<File>(keyOf(chat)));

export const putAside = (chat: string, file: File): void => void aside.set(chat, file);
export const asideIn = (chat: string): File | undefined => aside.get(chat);

export function keepRecording(chat: string, file: File | undefined): void {
  aside.delete(chat);
  if (file) {
    held.set(chat, file);
    void localWrite(keyOf(chat), file);
  } else {
    held.delete(chat);
    void localRemove(keyOf(chat));
  }
}

export const hasRecordings = async (): Promise<boolean> => held.size > 0 || (await localKeys(keyOf(""))).length > 0;

whileSignedIn(() => () => {
  held.clear();
  aside.clear();
});
