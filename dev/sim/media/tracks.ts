/** Calls the handler in the `on…` property too, as the platform does. */
export class Emitter extends EventTarget {
  protected fire(type: string, fields: object = {}): void {
    this.dispatchEvent(Object.assign(new Event(type), fields));
  }
  override dispatchEvent(event: Event): boolean {
    // The property is read at each dispatch, so the handler set last counts. As a listener for one
    // time it runs after those added earlier and isn't called twice for later events.
    const handler = Reflect.get(this, `on${event.type}`) as EventListener | null | undefined;
    if (handler) this.addEventListener(event.type, handler, { once: true });
    return super.dispatchEvent(event);
  }
}

class Track extends Emitter {
  readonly label = "";
  enabled = true;
  contentHint = "";
  readyState: MediaStreamTrackState = "live";
  onended = null;
  constructor(
    readonly kind: string,
    readonly id: string,
  ) {
    super();
  }
  /**
   * Fires no event, as on the platform; endTrack() does that.
   */
  stop(): void {
    this.readyState = "ended";
  }
  async applyConstraints(): Promise<void> {}
}

class Stream extends Emitter {
  onaddtrack = null;
  onremovetrack = null;
  private readonly tracks: Set<MediaStreamTrack>;
  constructor(
    readonly id: string,
    tracks: MediaStreamTrack[],
  ) {
    super();
    // A set, so adding a track twice keeps it once.
    this.tracks = new Set(tracks);
  }
  /**
   * A new array each time, so tracks can be removed while a caller loops over it.
   */
  getTracks = () => [...this.tracks];
  getAudioTracks = () => this.getTracks().filter(({ kind }) => kind === "audio");
  getVideoTracks = () => this.getTracks().filter(({ kind }) => kind === "video");
  addTrack = (track: MediaStreamTrack) => void this.tracks.add(track);
  removeTrack = (track: MediaStreamTrack) => void this.tracks.delete(track);
}

export const newTrack = (kind: "audio" | "video", id: string) => new Track(kind, id) as unknown as MediaStreamTrack;
export const newStream = (id: string, tracks: MediaStreamTrack[]) => new Stream(id, tracks) as unknown as MediaStream;

/** Something else than `stop` ends the track, which only then says so. */
export function endTrack(track: MediaStreamTrack): void {
  if (track.readyState === "ended") return;
  // The state changes first, so handlers of "ended" already see it.
  track.stop();
  track.dispatchEvent(new Event("ended"));
}

/**
 * Holds a function instead of a track, so a replaced track or a lost connection shows at the next
 * look.
 */
const sources = new WeakMap<MediaStreamTrack, () => MediaStreamTrack | undefined>();

export const setSource = (track: MediaStreamTrack, find: () => MediaStreamTrack | undefined) =>
  void sources.set(track, find);

/** The other phone's track that is heard or seen in a received one at this moment. */
export function liveSource(track: MediaStreamTrack | undefined): MediaStreamTrack | undefined {
  // Both tracks must be live, and the source enabled: one switched off by its sender gives
  // undefined, as does a track without a registered source.
  const source = track?.readyState === "live" ? sources.get(track)?.() : undefined;
  return source?.readyState === "live" && source.enabled ? source : undefined;
}
