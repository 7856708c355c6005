import type { Undo } from "../../core/events";
import type { Readable } from "../../core/store";
import type { WatchMediaItem } from "../items/item";
import type { MediaKind } from "../links/providers";
import type { OnItsWay } from "./files";

/** The services whose own players a room shows. What else has a link is "link" to it. */
export const ROOM_SERVICES = ["youtube", "tiktok", "instagram"] as const;
export type RoomService = (typeof ROOM_SERVICES)[number];

export const isRoomService = (platform: string | undefined): platform is RoomService =>
  ROOM_SERVICES.some((service) => service === platform);

/** Where the film of a room stands. */
export interface RoomPlayback {
  state: "playing" | "paused";
  /** seconds at `updatedAt` */
  position: number;
  /** in ms: the server's time in its answers, that of a clock of this phone that nobody turns everywhere else */
  updatedAt: number;
  /** another one means another playback; the numbers have no order */
  sequence: number;
}

export interface RoomMedia {
  id: string;
  /** "upload", a `RoomService` or "link" */
  platform: string;
  /** of a film that somebody uploaded */
  fileId?: string;
  /** of anything else */
  url?: string;
  title?: string;
}

/** A room as the server tells it. */
export interface WatchRoom {
  name: string;
  owner: string;
  /** every member may control it */
  everyone: boolean;
  memberCount: number;
  serverTime: number;
  playback: RoomPlayback;
  media?: RoomMedia;
}

export interface WatchRoomRow {
  id: string;
  name: string;
  memberCount: number;
}

/** What an outside player is told. */
export interface WatchRoomView {
  currentMedia?: {
    id: string;
    platform: string;
    mediaId: string;
    canonicalUrl: string;
    kind: MediaKind;
  };
  /** missing where this phone follows nobody's clock: outside a room, and for what isn't the room's own film */
  playback?: RoomPlayback;
  /** It was paused on this phone alone, and waits until somebody plays it again. */
  isAway?: boolean;
}

/** What tells where it stands. */
export type RunningFilm = Pick<HTMLMediaElement, "currentTime" | "paused">;

/** What can also be kept in step. */
export type FilmElement = RunningFilm &
  Pick<
    HTMLMediaElement,
    "duration" | "ended" | "seekable" | "seeking" | "play" | "pause" | "addEventListener" | "removeEventListener"
  >;

export interface RoomPlayerProps {
  room: WatchRoomView;
  canControl: boolean;
  onEnded(): void;
  onOpenExternal(): void;
  /** gives the film that it plays, and null when that goes */
  onFilm(film: RunningFilm | null): void;
}

export interface TogetherView extends OnItsWay {
  /** the room that one is in; empty outside */
  roomId: string;
  /** its last answer; missing until there is one */
  room?: Omit<WatchRoom, "serverTime" | "playback"> | undefined;
  /** empty until it is known */
  inviteUrl: string;
  playback: RoomPlayback;
  /** the item that is the room's film on this phone; empty while something else, or nothing, is on */
  filmId: string;
  /** It was paused on this phone alone, and waits until somebody plays it again. */
  isAway: boolean;
  /** always outside a room; inside as its last answer says */
  canControl: boolean;
  myRooms: readonly WatchRoomRow[];
  /** why the room, or its film, couldn't be had */
  error: string;
}

/** What a room needs of the screen that it is watched on. */
export interface TogetherHost {
  current(): WatchMediaItem | undefined;
  /** Puts on the room's film, which doesn't start by itself. */
  show(film: WatchMediaItem): void;
  /** Asks first where the person doesn't want to watch over mobile data. */
  mayLoad(): Promise<boolean>;
}

/** The room that one watches in. What fails does so with a sentence for the person. */
export interface Together extends Readable<TogetherView> {
  /** From the screen's first moment to its last. */
  start(host: TogetherHost): Undo;
  loadRooms(): Promise<void>;
  /** The film that is on comes along, at its second. */
  create(name: string): Promise<void>;
  join(token: string): Promise<void>;
  /** Another of one's rooms; or the one that one is in, to have its film back. */
  pick(id: string): void;
  leave(): void;
  /** For everybody. */
  close(): Promise<void>;
  /** Gives the invitation's link. */
  invite(): Promise<string>;

  /** Somebody here has put on a link: it is the room's film from now on. */
  share(item: WatchMediaItem): Promise<void>;
  /** It becomes the room's film once it is uploaded, unless that is stopped. */
  shareFile(file: File): Promise<void>;
  stopSharing(): void;
  /** The room's film was loaded anew, as this item. */
  reloaded(item: WatchMediaItem): void;
  /** where the room stands now, in seconds */
  position(): number;
  /** For everybody; where the room stands, unless a second is given. */
  control(state: RoomPlayback["state"], position?: number): Promise<void>;
  /** The film has ended here, and nothing follows it. */
  ended(): Promise<void>;
  /** What plays the current item: the app's own player is kept in step, another one follows by itself. */
  follow(film: FilmElement | RunningFilm | null): void;
}
