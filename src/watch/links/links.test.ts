/*
 * Checks link classification from the outside: a table of accepted links, a table of refused ones,
 * and a few tests for streams, status sentences and shared text. Nothing is loaded from the
 * network; the links are only read as text. The tables run with media3 off, which is the starting
 * state, so streams are expected as previews there. The test that switches it on relies on the
 * hook below to switch it off again.
 */
import { afterEach, expect, test } from "vitest";
import { sharedLink } from "../sheets/shared";
import { setPlayerEngine } from "./caps";
import { classifyWatchLink } from "./classify";
import { listWatchProviders } from "./providers";
import { EXPERIMENTAL_SUFFIX, SHORT_LINK_SUFFIX, splitStatusText } from "./status";

// The engine switch belongs to the module, not to a test. Left on, it would make every later
// stream link playable, and results would depend on the order of the tests.
afterEach(() => setPlayerEngine("media3", false));

/**
 * Eleven characters, exactly what YOUTUBE_ID_PATTERN asks for; the "short" in the table has five
 * and so ends up as a page.
 */
const ID = "k3Xq9sLmW0a";
/**
 * Nineteen digits, within the 15 to 22 of TIKTOK_ID_PATTERN. It is a string because a number of
 * this size would lose its last digits.
 */
const CLIP = "7312345678901234567";

