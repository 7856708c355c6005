/**
 * Types for browser.mjs, whose search for a browser may find none.
 */
export function findBrowser(): string | undefined;
export const mediaFlags: string[];
