/*
 * A camera button with two ways to a photo: in the native shell a press calls `takeCameraPhoto`,
 * elsewhere it opens the file picker around the button. Both end in `onPhoto`, while `onError` is
 * used by the native way alone.
 */
import { Camera } from "lucide-react";
import { isNativeShell } from "../../core/native/shell";
import { takeCameraPhoto } from "../../media/capture/cameraPhoto";
import { FilePicker } from "../../ui/FilePicker";

interface Props {
  disabled: boolean;
  onPhoto(photo: File): void;
  onError(text: string): void;
}

export function CameraButton({ disabled, onPhoto, onError }: Props) {
  const isNative = isNativeShell();

  const takePhoto = async (open: () => void) => {
    // Browsers open a file chooser only in answer to a user's action, so nothing is awaited before
    // this.
    if (!isNative) return open();
    onError("");
    try {
      onPhoto(await takeCameraPhoto());
    } catch (error) {
      // A cancel is known by its message alone, in upper or lower case, and stays silent. Whatever
      // else is thrown, also what is no Error, is reported.
      const wasCancelled = error instanceof Error && /cancel/i.test(error.message);
      if (!wasCancelled) onError("تعذر التقاط الصورة. تحقق من إذن الكاميرا.");
    }
  };
  return (
    <FilePicker
      label="التقاط صورة بالكاميرا"
      accept="image/*"
      capture="environment"
      onFiles={([photo]) => onPhoto(photo)}
    >
      {(open) => (
        <button type="button" aria-label="الكاميرا" disabled={disabled} onClick={() => void takePhoto(open)}>
          <Camera />
        </button>
      )}
    </FilePicker>
  );
}
