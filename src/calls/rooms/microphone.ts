import type { Media } from "../../core/device/media";
import { callMicConstraints } from "../../media/capture/constraints";
import { mediaErrorMessage } from "../../settings/permissions/mediaError";

/** Comes back once the microphone may be used, and fails with the reason in words. */
export type AllowMicrophone = (kind: "microphone", context: "call") => Promise<void>;

/** Fails with the reason in words. */
export async function openRoomMicrophone(media: Media, allow: AllowMicrophone): Promise<MediaStreamTrack> {
  if (!media.offers("microphone")) throw new Error("هذا الجهاز لا يدعم الميكروفون.");
  await allow("microphone", "call");
  const stream = await media.microphone(callMicConstraints()).catch((error) => {
    throw new Error(mediaErrorMessage(error), { cause: error });
  });
  const [track] = stream.getAudioTracks();
  if (!track) throw new Error("لم نجد ميكروفوناً يعمل على هذا الجهاز.");
  return track;
}
