import type { Media } from "../../core/device/media";
import { applySendCap } from "./bitrate";

/** Whether a sender on this phone takes the cap. It sends a black picture to nobody. */
export async function tryCap(media: Media, cap: number): Promise<boolean> {
  const picture = media.blackPicture();
  const peer = media.peer({ iceServers: [] });
  try {
    return await applySendCap(peer.addTrack(picture), cap);
  } finally {
    picture.stop();
    peer.close();
  }
}
