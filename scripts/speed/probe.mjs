/**
 * Runs in the page before the app. `window.yard` times how long something takes to be painted and, with `counts`, tells
 * what React drew, what changed in the page and which timers fired.
 */
export function probe({ counts = false } = {}) {
  const frame = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
  const yard = {
    /** ms from the call, or without `act` from the page's start, until the selected element has been painted */
    async painted(selector, act) {
      const start = act ? performance.now() : 0;
      act?.();
      await new Promise((done) => {
        const look = () => {
          if (!document.querySelector(selector)) return;
          watch.disconnect();
          done();
        };
        const watch = new MutationObserver(look);
        watch.observe(document, { subtree: true, childList: true, attributes: true });
        look();
      });
      await frame();
      return performance.now() - start;
    },
    setVisible(isVisible) {
      const state = { visibilityState: isVisible ? "visible" : "hidden", hidden: !isVisible };
      for (const [name, value] of Object.entries(state))
        Object.defineProperty(document, name, { value, configurable: true });
      document.dispatchEvent(new Event("visibilitychange"));
    },
  };
  window.yard = yard;
  if (!counts) return;

  let seen;
  const forget = () => {
    seen = { commits: 0, draws: {}, changes: {}, timers: {} };
  };
  const note = (table, name) => {
    table[name] = (table[name] ?? 0) + 1;
  };
  forget();
  yard.take = () => {
    const taken = seen;
    forget();
    return taken;
  };

  // React tells its developer tools of every commit, also as it ships. A component that drew itself carries flag 1.
  const components = new Set([0, 1, 11, 14, 15]);
  const nameOf = ({ type }) => type?.name || type?.type?.name || type?.render?.name || "?";
  const follow = (fiber, before) => {
    if (components.has(fiber.tag) && fiber.flags & 1) note(seen.draws, nameOf(fiber));
    if (before && fiber.child === before.child) return;
    for (let child = fiber.child; child; child = child.sibling) follow(child, child.alternate);
  };
  window.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberUnmount() {},
    onPostCommitFiberRoot() {},
    onCommitFiberRoot(_, { current }) {
      seen.commits++;
      follow(current, current.alternate);
    },
  };

  const label = (node) => {
    const element = node.nodeType === 1 ? node : node.parentElement;
    const [name] = (element?.getAttribute("class") ?? "").split(" ");
    return (element?.localName ?? node.nodeName) + (name ? `.${name}` : "");
  };
  new MutationObserver((records) => {
    for (const { type, target, attributeName, addedNodes, removedNodes } of records) {
      const what = type === "childList" ? `+${addedNodes.length} -${removedNodes.length}` : (attributeName ?? "text");
      note(seen.changes, `${label(target)} ${what}`);
    }
  }).observe(document, { subtree: true, childList: true, attributes: true, characterData: true });

  for (const name of ["setTimeout", "setInterval"]) {
    const make = window[name];
    window[name] = (run, ms = 0, ...more) => {
      const lines = (new Error().stack ?? "").split("\n").slice(2, 5);
      const from = lines
        .map((line) =>
          line
            .trim()
            .replace(/^at /, "")
            .replace(/\(?https?:.*\/(.*?)\)?$/, "$1"),
        )
        .join(" < ");
      const fire = (...given) => {
        note(seen.timers, `${name} ${Math.round(ms)} ${from}`);
        return run(...given);
      };
      return make.call(window, typeof run === "function" ? fire : run, ms, ...more);
    };
  }
}
