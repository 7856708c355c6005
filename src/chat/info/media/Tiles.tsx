/*
 * Draws one square of the media grid, choosing a picture, video or document tile by the file's
 * kind. Only picture tiles fetch anything by themselves: a hook waits until the tile is near the
 * screen, fetches the attachment, shrinks it and hands back an object URL. Video and document
 * tiles are drawn from the message's own facts. Pressing a tile passes the file up, and the parent
 * decides how it opens.
 */
import { Image, Play } from "lucide-react";
import { memo, type RefObject, useEffect, useRef, useState } from "react";
import { fetchAttachment } from "../../../media/files/attachmentFile";
import { FileTile, kindColor } from "../../../media/files/FileTile";
import { attachmentFacts } from "../../../media/files/facts";
import { plainFileName } from "../../../media/files/kinds";
import { useObjectUrl } from "../../../media/files/useObjectUrl";
import { formatBytes } from "../../../settings/language/format";
import { autoDownloadAllowed } from "../../../settings/prefs/downloads";
import { whenNearScreen } from "../../../ui/nearScreen";
import { noI18n } from "../../../ui/noI18n";
import { useOnline } from "../../../ui/useOnline";
import type { SharedFile } from "./rules";
import { mediaThumbnail } from "./thumbnail";

interface TileProps {
  file: SharedFile;
  /** it is being opened or saved */
  busy: boolean;
  onOpen(file: SharedFile): void;
}

/** One of the pictures, films and documents that lie three to a row. */
export const Tile = memo(function Tile(props: TileProps) {
  const { kind } = props.file;
  if (kind === "image") return <ImageTile {...props} />;
  return kind === "video" ? <VideoTile {...props} /> : <DocumentTile {...props} />;
});

function ImageTile({ file, onOpen }: TileProps) {
  // The hook watches this element to learn when the tile comes near the screen.
  const tile = useRef<HTMLButtonElement>(null);
  const { message } = file;
  const { shown, isLoading, fail } = useThumbnail(file, tile);
  return (
    <button
      ref={tile}
      type="button"
      className="zv-tile"
      aria-label={`عرض الصورة ${plainFileName(message.file_name)}`.trim()}
      onClick={() => onOpen(file)}
    >
      {shown ? (
        <img src={shown} alt="" decoding="async" onError={fail} />
      ) : (
        <>
          {isLoading ? <span className="id-loader" /> : <Image />}
          <small>{formatBytes(message.file_size ?? 0)}</small>
        </>
      )}
    </button>
  );
}

const AHEAD = 260;

/**
 * "none" is both the start and the state after a failed fetch, so that one may be tried again.
 * "broken" is a picture the browser couldn't draw, and it is final while the tile stays mounted.
 */
type Thumbnail = "none" | "loading" | "broken" | Blob;

/** Loads once the tile comes near the screen, and again when the network is back after that had failed. */
function useThumbnail({ message }: SharedFile, tile: RefObject<HTMLElement | null>) {
  const [thumbnail, setThumbnail] = useState<Thumbnail>("none");
  const isOnline = useOnline();
  // "loading" has to count as wanted. Otherwise setting it would flip this value, rerun the
  // effect, and its cleanup would discard the very answer being waited for. It also lets a load
  // cut short by going offline start afresh once online.
  const isWanted = isOnline && (thumbnail === "none" || thumbnail === "loading");
  useEffect(() => {
    // Where the preferences refuse the download, the tile keeps its icon and size and still opens
    // when pressed. An unknown size is asked about as 0.
    if (!isWanted || !tile.current || !autoDownloadAllowed("image", message.file_size ?? 0)) return;
    let isShown = true;
    const load = async () => {
      setThumbnail("loading");
      // Without it the tile keeps its icon, and opens all the same.
      const small = await fetchAttachment(message).then(mediaThumbnail, () => "none" as const);
      if (isShown) setThumbnail(small);
    };
    const stop = whenNearScreen(tile.current, () => void load(), AHEAD);
    // Runs on unmount and when the network goes. An answer that comes afterwards is dropped.
    return () => {
      isShown = false;
      stop();
    };
  }, [message, tile, isWanted]);
  return {
    shown: useObjectUrl(thumbnail instanceof Blob ? thumbnail : undefined),
    isLoading: thumbnail === "loading",
    // Makes `isWanted` false, so a picture that can't be drawn isn't fetched over and over.
    fail: () => setThumbnail("broken"),
  };
}

/**
 * Nothing is downloaded for a video here; the play mark and the size stand in for a preview.
 */
function VideoTile({ file, onOpen }: TileProps) {
  const { file_name, file_size } = file.message;
  return (
    <button
      type="button"
      className="zv-tile"
      aria-label={`تشغيل الفيديو ${plainFileName(file_name)}`.trim()}
      onClick={() => onOpen(file)}
    >
      <span className="zv-tile-play">
        <Play />
      </span>
      <small>{formatBytes(file_size ?? 0)}</small>
    </button>
  );
}

/**
 * The only tile that shows `busy`, as documents are opened through the file actions rather than in
 * the viewer.
 */
function DocumentTile({ file, busy, onOpen }: TileProps) {
  const { kind, message } = file;
  const { name, isNamed } = attachmentFacts(message);
  return (
    <button
      type="button"
      className="zv-tile is-file"
      style={kindColor(kind)}
      aria-label={`فتح ${name}`}
      onClick={() => onOpen(file)}
    >
      <FileTile kind={kind} name={name} busy={busy} />
      <small dir="auto" {...noI18n(isNamed)}>
        {name}
      </small>
    </button>
  );
}
