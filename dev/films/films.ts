/** What the town watches: by its link, what a server finds out about it. */
export interface TownLink {
  title: string;
  site?: string;
  author?: string;
  /** seconds */
  duration?: number;
  kind?: string;
  contentType?: string;
  thumbnail?: string;
}

/** Answered by a small worker in the page: on this machine nothing has a public name. */
export const FILMS_ORIGIN = "https://films.example";

/** What opens the room that stands open in the town. */
export const EVENING_TOKEN = Buffer.from("heba-evening-films-open-").toString("hex");

const picture = (name: string) => `${FILMS_ORIGIN}/${name}.webp`;
const film = (name: string, title: string, author: string): TownLink => ({
  title,
  author,
  site: "أفلام المدينة",
  duration: 60,
  kind: "video",
  contentType: "video/webm",
  thumbnail: picture(name),
});

const tale: TownLink = {
  title: "حكايات السوق المسقوف: ليلة العيد",
  author: "دكان الحكايات",
  site: "YouTube",
  duration: 60,
  thumbnail: picture("souk"),
};

const sunset: TownLink = {
  title: "غروب الكورنيش بلا كلام",
  author: "ليلى",
  site: "TikTok",
  duration: 60,
  thumbnail: picture("harbour"),
};

export const townLinks: Record<string, TownLink> = {
  [`${FILMS_ORIGIN}/harbour.webm`]: film("harbour", "الميناء في الليل", "نادي الحارة"),
  [`${FILMS_ORIGIN}/souk.webm`]: film("souk", "طلعة السوق الصبح", "نادي الحارة"),
  [`${FILMS_ORIGIN}/rooftop.webm`]: film("rooftop", "عود على السطح", "طارق بن يوسف"),
  "https://www.youtube.com/watch?v=k3Xq9sLmW0a": tale,
  "https://youtu.be/k3Xq9sLmW0a": tale,
  "https://www.tiktok.com/@_/video/7312345678901234567": sunset,
  "https://www.tiktok.com/@layla/video/7312345678901234567": sunset,
  "https://vimeo.com/81234567": {
    title: "Latakia harbour by night",
    author: "Harbour Club",
    site: "Vimeo",
    duration: 60,
    thumbnail: picture("harbour"),
  },
  "https://open.spotify.com/episode/4rOoJ6Egrf8K2IrywzwOMk": {
    title: "قهوة عالرملة، الحلقة 4: كيف نحمّص البن بالبيت",
    site: "Spotify",
    duration: 3_126,
  },
  "https://www.instagram.com/p/Cabc12-xYz/": { title: "Instagram", site: "Instagram" },
  "https://films.example/live/harbour.m3u8": { title: "كاميرا الميناء، مباشر", site: "أفلام المدينة" },
};
