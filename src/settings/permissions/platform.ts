/*
 * Hides the difference between Capacitor plugins, the app's own runtime and browser APIs behind
 * one way to read a permission and one way to request it. Reading goes through platformState,
 * which keeps the platform's wording, and permissionState narrows that to the three states the
 * permission flow branches on. Requests end in a yes or no, except requestNotificationPermission,
 * which throws the reason. notifyNewActivity builds on the same reading before it shows anything.
 */
import type { GeolocationPlugin, PermissionStatus as LocationStatus } from "@capacitor/geolocation";
import type { LocalNotificationsPlugin } from "@capacitor/local-notifications";
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell, nativePlugin } from "../../core/native/shell";
import { inOwnLanguage } from "../language/builtIn";
import type { PermissionKind } from "./texts";

const geolocation = () => nativePlugin<GeolocationPlugin>("Geolocation");
const localNotifications = () => nativePlugin<LocalNotificationsPlugin>("LocalNotifications");

/** As the platform words it; "unknown" where it can't tell. */
export async function platformState(kind: PermissionKind): Promise<string> {
  try {
    // The await matters in these returns: without it a rejected promise would leave the function
    // past the catch instead of becoming "unknown".
    if (kind === "notifications") return await notificationState();
    if (kind === "location") return await locationState();
    return isNativeShell() ? (await ZorvaRuntime.permissionStatus())[kind] : await browserState(kind);
  } catch {
    return "unknown";
  }
}

export async function permissionState(kind: PermissionKind): Promise<PermissionState> {
  const state = await platformState(kind);
  // Anything but a clear yes or no, including "unknown" and "prompt-with-rationale", counts as
  // "prompt", so the person is still asked.
  return state === "granted" || state === "denied" ? state : "prompt";
}

/** Whether it was granted. A browser asks by itself when the feature opens the device, but for notifications. */
export async function requestPermission(kind: PermissionKind): Promise<boolean> {
  try {
    if (kind === "notifications") await requestNotificationPermission();
    else if (kind === "location") return await requestLocation();
    else if (isNativeShell())
      return (await (kind === "camera" ? ZorvaRuntime.requestCamera() : ZorvaRuntime.requestMicrophone())).granted;
    // For the microphone or camera in a browser nothing has been asked yet; true only lets the
    // caller go on to open the device.
    return true;
  } catch {
    return false;
  }
}

/** Fails with the reason in words when notifications stay off. */
export async function requestNotificationPermission(): Promise<void> {
  const plugin = localNotifications();
  if (plugin) {
    if ((await plugin.requestPermissions()).display !== "granted")
      throw new Error("لم يُفعّل إذن الإشعارات. يمكنك تغييره من إعدادات الجهاز.");
    return;
  }
  if (!("Notification" in window)) throw new Error("هذا المتصفح لا يدعم إشعارات الجهاز.");
  if ((await Notification.requestPermission()) !== "granted") throw new Error("لم يُفعّل إذن الإشعارات.");
}

const LARGEST_ID = 2_147_483_647;

/** One notification however much is new; nothing where notifications are off. */
export async function notifyNewActivity(): Promise<void> {
  if ((await platformState("notifications")) !== "granted") return;
  const title = await inOwnLanguage("زورفا");
  const body = await inOwnLanguage("لديك رسائل أو طلبات صداقة جديدة.");
  const plugin = localNotifications();
  if (plugin) {
    // The remainder keeps the id below LARGEST_ID: 1,700,000,000,000 ms gives 1,340,435,223. Ids
    // taken at different moments differ until the remainder comes round again after about 25 days.
    const id = Date.now() % LARGEST_ID;
    await plugin.schedule({ notifications: [{ id, title, body, smallIcon: "ic_stat_zorva" }] });
  } else new Notification(title, { body });
}

async function notificationState(): Promise<string> {
  const plugin = localNotifications();
  if (plugin) return (await plugin.checkPermissions()).display;
  if (!("Notification" in window)) return "unknown";
  // The Notification API says "default" for a question not yet answered, which the rest of the
  // code knows as "prompt".
  return Notification.permission === "default" ? "prompt" : Notification.permission;
}

async function locationState(): Promise<string> {
  const status = await geolocation()?.checkPermissions();
  // Without the plugin the browser is asked, under its own name for this permission.
  if (!status) return browserState("geolocation");
  return isLocationGranted(status) ? "granted" : status.location;
}

async function requestLocation(): Promise<boolean> {
  const status = await geolocation()?.requestPermissions({ permissions: ["location", "coarseLocation"] });
  // A missing plugin counts as yes, since the browser puts its question when the position is first
  // read.
  return !status || isLocationGranted(status);
}

/** An approximate place is enough. */
function isLocationGranted({ location, coarseLocation }: LocationStatus): boolean {
  return location === "granted" || coarseLocation === "granted";
}

async function browserState(name: "microphone" | "camera" | "geolocation"): Promise<string> {
  // The cast is for names the DOM types may lack. A browser that doesn't know one rejects the
  // query, and platformState turns that into "unknown".
  return (await navigator.permissions.query({ name: name as PermissionName })).state;
}
