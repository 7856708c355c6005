/*
 * Picks the view for the current item by a chain of checks in which the first match wins, so their
 * order is part of the behaviour. The item's engine, mode, kind and provider decide; whatever fits
 * none of them ends as a link card. Progress is reported from the launch card and the app's own
 * player, while onElement is served by the own player and the room player. The one state kept here
 * is the own player's error.
 */
import { useState } from "react";
import { NativePlayer } from "../../media/player/NativePlayer";
import type { PlaybackReport } from "../../media/player/playback";
import type { WatchPlayerSettings } from "../../media/player/settings";
import { Pill } from "../../ui/buttons";
import { ImageAlbumViewer } from "../album/ImageAlbumViewer";
import { itemSource, itemTitle, type WatchMediaItem } from "../items/item";
import { openExternal } from "../links/openExternal";
import { EmbedFrame } from "../players/EmbedFrame";
import { RoomPlayer } from "../players/RoomPlayer";
import { type FilmElement, isRoomService, type RunningFilm, type WatchRoomView } from "../rooms/room";
import { NativeLaunchCard } from "./NativeLaunchCard";
import { LinkCard } from "./PreviewCard";
import "./EngineSwitch.css";

interface EngineSwitchProps {
  current: WatchMediaItem;
  settings: WatchPlayerSettings;
  album?: readonly WatchMediaItem[] | undefined;
  albumIndex?: number;
  onAlbumIndex(index: number): void;
  /** seconds */
  startAt: number;
  /** it is the film of a room */
  inStep: boolean;
  room: WatchRoomView;
  canControl: boolean;
  onEnded(): void;
  onProgress(report: PlaybackReport): void;
  onPrevious?: (() => void) | undefined;
  onNext?: (() => void) | undefined;
  onShare(): void;
  onCopy(): void;
  /** what plays it, and null when that goes */
  onElement(film: FilmElement | RunningFilm | null): void;
  /** it sits in the dock */
  compact: boolean;
}

/**
 * With mode "native" these kinds go to the picture viewer, and everything else to the own player.
 */
const PICTURES = ["image", "gif", "album"];

/** The player that fits what is on, or a card where there is none. */
export function EngineSwitch(props: EngineSwitchProps) {
  const { current, room, canControl, onEnded, onShare, onCopy } = props;
  const { engine, playable, mode, kind, providerId, embedUrl, url } = current;
  const openSource = () => void openExternal(url);
  // Asked before the mode, so an item for this engine gets its card even if its mode is "native".
  // One that isn't playable moves on to the checks below.
  if (engine === "media3" && playable)
    return (
      <NativeLaunchCard
        key={current.id}
        current={current}
        startAt={props.startAt}
        onProgress={props.onProgress}
        onEnded={onEnded}
        onOpenSource={openSource}
        onShare={onShare}
        onCopy={onCopy}
      />
    );
  // The key ties the own player to the item's id: reloading gives the same medium a new id, and
  // that mounts a fresh player. Pictures carry no key, so the viewer stays mounted from one
  // picture to the next.
  if (mode === "native" && playable)
    return PICTURES.includes(kind) ? <Pictures {...props} /> : <OwnPlayer key={current.id} {...props} />;
  if (mode === "preview") return <LinkCard current={current} onShare={onShare} onCopy={onCopy} />;
  // Comes before the embedUrl check, so a room service's item gets RoomPlayer even when it could
  // be embedded. That player is handed the room, not the item.
  if (isRoomService(providerId))
    return (
      <RoomPlayer
        room={room}
        canControl={canControl}
        onEnded={onEnded}
        onOpenExternal={openSource}
        onFilm={props.onElement}
      />
    );
  if (embedUrl) return <EmbedFrame current={current} />;
  // Also reached by a native item that isn't playable, when it has no room service and no
  // embedUrl.
  return <LinkCard current={current} onShare={onShare} onCopy={onCopy} />;
}

function Pictures({ current, album, albumIndex = 0, onAlbumIndex, settings, onShare }: EngineSwitchProps) {
  // An album of one counts as a single picture: current is shown at index 0, whatever albumIndex
  // says. With four pictures and albumIndex 2, the third is shown.
  const isAlbum = album && album.length > 1;
  const images = (isAlbum ? album : [current]).map((item) => ({
    src: itemSource(item),
    title: itemTitle(item),
    mime: item.mime,
    size: item.local?.size,
    shareUrl: item.url,
  }));
  return (
    <ImageAlbumViewer
      images={images}
      index={isAlbum ? albumIndex : 0}
      onIndex={onAlbumIndex}
      slideshowSeconds={settings.slideshowSeconds}
      onShare={onShare}
    />
  );
}

/**
 * Kinds missing from this list are played as video.
 */
const SOUNDS = ["audio", "podcast"];

function OwnPlayer(props: EngineSwitchProps) {
  const { current, compact } = props;
  // Set by the player and dropped with it when the key changes. It brings up the button to the
  // source, except in the dock or for an item without a url.
  const [error, setError] = useState("");
  return (
    <>
      <NativePlayer
        src={itemSource(current)}
        kind={SOUNDS.includes(current.kind) ? "audio" : "video"}
        title={current.title || current.local?.name}
        poster={current.thumb || undefined}
        settings={props.settings}
        startAt={props.startAt}
        inStep={props.inStep}
        onProgress={props.onProgress}
        onEnded={props.onEnded}
        onPrevious={props.onPrevious}
        onNext={props.onNext}
        onError={setError}
        onElement={props.onElement}
        compact={compact}
      />
      {error && current.url && !compact && (
        <div className="wp-lost">
          <Pill mini onClick={() => openExternal(current.url)}>
            فتح في المصدر
          </Pill>
        </div>
      )}
    </>
  );
}
