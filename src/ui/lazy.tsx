import { type ComponentType, type ReactNode, use } from "react";

export interface LazyScreen<Props> {
  (props: Props): ReactNode;
  /** Fetches the screen ahead of its opening. Never rejects: the opening tries again. */
  preload(): Promise<void>;
}

/** React asks a second time at once after a failure; whoever asks later gets a new try. */
const FAILURE_COUNTS_FOR = 200;

/**
 * A screen in a chunk of its own: `lazyScreen(() => import("./Market").then((file) => file.Market))`.
 * React's own `lazy` keeps a failed load for ever and shows the fallback even when the chunk is there.
 */
export function lazyScreen<Props extends object>(load: () => Promise<ComponentType<Props>>): LazyScreen<Props> {
  let Screen: ComponentType<Props> | undefined;
  let failure: { error: unknown } | undefined;
  let loading: Promise<void> | undefined;

  const preload = () => {
    loading ??= load()
      .then(
        (loaded) => {
          Screen = loaded;
        },
        (error: unknown) => {
          failure = { error };
          setTimeout(() => {
            failure = undefined;
          }, FAILURE_COUNTS_FOR);
        },
      )
      .finally(() => {
        loading = undefined;
      });
    return loading;
  };

  // biome-ignore lint/correctness/noComponentHookFactories: made once, when its module is read
  function Lazy(props: Props) {
    if (Screen) return <Screen {...props} />;
    if (failure) throw failure.error;
    use(preload());
    return null;
  }
  return Object.assign(Lazy, { preload });
}
