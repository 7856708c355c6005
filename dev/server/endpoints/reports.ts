import { type Endpoints, refuse } from "../call";

export const endpoints: Endpoints = {
  "POST /reports create": ({ text }) => {
    if (!text("messageId") && !text("targetUser")) refuse(400, "حدد ما تبلّغ عنه.", "bad-report");
    if (!text("reason")) refuse(400, "اختر سبب البلاغ.", "bad-reason");
  },
};
