import { type Endpoints, refuse } from "../call";
import { sentencesIn } from "../sentences";

/** There is no language model behind this server, and an invented answer would be taken for a real one. */
const unavailable = () => refuse(503, "خدمة الذكاء الاصطناعي غير متاحة على هذا الخادم.", "unavailable");

export const endpoints: Endpoints = {
  "POST /ai/*": unavailable,
  "POST /ai/dict"({ text }) {
    const out = sentencesIn(text("to"));
    return { out, total: Object.keys(out).length };
  },
};
