import { type ComponentType, type ReactNode, use } from "react";

export interface LazyScreen<Props> {
  (props: Props): ReactNode;
  /** Fetches the screen ahead of its opening. Never rejects: the opening tries again. */
  preload(): Promise<void>;
}

/** React asks a second time at once after it has met a failure; whoever asks later gets a new try. */
const FAILURE_COUNTS_FOR = 200;
/** So long a failure waits to be met at all. */
const FAILURE_WAITS_FOR = 2_000;

/**
 * A screen in a chunk of its own: `lazyScreen(() => import("./Market").then((file) => file.Market))`.
 * React's own `lazy` keeps a failed load for ever and shows the fallback even when the chunk is there.
 */
export function lazyScreen<Props extends object>(load: () => Promise<ComponentType<Props>>): LazyScreen<Props> {
  let screen: Promise<ComponentType<Props>> | undefined;
  let failed: typeof screen;
  const forgetFailure = () => {
    if (screen === failed) screen = undefined;
  };

  const fetchScreen = () => {
    if (screen) {
      if (screen === failed) setTimeout(forgetFailure, FAILURE_COUNTS_FOR);
      return screen;
    }
    const loading = load();
    screen = loading;
    loading.then(
      // React reads these two and then need not wait for a promise that is long settled.
      (value) => Object.assign(loading, { status: "fulfilled", value }),
      () => {
        failed = loading;
        setTimeout(forgetFailure, FAILURE_WAITS_FOR);
      },
    );
    return loading;
  };

  // biome-ignore lint/correctness/noComponentHookFactories: made once, when its module is read
  function Lazy(props: Props) {
    const Screen = use(fetchScreen());
    return <Screen {...props} />;
  }
  const preload = () => fetchScreen().then(() => {}, forgetFailure);
  return Object.assign(Lazy, { preload });
}
