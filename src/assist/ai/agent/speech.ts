/** A deed and what became of it, as the server's AI reads it. */
export interface AgentStep {
  action: string;
  note: string;
  ok: boolean;
}

const NOTE_MAX = 150;

export const stepOf = (action: string, note: string, ok: boolean): AgentStep => ({
  action,
  note: note.slice(0, NOTE_MAX),
  ok,
});

// not translated: what people say in any language
export const AGENT_STOP_WORDS = [
  "قف",
  "توقف",
  "وقف",
  "أوقف",
  "اوقف",
  "إيقاف",
  "ايقاف",
  "خلص",
  "بس",
  "stop",
  "halt",
  "dur",
  "durdur",
];

const VOWEL_MARKS = /[\u0640\u064b-\u0652\u0670]/g;
const BETWEEN_WORDS = /[\s\p{P}]+/u;

function isStop(text: string): boolean {
  const words = text.replace(VOWEL_MARKS, "").toLowerCase().split(BETWEEN_WORDS).filter(Boolean);
  return words.length > 0 && words.every((word) => AGENT_STOP_WORDS.includes(word));
}

/** What the owner has said in the middle of a task: an end, a wish, or nothing that was meant for it. */
export function classifyOwnerSpeech(said: string): "stop" | AgentStep | undefined {
  const text = said.replace(/\s+/g, " ").trim();
  if (isStop(text)) return "stop";
  if (text.replace(/[^\p{L}\p{N}]/gu, "").length < 2) return undefined;
  return ownerSaid(text);
}

export const ownerSaid = (text: string): AgentStep => stepOf("owner", `owner said: ${text}`, true);
