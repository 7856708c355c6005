import { type Endpoints, refuse, type Sentence } from "../call";

export const endpoints: Endpoints = {
  "POST /reports create": ({ text }) => {
    if (!text("messageId") && !text("targetUser")) refuse(400, "حدد ما تبلّغ عنه.", "bad-report");
    if (!text("reason")) refuse(400, "اختر سبب البلاغ.", "bad-reason");
  },
};

export const sentences: Sentence[] = [
  ["حدد ما تبلّغ عنه.", "Choose what you want to report.", "Neyi bildirdiğini seç."],
];
