/** The token of a channel's invitation link. Fails in words for the person. */
export function channelToken(text: string, hosts: readonly string[]): string {
  let link: URL | undefined;
  try {
    link = new URL(text.trim());
  } catch {
    // No address at all is no channel's either.
  }
  if (link && !hosts.includes(link.host)) throw new Error("استخدم رابط قناة زورفا.");
  const token = link?.searchParams.get("channel") ?? "";
  if (!/^[0-9a-f]{48}$/.test(token)) throw new Error("رابط القناة غير صالح.");
  return token;
}
