/*
 * Draws a place on a map, with links to the maps service and, for a live place, the time left and
 * the last update. A live place has three roles: it is shared from this device, shared by the same
 * person from another device, or somebody else's. The role decides whether the card sends the
 * position, asks the server for it, or offers to stop. Times are compared with the server's clock,
 * and a ticking `now` ends the live state without news from outside.
 */
import { CircleStop, Navigation } from "lucide-react";
import { type ReactNode, useEffect, useLayoutEffect, useState } from "react";
import { device } from "../../core/app";
import { everyVisible } from "../../core/everyVisible";
import type { LocationPayload } from "../../core/records";
import { site } from "../../core/site";
import { formatDuration, relativeTime } from "../../settings/language/format";
import { serverNow } from "../../state/app";
import { noI18n } from "../../ui/noI18n";
import { TileMap } from "../map/TileMap";
import { CardFrame } from "./CardFrame";
import { isFromHere, isLiveSharing, isStopped, onLiveShareEnd, startLiveShare, stopLiveShare } from "./state";
import type { CardProps } from "./useCard";
import "./LocationCard.css";

/**
 * How often the time left and the age of the last update are worked out again.
 */
const CLOCK_MS = 5_000;

/** A place, or where its sender is now. Drawing a live place that began on this device shares it from here. */
export function LocationCard({ message, own, card, payload }: CardProps<LocationPayload>) {
  // A plain place carries none of the live fields; `live` false and `until` 0 keep it from ever
  // counting as running.
  const { latitude, longitude, label, live = false, until = 0, accuracy, updatedAt } = payload;
  // Either source is enough: the payload may not yet tell of a stop that is already known here.
  const stopped = payload.stopped || isStopped(message.id);
  // Without ticking, `now` stays at its last value, which is enough for a plain place or an
  // unconfirmed message.
  const now = useClock(live && !card.isPending);
  const isRunning = live && !stopped && until > now;
  // A pending message has no confirmed id yet, so sharing waits until it is sent.
  const isOwnRunning = own && isRunning && !card.isPending;
  const isElsewhere = isOwnRunning && !isFromHere(message.id);
  // 0 switches the hook off, so a place that began on another device is never shared from this one
  // as well.
  const isSharing = useLiveShare(message.id, isOwnRunning && !isElsewhere ? until : 0);

  // Sharing ends first, then the card is given a stopped payload, so it changes at once and
  // doesn't wait for the server's reply.
  const stop = () => {
    stopLiveShare(message.id);
    card.take({ ...payload, until: serverNow(), stopped: true });
  };

  const place = `${latitude},${longitude}`;
  // A place shared from here isn't asked for, as this device is its source. One from another
  // device or another person is followed, and a plain place never is.
  return (
    <CardFrame type="location" follow={live && (!own || isElsewhere) && card}>
      <TileMap
        latitude={latitude}
        longitude={longitude}
        height={168}
        zoom={live ? 16 : 15}
        markerLabel={label}
        accuracy={live ? accuracy : undefined}
        live={isRunning}
      />
      {live && <TimeLeft {...{ until, stopped, now, isRunning }} began={message.created_at} />}
      <b dir="auto" {...noI18n(true)}>
        {label}
      </b>
      {live && updatedAt && (
        <small className="is-updated" aria-live="off" data-ui="" data-tpl="">
          {`آخر تحديث ${relativeTime(updatedAt, { now, seconds: true })}`}
        </small>
      )}
      <div className="v2-card-acts">
        <MapsLink path="search" query={{ query: place }}>
          فتح في الخرائط
        </MapsLink>
        <MapsLink path="dir" query={{ destination: place }} icon={<Navigation />}>
          اتجاهات
        </MapsLink>
        {isOwnRunning && (
          <button type="button" className="is-strong" data-ui="" onClick={stop}>
            <CircleStop />
            إيقاف المشاركة
          </button>
        )}
      </div>
      {isOwnRunning && !isSharing && (
        <small data-ui="">
          {isElsewhere ? "يُحدَّث موقعك من الجهاز الذي بدأت المشاركة منه." : "افتح المحادثة ليستمر تحديث موقعك."}
        </small>
      )}
    </CardFrame>
  );
}

interface TimeLeftProps {
  /**
   * `until`, `began` and `now` must be in the same unit and on the same clock, since the bar is a
   * ratio of their differences.
   */
  until: number;
  stopped: boolean;
  /** when the message was sent */
  began: number;
  now: number;
  isRunning: boolean;
}

/** How long a place is still shared: the cut walks back to the start. */
function TimeLeft({ until, stopped, began, now, isRunning }: TimeLeftProps) {
  const ended = stopped ? "توقفت المشاركة" : "انتهى الموقع المباشر";
  // The width is the part of the time that is left: shared for 60 minutes with 15 to go, it is
  // 25%. It is drawn only while running, so it can't fall below zero.
  return (
    <div className="v2-live" aria-live="off">
      {isRunning && <i style={{ width: `${(100 * (until - now)) / (until - began)}%` }} />}
      <span data-ui="" data-tpl="">
        {isRunning ? `موقع مباشر · يتبقى ${formatDuration(until - now)}` : ended}
      </span>
    </div>
  );
}

interface MapsLinkProps {
  path: "search" | "dir";
  query: Record<string, string>;
  icon?: ReactNode;
  children: ReactNode;
}

/** Opens the maps service outside the app. */
function MapsLink({ path, query, icon, children }: MapsLinkProps) {
  // URLSearchParams escapes the values, so the comma in "24.5,46.7" goes out as %2C.
  const address = `${site.mapsOrigin}/maps/${path}/?${new URLSearchParams({ api: "1", ...query })}`;
  return (
    <a href={address} target="_blank" rel="noopener noreferrer" data-ui="">
      {icon}
      {children}
    </a>
  );
}

function useClock(isOn: boolean): number {
  // serverNow is passed uncalled, so React calls it for the first value only and not on each
  // drawing.
  const [now, setNow] = useState(serverNow);
  useEffect(() => {
    if (isOn) return everyVisible(device, () => setNow(serverNow()), CLOCK_MS);
  }, [isOn]);
  return now;
}

/** Shares an own place until then, 0: not at all. Tells whether this device does. */
function useLiveShare(id: string, until: number): boolean {
  const [isSharing, setSharing] = useState(false);
  // A layout effect, so the state is known before the first paint; otherwise the hint to open the
  // chat would flash under a place that is being shared.
  useLayoutEffect(() => {
    if (!until) return;
    startLiveShare(id, until);
    const look = () => setSharing(isLiveSharing(id));
    look();
    // The hook's cleanup calls no stopLiveShare: removing the card from the screen isn't a request
    // to stop. A later `until` runs the effect again and passes the new end on.
    return onLiveShareEnd(id, look);
  }, [id, until]);
  return isSharing;
}
