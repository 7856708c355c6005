import { Camera } from "lucide-react";
import { useRef } from "react";
import { isNativeShell } from "../../core/native/shell";
import type { Thread } from "../thread/types";
import { slots } from "./slots";
import { openAttachments } from "./ThreadDialogs";

/** Takes a photo, which then shows before it is sent. */
export function CameraButton({ thread, disabled }: { thread: Thread; disabled: boolean }) {
  const input = useRef<HTMLInputElement>(null);
  const { takeCameraPhoto } = slots;
  const isNative = isNativeShell();
  if (isNative && !takeCameraPhoto) return null;

  const review = (file: File) => openAttachments(thread, file);
  const takePhoto = async () => {
    if (!isNative || !takeCameraPhoto) return input.current?.click();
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
