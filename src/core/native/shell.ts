import { Capacitor, registerPlugin } from "@capacitor/core";

/** A phone app around the page, whatever plug-ins it has. */
export const isNativePlatform = (): boolean => Capacitor.isNativePlatform();

/** The Android shell: a native platform with the app's own runtime plug-in. */
export const isNativeShell = (): boolean => hasPlugin("ZorvaRuntime");

const hasPlugin = (name: string) => Capacitor.isNativePlatform() && Capacitor.isPluginAvailable(name);

const handles = new Map<string, unknown>();

/**
 * The handle of a native plug-in, or nothing where it is missing.
 *
 * Every property of a handle looks like a function, `then` too: never return one from a promise or await it, and
 * find out whether an operation exists by calling it.
 */
export function nativePlugin<Plugin>(name: string): Plugin | undefined {
  if (!hasPlugin(name)) return undefined;
  if (!handles.has(name)) handles.set(name, registerPlugin(name));
  return handles.get(name) as Plugin;
}
