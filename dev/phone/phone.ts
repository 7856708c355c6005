// Runs in the page before the app and makes it believe that it runs inside its Android shell.
import { HOME, OWN_APP } from "../handset/handset";
import { createPhoneService, type PhoneService } from "../handset/service";
import { PhoneBarcodeDetector, readCode, showToCamera } from "./camera";
import { coverPage } from "./glass";
import { createHeldChats } from "./heldChats";
import { createInstaller, installStoreApp } from "./installer";
import { createMessageDb } from "./messageDb";
import { createNotifications } from "./notifications";
import { createFullscreenPlayer } from "./player";
import { type Answer, plugins, WATCHES } from "./plugins";
import { createScreen } from "./screen";
import { createSecureStore } from "./secureStore";

interface Call {
  plugin: string;
  method: string;
  options: Record<string, unknown>;
}

/** How a test, or a person at the console, speaks to the phone. */
export interface Phone {
  /** every call of the app to its native side, oldest first */
  calls: Call[];
  /** Sets an answer, for so many calls or from now on. A function may throw to refuse. */
  answer(plugin: string, method: string, answer: Answer, times?: number): void;
  /** Sends an event to the listeners of a plug-in. */
  fire(plugin: string, event: string, data?: object): void;
  /** Holds a picture in front of the camera. */
  show(address: string): Promise<void>;
  /** The other apps, the service that helps from afar, and the task agent's bar. */
  small: PhoneService;
  /** Its owner stops the sharing of the screen in Android itself. */
  takeScreenBack(): void;
  /** the notifications that its owner has heard, title and text */
  rung: readonly string[];
  /** What the code in a picture says, as the phone's own camera app reads it. */
  readCode(picture: ImageBitmapSource): Promise<string | undefined>;
}

declare global {
  interface Window {
    phone: Phone;
    /** set before the page loads: gives answers that the app asks for at its start */
    phoneScript?(phone: Phone): void;
  }
}

/** The system's account picker, over the whole page. */
function chooseAccount(): Promise<{ idToken: string }> {
  const frame = document.createElement("iframe");
  frame.src = "/emulator/auth/handler";
  frame.style.cssText = "position:fixed;inset:0;width:100%;height:100%;border:0;z-index:9999;background:Canvas";
  document.documentElement.append(frame); // beside all that the app itself closes off
  return new Promise((resolve) => {
    addEventListener("message", function hear({ source, data }) {
      if (source !== frame.contentWindow || !data?.chosen) return;
      removeEventListener("message", hear);
      frame.remove();
      resolve({ idToken: data.chosen });
    });
  });
}

const small = createPhoneService({
  clock: {
    now: Date.now,
    after(ms, run) {
      const timer = setTimeout(run, ms);
      return () => clearTimeout(timer);
    },
    every(ms, run) {
      const timer = setInterval(run, ms);
      return () => clearInterval(timer);
    },
  },
  fire: (event, data) => phone.fire("ZorvaAssist", event, data),
  isSharing: () => screen.isShared(),
});
const notifications = createNotifications();
const screen = createScreen(small, (event, data) => phone.fire("ZorvaScreen", event, data));
coverPage(small);

/** Behind another app the page goes on, and knows that nobody sees it. */
let isHidden = false;
small.handset.subscribe(() => {
  if (isHidden === (small.handset.show().pkg !== OWN_APP)) return;
  isHidden = !isHidden;
  Object.defineProperty(document, "visibilityState", { value: isHidden ? "hidden" : "visible", configurable: true });
  document.dispatchEvent(new Event("visibilitychange"));
  phone.fire("App", "appStateChange", { isActive: !isHidden });
});

const all: Record<string, Record<string, Answer>> = {
  ...plugins,
  ZorvaRuntime: {
    ...plugins.ZorvaRuntime,
    installUpdate: createInstaller((progress) => phone.fire("ZorvaRuntime", "updateProgress", progress)),
    installStoreApp,
  },
  ZorvaSecureStore: { ...createSecureStore(localStorage, (length) => crypto.getRandomValues(new Uint8Array(length))) },
  ZorvaAssist: { ...small.answers, ...small.agent.answers } as Record<string, Answer>,
  ZorvaScreen: screen.answers,
  LocalNotifications: notifications.answers as Record<string, Answer>,
  App: { ...plugins.App, minimizeApp: () => small.handset.open(HOME) },
  ZorvaMessageDb: { ...createMessageDb(createHeldChats()) },
  ZorvaPlayer: { ...createFullscreenPlayer((closed) => phone.fire("ZorvaPlayer", "closed", closed)) },
  ZorvaGoogleAuth: { signIn: chooseAccount, signOut: {} },
};

const given: { plugin: string; method: string; answer: Answer; times: number }[] = [];
let watches = 0;
const listeners = new Map<string, { plugin: string; event: unknown; run: (data: unknown) => void }>();

function find(plugin: string, method: string): Answer {
  const found = given.find((one) => one.plugin === plugin && one.method === method && one.times > 0);
  if (!found) return all[plugin]?.[method];
  found.times--;
  return found.answer;
}

async function ask(plugin: string, method: string, options: Record<string, unknown> = {}): Promise<unknown> {
  phone.calls.push({ plugin, method, options });
  if (method === "removeListener") return listeners.delete(String(options.callbackId));
  const answer = find(plugin, method);
  return typeof answer === "function" ? answer(options) : answer;
}

const phone: Phone = {
  calls: [],
  answer(plugin, method, answer, times = Number.POSITIVE_INFINITY) {
    given.unshift({ plugin, method, answer, times });
  },
  fire(plugin, event, data = {}) {
    for (const one of [...listeners.values()]) if (one.plugin === plugin && one.event === event) one.run(data);
  },
  show: showToCamera,
  small,
  takeScreenBack: screen.takeBack,
  rung: notifications.rung,
  readCode,
};

Object.assign(window, {
  phone,
  BarcodeDetector: PhoneBarcodeDetector,
  androidBridge: {},
  Capacitor: {
    PluginHeaders: Object.entries(all).map(([name, methods]) => ({
      name,
      methods: ["addListener", "removeListener", ...Object.keys(methods)].map((method) => ({
        name: method,
        rtype: WATCHES.includes(method) ? "callback" : "promise",
      })),
    })),
    convertFileSrc: (path: string) => path.replace("file://", ""),
    nativePromise: ask,
    nativeCallback(plugin: string, method: string, options: Record<string, unknown>, run: (data: unknown) => void) {
      const id = String(++watches);
      const event = method === "addListener" ? options.eventName : method;
      listeners.set(id, { plugin, event, run });
      const first = ask(plugin, method, options);
      if (method !== "addListener") void first.then(run);
      return id;
    },
  },
});
window.phoneScript?.(phone);
