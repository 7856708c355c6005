import { Camera } from "lucide-react";
import { useRef } from "react";
import { isNativeShell } from "../../core/native/shell";
import { takeCameraPhoto } from "../attach/cameraPhoto";
import type { Thread } from "../thread/types";
import { openAttachments } from "./ThreadDialogs";

/** Takes a photo, which then shows before it is sent. */
export function CameraButton({ thread, disabled }: { thread: Thread; disabled: boolean }) {
  const input = useRef<HTMLInputElement>(null);
  const isNative = isNativeShell();

  const review = (file: File) => openAttachments(thread, file);
  const takePhoto = async () => {
    if (!isNative) return input.current?.click();
    try {
      review(await takeCameraPhoto());
    } catch (error) {
      const wasCancelled = error instanceof Error && /cancel/i.test(error.message);
      if (!wasCancelled) thread.actions.showError("تعذر التقاط الصورة. تحقق من إذن الكاميرا.");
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
          if (photo) review(photo);
        }}
      />
    </>
  );
}
