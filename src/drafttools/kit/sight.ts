/** Scrolls the drawer, and nothing around it, until an element stands at its top. As a `ref`, once the element comes. */
export function bringToTop(element: HTMLElement | null): void {
  // What was drawn with it takes its place first.
  requestAnimationFrame(() => {
    const drawer = element?.closest(".dt");
    if (!element || !drawer) return;
    drawer.scrollTop += element.getBoundingClientRect().top - drawer.getBoundingClientRect().top - 4;
  });
}
