const LINK = /https?:\/\/[^\s<>"'\u200e\u200f]+/gi;
/** what closes a sentence or a bracket around the link */
const AFTER_LINK = /[.,;:!?،؛)\]}»]+$/;
const LONGEST = 2_048;

/** The first link of a text that can be opened without a second thought. */
export function firstLink(text: string): URL | undefined {
  for (const [found] of text.matchAll(LINK)) {
    const link = parse(found.replace(AFTER_LINK, ""));
    // With a name in front, an address can pretend to lead elsewhere.
    if (link && link.href.length <= LONGEST && link.hostname.includes(".") && !link.username && !link.password)
      return link;
  }
  return undefined;
}

function parse(address: string): URL | undefined {
  try {
    return new URL(address);
  } catch {
    return undefined;
  }
}
