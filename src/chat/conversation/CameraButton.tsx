import { Camera } from "lucide-react";
import { useRef } from "react";
import { isNativeShell } from "../../core/native/shell";
import { takeCameraPhoto } from "../attach/cameraPhoto";

interface Props {
  disabled: boolean;
  onPhoto(photo: File): void;
  onError(text: string): void;
}

export function CameraButton({ disabled, onPhoto, onError }: Props) {
  const input = useRef<HTMLInputElement>(null);
  const isNative = isNativeShell();

  const takePhoto = async () => {
    if (!isNative) return input.current?.click();
    onError("");
    try {
      onPhoto(await takeCameraPhoto());
    } catch (error) {
      const wasCancelled = error instanceof Error && /cancel/i.test(error.message);
      if (!wasCancelled) onError("تعذر التقاط الصورة. تحقق من إذن الكاميرا.");
    }
  };
  return (
    <>
      <button type="button" aria-label="الكاميرا" disabled={disabled} onClick={() => void takePhoto()}>
        <Camera />
      </button>
      <input
        ref={input}
        hidden
        type="file"
        accept="image/*"
        capture="environment"
        aria-label="التقاط صورة بالكاميرا"
        onChange={({ target }) => {
          const photo = target.files?.[0];
          target.value = "";
          if (photo) onPhoto(photo);
        }}
      />
    </>
  );
}
