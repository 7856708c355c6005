/*
 * Draws the card for a stream that the phone's own player shows, and turns the closing of that
 * player into progress for the caller. A press hands the film and a start in ms to
 * nativePlayerAdapter, whose promise resolves only once the person has closed the player. The
 * place it closed at is kept as state, so the main button then goes on from there rather than from
 * startAt. Places are in ms within the card, while the callbacks get seconds.
 */
import { Copy, ExternalLink, Play, RotateCcw, Share2 } from "lucide-react";
import { useEffect, useRef, useState } from "react";
import type { PlaybackReport } from "../../media/player/playback";
import { formatPlaybackTime } from "../../media/player/time";
import { IconButton, Pill } from "../../ui/buttons";
import { Note } from "../../ui/rows";
import { useTask } from "../../ui/useTask";
import { nativePlayerAdapter } from "../app";
import { itemTitle, type WatchMediaItem } from "../items/item";
import { accentColor, type NativePlayerClosed } from "./nativePlayer";
import { PreviewCard } from "./PreviewCard";

interface NativeLaunchCardProps {
  current: WatchMediaItem;
  /** seconds */
  startAt?: number;
  onProgress(report: PlaybackReport): void;
  /**
   * Follows onProgress for the same closing, and only where the player says that the film ended.
   */
  onEnded(): void;
  onOpenSource(): void;
  onShare(): void;
  onCopy(): void;
}

/** Less than this is a start, not a place to go on from. */
const RESUMES_FROM_MS = 3_000;

/** A stream, which the phone's own player shows over the whole screen. */
export function NativeLaunchCard(props: NativeLaunchCardProps) {
  const { current, startAt = 0 } = props;
  const [closed, setClosed] = useState<NativePlayerClosed>();
  const { busy, error, run } = useTask();
  // A play can outlast many renders, so its outcome goes to the callbacks of the newest one, not
  // to those that launch closed over.
  const latest = useRef(props);
  const isShown = useRef(true);
  useEffect(() => {
    latest.current = props;
  });
  useEffect(() => {
    // Set here again, since React's strict mode runs the cleanup and then the effect anew, which
    // would leave it false.
    isShown.current = true;
    return () => {
      isShown.current = false;
    };
  }, []);

  // Closed at 65,000 ms, it goes on from there. One that ended, or was closed at 2,000 ms, gives
  // 0, and startAt counts instead: 40 s makes 40,000 ms.
  const left = closed && !closed.ended && closed.positionMs > RESUMES_FROM_MS ? closed.positionMs : 0;
  const place = left || Math.max(0, startAt * 1_000);
  const resumes = place > RESUMES_FROM_MS;

  const launch = (startMs: number) =>
    run(async () => {
      const { embedUrl, url, mime } = current;
      const film = { url: embedUrl ?? url, title: itemTitle(current), mime, startMs, accent: accentColor() };
      const end = await nativePlayerAdapter.play(film);
      if (!isShown.current) return;
      setClosed(end);
      const [position, duration] = [end.positionMs / 1_000, end.durationMs / 1_000];
      // From 60,000 ms to a close at 95,400 ms makes 35 s; a close before the start makes 0.
      const watchedSeconds = Math.max(0, Math.round(position - startMs / 1_000));
      latest.current.onProgress({ position, duration, watchedSeconds });
      if (end.ended) latest.current.onEnded();
    }, "تعذر فتح المشغل. يمكنك فتح الرابط في مصدره.");

  return (
    <PreviewCard current={current}>
      {closed && !error && <Stopped {...closed} />}
      {error && <Note tone="error">{error}</Note>}
      <div className="wp-card-acts">
        <Pill kind="main" icon={<Play />} disabled={busy} onClick={() => launch(resumes ? place : 0)}>
          {resumes ? "متابعة التشغيل" : "تشغيل بملء الشاشة"}
        </Pill>
        {resumes && <IconButton label="من البداية" icon={<RotateCcw />} disabled={busy} onClick={() => launch(0)} />}
        <IconButton label="فتح في المصدر" icon={<ExternalLink />} onClick={props.onOpenSource} />
        <IconButton label="نسخ الرابط" icon={<Copy />} onClick={props.onCopy} />
        <IconButton label="مشاركة الرابط" icon={<Share2 />} onClick={props.onShare} />
      </div>
    </PreviewCard>
  );
}

/**
 * A duration of 0 means that none is known, so the position then stands alone.
 */
function Stopped({ ended, positionMs, durationMs }: NativePlayerClosed) {
  const [position, duration] = [positionMs, durationMs].map((ms) => formatPlaybackTime(ms / 1_000));
  return (
    <p className="wp-card-stopped" data-tpl="">
      {ended ? "انتهى التشغيل" : durationMs > 0 ? `توقف عند ${position} / ${duration}` : `توقف عند ${position}`}
    </p>
  );
}
