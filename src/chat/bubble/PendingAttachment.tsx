/*
 * Shows a file that is being uploaded, with its progress and the buttons that apply at the moment.
 * The component first works out kind, size, percent and status from its props, then builds the
 * shared pieces (buttons, ring, line, veil) and at last fits them into one of four bodies: photo,
 * video, audio or any other file. It keeps no upload state itself: a press on a button calls a
 * handler from the props, and the next props bring the change.
 */
import { type LucideIcon, Pause, Play, RotateCcw, X } from "lucide-react";
import type { ReactNode } from "react";
import { uploadProgressPercent } from "../../core/server/transfer";
import { FileTile, kindColor } from "../../media/files/FileTile";
import { baseType, FILE_KIND_LOOKS, fileKindOf, isPreviewableImage, isVoiceFileName } from "../../media/files/kinds";
import { useObjectUrl } from "../../media/files/useObjectUrl";
import { AudioMessage } from "../../media/voice/AudioMessage";
import { formatBytes } from "../../settings/language/format";
import { noI18n } from "../../ui/noI18n";
import type { SendStage } from "../send/pending";
import { pausedUploadText, uploadStageText } from "./progress";
import "./PendingAttachment.css";

/** Each action is only there while it applies. */
interface PendingAttachmentProps {
  file: File;
  stage: SendStage | undefined;
  sent?: number;
  total?: number;
  failed?: boolean;
  paused?: boolean;
  /** the upload goes on where it stopped */
  resumes?: boolean;
  onCancel?(): void;
  onPause?(): void;
  onResume?(): void;
  onRetry?(): void;
}

/**
 * What one button says, shows and does. It is spread into ActionButton as props, so the names here
 * have to match the ones taken there.
 */
interface Action {
  label: string;
  Icon: LucideIcon;
  run(): void;
}

/**
 * The circumference of the ring's circle, 2 × π × 19, so one dash is as long as the whole circle.
 * The offset hides what is still to come: at 25 percent it is 119.4 × 0.75 = 89.55. A new radius
 * in the svg needs a new number here.
 */
const RING = 119.4;
/**
 * Even at 0 percent the ring and the line show this much, so that they can be seen at all. The
 * spoken value keeps the true percent.
 */
const LEAST_SHOWN = 4;
/**
 * Bound to the start only, so a type with parameters such as "audio/webm;codecs=opus" fits as
 * well.
 */
const RECORDED = /^audio\/(webm|ogg|opus|mp4)/;

