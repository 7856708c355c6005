/*
 * Starts the app step by step: preferences and error handlers, then copying, keyboard, translation
 * and the phone's own settings, then the shell, the first render and the end of the splash. Calls
 * marked `void` are not waited for and may finish after later steps. What can wait is imported
 * from a timer at the end.
 */
import { untilHad } from "./core/parts"; // first: it brings whatever comes later
import "./ui/base.css";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { api, device, ensureServerOrigin } from "./core/app";
import { installErrorHandlers } from "./core/errors/report";
import { isNativeShell } from "./core/native/shell";
import { startTranslator } from "./settings/language/translator";
import { initPrefs } from "./settings/prefs/prefs";
import { App } from "./shell/Root";
import { preloadOnboarding } from "./shell/signin/Onboarding";
import { blockCopyOutsideFields } from "./shell/start/copy";
import { watchKeyboard } from "./shell/start/keyboard";
import {
  applyNativeInsets,
  syncNativeRefreshRate,
  syncNativeTextZoom,
  syncSystemBarsWithTheme,
} from "./shell/start/phone";
import { leaveSplash } from "./shell/start/splash";
import { startShell } from "./shell/start/start";
import { account } from "./state/app";
import { ConnectionNotice } from "./ui/ConnectionNotice";
import { ErrorBoundary } from "./ui/ErrorBoundary";

initPrefs();
if (isNativeShell()) void ensureServerOrigin();

installErrorHandlers((report) => api("/client-errors", report));
blockCopyOutsideFields();
watchKeyboard();
startTranslator();
void applyNativeInsets();
syncSystemBarsWithTheme();
syncNativeTextZoom();
syncNativeRefreshRate();

/**
 * A page without this element stops here, before the shell starts and anything is rendered.
 */
const root = document.getElementById("root");
// not translated: it goes to the staff
if (!root) throw new Error("تعذر العثور على نقطة تشغيل التطبيق.");

startShell();
// Not awaited, so the first render does not wait for it.
if (!account.get().known) void preloadOnboarding();
// At once: the splash goes right after it.
flushSync(() =>
  createRoot(root).render(
    <ErrorBoundary scope="app">
      <ConnectionNotice>
        أنت غير متصل بالإنترنت. الألعاب المحلية متاحة، والتواصل والمشاهدة المشتركة يحتاجان اتصالاً.
      </ConnectionNotice>
      <App />
    </ErrorBoundary>,
  ),
);
// Relies on `flushSync` above: a plain `render` only schedules the work, and the splash could
// leave before anything stands in its place.
leaveSplash();

/**
 * The shortest wait before the import is handed to `untilHad`, counted from the end of this start.
 */
const LATER_MS = 1_000;
// Not before the first page stands: how slowly a phone starts says little of how it draws.
setTimeout(() => untilHad(device.clock, () => import("./shell/start/later")), LATER_MS);
