import { type Endpoints, refuse, type Sentence } from "../call";

/** The pages that the conversations speak of; nothing is fetched from the network. */
const PAGES: Record<string, { title: string; site: string }> = {
  "maps.example.com": { title: "كورنيش الميناء: مواعيد ومواقف", site: "دليل المدينة" },
  "news.example.com": { title: "افتتاح مهرجان الياسمين مساء الجمعة", site: "أخبار المدينة" },
  "video.example.com": { title: "عزف عود مباشر من سطح البيت", site: "فيديو" },
};

export const endpoints: Endpoints = {
  "GET /watch-resolve": ({ text }) => {
    const host = URL.canParse(text("url")) ? new URL(text("url")).hostname : "";
    return PAGES[host] ?? refuse(404, "لا معلومات عن هذا الرابط.", "not-found");
  },
};

export const sentences: Sentence[] = [
  ["لا معلومات عن هذا الرابط.", "Nothing is known about this link.", "Bu bağlantı hakkında bilgi yok."],
];
