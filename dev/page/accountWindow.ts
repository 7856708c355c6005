/**
 * Before it opens its account window, the identity client loads a script from the network and talks to that window
 * through it. This takes the script's place.
 */
export function offerAccountWindow(): void {
  const open = (_: unknown, ready: (frame: object) => void) => {
    const handlers: Record<string, (message: unknown) => void> = {};
    addEventListener("message", ({ origin, data }) => {
      if (origin === location.origin && data?.authEvent) handlers.authEvent?.(data);
    });
    return ready({
      restyle: async () => {},
      async ping(answer: () => void) {
        answer();
      },
      register(name: string, handler: (message: unknown) => void) {
        handlers[name] = handler;
      },
      send(_name: string, _message: unknown, answer: (result: object[]) => void) {
        setTimeout(() => {
          try {
            answer([{ webStorageSupport: true }]);
          } catch {
            // The client's listener throws after every answer, also after this good one.
          }
        });
      },
    });
  };
  const iframes = { CROSS_ORIGIN_IFRAMES_FILTER: 1, Iframe() {}, getContext: () => ({ open }) };
  Object.assign(window, { gapi: { iframes } });
}
