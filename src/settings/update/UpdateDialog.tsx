/*
 * Draws the update dialog from the offered release and the current flow, and hands every decision
 * back through callbacks. The phase of the flow steers it: it decides whether progress is shown,
 * which icon and figures go with it, and which main button is offered. The flow's own byte counts
 * come first, and the release's size stands in where the total is missing. Nothing here starts,
 * stops or remembers a download.
 */
import { CircleAlert, ShieldCheck, WifiOff } from "lucide-react";
import { type ReactNode, useId } from "react";
import type { Release } from "../../core/records";
import { Pill } from "../../ui/buttons";
import { Layer } from "../../ui/layers";
import { ProgressBar } from "../../ui/ProgressBar";
import { formatSize } from "../language/format";
import { languageBase } from "../language/language";
import { isUpdateBusy, type UpdateFlow, updateStatusText } from "./flow";
import { downloadedText, remainingBytes, secondsLeft, speedText, timeLeftText } from "./speed";
import { useDownloadSpeed } from "./useDownloadSpeed";
import "./UpdateDialog.css";

interface UpdateDialogProps {
  /**
   * Null while nothing is known of the release: the facts and the notes are left out, and the size
   * counts as 0.
   */
  release: Release | null;
  /** the installed version */
  current: string;
  /** the app can't be used before */
  mandatory: boolean;
  progress: UpdateFlow;
  /**
   * Serves three phases: the first start, another try after an error, and installing once the
   * package is ready.
   */
  onUpdate(): void;
  /** opens the phone's setting that allows installs from this app */
  onAllow(): void;
  /**
   * Without it there is no button for later, and an optional dialog gets no back handler. While
   * isUpdateBusy holds, the button speaks of going on in the background instead of later.
   */
  onLater?(): void;
  /** puts the app away, which can't be used without the update */
  onLeave?(): void;
  /** another way to the package, where this one has failed */
  onSite?(): void;
}

/** An update over everything else: what it brings, how far it is, what to do next. */
export function UpdateDialog(props: UpdateDialogProps) {
  // The default for onLeave gives a mandatory dialog a back handler even when the caller passes
  // none, so back never falls to onLater there.
  const { release, current, mandatory, progress, onLater, onLeave = () => {}, onSite } = props;
  const { phase } = progress;
  // Generated ids tie the heading and the text to the dialog for screen readers without clashing
  // with other ids on the page.
  const titleId = useId();
  const textId = useId();
  return (
    <Layer level="update" scope="update" modal onBack={mandatory ? onLeave : onLater}>
      <div
        className="zv-update zv-lit"
        role="alertdialog"
        aria-modal="true"
        aria-labelledby={titleId}
        aria-describedby={textId}
      >
        <img src="/assets/zorva-lockup.svg" alt="زورفا" aria-label="زورفا" draggable={false} />
        <header className="zv-update-head">
          <h1 id={titleId}>يتوفر تحديث جديد</h1>
          <p id={textId}>
            {mandatory
              ? "يرجى تحديث التطبيق للاستمرار في استخدام زورفا."
              : "حدّث الآن لتحصل على أحدث التحسينات والإصلاحات."}
          </p>
        </header>
        {release && <Facts release={release} current={current} />}
        {release?.notes && (
          <section className="zv-update-notes">
            <h2>ما الجديد</h2>
            <p>
              <bdi>{release.notes}</bdi>
            </p>
          </section>
        )}
        {phase !== "idle" && <Progress flow={progress} size={release?.size ?? 0} />}
        <div className="zv-update-acts">
          <MainButton {...props} />
          {phase === "error" && onSite && <Pill onClick={onSite}>تنزيل التحديث من موقع زورفا</Pill>}
          {onLater && <Pill onClick={onLater}>{isUpdateBusy(progress) ? "متابعة التنزيل في الخلفية" : "لاحقاً"}</Pill>}
        </div>
        {phase !== "error" && (
          <p className="zv-update-safe">
            <ShieldCheck size={18} aria-hidden="true" />
            <span>يُتحقق من سلامة التحديث وتوقيعه قبل التثبيت، ويبقى حسابك ومحادثاتك وإعداداتك كما هي.</span>
          </p>
        )}
      </div>
    </Layer>
  );
}

/**
 * An empty current version or a size of 0 drops its row, so no blank value is shown; the new
 * version is always there.
 */
