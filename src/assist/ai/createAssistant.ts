import { base64ToBytes, bytesToBase64 } from "../../core/base64";
import type { Device } from "../../core/device";
import { errorText } from "../../core/errors/text";
import { undoAll } from "../../core/events";
import { createQuestion } from "../../core/question";
import { holdPage } from "../../core/restart";
import type { Server } from "../../core/server/server";
import type { Storage } from "../../core/storage/storage";
import { createStore } from "../../core/store";
import {
  ASSISTANT_LEVELS,
  type ImageSize,
  type ImageStyle,
  type LevelId,
  STARTER_PROMPTS,
  type Starter,
} from "./choices";
import { createMemory } from "./memory";
import { type AssistantPlan, isAllowed } from "./plan";
import { askServer } from "./request";
import {
  type AssistantMessage,
  type AssistantQuestion,
  appendText,
  beginWith,
  entryOf,
  keptThread,
  lengthError,
  readThread,
} from "./thread";

const HISTORY_KEY = "assistant:history";
const DRAFT_KEY = "assistant:draft";
/** A voice note until it has become a text. */
interface VoiceNote {
  type: string;
  /** in base64 */
  data: string;
  /** waits for another try */
  hasFailed?: boolean;
}

/** What is being written, said or attached, and has not been sent. */
interface Draft {
  draft: string;
  /** a JPEG in base64 */
  photo: string;
  notes: readonly VoiceNote[];
}

const EMPTY_DRAFT: Draft = { draft: "", photo: "", notes: [] };

export interface AssistantView extends Draft {
  thread: readonly AssistantMessage[];
  /** what is kept on the device has been read */
  isRead: boolean;
  level: LevelId;
  isDrawing: boolean;
  style: ImageStyle;
  size: ImageSize;
  /** replies are spoken */
  isAloud: boolean;
  /** a question waits for its answer */
  isBusy: boolean;
  /** a voice note is being turned into text */
  isHearing: boolean;
  error: string;
  /** grows each time that the text box is to have the focus */
  focus: number;
}

const START: AssistantView = {
  ...EMPTY_DRAFT,
  thread: [],
  isRead: false,
  level: "smart",
  isDrawing: false,
  style: "",
  size: "square",
  isAloud: false,
  isBusy: false,
  isHearing: false,
  error: "",
  focus: 0,
};

interface AssistantDeps {
  device: Pick<Device, "clock" | "network" | "page">;
  storage: Pick<Storage, "generation" | "localRead" | "localWrite">;
  server: Pick<Server, "api" | "stay">;
  transcribe(recording: Blob): Promise<string>;
  /** makes any picture a small JPEG */
  shrink(picture: Blob): Promise<Blob>;
  speaker: { speak(text: string): Promise<void>; stop(): void };
  language(): string;
  /** a text of the app in the person's language */
  translate(text: string): Promise<string>;
}

export type Assistant = ReturnType<typeof createAssistant>;

