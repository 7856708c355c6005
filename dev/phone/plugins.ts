/** A value, or what makes one from the options of the call. */
export type Answer = unknown | ((options: Record<string, unknown>) => unknown);

/**
 * One shared object for every call with nothing to tell; callers get this very object, not a copy.
 */
const NOTHING = {};
/**
 * The camera answer gives this address twice, once with a file prefix. The page's convertFileSrc
 * takes the prefix off again, so both lead to the same picture.
 */
const picture = "/api/avatar/user-layla";

/**
 * The state behind the call plug-in's answers. It changes while the page lives and starts anew
 * with each load. Only telecomOn is ever written here.
 */
const call = { callStyle: true, foreground: true, telecom: true, telecomOn: false, telecomProblem: "" };
/**
 * A function, so that each call gets the time at which it was made; a plain object would keep the
 * time of loading. It also serves watchPosition, whose callback gets one position at the start.
 * Further ones come only when the phone fires a watchPosition event for the plug-in.
 */
const position = () => ({
  timestamp: Date.now(),
  coords: { latitude: 35.5196, longitude: 35.7787, accuracy: 12, altitude: null, heading: null, speed: null },
});

/** What the phone's plug-ins can do, with their answers on an ordinary phone whose owner says yes to everything. */
export const plugins: Record<string, Record<string, Answer>> = {
  ZorvaRuntime: {
    insets: { top: 24, bottom: 16 },
    setSystemBars: NOTHING,
    setTextZoom: NOTHING,
    setRefreshRate: NOTHING,
    refreshInfo: { current: 60, highest: 120 },
    powerState: { thermal: 0, saver: false },
    pushToken: { token: "push-token-of-this-phone" },
    takeLaunchTarget: NOTHING,
    takeShared: NOTHING,
    permissionStatus: { microphone: "granted", camera: "granted" },
    requestMicrophone: { granted: true },
    requestCamera: { granted: true },
    requestBluetooth: { granted: true },
    openSettings: NOTHING,
    setSecure: NOTHING,
    setTonePrefs: NOTHING,
    previewTone: NOTHING,
    stopPreview: NOTHING,
    pickDeviceTone: { status: "selected", uri: "content://media/tones/7", title: "نسيم" },
    callScreenStatus: { fullScreen: true },
    openCallScreenSettings: NOTHING,
    openInstallPermission: NOTHING,
    canInstallUpdates: { allowed: true },
    saveContact: NOTHING,
    openCalendarEvent: NOTHING,
    exportPrivateFile: { status: "saved" },
    pickContact: { status: "selected", name: "أبو يزن النجّار", phone: "+963 944 123 456" },
    startRing: NOTHING,
    stopRing: NOTHING,
    audioRoutes: {
      routes: [
        { id: "earpiece", name: "سماعة الهاتف" },
        { id: "speaker", name: "مكبّر الصوت" },
      ],
      active: "earpiece",
      needsBluetooth: false,
    },
    setAudioRoute: NOTHING,
    resetAudio: NOTHING,
    setSpeaker: NOTHING,
  },
  ZorvaCall: {
    // A copy, so that an answer already given doesn't change with a later setTelecom, and a caller
    // that alters its answer doesn't alter the state.
    status: () => ({ ...call }),
    setTelecom: ({ on }: Record<string, unknown>) => {
      // Only the boolean true turns it on; a missing option, 1 or the text "true" turns it off.
      call.telecomOn = on === true;
      return { ...call };
    },
    started: { started: true },
    ended: NOTHING,
    alive: NOTHING,
  },
  ZorvaAppLock: { status: { available: true, reason: "" }, authenticate: { ok: true } },
  App: {
    getInfo: { id: "com.zorva.app", name: "ZORVA", build: "7", version: "1.0.0" },
    getState: { isActive: true },
    getLaunchUrl: NOTHING,
    exitApp: NOTHING,
  },
  SplashScreen: { show: NOTHING, hide: NOTHING },
  StatusBar: {
    setStyle: NOTHING,
    setBackgroundColor: NOTHING,
    setOverlaysWebView: NOTHING,
    show: NOTHING,
    hide: NOTHING,
  },
  Share: { canShare: { value: true }, share: { activityType: "" } },
  Camera: {
    checkPermissions: { camera: "granted", photos: "granted" },
    requestPermissions: { camera: "granted", photos: "granted" },
    getPhoto: { format: "webp", saved: false, path: `file://${picture}`, webPath: picture },
  },
  Geolocation: {
    checkPermissions: { location: "granted", coarseLocation: "granted" },
    requestPermissions: { location: "granted", coarseLocation: "granted" },
    getCurrentPosition: position,
    watchPosition: position,
    clearWatch: NOTHING,
  },
};

/** These answer through a callback, again and again. */
export const WATCHES = ["addListener", "watchPosition"];
