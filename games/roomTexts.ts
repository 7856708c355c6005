/*
 * Builds the texts about a room that games share: the link's messages, the list of players and the
 * final result. The functions only return strings and leave the writing to their callers.
 */
import type { GameRoom } from "./link";

/** What every game says of a room, in the words of its own page. */

/** The link's own messages, in English and Turkish. */
export const LINK_TEXTS: Record<string, [english: string, turkish: string]> = {
  "رفض الخادم هذه الحركة.": ["The server refused this move.", "Sunucu bu hamleyi kabul etmedi."],
  "لم يصل رد الخادم. تحقق من الاتصال.": [
    "The server didn't answer. Check your connection.",
    "Sunucudan yanıt gelmedi. Bağlantını kontrol et.",
  ],
};

/**
 * A message without a row, or a language other than "en" and "tr", gives the message back
 * unchanged.
 */
export function linkText(message: string, lang: string): string {
  const row = Object.hasOwn(LINK_TEXTS, message) ? LINK_TEXTS[message] : undefined;
  return (lang === "en" ? row?.[0] : lang === "tr" ? row?.[1] : undefined) ?? message;
}

export function playersText(
  { players }: GameRoom,
  texts: { you(name: string): string; left: string; away: string },
): string {
  return players
    .map(({ username, you, status, connected }) => {
      const name = `@${username}`;
      // Having left outweighs being away, and a player whose `connected` is missing counts as
      // present.
      const absence = status === "left" ? texts.left : connected === false ? texts.away : "";
      return (you ? texts.you(name) : name) + absence;
    })
    .join(" · ");
}

/** How the match ended for this player. */
export function finalText(
  { result, mySeat }: GameRoom,
  texts: { outcomes: Readonly<Record<string, string>>; other: string; ended: string; forfeit: string },
): string {
  // Without a result, or without this seat in it, only the general ending is told.
  const mine = result?.players.find(({ seat }) => seat === mySeat);
  if (!mine) return texts.ended;
  // `hasOwn` keeps an outcome named like an inherited property, such as "constructor", from
  // finding something that isn't a text.
  const outcome = Object.hasOwn(texts.outcomes, mine.outcome) ? texts.outcomes[mine.outcome] : texts.other;
  return `${outcome}${result?.reason === "forfeit" ? texts.forfeit : ""} · +${mine.xp} XP`;
}
