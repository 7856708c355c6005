/** The phone's own full-screen player: it covers the page until it is closed, and counts the time. */
export function createFullscreenPlayer(tell: (closed: object) => void) {
  let isOpen = false;
  return {
    available: { available: true },
    play({ url, title, startMs }: Record<string, unknown>) {
      if (isOpen) throw new Error("The player is already open.");
      if (!String(url).startsWith("https://")) throw new Error("This address is not accepted.");
      isOpen = true;
      const openedAt = Date.now();
      const player = document.createElement("button");
      player.textContent = `Media3: ${title}. Tap to close.`;
      player.style.cssText =
        "position:fixed;inset:0;border:0;z-index:9999;background:#000;color:#fff;font:16px sans-serif";
      player.addEventListener("click", () => {
        player.remove();
        isOpen = false;
        tell({ positionMs: Number(startMs) + Date.now() - openedAt, durationMs: 60_000, ended: false, error: 0 });
      });
      document.documentElement.append(player); // beside all that the app itself closes off
      return {};
    },
  };
}
