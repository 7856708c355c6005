import { type Endpoints, refuse } from "../call";

/** There is no language model behind this server, and an invented answer would be taken for a real one. */
const unavailable = () => refuse(503, "خدمة الذكاء الاصطناعي غير متاحة على هذا الخادم.", "unavailable");

export const endpoints: Endpoints = {
  "POST /ai/*": unavailable,
};
