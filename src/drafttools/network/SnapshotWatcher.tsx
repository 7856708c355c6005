/*
 * Follows the price and availability of one item through snapshots that the person types or picks
 * as a file. Starting makes a watch out of the first snapshot; each later one is handed in, waits,
 * and is examined by a timer, which adds to the count and the list of changes. One snapshot waits
 * at a time, so both ways of handing in are held back until it has been examined. Stopping, or
 * taking back the permission, drops the watch with its history.
 */
import { useEffect, useLayoutEffect, useRef, useState } from "react";
import { device } from "../../core/app";
import { everyVisible } from "../../core/everyVisible";
import { formatTime } from "../../settings/language/format";
import { Pill } from "../../ui/buttons";
import { TickBox } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { Fact } from "../kit/asides";
import { Hint, Made, Next, Pair, Reading, Results, Step } from "../kit/face";
import { FileField } from "../kit/files";
import { inMoney } from "../kit/money";
import { useOutcome } from "../kit/outcome";
import { bringIntoSight } from "../kit/sight";
import { TextField } from "../kit/TextField";
import {
  type Change,
  examine,
  handIn,
  isWaiting,
  parsePriceCents,
  readSnapshotFile,
  startWatch,
  type Watch,
} from "./snapshots";

/**
 * The hint on the page promises the same three seconds in words.
 */
const EXAMINE_MS = 3_000;

/** Follows what one thing costs and whether it can be had, by what the person hands in. */
export function SnapshotWatcher() {
  const [isAllowed, setAllowed] = useState(false);
  const [name, setName] = useState("");
  const [price, setPrice] = useState("");
  const [available, setAvailable] = useState(false);
  const [watch, setWatch] = useState<Watch>();
  const file = useOutcome<void>();
  const isWatching = watch !== undefined;
  const cents = parsePriceCents(price);
  // Decides how much the button stands out, not whether it works: an unchanged snapshot may be
  // handed in again.
  const isNew = cents !== watch?.latest.price || available !== watch?.latest.available;
  // A second snapshot has to wait until the timer has taken the first, or until the file has been
  // read.
  const isHeld = !watch || isWaiting(watch) || file.is === "busy";

  // Depends on whether there is a watch and not on the watch itself. Otherwise each snapshot
  // handed in would start the three seconds over.
  useEffect(() => {
    if (!isWatching) return;
    // The updater gets the current watch, not the one from when the timer began. With nothing
    // waiting, examine gives back the same object, so the state doesn't change.
    return everyVisible(device, () => setWatch((watch) => watch && examine(watch)), EXAMINE_MS);
  }, [isWatching]);

  const snapshot = (price: number, available: boolean) => ({ price, available, at: device.clock.now() });
  // Does nothing without a valid price, or when the watch has been stopped in the meantime.
  const submit = (price: number | undefined, available: boolean) => {
    if (price !== undefined) setWatch((watch) => watch && handIn(watch, snapshot(price, available)));
  };
  const stop = () => {
    file.clear();
    setWatch(undefined);
  };
  // An unusable file makes readSnapshotFile reject, so the fields keep what was typed.
  const read = async (picked: File, signal: AbortSignal, item: string) => {
    const found = await readSnapshotFile(picked, item);
    // Reading takes time, and a result that is no longer wanted must not overwrite the fields.
    if (signal.aborted) return;
    setPrice(found.price);
    setAvailable(found.available);
    // Hands in the values just read, because the price and available of this render are still the
    // old ones.
    submit(parsePriceCents(found.price), found.available);
  };
  return (
    <>
      <Step>
        <Hint>
          يراقب لقطات محلية لنفس العنصر كل ٣ ثواني واللوحة مفتوحة. ما بيزور أي موقع، وما بيعطي إشعار بالخلفية.
        </Hint>
        <TickBox
          checked={isAllowed}
          onChange={(isAllowed) => {
            setAllowed(isAllowed);
            // Without the permission the snapshots may not be kept either, so the history goes at
            // once.
            if (!isAllowed) stop();
          }}
        >
          اللقطات إلي أو معي إذن أستخدمها
        </TickBox>
        <TextField label="اسم أو معرّف العنصر" maxLength={80} disabled={isWatching} value={name} onChange={setName} />
        <Pair>
          <TextField
            label="السعر بنفس العملة"
            dir="ltr"
            inputMode="decimal"
            maxLength={11}
            value={price}
            onChange={setPrice}
          />
          <TickBox checked={available} onChange={setAvailable}>
            متوفّر
          </TickBox>
        </Pair>
        {watch ? (
          <>
            <Next
              kind={isNew ? "main" : "quiet"}
              disabled={isHeld || cents === undefined}
              onClick={() => submit(cents, available)}
            >
              سلّم لقطة جديدة للفحص
            </Next>
            <FileField
              label="ملف لقطة JSON"
              accept=".json,application/json"
              disabled={isHeld}
              outcome={file}
              read={(picked, signal) => read(picked, signal, watch.name)}
              failure="ملف اللقطة لازم يكون JSON صغير وفيه نفس name وقيمة price كنص وavailable كصح أو خطأ."
            />
          </>
        ) : (
          <Next
            disabled={!isAllowed || cents === undefined || !name.trim()}
            onClick={() => cents !== undefined && setWatch(startWatch(name, snapshot(cents, available)))}
          >
            ابدأ متابعة اللقطات
          </Next>
        )}
      </Step>
      {watch && <Findings {...watch} />}
      {watch && <Pill onClick={stop}>أوقف المتابعة وامسح السجل</Pill>}
    </>
  );
}

function Findings(watch: Watch) {
  const { count, changes } = watch;
  const place = useRef<HTMLDivElement>(null);
  const waits = isWaiting(watch);
  // Runs when a snapshot starts to wait and again when it has been examined, not at each key typed
  // above. A fresh watch has nothing waiting and a count of 0, so starting one doesn't scroll.
  useLayoutEffect(() => {
    // Scrolling would pull the field away from somebody who is writing in it.
    const isTyping = document.activeElement?.matches(".zv-field");
    if (place.current && (waits || count > 0) && !isTyping) bringIntoSight(place.current, "nearest");
  }, [waits, count]);
  return (
    <div ref={place} className="dt-step">
      {waits ? (
        <Fact>لقطة قيد انتظار الفحص.</Fact>
      ) : (
        <Fact>
          لقطات جديدة مفحوصة: <bdi>{count}</bdi>
        </Fact>
      )}
      <Results>
        {changes.length > 0 && (
          <Made title="التغييرات الملحوظة">
            <Reading>
              <ul className="dt-changes">
                {changes.map((change) => (
                  <ChangeLine key={`${change.at} ${change.text}`} {...change} />
                ))}
              </ul>
            </Reading>
          </Made>
        )}
      </Results>
    </div>
  );
}

/**
 * The prices are there for a change of price, as old and new in cents, such as 1,250 and 1,190. A
 * change of availability has just its text.
 */
function ChangeLine({ at, text, prices }: Change) {
  return (
    <li>
      <b>
        {text} {prices && <Prices from={prices[0]} to={prices[1]} />}
      </b>
      <time {...noI18n(true)}>{formatTime(at)}</time>
    </li>
  );
}

/** The arrow points to the new price in every language. */
const Prices = ({ from, to }: { from: number; to: number }) => (
  <bdi dir="rtl">
    <bdi>{inMoney(from)}</bdi> ← <bdi>{inMoney(to)}</bdi>
  </bdi>
);
