const NAME_MAX = 20;

/**
 * A user name made from an e-mail address or a name. From the second attempt on it carries a number: the plain one was
 * taken.
 */
export function suggestUsername(text: string, attempt = 0, random: () => number = Math.random): string {
  const plain = (text.split("@")[0] || "zorva")
    .toLowerCase()
    .replace(/[^a-z0-9_]/g, "_")
    .replace(/_+/g, "_")
    .replace(/^_|_$/g, "");
  const base = plain.length >= 3 ? plain : `${plain}zorva`.slice(0, 8);
  const number = attempt > 0 ? String(10 + Math.floor(random() * 990)) : "";
  return base.slice(0, NAME_MAX - number.length) + number;
}
