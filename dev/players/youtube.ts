// The script that the app's page loads to show YouTube's player: it makes the frame and speaks with it.
import type { YouTubeApi } from "../../src/watch/players/youtubeApi";

/**
 * The browser gives `currentScript` only while this script first runs, so the origin is read here
 * and not later in a method.
 */
const { origin } = new URL((document.currentScript as HTMLScriptElement).src);

type Options = ConstructorParameters<YouTubeApi["Player"]>[1];

class Player {
  #frame = document.createElement("iframe");
  /**
   * Until the frame has reported, the position stands still at 0, since only state 1 lets it run
   * on.
   */
  #last = { time: 0, state: 5, at: 0 };
  #videoId: string;
  #options: Options;
  #stop = new AbortController();

  constructor(element: HTMLElement, options: Options) {
    this.#options = options;
    this.#videoId = options.videoId;
    this.#frame.allow = "autoplay; encrypted-media; fullscreen; picture-in-picture";
    this.#frame.width = options.width;
    this.#frame.height = options.height;
    this.#frame.style.border = "0";
    this.#open();
    // Comparing the window keeps several players on one page apart. The signal ties the listener
    // to `destroy`.
    addEventListener("message", ({ source, data }) => source === this.#frame.contentWindow && this.#hear(data), {
      signal: this.#stop.signal,
    });
    element.replaceWith(this.#frame);
  }

  #open() {
    this.#frame.src = `${origin}/www.youtube.com/embed/${this.#videoId}`;
  }

  #hear({ youtube, time, state, code }: { youtube: string; time: number; state: number; code: number }) {
    const { events } = this.#options;
    // Kept before the handlers run, so that one which asks for the current time gets this
    // report's. A "time" message calls no handler and ends here.
    this.#last = { time, state, at: performance.now() };
    if (youtube === "ready") events.onReady();
    if (youtube === "autoplayBlocked") events.onAutoplayBlocked();
    if (youtube === "error") events.onError({ data: code });
    if (youtube === "state") events.onStateChange({ data: state });
  }

  #order(order: string, value?: number) {
    this.#frame.contentWindow?.postMessage({ order, value }, origin);
  }

  getVideoData = () => ({ title: `فيديو ${this.#videoId}` });
  getCurrentTime = () => {
    const { time, state, at } = this.#last;
    // While the film plays, the time since the last report is added: 12 seconds reported 200 ms
    // ago give 12.2.
    return state === 1 ? time + (performance.now() - at) / 1000 : time;
  };
  seekTo = (seconds: number) => this.#order("seekTo", seconds);
  playVideo = () => this.#order("playVideo");
  pauseVideo = () => this.#order("pauseVideo");
  loadVideoById = ({ startSeconds }: { startSeconds: number }) => this.#order("load", startSeconds);
  cueVideoById = () => this.#order("cue");
  setVolume = (volume: number) => this.#order("setVolume", volume);
  mute = () => this.#order("mute");
  unMute = () => this.#order("unMute");
  destroy = () => {
    // Takes the listener away, so no late message reaches the handlers.
    this.#stop.abort();
    this.#frame.remove();
  };
}

window.YT = { Player };
// Comes after `YT` is set, because the page may make a player within this very call.
window.onYouTubeIframeAPIReady?.();
