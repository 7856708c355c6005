// 5,000 friends and 2,000 chats beside three: how long the list takes to open, what a letter in its search costs, what
// stays in memory.
import { at, median, rest } from "./app.mjs";

const LETTERS = "سارةأحمد";

export async function measureLongLists(world, rounds = 3) {
  const figures = { many: { open: [], key: [], held: undefined }, talker: { open: [], key: [], held: undefined } };
  for (let round = 0; round < rounds; round++)
    for (const [person, seen] of Object.entries(figures)) {
      const phone = await world.open(person);
      const { page } = phone;
      await rest(2_000);
      seen.open.push(
        await phone.work(async () => {
          await phone.openChats();
          await rest(300);
        }),
      );
      seen.held = await phone.held();
      await page.locator(at.search).click();
      const work = await phone.work(async () => {
        await page.keyboard.type(LETTERS, { delay: 60 });
        await rest(200);
      });
      seen.key.push(work / LETTERS.length);
      await phone.close();
    }
  return Object.fromEntries(
    Object.entries(figures).map(([person, { open, key, held }]) => [
      person,
      { open: median(open), key: median(key), held },
    ]),
  );
}
