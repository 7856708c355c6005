import type { Clock, KeyValue, Page } from "../../core/device";
import type { Events, Undo } from "../../core/events";
import type { InstallAnswer, UpdateProgress } from "../../core/native/runtime";
import type { Release } from "../../core/records";
import { pageHold } from "../../core/restart";
import { createStore, type Readable } from "../../core/store";
import {
  downloadingFlow,
  IDLE_UPDATE_FLOW,
  readyToInstallFlow,
  reduceUpdateProgress,
  type UpdateFlow,
  updateErrorInfo,
  updateFlowError,
} from "./flow";
import {
  LATER_KEY,
  PENDING_KEY,
  readUpdateMark,
  UPDATE_LATER_MS,
  UPDATE_PENDING_MS,
  type UpdateMark,
  writeUpdateMark,
} from "./marks";
import type { UpdateOffer } from "./offer";
import { buildUpdateReport, type UpdateReportKind } from "./report";

/** What there is to update to, as the shell knows it. */
export interface Offered {
  offer: UpdateOffer;
  release: Release | undefined;
  installed: { build: number };
}

export interface Package {
  url: string;
  sha256: string;
  versionCode: number;
  size: number;
  idToken?: string;
}

/** The phone's side of an update. */
export interface UpdatePhone {
  install(update: Package): Promise<InstallAnswer>;
  openInstallPermission(): Promise<unknown>;
  canInstall(): Promise<{ allowed: boolean }>;
  onProgress(run: (progress: UpdateProgress) => void): Undo;
  /** runs when the app comes to the front */
  onActive(run: () => void): Undo;
  minimise(): void;
}

export interface AppUpdateDeps {
  clock: Clock;
  page: Page;
  events: Events;
  storage: KeyValue;
  onOnline(run: () => void): Undo;
  api(path: string, body: unknown): Promise<unknown>;
  idToken(): Promise<string | undefined>;
  /** absent in a browser, where an update is a download from the site */
  phone?: UpdatePhone | undefined;
  offered: Readable<Offered>;
  /** Asks the server anew what there is. */
  reload(): Promise<unknown>;
  openAddress(address: string): void;
}

export interface AppUpdateView {
  flow: UpdateFlow;
  /** the dialog of an optional update is open */
  showing: boolean;
}

interface AppUpdate extends Readable<AppUpdateView> {
  start(): Promise<void>;
  /** Opens the phone's setting that allows installs from this app. */
  allow(): Promise<void>;
  /** Shows the offer, that of the newest release unless another version code is given. */
  open(code?: number): void;
  putOff(): void;
  /** puts the app away, which can\'t be used before the update */
  leave(): void;
}

/** So long after the app came to the front, an offer may still open by itself. Later it would interrupt. */
const FRESH_MS = 20_000;

