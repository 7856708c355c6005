// Answers for a public host that doesn't exist, whichever page asks.
const ORIGIN = "https://films.example";

self.addEventListener("install", (event) => {
  self.skipWaiting();
  // Where it can be said, nothing else of the page passes through here.
  const routes = event.addRoutes?.({
    condition: { not: { urlPattern: `${ORIGIN}/*` } },
    source: "network",
  });
  if (routes) event.waitUntil(routes);
});
self.addEventListener("activate", (event) => event.waitUntil(self.clients.claim()));
self.addEventListener("fetch", (event) => {
  const { origin, pathname } = new URL(event.request.url);
  if (origin !== ORIGIN) return;
  const range = event.request.headers.get("range");
  event.respondWith(fetch(`/dev/films${pathname}`, { headers: range ? { range } : {} }));
});
