import { messagesPath } from "../../../core/chatRef";
import { errorText } from "../../../core/errors/text";
import type { ChatScope, Message, MessagesAnswer } from "../../../core/records";
import { createStore, type Readable } from "../../../core/store";
import { type Shared, sharedIn } from "./rules";

interface SharedMediaView extends Shared {
  /** there are older messages */
  hasMore: boolean;
  /** how many pages have been loaded */
  pages: number;
  loading: boolean;
  error: string;
}

export interface SharedMedia extends Readable<SharedMediaView> {
  /** the next older page of messages */
  load(): Promise<void>;
  /** the chat was cleared */
  clear(): void;
}

type Api = (path: string) => Promise<MessagesAnswer>;

/** Goes back through a chat's messages and keeps what was shared in them. */
export function createSharedMedia(api: Api, scope: ChatScope, scopeId: string): SharedMedia {
  const chat = messagesPath(scope, scopeId);
  const empty: SharedMediaView = { files: [], links: [], hasMore: false, pages: 0, loading: false, error: "" };
  const view = createStore(empty);
  const patch = (part: Partial<SharedMediaView>) => view.set((now) => ({ ...now, ...part }));
  let oldest: Message | undefined;
  /** a new one for each time that the chat is cleared */
  let life = {};

  return {
    get: view.get,
    subscribe: view.subscribe,
    async load() {
      if (view.get().loading) return;
      const began = life;
      patch({ loading: true, error: "" });
      try {
        const before = oldest && `&before=${oldest.created_at}&beforeId=${encodeURIComponent(oldest.id)}`;
        const { messages, hasMore } = await api(chat + (before ?? ""));
        if (began !== life) return;
        oldest = messages[0] ?? oldest;
        const found = sharedIn(messages);
        view.set(({ files, links, pages }) => ({
          files: [...files, ...found.files],
          links: [...links, ...found.links],
          hasMore: Boolean(hasMore) && messages.length > 0,
          pages: pages + 1,
          loading: false,
          error: "",
        }));
      } catch (error) {
        if (began === life) patch({ loading: false, error: errorText(error, "تعذر تحميل الوسائط.") });
      }
    },
    clear() {
      life = {};
      oldest = undefined;
      view.set(({ pages }) => ({ ...empty, pages }));
    },
  };
}