/** The file of an own message that is still on its way. */
export function PendingAttachment(props: PendingAttachmentProps) {
  const { file, stage, sent = 0, total = 0, failed = false, paused = false, resumes = false, onCancel } = props;
  const kind = fileKindOf(file.name, file.type);
  const isPhoto = isPreviewableImage(file.name, baseType(file.type));
  // Only a photo and a sound are shown from the file itself. The others pass undefined, and as
  // long as there is no url the photo is a shimmer and the player is left out.
  const url = useObjectUrl(isPhoto || kind === "audio" ? file : undefined);

  // A total that is missing or zero gives way to the size of the file, and percent, status and
  // facts all count with this one number.
  const size = total > 0 ? total : file.size;
  const isActive = !failed && !paused;
  // A paused upload counts as "uploading" here, because percentOf gives 0 for other stages and the
  // ring would drop back to its start.
  const percent = percentOf(paused ? "uploading" : stage, sent, size);
  const status = paused ? pausedUploadText(sent, size, resumes) : uploadStageText(stage, sent, size);
  const isBusy = stage === "uploading" || stage === "posting";

  // The same object goes to mainAction, which may hand it back as the main action. The check "main
  // !== cancel" compares by identity, so a copy made on the way would show two cancel buttons.
  const cancel = onCancel && { label: "إلغاء الإرسال", Icon: X, run: onCancel };
  const main = mainAction(props, cancel);
  const mainButton = main && <ActionButton {...main} />;
  const cancelButton = cancel && main && main !== cancel && <ActionButton {...cancel} className="pa-cancel" />;

  // Shared by the ring and the line. A body uses one or the other: photo and video the ring, sound
  // and other files the line, so there are never two progress bars to be read out.
  const progress = {
    role: "progressbar",
    "aria-label": "رفع المرفق",
    "aria-valuemin": 0,
    "aria-valuemax": 100,
    "aria-valuenow": percent,
    "aria-valuetext": status,
    "data-ui": "",
  };
  const shown = Math.max(LEAST_SHOWN, percent);
  const ring = (
    <span className={isBusy || paused || failed ? "pa-ring" : "pa-ring pa-idle"}>
      <span className="pa-arc" {...progress}>
        <svg viewBox="0 0 44 44" aria-hidden="true">
          <circle cx="22" cy="22" r="19" />
          <circle cx="22" cy="22" r="19" strokeDasharray={RING} strokeDashoffset={RING * (1 - shown / 100)} />
        </svg>
      </span>
      {mainButton}
    </span>
  );
  const line = !failed && (
    <span className={isBusy || paused ? "pa-line" : "pa-line pa-idle"} {...progress}>
      <i style={{ width: `${shown}%` }} />
    </span>
  );
  // After a failure the veil stays only if there is a button to carry. Without it a video shows a
  // plain play sign in its place.
  const veil = (!failed || main) && <span className="pa-veil">{ring}</span>;

  let body: ReactNode;
  if (isPhoto)
    body = (
      <span className="pa-picture">
        {url ? <img className="media-box" src={url} alt={file.name} /> : <span className="media-box pa-shimmer" />}
        {veil}
        {cancelButton}
      </span>
    );
  else if (kind === "video")
    body = (
      <>
        <span className="pa-picture media-box pa-blank">
          {veil || <Play />}
          {cancelButton}
        </span>
        <small className="pa-facts">
          <bdi>{formatBytes(size)}</bdi> · <span data-ui="">فيديو</span>
        </small>
      </>
    );
  else if (kind === "audio")
    body = (
      <>
        {url && (
          <AudioMessage
            url={url}
            blob={file}
            name={file.name}
            voice={isVoiceFileName(file.name) || RECORDED.test(file.type)}
            mine
            plain
          />
        )}
        <span className="pa-row">
          {line}
          {mainButton}
          {cancelButton}
        </span>
      </>
    );
  else
    body = (
      <span className="pa-row">
        <FileTile kind={kind} name={file.name} />
        <span className="media-text">
          <b dir="auto" {...noI18n(true)}>
            {file.name}
          </b>
          <small>
            <bdi data-ui="">{FILE_KIND_LOOKS[kind].label}</bdi> · <bdi>{formatBytes(size)}</bdi>
          </small>
          {line}
        </span>
        {mainButton}
        {cancelButton}
      </span>
    );

  const classes = ["pa", `pa-${kind}`, failed && "pa-failed", paused && "pa-is-paused"].filter(Boolean).join(" ");
  return (
    <div className={classes} style={kindColor(kind)}>
      {body}
      {(isActive || paused) && (
        // Each percent aloud would be one too many.
        <p className="pa-status" role="status" aria-live="off" data-ui="" data-tpl="">
          {status}
        </p>
      )}
    </div>
  );
}

/**
 * While "posting" it stands at 99, not 100, since the message is not through yet. A stage other
 * than these two, or none, counts as 0.
 */
function percentOf(stage: SendStage | undefined, sent: number, size: number): number {
  if (stage === "posting") return 99;
  return stage === "uploading" ? uploadProgressPercent(sent, size) : 0;
}

/** What a person most likely wants now. */
function mainAction(props: PendingAttachmentProps, cancel: Action | undefined): Action | undefined {
  const { failed, paused, resumes, onResume, onRetry, onPause } = props;
  if (paused && onResume)
    return { label: resumes ? "متابعة الرفع" : "متابعة الرفع من البداية", Icon: Play, run: onResume };
  if (failed && onRetry) return { label: "إعادة المحاولة", Icon: RotateCcw, run: onRetry };
  // Reached when the handler for going on or for a retry is missing. It has to stand before the
  // pause, which makes no sense for an upload that has stopped. Cancel becomes the main action
  // only when nothing is stopped and pausing is not offered.
  if (failed || paused) return undefined;
  if (onPause) return { label: "إيقاف الرفع مؤقتاً", Icon: Pause, run: onPause };
  return cancel;
}

function ActionButton({ label, Icon, run, className = "pa-main" }: Action & { className?: string }) {
  return (
    <button type="button" className={className} aria-label={label} title={label} data-ui="" onClick={run}>
      <Icon />
    </button>
  );
}
