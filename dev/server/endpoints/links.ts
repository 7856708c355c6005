/*
 * Answers link previews and short-link lookups from fixed tables. A link is first sought whole
 * among the town's own links, then by its host among the pages, and what neither knows is refused
 * with 404.
 */
import { type TownLink, townLinks } from "../../films/films";
import { type Endpoints, refuse, type Sentence } from "../call";

/** The pages that the conversations speak of; nothing is fetched from the network. */
const PAGES: Record<string, TownLink> = {
  "maps.example.com": { title: "كورنيش الميناء: مواعيد ومواقف", site: "دليل المدينة" },
  "news.example.com": { title: "افتتاح مهرجان الياسمين مساء الجمعة", site: "أخبار المدينة" },
  "video.example.com": { title: "عزف عود مباشر من سطح البيت", site: "فيديو" },
  "zorva.example": { title: "دعوة إلى غرفة مشاهدة", site: "زورفا" },
};

/** TikTok's short links and where they lead. */
const SHORT_LINKS: Record<string, string> = {
  "https://vm.tiktok.com/ZMsunset1": "https://www.tiktok.com/@layla/video/7312345678901234567",
};

export const endpoints: Endpoints = {
  "GET /watch-resolve": ({ text }) => {
    const link = text("url");
    // Text that isn't a URL gives an empty host, which no page has, so it ends in the 404 instead
    // of an exception.
    const host = URL.canParse(link) ? new URL(link).hostname : "";
    // Comes before the tables, so a known link with "private" anywhere in it is refused too.
    if (link.includes("private")) refuse(403, "هذا المحتوى خاص.", "private");
    // Pages go by host alone: all paths on maps.example.com share one title.
    return townLinks[link] ?? PAGES[host] ?? refuse(404, "لا معلومات عن هذا الرابط.", "not-found");
  },

  "GET /resolve-tiktok": ({ text }) => ({
    url: SHORT_LINKS[text("url")] ?? refuse(404, "انتهى هذا الرابط المختصر.", "not-found"),
  }),
};

export const sentences: Sentence[] = [
  ["انتهى هذا الرابط المختصر.", "This short link has expired.", "Bu kısa bağlantının süresi dolmuş."],
  ["لا معلومات عن هذا الرابط.", "Nothing is known about this link.", "Bu bağlantı hakkında bilgi yok."],
  ["هذا المحتوى خاص.", "This content is private.", "Bu içerik gizli."],
];
