import { TRANSLATION_SKIP_SELECTOR } from "../../ui/noI18n";

/** What stands in a field was written by a person; its placeholder was not. */
export const TEXT_SKIP_SELECTOR = `${TRANSLATION_SKIP_SELECTOR}, textarea, input`;

export const TEXT_ATTRIBUTES = ["placeholder", "title", "aria-label", "aria-valuetext"] as const;
export type TextAttribute = (typeof TEXT_ATTRIBUTES)[number];

/** What is done with each text of the page, when it appears and whenever it changes. */
export interface Passes {
  text(node: Text): void;
  attribute(element: Element, name: TextAttribute): void;
}

const WITH_ATTRIBUTES = TEXT_ATTRIBUTES.map((name) => `[${name}]`).join();

export function watchTexts(root: Element, passes: Passes) {
  const passAttributes = (element: Element) => {
    for (const name of TEXT_ATTRIBUTES) if (element.hasAttribute(name)) passes.attribute(element, name);
  };
  const walk = (node: Node) => {
    if (isText(node)) passes.text(node);
    if (!(node instanceof Element)) return;
    const texts = document.createTreeWalker(node, NodeFilter.SHOW_TEXT);
    while (texts.nextNode()) passes.text(texts.currentNode as Text);
    passAttributes(node);
    node.querySelectorAll(WITH_ATTRIBUTES).forEach(passAttributes);
  };

  const observer = new MutationObserver((changes) => {
    for (const { type, target, attributeName, addedNodes } of changes) {
      if (type === "attributes") passes.attribute(target as Element, attributeName as TextAttribute);
      else if (type === "characterData" && isText(target)) passes.text(target);
      else for (const node of addedNodes) if (node.isConnected) walk(node);
    }
    // only the passes have written since: their changes need no second look
    observer.takeRecords();
  });
  observer.observe(root, {
    subtree: true,
    childList: true,
    characterData: true,
    attributeFilter: [...TEXT_ATTRIBUTES],
  });
  walk(root);
  return { walk: () => walk(root), stop: () => observer.disconnect() };
}

function isText(node: Node): node is Text {
  return node.nodeType === Node.TEXT_NODE;
}
