/*
 * Ties the update logic to this device: Capacitor's app events, the native runtime, the server's
 * config and the releases store. It creates one updater when the module loads, and components
 * follow that one through `useAppUpdate`, so that a dialog and a notice show the same progress.
 */
import { App as NativeApp } from "@capacitor/app";
import { api, device } from "../../core/app";
import { ZorvaRuntime } from "../../core/native/runtime";
import { undoListener } from "../../core/native/undoListener";
import { useStore } from "../../core/store";
import { type AppUpdateView, createAppUpdate, type UpdatePhone } from "../../settings/update/appUpdate";
import { fresh } from "../../state/app";
import { releases } from "../app";

const phone: UpdatePhone = {
  install: (update) => ZorvaRuntime.installUpdate(update),
  openInstallPermission: () => ZorvaRuntime.openInstallPermission(),
  canInstall: () => ZorvaRuntime.canInstallUpdates(),
  onProgress: (run) => undoListener(ZorvaRuntime.addListener("updateProgress", run)),
  // The event comes both on leaving and on returning; `run` is called on the return alone.
  onActive: (run) => undoListener(NativeApp.addListener("appStateChange", ({ isActive }) => isActive && run())),
  minimise: () => void NativeApp.minimizeApp(),
};

export const openAddress = (address: string) => void window.open(address, "_blank", "noopener,noreferrer");

/** The app's one update. */
export const appUpdate = createAppUpdate({
  ...device,
  onOnline: device.network.onOnline,
  idToken: device.identity.token,
  api,
  phone: device.native.shell ? phone : undefined,
  offered: releases,
  reload: fresh.reloadConfig,
  openAddress,
});

export const useAppUpdate = (): AppUpdateView => useStore(appUpdate);