// link, provider, kind, how it plays here, and what its player loads or else its own address
const links: [link: string, provider: string, kind: string, mode: string, address?: string][] = [
  [`youtu.be/${ID}`, "youtube", "video", "sync-embed", `https://www.youtube.com/watch?v=${ID}`],
  [`https://m.youtube.com/watch?v=${ID}&t=9`, "youtube", "video", "sync-embed"],
  [
    `https://www.youtube.com:443/shorts/${ID}`,
    "youtube",
    "short",
    "sync-embed",
    `https://www.youtube.com/shorts/${ID}`,
  ],
  [`https://www.youtube.com/live/${ID}`, "youtube", "video", "sync-embed"],
  ["https://www.youtube.com/watch?v=short", "youtube", "page", "preview"],
  [`https://music.youtube.com/watch?v=${ID}`, "youtube", "page", "preview"],
  [
    `https://www.tiktok.com/@layla/video/${CLIP}`,
    "tiktok",
    "short",
    "sync-embed",
    `https://www.tiktok.com/@_/video/${CLIP}`,
  ],
  [`https://www.tiktok.com/player/v1/${CLIP}?a=1`, "tiktok", "short", "sync-embed"],
  [`https://www.tiktok.com/embed/v2/${CLIP}`, "tiktok", "short", "sync-embed"],
  [`https://m.tiktok.com/v/${CLIP}.HTML`, "tiktok", "short", "sync-embed"],
  ["https://vm.tiktok.com/ZMabc12/?x=1", "tiktok", "short", "sync-embed", "https://vm.tiktok.com/ZMabc12"],
  ["https://www.tiktok.com/t/ZMabc12", "tiktok", "short", "sync-embed", "https://www.tiktok.com/t/ZMabc12/"],
  ["https://vm.tiktok.com/ZMabc12/more", "tiktok", "page", "preview"],
  [
    "https://instagram.com/reels/Cabc_12-x/",
    "instagram",
    "short",
    "embed",
    "https://www.instagram.com/reel/Cabc_12-x/embed/",
  ],
  [
    "https://www.instagram.com/p/Cabc_12-x",
    "instagram",
    "post",
    "embed",
    "https://www.instagram.com/p/Cabc_12-x/embed/",
  ],
  ["https://www.instagram.com/layla", "instagram", "page", "preview"],
  ["https://www.facebook.com/reel/123", "facebook", "short", "embed"],
  ["https://www.facebook.com/reels/123", "facebook", "post", "preview"],
  [
    "https://www.facebook.com/video.php?v=9",
    "facebook",
    "video",
    "embed",
    "https://www.facebook.com/plugins/video.php?href=https%3A%2F%2Fwww.facebook.com%2Fvideo.php%3Fv%3D9&show_text=false",
  ],
  ["https://fb.watch/abc/", "facebook", "video", "embed"],
  [
    "https://twitter.com/a/status/1234567",
    "x",
    "post",
    "embed",
    "https://platform.twitter.com/embed/Tweet.html?id=1234567",
  ],
  ["https://x.com/a", "x", "page", "preview"],
  ["https://www.snapchat.com/spotlight/W7", "snapchat", "short", "preview"],
  ["https://t.me/town_news/42", "telegram", "post", "embed", "https://t.me/town_news/42?embed=1&mode=tme"],
  ["https://t.me/joinchat", "telegram", "page", "preview"],
  [
    "https://www.twitch.tv/oud/clip/Warm-Night_1",
    "twitch",
    "short",
    "embed",
    "https://clips.twitch.tv/embed?clip=Warm-Night_1&parent=localhost&autoplay=false",
  ],
  ["https://clips.twitch.tv/Warm-Night_1", "twitch", "short", "embed"],
  [
    "https://twitch.tv/videos/12345",
    "twitch",
    "video",
    "embed",
    "https://player.twitch.tv/?video=12345&parent=localhost&autoplay=false",
  ],
  ["https://twitch.tv/oud_live", "twitch", "live", "embed"],
  ["https://twitch.tv/directory/music", "twitch", "page", "preview"],
  ["https://kick.com/oud", "kick", "live", "preview"],
  [
    "https://vimeo.com/123456/abcdef0123",
    "vimeo",
    "video",
    "embed",
    "https://player.vimeo.com/video/123456?h=abcdef0123",
  ],
  ["https://dai.ly/x8abcd", "dailymotion", "video", "embed", "https://www.dailymotion.com/embed/video/x8abcd"],
  ["https://www.reddit.com/r/oud/film.mp4", "reddit", "post", "preview"],
  ["https://pin.it/abc", "pinterest", "image", "preview"],
  [
    "https://m.soundcloud.com/layla/sets/sea?si=1",
    "soundcloud",
    "playlist",
    "embed",
    "https://w.soundcloud.com/player/?url=https%3A%2F%2Fsoundcloud.com%2Flayla%2Fsets%2Fsea&auto_play=false&visual=false",
  ],
  ["https://on.soundcloud.com/abc", "soundcloud", "audio", "preview"],
  [
    "https://open.spotify.com/intl-de/episode/abcdefghij12",
    "spotify",
    "podcast",
    "embed",
    "https://open.spotify.com/embed/episode/abcdefghij12",
  ],
  ["https://spotify.link/abc", "spotify", "page", "preview"],
  [
    "https://drive.google.com/open?id=abcdefghij_1",
    "gdrive",
    "video",
    "embed",
    "https://drive.google.com/file/d/abcdefghij_1/preview",
  ],
  [
    "https://www.dropbox.com/s/a/film.mp4?dl=0",
    "dropbox",
    "video",
    "native",
    "https://dl.dropboxusercontent.com/s/a/film.mp4?raw=1",
  ],
  ["https://www.dropbox.com/sh/folder", "dropbox", "page", "preview"],
  ["https://1drv.ms/v/abc", "onedrive", "page", "preview"],
  ["https://films.example/a/film.MP4?x=1", "direct", "video", "native", "https://films.example/a/film.MP4?x=1"],
  ["https://films.example/wave.gif", "direct", "gif", "native"],
  ["https://films.example/oud.opus", "direct", "audio", "native"],
  ["https://films.example/live.m3u8", "direct", "live", "preview"],
  ["https://films.example/evening", "web", "page", "preview"],
];

