import type { Desk } from "./call";
import { type Account, records } from "./state";

interface NewsItem {
  id: string;
  at: number;
  text: string;
}

/** What a person's phone tells of beside their chats, oldest first. */
export const news = records<Account, NewsItem[]>(() => []);

export const tellPerson = ({ state, newId, now }: Desk, id: string, text: string): void => {
  const account = state.accounts.get(id);
  if (account) news(account).push({ id: newId(), at: now(), text });
};
