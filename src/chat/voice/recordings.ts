import { deviceOwner, localKeys, localRead, localRemove, localWrite, whileSignedIn } from "../../core/app";

/** by chat; a full phone keeps it only here */
const held = new Map<string, File>();
const keyOf = (chat: string) => `${deviceOwner()}:recording:${chat}`;

/** What was recorded in a chat waits there until it is sent or deleted, also when the app ends meanwhile. */
export const recordingIn = async (chat: string): Promise<File | undefined> =>
  held.get(chat) ?? (await localRead<File>(keyOf(chat)));

export function keepRecording(chat: string, file: File | undefined): void {
  if (file) {
    held.set(chat, file);
    void localWrite(keyOf(chat), file);
  } else {
    held.delete(chat);
    void localRemove(keyOf(chat));
  }
}

export const hasRecordings = async (): Promise<boolean> => held.size > 0 || (await localKeys(keyOf(""))).length > 0;

whileSignedIn(() => () => held.clear());
