/*
 * Asks for consent before the own camera starts and passes the answer to the running call's
 * controls. Without controls, a press does nothing. While the camera is busy only the yes is
 * disabled; going on with sound alone stays possible.
 */
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { Actions } from "../../ui/fields";
import { calls } from "../app";
import "../../ui/rest.css";

/** The camera never opens by itself. */
export function CameraInvite() {
  // theirCamera only adds the sentence that the other side asks for video.
  const { isCameraBusy, theirCamera } = useStore(calls.media, ({ isCameraBusy, theirCamera }) => ({
    isCameraBusy,
    theirCamera,
  }));
  return (
    <div className="cl2-ask" role="dialog" aria-label="تشغيل الكاميرا">
      <b>هل تريد تشغيل الكاميرا؟</b>
      <p>
        {theirCamera && <span>الطرف الآخر يطلب تشغيل الفيديو. </span>}
        <span>لن تعمل الكاميرا قبل موافقتك.</span>
      </p>
      <Actions>
        <Pill kind="main" disabled={isCameraBusy} onClick={() => calls.controls()?.setCamera(true)}>
          تشغيل الفيديو
        </Pill>
        <Pill onClick={() => calls.controls()?.declineCamera()}>متابعة بالصوت فقط</Pill>
      </Actions>
    </div>
  );
}