// The link itself names each case, so a failure shows at once which row broke.
test.each(links)("%s", (link, provider, kind, mode, address) => {
  const found = classifyWatchLink(link);
  // Playable isn't a column of its own: it is expected for every mode but "preview", which also
  // tests that the two never disagree.
  expect(found).toMatchObject({ provider: { id: provider }, kind, mode, playable: mode !== "preview" });
  // The player's address is preferred, and the canonical one is compared only if there is none.
  // Rows without an address skip this. Testing ok narrows the type; a rejection has already failed
  // in the line above.
  if (address && found.ok) expect([found.embedUrl ?? found.canonicalUrl]).toEqual([address]);
});

test.each([
  ["  ", "empty"],
  [`https://a.example/${"x".repeat(2031)}`, "invalid"],
  ["https://a.example/ b", "invalid"],
  ["https://a:b@films.example/", "invalid"],
  ["JavaScript:alert(1)", "scheme"],
  ["http://films.example/a.mp4", "scheme"],
  ["ftp://films.example/a.mp4", "scheme"],
  ["films.example:8443/a.mp4", "scheme"],
  ["https://films.example:8443/a.mp4", "unsupported-port"],
  ["https://localhost/a", "private"],
  ["https://printer/a", "private"],
  ["https://nas.local./a", "private"],
  ["https://[::1]/a", "private"],
  ["https://192.168.1.4/a", "private"],
  ["https://0x7f000001/a", "private"],
  ["https://8.8.8.8/a", "private"],
])("%s is refused", (link, code) => expect(classifyWatchLink(link)).toMatchObject({ ok: false, code }));

// Classifies one link before and after the switch, which shows that the engines are read at each
// call and not once at loading.
test("a stream plays once the phone's own player is there", () => {
  const link = "https://films.example/live.m3u8";
  // The engine is named even while it is off, and no address is offered for a player that isn't
  // there.
  expect(classifyWatchLink(link)).toMatchObject({ engine: "media3", sync: "none", embedUrl: undefined });
  setPlayerEngine("media3", true);
  // Sync is "independent" although the "direct" provider's default is "full": the link's own spec
  // overrides it.
  expect(classifyWatchLink(link)).toMatchObject({
    mode: "native",
    sync: "independent",
    playable: true,
    embedUrl: link,
  });
});

test("a status tells its notes apart, so that each can be translated", () => {
  // A refused link gives an empty list, so the expectations below fail on a missing sentence
  // instead of throwing.
  const statusOf = (link: string) => {
    const found = classifyWatchLink(link);
    return found.ok ? splitStatusText(found.status) : [];
  };
  // Index 1 is the sentence after the provider's own. The suffix is trimmed because the split
  // sentences carry no space around them. Vimeo gets this note since its row isn't marked as
  // verified.
  expect(statusOf("https://vimeo.com/123456")[1]).toBe(EXPERIMENTAL_SUFFIX.trim());
  expect(statusOf("https://vm.tiktok.com/ZMabc12")[1]).toBe(SHORT_LINK_SUFFIX.trim());
  // YouTube is verified and this is no short link, so nothing follows the provider's sentence.
  expect(statusOf(`https://youtu.be/${ID}`)).toHaveLength(1);
  // The provider table has twenty rows, and the list leaves out "web". A new provider changes this
  // number.
  expect(listWatchProviders()).toHaveLength(19);
});

test("a link that another app shares ends before its sentence does, and one without end is refused at once", () => {
  // The closing bracket and the full stop belong to the sentence around the link and must not end
  // up in it.
  expect(sharedLink({ text: "شوف (https://films.example/a.mp4)." })).toBe("https://films.example/a.mp4");
  // The last "a" keeps the long run of marks from being the end of the text. That is the costly
  // case for a pattern that strips trailing punctuation, as it may try again from each mark.
  const endless = sharedLink({ text: `https://films.example/${"!".repeat(300_000)}a` });
  // "invalid" is the answer to a link above LONGEST_LINK; "empty" would mean that no link had been
  // found in the text.
  expect(classifyWatchLink(endless)).toMatchObject({ ok: false, code: "invalid" });
});
