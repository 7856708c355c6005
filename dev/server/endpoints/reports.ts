import { REPORT_REASON_LABELS } from "../../../src/admin/panel/moderation/tables";
import { type Endpoints, refuse, type Sentence } from "../call";
import { tellOperations } from "./admin/operations";

export const endpoints: Endpoints = {
  "POST /reports create": ({ desk, text }) => {
    if (!text("messageId") && !text("targetUser")) refuse(400, "حدد ما تبلّغ عنه.", "bad-report");
    if (!text("reason")) refuse(400, "اختر سبب البلاغ.", "bad-reason");
    tellOperations(desk, "report", `بلاغ: ${REPORT_REASON_LABELS[text("reason")] ?? text("reason")}`);
  },
};

export const sentences: Sentence[] = [
  ["حدد ما تبلّغ عنه.", "Choose what you want to report.", "Neyi bildirdiğini seç."],
];
