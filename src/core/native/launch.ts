/*
 * Connects the handover to the app's own server call and device. Outside the Android shell
 * `runtime` is undefined, so registering answers false and the readers answer null.
 */
import { Capacitor } from "@capacitor/core";
import { api, device } from "../app";
import { createHandover } from "./handover";
import { ZorvaRuntime } from "./runtime";
import { isNativeShell } from "./shell";

export const { registerPushToken, unregisterPushToken, readLaunchTarget, takeSharedContent, watchSharedContent } =
  createHandover({
    runtime: isNativeShell() ? ZorvaRuntime : undefined,
    api,
    storage: device.storage,
    page: device.page,
    events: device.events,
    fileUrl: Capacitor.convertFileSrc,
  });
