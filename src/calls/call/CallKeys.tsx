/*
 * Draws the dock of a call: the invitation to switch the camera on, the row of keys and the button
 * that ends the call. What is there follows from two stores, the call's step in calls and the
 * state of microphone, camera and screen in calls.media. Presses go back through calls.controls(),
 * or open a sheet that the panel draws.
 */
import {
  HandHelping,
  Keyboard,
  Mic,
  MicOff,
  PhoneOff,
  ScreenShare,
  ScreenShareOff,
  SlidersHorizontal,
  SwitchCamera,
  UserRoundPlus,
  Video,
} from "lucide-react";
import { device } from "../../core/app";
import { useStore } from "../../core/store";
import { audioOutput } from "../../media/app";
import { canShareScreen } from "../../media/capture/screen";
import { calls } from "../app";
import { CallKey } from "./CallKey";
import { CameraInvite } from "./CameraInvite";
import { OutputKey } from "./OutputKey";
import "./CallKeys.css";

/** "leave" asks at once whether to go on with voice messages. */
export type CallSheet = "typed" | "sound" | "leave" | "help" | "add";

/** What the person can do in the call. The keys keep their order, so that none changes its place under the finger. */
export function CallKeys({ openSheet }: { openSheet(sheet: CallSheet): void }) {
  const isTalking = useStore(calls, ({ state }) => state.step === "talking");
  // An invitation stands only while the camera is off, so it goes as soon as the camera comes on,
  // whichever key did it.
  const { isOpen, isInvited } = useStore(calls.media, ({ isOpen, isCameraInvited, isCameraOn }) => ({
    isOpen,
    isInvited: isOpen && isCameraInvited && !isCameraOn,
  }));
  // Until the media are open the end button stands alone, so a call that is still being prepared
  // can be ended too.
  return (
    <div className="cl2-dock">
      {isInvited && <CameraInvite />}
      {isOpen && (
        // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
        <div className="cl2-keys" role="group" aria-label="أدوات المكالمة">
          {audioOutput && <OutputKey output={audioOutput} />}
          <MicrophoneKey />
          {isTalking && (
            <CallKey
              icon={<Keyboard />}
              text="رد مكتوب"
              label="فتح الرد المكتوب بالصوت"
              onClick={() => openSheet("typed")}
            />
          )}
          <CameraKeys isTalking={isTalking} />
          {isTalking && canShareScreen(device) && <ScreenKey />}
          {isTalking && (
            <>
              <CallKey icon={<SlidersHorizontal />} text="الصوت والصورة" onClick={() => openSheet("sound")} />
              <CallKey icon={<HandHelping />} text="مساعدة" label="المساعدة عن بُعد" onClick={() => openSheet("help")} />
              <CallKey
                icon={<UserRoundPlus />}
                text="إضافة"
                label="إضافة صديق إلى المكالمة"
                onClick={() => openSheet("add")}
              />
            </>
          )}
        </div>
      )}
      <button type="button" className="cl2-end" aria-label="إنهاء المكالمة" onClick={calls.hangUp}>
        <PhoneOff />
        <b>إنهاء</b>
      </button>
    </div>
  );
}

function MicrophoneKey() {
  const isMuted = useStore(calls.media, ({ isMuted }) => isMuted);
  // The text names the state and the label what a press does: a muted microphone reads "مكتوم",
  // but is announced as switching it on. controls() may give nothing, and the press then does
  // nothing.
  return (
    <CallKey
      icon={isMuted ? <MicOff /> : <Mic />}
      text={isMuted ? "مكتوم" : "الميكروفون"}
      label={isMuted ? "تشغيل الميكروفون" : "كتم الميكروفون"}
      isOn={isMuted}
      onClick={() => calls.controls()?.setMuted(!isMuted)}
    />
  );
}

function CameraKeys({ isTalking }: { isTalking: boolean }) {
  // Either kind of busy disables both keys, so the camera can't be changed while it is being
  // switched on or off.
  const { isVideo, isCameraOn, isBusy, mayShow } = useStore(calls.media, (media) => ({
    isVideo: media.isVideo,
    isCameraOn: media.isCameraOn,
    isBusy: media.isCameraBusy || media.isSwitching,
    mayShow: media.mayShow,
  }));
  // A video call has its camera key while it still rings there. A voice call needs mayShow and has
  // to be talking: with isVideo false and mayShow true there is no key at "calling", and one at
  // "talking".
  if (!isVideo && !(mayShow && isTalking)) return null;
  return (
    <>
      <CallKey
        icon={<Video />}
        text="الكاميرا"
        label={isCameraOn ? "إيقاف الكاميرا" : "تشغيل الكاميرا"}
        isOn={isCameraOn}
        disabled={isBusy}
        onClick={() => calls.controls()?.setCamera(!isCameraOn)}
      />
      {isCameraOn && (
        <CallKey
          icon={<SwitchCamera />}
          text="تبديل"
          label="تبديل الكاميرا"
          disabled={isBusy}
          onClick={() => calls.controls()?.switchCamera()}
        />
      )}
    </>
  );
}

function ScreenKey() {
  const isSharing = useStore(calls.media, ({ isSharing }) => isSharing);
  // One key starts and stops, so the stop is found where sharing began. Whether the device can
  // share at all is checked by CallKeys before this is drawn.
  return (
    <CallKey
      icon={isSharing ? <ScreenShareOff /> : <ScreenShare />}
      text={isSharing ? "إيقاف العرض" : "الشاشة"}
      label={isSharing ? "إيقاف مشاركة الشاشة" : "مشاركة الشاشة"}
      isOn={isSharing}
      onClick={() => (isSharing ? calls.controls()?.stopScreenShare() : calls.controls()?.startScreenShare())}
    />
  );
}
