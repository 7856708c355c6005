import { errorText } from "../../../core/errors/text";
import type { Ticket } from "../../../core/records";
import { ApiError } from "../../../core/server/answer";
import type { SendFile } from "../../../core/server/resumable";
import type { Storage } from "../../../core/storage/storage";
import { createStore, type Readable } from "../../../core/store";

export interface TicketWords {
  displayName: string;
  kind: string;
  subject: string;
  description: string;
  reportedStaff: string;
  previousTicket: string;
  /** what the kind asks for besides */
  fields: Record<string, string>;
}

interface Kept {
  words: TicketWords;
  /** Once the server has it, its words and files stay as they are. */
  draft: { id: string; number: string } | undefined;
  /** of the files that have arrived, in their order */
  attachmentIds: string[];
  /** what was chosen, whether or not the phone could keep it */
  fileNames: string[];
}

interface DraftView extends Omit<Kept, "fileNames"> {
  files: readonly File[];
  /** how many files the phone couldn't keep over a new start */
  missing: number;
  busy: boolean;
  /** what is being sent */
  step: string;
  error: string;
}

interface TicketDraft extends Readable<DraftView> {
  write(words: Partial<TicketWords>): void;
  attach(files: readonly File[], problem?: string): void;
  /** Goes on where it stopped. Gives the ticket once the server has all of it, to whoever asks meanwhile. */
  send(): Promise<Ticket | undefined>;
  /** False when the server still has it. */
  cancel(): Promise<boolean>;
}

interface DraftDeps extends Pick<Storage, "localRead" | "localWrite" | "whileSignedIn"> {
  api<Answer>(path: string, body: object): Promise<Answer>;
  upload: SendFile;
}

const EMPTY: DraftView = {
  words: {
    displayName: "",
    kind: "technical",
    subject: "",
    description: "",
    reportedStaff: "",
    previousTicket: "",
    fields: {},
  },
  files: [],
  missing: 0,
  draft: undefined,
  attachmentIds: [],
  busy: false,
  step: "",
  error: "",
};

const PATH = "/ticket-workflow";

const namesOf = (files: readonly File[]) => files.map(({ name }) => name);

/** A new formal ticket: it is kept on the device until it is sent or cancelled, whatever happens to the page. */
export function createTicketDraft({ api, upload, localRead, localWrite, whileSignedIn }: DraftDeps): TicketDraft {
  const view = createStore(EMPTY);
  const patch = (part: Partial<DraftView>) => view.set((now) => ({ ...now, ...part }));
  /** Another one with each account; what began for the last one changes nothing any more. */
  let session = { account: "" };
  let sending: Promise<Ticket | undefined> | undefined;
  let fileNames: string[] = [];
  // Files can't be sealed as words can.
  const wordsKey = () => `${session.account}:ticket-draft`;
  const filesKey = () => `${session.account}:ticket-draft-files`;

  whileSignedIn((account) => {
    const own = { account };
    session = own;
    void (async () => {
      const [kept, stored] = await Promise.all([localRead<Kept>(wordsKey()), localRead<File[] | null>(filesKey())]);
      // Whoever was faster goes on with their own words.
      if (!kept || session !== own || view.get() !== EMPTY) return;
      const { fileNames: chosen = namesOf(stored ?? []), ...written } = kept;
      fileNames = chosen;
      // A full phone still has the files that were chosen before these.
      const files = (stored ?? []).filter(({ name }) => chosen.includes(name));
      patch({ ...written, files, missing: chosen.length - Math.max(files.length, written.attachmentIds.length) });
    })();
    return () => {
      session = { account: "" };
      sending = undefined;
      fileNames = [];
      view.set(EMPTY);
    };
  });

  const keep = () => {
    const { words, draft, attachmentIds } = view.get();
    void localWrite(wordsKey(), { words, draft, attachmentIds, fileNames } satisfies Kept);
  };
  const forget = () => {
    view.set(EMPTY);
    fileNames = [];
    void localWrite(wordsKey(), null);
    void localWrite(filesKey(), null);
  };

  async function create(isOwn: () => boolean): Promise<void> {
    const { words } = view.get();
    const filled = Object.entries(words.fields).flatMap(([id, value]) => (value.trim() ? [[id, value.trim()]] : []));
    const body = { action: "draft", ...words, fields: Object.fromEntries(filled) };
    const draft = await api<{ id?: string; number?: string }>(PATH, body);
    if (!draft.id) throw new Error("لم يؤكد الخادم إنشاء المسودة.");
    if (!isOwn()) return;
    patch({ draft: { id: draft.id, number: draft.number ?? "" } });
    keep();
  }

  /** Does one thing at a time for the person who is here now. */
  async function run<Result>(task: (isOwn: () => boolean) => Promise<Result>, failure: string) {
    if (view.get().busy) return undefined;
    const own = session;
    const isOwn = () => session === own;
    patch({ busy: true, error: "" });
    try {
      const result = await task(isOwn);
      return isOwn() ? result : undefined;
    } catch (error) {
      if (isOwn()) patch({ error: errorText(error, failure) });
    } finally {
      if (isOwn()) patch({ busy: false, step: "" });
    }
  }

  const sendAll = () =>
    run(async (isOwn) => {
      if (!view.get().draft) await create(isOwn);
      const { draft, files } = view.get();
      const id = draft?.id ?? "";
      for (let next = view.get().attachmentIds.length; isOwn() && next < files.length; next++) {
        patch({ step: `رفع المرفق ${next + 1} من ${files.length}` });
        const stored = await upload("ticket", id, files[next] as File);
        if (!isOwn()) return undefined;
        patch({ attachmentIds: [...view.get().attachmentIds, stored.id] });
        keep();
      }
      if (!isOwn()) return undefined;
      patch({ step: "إرسال التذكرة" });
      const { attachmentIds } = view.get();
      const { ticket } = await api<{ ticket?: Ticket }>(PATH, { action: "submit", id, attachmentIds });
      if (!ticket?.id) throw new Error("لم يؤكد الخادم إرسال التذكرة.");
      if (isOwn()) forget();
      return ticket;
    }, "تعذر الإرسال.");

  return {
    ...view,
    write(words) {
      if (view.get().draft) return;
      patch({ words: { ...view.get().words, ...words } });
      keep();
    },
    attach(files, error = "") {
      patch({ files, missing: 0, error });
      fileNames = namesOf(files);
      void localWrite(filesKey(), files.length > 0 ? files : null);
      keep();
    },

    send() {
      if (sending) return sending;
      const own = sendAll().finally(() => {
        if (sending === own) sending = undefined;
      });
      sending = own;
      return own;
    },

    async cancel() {
      const isGone = await run(async (isOwn) => {
        const { draft } = view.get();
        if (draft)
          await api(PATH, { action: "cancel-draft", id: draft.id }).catch((error) => {
            // One that the server no longer has could never be let go of.
            if (!(error instanceof ApiError && error.status === 404)) throw error;
          });
        if (isOwn()) forget();
        return true;
      }, "تعذر إلغاء المسودة.");
      return isGone === true;
    },
  };
}
