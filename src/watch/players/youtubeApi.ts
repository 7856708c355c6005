/*
 * Describes the part of YouTube's player interface that the app calls, and loads the script that
 * brings it. An interface already in the page is handed out at once; otherwise callers share one
 * pending promise. That promise settles when YouTube calls the global ready function, or when the
 * script fails.
 */
import { playerAddress } from "../links/hosts";

// What the app uses of YouTube's player interface.

export interface YouTubePlayer {
  getVideoData(): { title?: string };
  getCurrentTime(): number;
  seekTo(seconds: number, allowSeekAhead: boolean): void;
  playVideo(): void;
  pauseVideo(): void;
  loadVideoById(video: { videoId: string; startSeconds: number }): void;
  cueVideoById(video: { videoId: string }): void;
  setVolume(volume: number): void;
  mute(): void;
  unMute(): void;
  destroy(): void;
}

interface YouTubePlayerOptions {
  width: string;
  height: string;
  videoId: string;
  playerVars: Record<string, string | number>;
  events: {
    onReady(): void;
    onAutoplayBlocked(): void;
    onError(event: { data: number }): void;
    /** the state: 0 ended, 1 playing, 2 paused, 3 waiting, 5 cued */
    onStateChange(event: { data: number }): void;
  };
}

export interface YouTubeApi {
  Player: new (element: HTMLElement, options: YouTubePlayerOptions) => YouTubePlayer;
}

declare global {
  interface Window {
    YT?: Partial<YouTubeApi>;
    onYouTubeIframeAPIReady?: (() => void) | undefined;
  }
}

/**
 * Has to match the dataset name set in load: zorvaYoutube there becomes data-zorva-youtube in the
 * page.
 */
const SCRIPT = "script[data-zorva-youtube]";
let loading: Promise<YouTubeApi> | undefined;

const present = () => (window.YT?.Player ? (window.YT as YouTubeApi) : undefined);

/** Loads the interface once. After a failure the next player tries again. */
export function loadYouTubeApi(): Promise<YouTubeApi> {
  const api = present();
  if (api) return Promise.resolve(api);
  // After a failure both the promise and the tag must go: load adds no script while a tag is
  // there, so a second try would wait for nothing.
  loading ??= load().catch((error) => {
    loading = undefined;
    document.querySelector(SCRIPT)?.remove();
    throw error;
  });
  return loading;
}

function load(): Promise<YouTubeApi> {
  return new Promise((resolve, reject) => {
    // Somebody else may be waiting for the same global callback, so the earlier one is kept and
    // called first. One left from a failed try does no harm, as its promise is already settled.
    const before = window.onYouTubeIframeAPIReady;
    window.onYouTubeIframeAPIReady = () => {
      before?.();
      const api = present();
      if (api) resolve(api);
      else reject(new Error("تعذر تهيئة مشغل YouTube."));
    };
    if (document.querySelector(SCRIPT)) return;
    const script = document.createElement("script");
    script.src = playerAddress("https://www.youtube.com/iframe_api");
    script.async = true;
    script.dataset.zorvaYoutube = "true";
    script.onerror = () => reject(new Error("تعذر تحميل واجهة YouTube الرسمية."));
    document.head.append(script);
  });
}
