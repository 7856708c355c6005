/** Tells a page's styles where it begins: the notices above it come and go. */
export function noteTop(page: HTMLElement | null) {
  if (!page) return;
  const observer = new ResizeObserver(() => {
    page.style.setProperty("--above", `${page.getBoundingClientRect().top + scrollY}px`);
  });
  observer.observe(document.body);
  return () => observer.disconnect();
}
