// The page in an outside player's frame: a film of the town, and the messages that its service is known by.

const [host = "", ...path] = location.pathname.split("/").filter(Boolean);
const id = path.at(-1) ?? "";
const FILMS = ["souk", "harbour", "rooftop"];

const film = document.createElement("video");
// The length of the id picks the film, so the same id gets the same film again: "refused0150" has
// 11 characters, 11 % 3 is 2, and that is the rooftop.
film.src = `/dev/films/${FILMS[id.length % 3]}.webm`;
film.playsInline = true;
film.preload = "auto";
const label = document.createElement("p");
label.textContent = host;
document.body.append(film, label);
film.addEventListener("click", () => void (film.paused ? film.play() : film.pause()));

const tell = (message: object) => parent.postMessage(message, "*");
/**
 * A film that has ended counts as paused too, so the end has to be asked for first.
 */
const stateOf = () => (film.ended ? 0 : film.paused ? 2 : 1);

function hear(run: (message: Record<string, unknown>) => void): void {
  // Only the embedding window is heard. `Object` turns null or a plain text into an object, so
  // that taking fields out of it doesn't throw.
  addEventListener("message", ({ source, data }) => source === parent && run(Object(data)));
}

/** Speaks with the script that the app's page has loaded. */
function serveYouTube(): void {
  // Some ids stand for what can go wrong, as in "refused0150".
  const [, code] = /^refused0(\d{3})$/.exec(id) ?? [];
  const report = (event: string, more = {}) =>
    tell({ youtube: event, time: film.currentTime, state: stateOf(), ...more });
  // A rejected `play()` becomes a message to the page instead of an unhandled rejection.
  const play = () => film.play().catch(() => report("autoplayBlocked"));
  const orders: Record<string, (value: number) => unknown> = {
    seekTo: (seconds) => {
      film.currentTime = seconds;
    },
    playVideo: play,
    pauseVideo: () => film.pause(),
    load: (seconds) => {
      film.currentTime = seconds;
      return play();
    },
    cue: () => {
      film.pause();
      film.currentTime = 0;
    },
    setVolume: (percent) => {
      // The page counts from 0 to 100 and the video from 0 to 1, so 40 becomes 0.4.
      film.volume = percent / 100;
    },
    mute: () => {
      film.muted = true;
    },
    unMute: () => {
      film.muted = false;
    },
  };
  // An order without a value arrives as NaN, which the orders that take none ignore.
  hear(({ order, value }) => orders[String(order)]?.(Number(value)));
  for (const event of ["play", "pause", "ended"]) film.addEventListener(event, () => report("state"));
  film.addEventListener("seeked", () => report("time"));
  // Between these reports the player in the page reckons the time itself, so each one also
  // corrects its clock.
  setInterval(() => report("time"), 250);
  // "refused0150" yields the code 150, and the page hears of that error in place of "ready".
  film.addEventListener("loadedmetadata", () => (code ? report("error", { code: Number(code) }) : report("ready")));
}

function serveTikTok(): void {
  const say = (type: string, value?: unknown) => tell({ "x-tiktok-player": true, type, value });
  hear(({ "x-tiktok-player": isOrder, type, value }) => {
    if (isOrder !== true) return;
    if (type === "play") void film.play().catch(() => {});
    if (type === "pause") film.pause();
    if (type === "seekTo") film.currentTime = Number(value);
    if (type === "mute" || type === "unMute") film.muted = type === "mute";
  });
  for (const event of ["play", "pause", "ended"]) film.addEventListener(event, () => say("onStateChange", stateOf()));
  film.addEventListener("volumechange", () => say("onMute", film.muted));
  film.addEventListener("timeupdate", () =>
    say("onCurrentTime", { currentTime: film.currentTime, duration: film.duration }),
  );
  film.addEventListener("loadedmetadata", () => say("onPlayerReady"));
}

if (host.endsWith("youtube.com")) serveYouTube();
else if (path[0] === "player") serveTikTok();
else film.controls = true;
