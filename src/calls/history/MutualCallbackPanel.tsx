/*
 * Lets two friends arrange to be told when both are free, after a call that didn't go through. The
 * store made by `createCallbacks` holds what the server said, the error, the status and the busy
 * flag; this panel draws them and sends presses back through `load` and `change`. An effect keeps
 * the store watching while the panel is mounted and tells it whether the device is online. One
 * length of time, chosen at the top, serves each request's share button.
 */
import { RefreshCw } from "lucide-react";
import { useEffect, useState } from "react";
import { api, device } from "../../core/app";
import { useStore } from "../../core/store";
import { formatDateTime } from "../../settings/language/format";
import { TabBar } from "../../ui/bars";
import { Pill } from "../../ui/buttons";
import { noI18n } from "../../ui/noI18n";
import { Note, SubHeading } from "../../ui/rows";
import { useOnline } from "../../ui/useOnline";
import { type CallbackRequest, type Callbacks, createCallbacks } from "./callbacks";
import "./MutualCallbackPanel.css";

/**
 * The values are strings because they double as tab ids; they become numbers on the way to
 * `Request`. `as const` keeps them literal, so the state below accepts only these three.
 */
const MINUTES = [
  ["5", "٥ دقائق"],
  ["15", "١٥ دقيقة"],
  ["30", "٣٠ دقيقة"],
] as const;

/** After a call that did not go through, two friends may share for a while that they are free. */
export function MutualCallbackPanel() {
  // The initializer makes one store for as long as the panel is mounted. Made in the render
  // itself, a new one would come with each drawing and the state would be lost.
  const [callbacks] = useState(() => createCallbacks(device, api));
  const { state, error, status, isBusy } = useStore(callbacks);
  const [minutes, setMinutes] = useState<(typeof MINUTES)[number][0]>("15");
  const isOnline = useOnline();
  // `watch` returns its own undo, which becomes the cleanup. When the connection changes, the old
  // watch stops before the new one starts: going offline drops the shown state for an error,
  // coming back loads at once.
  useEffect(() => callbacks.watch(isOnline), [callbacks, isOnline]);
  return (
    <section className="zv-mutual-callback-panel" aria-label="الاتصال عند التفرغ">
      <Note>
        اختياري بين صديقين بعد مكالمة ما تمت. بيظهر تنبيه هون بس إذا الطرفين شاركوا تفرّغهم لهالطلب وتداخلت المدّتين. ما
        منراقب حالة الجهاز، وما منبلّش مكالمة تلقائياً.
      </Note>
      <Pill mini icon={<RefreshCw />} disabled={isBusy} onClick={callbacks.load}>
        حدّث حالة الطلبات
      </Pill>
      {error && <Note tone="error">{error}</Note>}
      {status && (
        <p className="zv-note" role="status">
          {status}
        </p>
      )}
      {!state && !error && (
        <p className="zv-note" aria-live="polite">
          عم نتحقق من الطلبات…
        </p>
      )}
      {state && (
        <>
          <SubHeading>مدة مشاركة التفرغ</SubHeading>
          <TabBar tabs={MINUTES} value={minutes} onChange={setMinutes} label="مدة مشاركة التفرغ" />
          <SubHeading>الطلبات النشطة</SubHeading>
          {state.requests.length === 0 && <Note>ما في طلبات نشطة.</Note>}
          {state.requests.map((request) => (
            <Request key={request.id} {...request} isBusy={isBusy} minutes={Number(minutes)} callbacks={callbacks} />
          ))}
          <SubHeading>مكالمات صادرة ما تمت مؤخراً</SubHeading>
          {state.candidates.length === 0 && <Note>ما في مكالمات مناسبة لهالطلب خلال آخر ٢٤ ساعة.</Note>}
          {state.candidates.map(({ id, peerName, callAt }) => (
            <div key={id} className="cl-wish is-line">
              <span>
                <bdi {...noI18n(true)}>{peerName}</bdi>
                <time dateTime={new Date(callAt).toISOString()}>
                  {formatDateTime(callAt, { dateStyle: "short", timeStyle: "short" })}
                </time>
              </span>
              <Pill mini disabled={isBusy} onClick={() => void callbacks.change("open", id)}>
                اطلب تنبيه عند تفرّغنا
              </Pill>
            </div>
          ))}
        </>
      )}
    </section>
  );
}

/**
 * A request as the server tells it, spread into props, plus what the panel shares among all
 * requests.
 */
interface RequestProps extends CallbackRequest {
  isBusy: boolean;
  /**
   * How long a share is to last, in minutes. Only the share button sends it; opening and revoking
   * leave it out.
   */
  minutes: number;
  callbacks: Callbacks;
}

function Request({ id, peerName, ready, shared, isBusy, minutes, callbacks }: RequestProps) {
  // While a change is under way, the last word from the server may no longer hold, so the notice
  // that both are free is held back. The row falls back to telling whether this person has shared.
  const isReady = ready && !isBusy;
  return (
    <div className={isReady ? "cl-wish is-ready" : "cl-wish"}>
      <bdi {...noI18n(true)}>{peerName}</bdi>
      {isReady ? (
        <p>تفرّغكم متداخل هلّق. إذا حبيتوا اتصلوا يدوياً.</p>
      ) : (
        <p>{shared ? "شاركت تفرغك لهذا الطلب." : "ما شاركت تفرغك لهذا الطلب بعد."}</p>
      )}
      <div className="zv-mutual-callback-actions">
        <Pill
          mini
          kind={shared ? "quiet" : "main"}
          disabled={isBusy}
          onClick={() => void callbacks.change("share", id, minutes)}
        >
          {shared ? "جدّد مشاركة تفرّغي" : "شارك تفرّغي لهالطلب"}
        </Pill>
        <Pill mini kind="danger" disabled={isBusy} onClick={() => void callbacks.change("revoke", id)}>
          ألغِ الطلب والمشاركة
        </Pill>
      </div>
    </div>
  );
}
