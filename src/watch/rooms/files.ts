import type { SendFile } from "../../core/server/resumable";
import { type ReportBytes, uploadProgressPercent } from "../../core/server/transfer";

/** The whole percent of each film that is on its way; missing while there is none. */
export interface OnItsWay {
  /** to this phone */
  arriving?: number | undefined;
  /** from this phone to the room; at 100 nobody can stop it any more */
  leaving?: number | undefined;
}

interface Options {
  privateFile(path: string, unwanted?: AbortSignal, onProgress?: ReportBytes): Promise<Blob>;
  upload: SendFile;
  tell(part: OnItsWay): void;
}

export type RoomFiles = ReturnType<typeof createRoomFiles>;

/** Films from people's own phones. The room's one is loaded once, and never to the phone that it came from. */
export function createRoomFiles({ privateFile, upload, tell }: Options) {
  let held: { id: string; file: Promise<Blob>; drop(): void } | undefined;
  let sending: AbortController | undefined;

  /** Only this file is still of use. */
  function keepOnly(id?: string): void {
    if (held?.id === id) return;
    held?.drop();
    held = undefined;
  }

  function load(id: string): Promise<Blob> {
    const unwanted = new AbortController();
    const hear: ReportBytes = (got, total) => {
      if (held === mine) tell({ arriving: uploadProgressPercent(got, total) });
    };
    const end = () => {
      if (held === mine) tell({ arriving: undefined });
    };
    const file = privateFile(`/api/file/${encodeURIComponent(id)}`, unwanted.signal, hear);
    const mine = {
      id,
      file,
      drop() {
        end();
        unwanted.abort();
      },
    };
    held = mine;
    tell({ arriving: 0 });
    file.then(end, () => {
      end();
      // Whoever asks again gets another try.
      if (held === mine) held = undefined;
    });
    return file;
  }

  function stopSending(): void {
    sending?.abort();
    sending = undefined;
    tell({ leaving: undefined });
  }

  return {
    has: (id: string | undefined) => held !== undefined && held.id === id,
    keepOnly,
    get(id: string): Promise<Blob> {
      keepOnly(id);
      return held?.file ?? load(id);
    },
    /** Uploads a film and lets the room have it, unless somebody stops it before. */
    async send(room: string, film: File, give: (fileId: string) => Promise<unknown>): Promise<void> {
      stopSending();
      const mine = new AbortController();
      sending = mine;
      const hear: ReportBytes = (sent, total) => {
        if (sending === mine) tell({ leaving: uploadProgressPercent(sent, total) });
      };
      tell({ leaving: 0 });
      try {
        const { id } = await upload("watch", room, film, undefined, hear, mine.signal);
        mine.signal.throwIfAborted();
        keepOnly(id);
        held = { id, file: Promise.resolve(film), drop() {} };
        tell({ leaving: 100 });
        await give(id);
      } catch (error) {
        // Nobody wonders about what they have stopped themselves.
        if (!mine.signal.aborted) throw error;
      } finally {
        if (sending === mine) stopSending();
      }
    },
    stopSending,
  };
}
