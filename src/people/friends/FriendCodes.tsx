/*
 * Shows the user's own QR code and reads a friend's with the camera. Which of the two is open is
 * decided outside: the buttons report presses and get showing and scanning back as props. The
 * scanner starts readCode once its video element exists, hands the text found to onResult, and
 * stops when it is unmounted. Where codes can't be scanned, the second button offers to paste a
 * link instead.
 */
import { ClipboardPaste, QrCode as QrMark, ScanLine } from "lucide-react";
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { device } from "../../core/app";
import { undoAll } from "../../core/events";
import { barcodeDetector, canScanCodes } from "../../core/people/scan";
import { copyText } from "../../core/people/share";
import { ensurePermission } from "../../settings/permissions/permissions";
import { Pill } from "../../ui/buttons";
import { useCover } from "../../ui/layers";
import { noI18n } from "../../ui/noI18n";
import { QrCode } from "../codes/QrCode";
import { readCode } from "./readCode";
import "./FriendCodes.css";

interface FriendCodeButtonsProps {
  onShow(): void;
  onScan(): void;
  /** the own code is open */
  showing: boolean;
  /** the camera looks for a friend's */
  scanning: boolean;
}

export function FriendCodeButtons({ onShow, onScan, showing, scanning }: FriendCodeButtonsProps) {
  // Changes the icon and the words of the second button but not its handler: onScan is called in
  // both cases and has to cope with a device that can't scan.
  const canScan = canScanCodes();
  return (
    <div className="zv-actions zv-codes">
      <Pill className={showing ? "is-on" : ""} icon={<QrMark />} aria-pressed={showing} onClick={onShow}>
        رمزي
      </Pill>
      <Pill icon={canScan ? <ScanLine /> : <ClipboardPaste />} disabled={scanning} onClick={onScan}>
        {canScan ? "قراءة رمز صديق" : "لصق رابط صديق"}
      </Pill>
    </div>
  );
}

interface MyFriendCodeProps {
  /** the account's own */
  link: string;
  username: string;
  id: string;
  notify(text: string): void;
}

/**
 * The link is both drawn as the code and copied as text, so both lead to the same account. The id
 * is copied on its own, for a friend who searches by it.
 */
export function MyFriendCode({ link, username, id, notify }: MyFriendCodeProps) {
  return (
    <div className="zv-code">
      <div className="zv-code-frame">
        <Corners />
        <QrCode text={link} label="رمز QR لحسابي" />
      </div>
      <b dir="ltr" {...noI18n(true)}>
        {`@${username}`}
      </b>
      <div className="zv-links">
        <button type="button" className="zv-link" onClick={() => void copyText(link, notify)}>
          نسخ رابط حسابي
        </button>
        <button type="button" className="zv-link" onClick={() => void copyText(id, notify)}>
          نسخ معرّف حسابي
        </button>
      </div>
    </div>
  );
}

interface FriendCodeScannerProps {
  onResult(text: string): void;
  onClose(): void;
}

/**
 * What readCode needs from the device, put together once for all scanners. Each scanner replaces
 * page with its own, so that covering it counts as hiding the page.
 */
const eye = {
  ...device,
  Detector: barcodeDetector,
  // A function, so that loading this module doesn't ask for the camera.
  allow: () => ensurePermission("camera", "photo"),
};

export function FriendCodeScanner({ onResult, onClose }: FriendCodeScannerProps) {
  const video = useRef<HTMLVideoElement>(null);
  // Once set, the failure replaces the video, and nothing here clears it. Closing and opening the
  // scanner mounts it afresh and gives another try.
  const [failure, setFailure] = useState("");
  // Effect events call the latest handler without being dependencies. A parent that passes a new
  // function at each render would otherwise restart the camera each time.
  const found = useEffectEvent(onResult);
  const watchCover = useEffectEvent(useCover());
  // Runs once per mount. Visibility comes from two sources, the page and whatever covers the
  // scanner, and undoAll ends both subscriptions together. Being uncovered doesn't suffice to
  // report true: if the page is hidden at that moment, run still gets false.
  useEffect(() => {
    if (!video.current) return;
    // A call needs the camera as another app does.
    const onVisibility = (run: (isVisible: boolean) => void) =>
      undoAll([device.page.onVisibility(run), watchCover((isCovered) => run(!isCovered && device.page.visible()))]);
    const own = { ...eye, page: { onVisibility } };
    // What readCode returns is the cleanup of the effect, so closing the scanner ends the reading.
    return readCode(own, video.current, { found: (text) => found(text), failed: setFailure });
  }, []);
  return (
    <div className="zv-scan">
      {failure ? (
        <div className="zv-scan-view is-off">
          <Corners />
          <p role="alert">{failure}</p>
        </div>
      ) : (
        <div className="zv-scan-view">
          <video ref={video} muted playsInline aria-label="الكاميرا تبحث عن رمز صديقك" />
          <Corners />
          <i />
        </div>
      )}
      <button type="button" className="zv-link" onClick={onClose}>
        إغلاق الكاميرا
      </button>
    </div>
  );
}

/** A code stands in four cut corners: the own one rests in them, a friend's is looked for in them. */
function Corners() {
  return (
    <svg className="zv-corners" viewBox="0 0 100 100" aria-hidden="true">
      <path d="M0 0H24L22.8 3.7H3.7V22L0 23.2ZM100 0V22L96.3 23.2V3.7H77.2L78.4 0ZM0 100V78L3.7 76.8V96.3H22.8L21.6 100ZM100 100H76L77.2 96.3H96.3V78L100 76.8Z" />
    </svg>
  );
}