/** The talk with the assistant. It goes on while its screen is closed, and ends with its account. */
export function createAssistant(deps: AssistantDeps) {
  const { device, storage, server, speaker, language, translate } = deps;
  const view = createStore(START);
  const { get } = view;
  const change = (next: Partial<AssistantView>) => view.set((now) => ({ ...now, ...next }));
  const plan = createQuestion(() => server.api<AssistantPlan>("/ai/plan", { action: "me" }), {
    whose: storage.generation,
  });
  const memory = createMemory(server, storage.generation);
  /** changes with the account */
  let life = {};
  let reading: Promise<void> | undefined;
  let asking: { controller: AbortController; done: Promise<unknown> } | undefined;

  const read = () => (reading ??= readKept());

  async function readKept(): Promise<void> {
    const own = life;
    const [thread, draft] = await Promise.all([
      storage.localRead(HISTORY_KEY),
      storage.localRead<Partial<Draft>>(DRAFT_KEY),
    ]);
    if (own !== life) return;
    const kept = { ...EMPTY_DRAFT, ...draft };
    // Whoever is quick has begun meanwhile.
    view.set((now) => ({
      ...now,
      thread: [...readThread(thread), ...now.thread],
      draft: now.draft || kept.draft,
      photo: now.photo || kept.photo,
      notes: [...kept.notes.map((note) => ({ ...note, hasFailed: true })), ...now.notes],
      isRead: true,
    }));
  }

  async function keep(): Promise<void> {
    const began = storage.generation();
    await read();
    const { thread, draft, photo, notes } = get();
    await Promise.all([
      storage.localWrite(HISTORY_KEY, keptThread(thread), began),
      storage.localWrite(DRAFT_KEY, { draft, photo, notes }, began),
    ]);
  }

  function dropQuestion(): void {
    asking?.controller.abort();
    asking = undefined;
  }

  /** Gives the reply's text; empty when there is none, or nobody wants it any more. */
  function ask(question: AssistantQuestion, again?: AssistantMessage): Promise<string> {
    const own = { controller: new AbortController(), done: Promise.resolve<unknown>(undefined) };
    asking = own;
    const entry = entryOf(question);
    const before = get().thread.filter((message) => message !== again);
    change({ thread: [...before, entry], isBusy: true, error: "" });
    void keep();
    const answered = answer(entry, question, own.controller.signal, () => own === asking);
    own.done = answered.catch(() => {});
    return answered;
  }

  async function answer(
    entry: AssistantMessage,
    question: AssistantQuestion,
    signal: AbortSignal,
    isWanted: () => boolean,
  ): Promise<string> {
    const own = life;
    const began = storage.generation();
    const release = holdPage();
    try {
      const { level, thread } = get();
      const about = { level, thread, language: language(), unwanted: signal };
      const reply = await askServer({ api: server.api, clock: device.clock }, question, about);
      if (!isWanted()) return "";
      server.stay(began);
      const { question: _, ...said } = entry;
      change({ thread: [...get().thread.map((message) => (message === entry ? said : message)), reply] });
      void keep();
      if (!reply.image) void memory.learn(said.content, reply.content);
      return reply.content;
    } catch (error) {
      if (!isWanted()) return "";
      change({ error: errorText(error, "تعذر الوصول إلى المساعد.") });
      throw error;
    } finally {
      release();
      if (isWanted()) {
        asking = undefined;
        change({ isBusy: false });
      }
      // Also a question that nobody waits for any more has cost something.
      if (own === life) void plan.load();
    }
  }

  /** What is asked aloud: it leaves alone what is being written. */
  const spokenQuestion = (text: string): AssistantQuestion => {
    const { isDrawing, style, size } = get();
    return { text, ...(isDrawing && { drawing: { style, size } }) };
  };

  async function speakReply(reply: Promise<string>): Promise<void> {
    const text = await reply.catch(() => ""); // the failure shows already
    if (text && get().isAloud) await speaker.speak(text);
  }

  const write = (text: string) => change({ draft: appendText(get().draft, text) });
  const dropNote = (gone: VoiceNote) => change({ notes: get().notes.filter((note) => note !== gone) });

  /** What can't become a text now waits for another try. */
  async function transcribe(recording: Blob): Promise<string> {
    const own = life;
    const began = storage.generation();
    const data = bytesToBase64(new Uint8Array(await recording.arrayBuffer()));
    if (own !== life) return "";
    const note: VoiceNote = { type: recording.type, data };
    change({ notes: [...get().notes, note] });
    try {
      const text = await deps.transcribe(recording);
      server.stay(began);
      dropNote(note);
      return text.trim();
    } catch (error) {
      change({ notes: get().notes.map((one) => (one === note ? { ...note, hasFailed: true } : one)) });
      throw error;
    }
  }

  function isSentAtOnce(text: string): boolean {
    const { isAloud, isBusy, level } = get();
    return isAloud && !isBusy && !lengthError(text, level);
  }

  async function hear(recording: Blob): Promise<void> {
    const own = life;
    change({ isHearing: true, error: "" });
    try {
      const text = await transcribe(recording);
      if (own !== life) return;
      if (!text) change({ error: "لم أسمع كلاماً في التسجيل." });
      else if (isSentAtOnce(text)) void speakReply(ask(spokenQuestion(text)));
      else write(text);
    } catch (error) {
      if (own === life) change({ error: errorText(error, "تعذر تحويل الصوت إلى نص.") });
    } finally {
      if (own === life) change({ isHearing: false });
    }
  }

  function reset(): void {
    life = {};
    reading = undefined;
    dropQuestion();
    speaker.stop();
    plan.forget();
    memory.forget();
    view.set(START);
  }

  return {
    ...view,
    plan,
    memory,

    /** The screen opens, until the undo. */
    open() {
      const load = () => {
        void plan.load();
        void memory.load();
      };
      void read();
      load();
      return undoAll([
        device.network.onOnline(load),
        device.page.onVisibility((isVisible) => !isVisible && void keep()),
        () => {
          speaker.stop();
          change({ isAloud: false });
          void keep();
        },
      ]);
    },

    type: (draft: string) => change({ draft }),
    write,
    async begin(starter: Starter): Promise<void> {
      const own = life;
      const beginnings = await Promise.all(
        STARTER_PROMPTS.map(async ({ prompt, takesText }) => (await translate(prompt)) + (takesText ? "\n" : "")),
      );
      const beginning = beginnings[STARTER_PROMPTS.indexOf(starter)];
      if (own !== life || !beginning) return;
      const { draft, focus } = get();
      change({ draft: beginWith(draft, beginning, beginnings), isDrawing: false, focus: focus + 1 });
    },

    async send(): Promise<void> {
      const { draft, photo, isBusy, isDrawing, style, size, level } = get();
      const text = draft.trim();
      if (isBusy || (!text && !photo) || lengthError(text, level, photo)) return;
      change({ draft: "", photo: "" });
      await speakReply(ask({ text, ...(photo ? { photo } : isDrawing && { drawing: { style, size } }) }));
    },

    /** Sends a question anew that got no answer. */
    async sendAgain(message: AssistantMessage): Promise<void> {
      const { question } = message;
      const { isBusy, level } = get();
      if (!question || isBusy) return;
      const error = lengthError(question.text, level, question.photo);
      if (error) change({ error });
      else await speakReply(ask(question, message));
    },

    /** For a talk aloud, which speaks the reply itself. What is being asked already comes first. */
    async askAloud(text: string): Promise<string> {
      const own = life;
      while (asking) await asking.done;
      return own === life ? ask(spokenQuestion(text)) : "";
    },

    transcribe,
    hear,
    async hearAgain(): Promise<void> {
      for (const note of get().notes.filter(({ hasFailed }) => hasFailed)) {
        dropNote(note);
        await hear(new Blob([base64ToBytes(note.data)], { type: note.type }));
      }
    },
    forgetNotes: () => change({ notes: get().notes.filter(({ hasFailed }) => !hasFailed) }),

    async attach(picture: Blob): Promise<void> {
      const own = life;
      try {
        const jpeg = await deps.shrink(picture);
        const photo = bytesToBase64(new Uint8Array(await jpeg.arrayBuffer()));
        if (own === life) change({ photo, error: "" });
      } catch (error) {
        if (own === life) change({ error: errorText(error, "تعذر قراءة الصورة.") });
      }
    },
    /** `photo`: a JPEG in base64 */
    async attachScreenshot(photo: string): Promise<void> {
      const own = life;
      change({ photo, error: "" });
      const question = await translate("ماذا أفعل في هذه الشاشة؟");
      if (own === life && !get().draft.trim()) change({ draft: question });
    },
    detach: () => change({ photo: "" }),

    choose: (next: Partial<Pick<AssistantView, "isDrawing" | "style" | "size">>) => change({ ...next, error: "" }),
    chooseLevel(level: LevelId): void {
      const label = ASSISTANT_LEVELS.find(({ id }) => id === level)?.label;
      if (isAllowed(plan.get().answer, level)) change({ level, error: "" });
      else change({ error: `«${label}» ضمن الباقات المدفوعة. اطلب من المالك تفعيل باقة لحسابك.` });
    },

    setAloud(isAloud: boolean): void {
      change({ isAloud });
      if (!isAloud) speaker.stop();
    },
    showError: (error: string) => change({ error }),

    /** Begins a new talk. What is being written stays. */
    async clear(): Promise<void> {
      dropQuestion();
      await read();
      change({ thread: [], isBusy: false, error: "" });
      await keep();
    },

    /** For one account, until it leaves. */
    start() {
      reset();
      return reset;
    },
  };
}