/** Downloads and installs one package at a time, through every interruption. It lives as long as the page. */
export function createAppUpdate(deps: AppUpdateDeps): AppUpdate {
  const { clock, page, phone, storage, offered } = deps;
  const view = createStore<AppUpdateView>({ flow: IDLE_UPDATE_FLOW, showing: false });
  let later: UpdateMark = readUpdateMark(storage, LATER_KEY);
  let cameAt = clock.now();
  /** the version code whose offer is open */
  let shown = 0;
  let running = false;
  let failure = "";
  let resumed = false;

  const setFlow = (change: (flow: UpdateFlow) => UpdateFlow) =>
    view.set((now) => {
      const flow = change(now.flow);
      return flow === now.flow ? now : { ...now, flow };
    });
  const draw = () => {
    const { offer, release } = offered.get();
    const showing = offer === "optional" && shown > 0 && shown === release?.version_code;
    view.set((now) => (now.showing === showing ? now : { ...now, showing }));
  };

  const report = (kind: UpdateReportKind, reason?: string, detail?: string) => {
    const { release, installed } = offered.get();
    const body = buildUpdateReport({ kind, releaseId: release?.id, build: installed.build, reason, detail });
    if (body) deps.api("/update-report", body).catch(ignore);
  };

  const start = async () => {
    if (running) return;
    const { release } = offered.get();
    if (!release) {
      void deps.reload();
      return setFlow((flow) => updateFlowError(flow, "تعذر قراءة بيانات التحديث. تحقق من اتصالك ثم أعد المحاولة."));
    }
    if (!phone) return deps.openAddress(release.url);

    running = true;
    failure = "";
    setFlow(downloadingFlow);
    report("start");
    const stop = phone.onProgress((progress) => {
      if (running) setFlow((flow) => reduceUpdateProgress(flow, progress));
    });
    try {
      const needsPermission = (await install(phone, release)).status === "permission";
      const pending = { code: release.version_code, until: clock.now() + UPDATE_PENDING_MS };
      writeUpdateMark(storage, PENDING_KEY, needsPermission ? pending : null);
      running = false;
      setFlow((flow) => readyToInstallFlow(flow, needsPermission));
      report("ready");
    } catch (error) {
      const { kind, message } = updateErrorInfo(error);
      running = false;
      failure = kind;
      setFlow((flow) => updateFlowError(flow, message));
      report("error", kind, message);
      if (kind === "refused") void deps.reload();
    } finally {
      stop();
    }
  };

  const install = async (phone: UpdatePhone, { url, sha256, version_code, size }: Release) => {
    const idToken = await deps.idToken().catch(ignore);
    const update = { url, sha256, versionCode: version_code, size: Number(size) || 0 };
    return phone.install(idToken ? { ...update, idToken } : update);
  };
  const isAllowed = async () => (await phone?.canInstall().catch(ignore))?.allowed === true;

  /** The person comes back from the phone's settings. */
  const continueAllowed = async () => {
    const waits = () => view.get().flow.phase === "permission" && !running && page.visible();
    if (waits() && (await isAllowed()) && waits()) await start();
  };

  /** Allowing installs may have ended the app: the update goes on where it was. */
  const resume = async (code: number) => {
    const pending = readUpdateMark(storage, PENDING_KEY);
    if (pending.code === code && clock.now() < pending.until) {
      if (await isAllowed()) await start();
    } else if (pending.code) writeUpdateMark(storage, PENDING_KEY, null);
  };

  const follow = () => {
    const { offer, release } = offered.get();
    const code = release?.version_code ?? 0;
    if (phone && code && offer !== "none" && !resumed) {
      resumed = true;
      void resume(code);
    }
    const isPutOff = later.code === code && clock.now() < later.until;
    // Installing ends the app, and with it a call. The notice above the page is there all the same.
    const isWelcome = !isPutOff && !pageHold.get() && clock.now() - cameAt < FRESH_MS;
    if (offer === "optional" && code && isWelcome) shown = code;
    draw();
  };

  const putOff = () => {
    later = { code: offered.get().release?.version_code ?? 0, until: clock.now() + UPDATE_LATER_MS };
    writeUpdateMark(storage, LATER_KEY, later);
    shown = 0;
    draw();
  };

  offered.subscribe(follow);
  page.onVisibility((visible) => {
    if (!visible) return;
    cameAt = clock.now();
    follow();
    void continueAllowed();
  });
  phone?.onActive(() => void continueAllowed());
  deps.onOnline(() => {
    if (phone && view.get().flow.phase === "error" && failure === "network") void start();
  });
  follow();

  return {
    ...view,
    start,
    async allow() {
      try {
        await phone?.openInstallPermission();
      } catch (error) {
        setFlow((flow) => updateFlowError(flow, updateErrorInfo(error).message));
      }
    },
    open(code = offered.get().release?.version_code ?? 0) {
      shown = code;
      draw();
    },
    putOff,
    leave: () => phone?.minimise(),
  };
}

/** Reports are a courtesy, and without a token or an answer it goes on as far as it can. */
function ignore(): undefined {}
