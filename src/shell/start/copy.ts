const WHERE_TEXT_IS_FREE = 'input, textarea, [contenteditable="true"], .selectable';
const BLOCKED = ["copy", "cut", "contextmenu", "selectstart", "dragstart"];

/** The interface behaves like an app's: its own texts are neither selected nor copied nor dragged. */
export function blockCopyOutsideFields(): void {
  const block = (event: Event) => {
    const target = event.target as Node | null;
    const element = target instanceof Element ? target : target?.parentElement;
    if (!element?.closest(WHERE_TEXT_IS_FREE)) event.preventDefault();
  };
  for (const name of BLOCKED) document.addEventListener(name, block, true);
}
