import type { Device } from "../../core/device";
import { type Undo, undoAll } from "../../core/events";
import type { Api } from "../../core/server/server";
import { createStore } from "../../core/store";

const REFRESH_MS = 12_000;

export interface CallbackRequest {
  id: string;
  peerName: string;
  /** both are free now */
  ready: boolean;
  /** this person has said to be free */
  shared: boolean;
}

interface CallbackState {
  requests: CallbackRequest[];
  /** recent calls that did not go through, for which a request may be opened */
  candidates: { id: string; peerName: string; callAt: number }[];
}

interface CallbackView {
  state?: CallbackState;
  error: string;
  /** what the last change has done */
  status: string;
  isBusy: boolean;
}

const DONE = {
  open: "صار الطلب متاحاً للطرف الثاني. لازم كل واحد يشارك تفرغه بنفسه.",
  share: "شاركت تفرّغك للمدة المختارة لهالطلب بس.",
  revoke: "ألغيت الطلب وأوقفت المشاركة للطرفين.",
};

/** Two friends let each other know when both are free. What is shown is always what the server has just said. */
export function createCallbacks({ clock, page }: Pick<Device, "clock" | "page">, api: Api) {
  const view = createStore<CallbackView>({ error: "", status: "", isBusy: false });
  const patch = (part: Partial<CallbackView>) => view.set((now) => ({ ...now, ...part }));
  let loading: object | undefined;
  let isOpen = false;

  async function load(): Promise<void> {
    if (!isOpen || !page.visible() || view.get().isBusy) return;
    const mine = {};
    loading = mine;
    let part: Partial<CallbackView>;
    try {
      part = { state: await api<CallbackState>("/calls", { action: "callback-list" }), error: "" };
    } catch {
      part = { state: undefined, error: "تعذّر التحقق من حالة الطلبات الآن." };
    }
    if (loading !== mine) return;
    loading = undefined;
    patch(part);
  }

  /** Nothing old is trusted. */
  function forget(error = ""): void {
    loading = undefined;
    patch({ state: undefined, error, status: "" });
  }

  return {
    ...view,
    load,
    /** While the panel is open. */
    watch(isOnline: boolean): Undo {
      isOpen = isOnline;
      if (isOnline) void load();
      else forget("ما في اتصال للتحقق من الحالة.");
      const stop = undoAll([
        clock.every(REFRESH_MS, () => void (loading || load())),
        page.onVisibility((isVisible) => void (isVisible ? load() : forget())),
      ]);
      return () => {
        stop();
        isOpen = false;
        loading = undefined;
      };
    },
    async change(action: keyof typeof DONE, callId: string, minutes?: number): Promise<void> {
      if (view.get().isBusy) return;
      loading = undefined;
      const { state } = view.get();
      const left = state && { ...state, requests: state.requests.filter(({ id }) => id !== callId) };
      patch({ isBusy: true, error: "", status: "", ...(action === "revoke" && { state: left }) });
      try {
        await api("/calls", { action: `callback-${action}`, callId, ...(minutes && { minutes }) });
        patch({ isBusy: false, ...(page.visible() && { status: DONE[action] }) });
      } catch {
        patch({ isBusy: false });
        forget("ما قدرنا نأكد التغيير. حدّث الحالة قبل ما تعتمد عليه.");
        return;
      }
      await load();
    },
  };
}

export type Callbacks = ReturnType<typeof createCallbacks>;
