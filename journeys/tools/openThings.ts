/** Runs in the page before the app, and counts what somebody has to close again. */
export function countOpenThings(): void {
  // Sets rather than counters: closing a thing twice, or one that was never noted, can't push a
  // count below the truth.
  const open = { urls: new Set<string>(), others: new Set<object>(), timers: new Set<number>() };
  Object.assign(window, {
    // Measures the sets at the moment of the call and returns plain numbers, which can be passed
    // out of the page.
    openThings: () => ({ urls: open.urls.size, others: open.others.size, timers: open.timers.size }),
  });

  // The originals are taken before they are replaced, otherwise the new functions would call
  // themselves.
  const { createObjectURL, revokeObjectURL } = URL;
  URL.createObjectURL = (thing) => {
    const url = createObjectURL.call(URL, thing);
    open.urls.add(url);
    return url;
  };
  URL.revokeObjectURL = (url) => {
    open.urls.delete(url);
    revokeObjectURL.call(URL, url);
  };
  // A file that is being saved keeps its address for a while.
  const click = HTMLAnchorElement.prototype.click;
  // A link with a download name gives up its address here, before the click. If it is revoked
  // later, the delete finds no entry and does no harm.
  HTMLAnchorElement.prototype.click = function () {
    if (this.download) open.urls.delete(this.href);
    click.call(this);
  };

  for (const name of ["BroadcastChannel", "RTCPeerConnection", "AudioContext"] as const) {
    const Thing = window[name] as new (...given: never[]) => { close(): unknown };
    // A subclass keeps the original behaviour and instanceof checks. An object is noted after
    // super returns, so a constructor that throws leaves no entry.
    const Counted = class extends Thing {
      constructor(...given: never[]) {
        super(...given);
        open.others.add(this);
      }
      override close() {
        open.others.delete(this);
        return super.close();
      }
    };
    Object.assign(window, { [name]: Counted });
  }

  const { setInterval, clearInterval } = window;
  const countingInterval = (...given: Parameters<typeof setInterval>) => {
    const timer = setInterval(...given);
    open.timers.add(timer);
    return timer;
  };
  const clearCounted = (timer: number) => {
    open.timers.delete(timer);
    clearInterval(timer);
  };
  // Replaced as a pair: with setInterval alone, a stopped timer would stay in the count.
  Object.assign(window, { setInterval: countingInterval, clearInterval: clearCounted });
}

/**
 * What window.openThings returns. All three are zero once everything noted has been closed.
 */
export interface OpenThings {
  urls: number;
  /** channels, links between phones, sound contexts */
  others: number;
  timers: number;
}
