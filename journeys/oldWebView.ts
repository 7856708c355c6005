/** What the page's engine got after Chromium 111, by owner. */
const NEWER: Record<string, string> = {
  window:
    "CloseWatcher CommandEvent DisposableStack Float16Array Observable QuotaExceededError Sanitizer ScrollTimeline " +
    "Temporal ToggleEvent ViewTimeline WebSocketStream documentPictureInPicture fetchLater",
  AbortSignal: "any",
  Array: "fromAsync",
  ArrayBuffer: "detached transfer transferToFixedLength",
  Blob: "bytes",
  ClipboardItem: "supports",
  Document: "caretPositionFromPoint moveBefore parseHTML parseHTMLUnsafe",
  Element: "currentCSSZoom getHTML moveBefore setHTML setHTMLUnsafe startViewTransition",
  Error: "isError",
  EventTarget: "when",
  HTMLButtonElement: "command commandForElement popoverTargetElement",
  HTMLDialogElement: "closedBy requestClose",
  HTMLElement: "editContext hidePopover popover showPopover togglePopover",
  HTMLSelectElement: "showPicker",
  Headers: "getSetCookie",
  IDBObjectStore: "getAllRecords",
  Intl: "DurationFormat",
  Iterator: "concat drop every filter find flatMap forEach from map reduce some take toArray zip",
  JSON: "isRawJSON rawJSON",
  Map: "getOrInsert getOrInsertComputed groupBy",
  Math: "sumPrecise",
  Object: "groupBy",
  Promise: "try withResolvers",
  ReadableStream: "values",
  RegExp: "escape",
  Response: "bytes",
  Scheduler: "yield",
  Selection: "direction getComposedRanges",
  Set: "difference intersection isDisjointFrom isSubsetOf isSupersetOf symmetricDifference union",
  URL: "canParse parse",
  URLSearchParams: "size",
  Uint8Array: "fromBase64 fromHex setFromBase64 setFromHex toBase64 toHex",
  WeakMap: "getOrInsert getOrInsertComputed",
};

/** What browsers have and the phone's web view lacks. */
const BROWSERS_ONLY: Record<string, string> = {
  window:
    "MediaMetadata MediaSession Notification PaymentRequest PermissionStatus Permissions PushManager SharedWorker " +
    "SpeechRecognition SpeechSynthesisUtterance showOpenFilePicker showSaveFilePicker speechSynthesis",
  HTMLMediaElement: "remote setSinkId sinkId",
  HTMLVideoElement: "disablePictureInPicture requestPictureInPicture",
  MediaDevices: "getDisplayMedia",
  Navigator: "canShare mediaSession permissions setAppBadge share userAgentData",
  ScreenOrientation: "lock unlock",
};

/** Makes the page as poor as the oldest one that the app runs in. For a script that runs before all others. */
export const oldWebView = (isPhone: boolean) => ({
  run: takeAway,
  missing: isPhone ? [NEWER, BROWSERS_ONLY] : [NEWER],
});

/**
 * Works on whatever global object it runs in, and uses nothing of this module but its parameter,
 * so it still works when its source is handed to a page as a script. Keep it free of imports and
 * outer constants.
 */
function takeAway(missing: Record<string, string>[]): void {
  // Both tables have a "window" entry, so they are walked one after the other. Spread into a
  // single object, the later "window" list would replace the earlier one.
  for (const owners of missing)
    for (const [owner, names] of Object.entries(owners)) {
      // An owner that the engine doesn't have gives undefined here, and the check further in then
      // skips it.
      const place = owner === "window" ? window : Reflect.get(window, owner);
      // A name is deleted from the owner and from its prototype, so the tables needn't say where
      // it lives. With "getOrInsert getOrInsertComputed groupBy" for Map, groupBy goes from Map
      // itself and the other two from Map.prototype. Deleting a name that isn't there does
      // nothing.
      for (const name of names.split(" "))
        for (const object of [place, place?.prototype]) if (object) Reflect.deleteProperty(object, name);
    }
  // Has to come last. The loop reaches the iterator helpers through window.Iterator; were the
  // global gone before, they would stay on the prototype that array iterators and generators
  // inherit from, and code calling them would still work.
  Reflect.deleteProperty(window, "Iterator");
}
