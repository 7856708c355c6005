import type { Endpoints } from "../../call";
import { type Account, records } from "../../state";

export const memories = records<Account, { notes: string; enabled: boolean; asked: boolean }>(() => ({
  notes: "",
  enabled: false,
  asked: false,
}));

/** What people say of themselves, without numbers, which may be anything. */
const WORTH_KEEPING = /^(?!.*[\d٠-٩]).*(اسمي|أحب|أسكن|أتعلم|my name|i like|i live|adım|seviyorum)/i;

export const endpoints: Endpoints = {
  "POST /ai/memory get": ({ me }) => memories(me),
  "POST /ai/memory toggle": ({ me, field }) => {
    Object.assign(memories(me), { enabled: field("enabled") === true, asked: true });
  },
  "POST /ai/memory learn": ({ me, text }) => {
    const memory = memories(me);
    const said = text("user");
    if (memory.enabled && WORTH_KEEPING.test(said)) memory.notes = `${memory.notes}\n• ${said}`.trim();
  },
  "POST /ai/memory clear": ({ me }) => {
    memories(me).notes = "";
  },
};
