import { ImageOff } from "lucide-react";
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { privateFile } from "../../core/app";
import { announceMedium, yieldToOthers } from "../../core/media";
import { useObjectUrl } from "../../media/files/useObjectUrl";
import { useLoading } from "../../ui/useLoading";
import { filmMs, STATUS_PICTURE_MS, type StatusItem } from "./status";

interface StatusMediaProps {
  item: StatusItem;
  paused: boolean;
  /** it shows, and for how long it should */
  onReady(ms: number): void;
  onEnded(): void;
}

/** The picture or film of one status, which is downloaded while it shows and not a moment longer. */
export function StatusMedia({ item, paused, onReady, onEnded }: StatusMediaProps) {
  const { url, isLost, lose } = useStatusFile(item.file_id ?? "");
  if (isLost)
    return (
      <span className="zv-lost" role="alert">
        <ImageOff aria-hidden="true" />
        تعذر تحميل الحالة.
      </span>
    );
  if (!url) return <span className="id-loader" role="status" aria-label="جارٍ التحميل" />;
  if (item.kind === "video")
    return <Film src={url} paused={paused} onReady={onReady} onEnded={onEnded} onLost={lose} />;
  return (
    <img
      src={url}
      alt=""
      aria-label="صورة"
      draggable={false}
      onLoad={() => onReady(STATUS_PICTURE_MS)}
      onError={lose}
    />
  );
}

function useStatusFile(fileId: string) {
  const [file, setFile] = useState<Blob>();
  const [isLost, setLost] = useState(false);
  const [left] = useState(() => new AbortController());
  const load = async () => {
    const { signal } = left;
    setLost(false);
    try {
      setFile(await privateFile(`/api/file/${fileId}`, signal));
    } catch {
      if (!signal.aborted) setLost(true);
    }
  };
  useEffect(() => () => left.abort(), [left]);
  useLoading(load, isLost);
  return { url: useObjectUrl(file), isLost, lose: () => setLost(true) };
}

interface FilmProps extends Omit<StatusMediaProps, "item"> {
  src: string;
  onLost(): void;
}

function Film({ src, paused, onReady, onEnded, onLost }: FilmProps) {
  const film = useRef<HTMLVideoElement>(null);
  const tellLength = () => onReady(filmMs(film.current?.duration ?? 0));
  useEffect(() => (film.current ? yieldToOthers(film.current) : undefined), []);
  const play = useEffectEvent(() => {
    film.current?.play().catch((reason) => {
      // A browser that wants a touch first shows a still picture, for as long as the film would have taken.
      if (reason.name === "NotAllowedError") tellLength();
    });
  });
  useEffect(() => {
    if (paused) film.current?.pause();
    else play();
  }, [paused]);
  return (
    // biome-ignore lint/a11y/useMediaCaption: people's films have none
    <video
      ref={film}
      src={src}
      playsInline
      aria-label="فيديو"
      onPlay={(event) => announceMedium(event.currentTarget)}
      // Not before: a slow phone would miss the end of it.
      onPlaying={tellLength}
      onEnded={onEnded}
      onError={onLost}
    />
  );
}
