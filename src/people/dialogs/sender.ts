import type { Message } from "../../core/records";

export const senderName = ({ name }: Pick<Message, "name">): string => name || "هذا الشخص";

/** The newest message of a person that staff can judge: neither deleted nor the record of a call. */
export const reportable = (messages: Message[], personId: string): Message | undefined =>
  messages
    .filter(({ sender, deleted_at, payload }) => sender === personId && !deleted_at && payload?.type !== "call")
    .at(-1);