function Facts({ release, current }: { release: Release; current: string }) {
  return (
    <dl className="zv-update-facts">
      {current && <Fact name="الإصدار الحالي">{current}</Fact>}
      <Fact name="الإصدار الجديد">{release.version}</Fact>
      {release.size > 0 && <Fact name="الحجم">{formatSize(release.size)}</Fact>}
    </dl>
  );
}

function Fact({ name, children }: { name: string; children: ReactNode }) {
  return (
    <div>
      <dt>{name}</dt>
      <dd data-tpl="">{children}</dd>
    </div>
  );
}

/**
 * Keyed by phase. A phase that is not listed, such as download, shows its status text without an
 * icon.
 */
const STATUS_ICONS = { waiting: WifiOff, error: CircleAlert, verify: ShieldCheck };

function Progress({ flow, size }: { flow: UpdateFlow; size: number }) {
  const { phase, received = 0 } = flow;
  // The cast only satisfies the index type: for other phases the lookup gives undefined, which the
  // markup below checks for.
  const Icon = STATUS_ICONS[phase as keyof typeof STATUS_ICONS];
  // An error before the first byte shows the message alone; one after 400 received bytes keeps the
  // bar and the amount, so the person sees how far it got.
  const hasBegun = phase !== "error" || received > 0;
  return (
    <section className="zv-update-progress">
      {hasBegun && <Download flow={flow} size={size} />}
      <p className={phase === "error" ? "is-bad" : undefined} role="status" data-tpl="">
        {Icon && <Icon size={18} aria-hidden="true" />}
        <span>{updateStatusText(flow, false)}</span>
      </p>
    </section>
  );
}

function Download({ flow, size }: { flow: UpdateFlow; size: number }) {
  const { phase, percent } = flow;
  const amount = downloadedText(flow, formatSize, size);
  // A negative percent means that the share is unknown: the number is left out and the bar gets
  // undefined rather than a false 0. A real 0 counts as known.
  const isKnown = percent >= 0;
  return (
    <>
      {isKnown && <b className="zv-update-percent">{`${percent}%`}</b>}
      <ProgressBar label="تقدّم التنزيل" percent={isKnown ? percent : undefined} moving={phase === "download"} />
      {amount && <p data-tpl="">{amount}</p>}
      {(phase === "download" || phase === "waiting") && <Figures flow={flow} size={size} />}
    </>
  );
}

/**
 * Its own component, so that the speed hook is mounted only in the download and waiting phases.
 * Any other phase unmounts it, and its state goes with it.
 */
function Figures({ flow, size }: { flow: UpdateFlow; size: number }) {
  const bps = useDownloadSpeed(flow);
  const language = languageBase();
  // With || a total of 0 falls back to the release's size as well, not only a missing one. If both
  // are 0, nothing is known to remain and a dash is shown.
  const remaining = remainingBytes(flow.received ?? 0, flow.total || size);
  return (
    <dl className="zv-update-figures">
      <Fact name="سرعة التنزيل">{speedText(bps, formatSize, language) || "—"}</Fact>
      <Fact name="المتبقي">{remaining > 0 ? formatSize(remaining) : "—"}</Fact>
      <Fact name="الوقت المتبقي">{timeLeftText(secondsLeft(remaining, bps), language) || "—"}</Fact>
    </dl>
  );
}

/**
 * Takes the dialog's whole props but acts on the phase alone, so one main action at most is on
 * offer.
 */
function MainButton({ progress, onUpdate, onAllow }: UpdateDialogProps) {
  const button = (text: string, onClick: () => void) => (
    <Pill kind="main" onClick={onClick}>
      {text}
    </Pill>
  );
  switch (progress.phase) {
    case "idle":
      return button("تحديث الآن", onUpdate);
    case "error":
      return button("إعادة المحاولة", onUpdate);
    case "install":
      return button("تثبيت التحديث", onUpdate);
    // Only this phase calls onAllow. The text beside the button promises that the install goes on
    // after the return, which createAppUpdate does when the app is visible again and installs are
    // allowed.
    case "permission":
      return (
        <>
          {button("السماح بالتثبيت", onAllow)}
          <p>تفتح إعدادات Android. فعّل «السماح من هذا المصدر» ثم ارجع إلى زورفا، ويكتمل التثبيت تلقائياً.</p>
        </>
      );
    // While downloading, waiting or verifying there is nothing for the person to press here.
    default:
      return null;
  }
}
