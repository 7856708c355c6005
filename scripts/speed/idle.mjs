// What the app asks for and does when nobody touches it: a minute on each page and a hidden one, on the browser's
// simulated time.
import { at, rest, sum } from "./app.mjs";

const KB = 1024;

const isToServer = (pathname) => /^\/(api|identitytoolkit|securetoken|health)\b/.test(pathname);

/** Follows the requests to the server, with all that travels for them. */
function followTraffic({ page }) {
  let asked = [];
  page.on("requestfinished", (request) => {
    const { pathname } = new URL(request.url());
    if (isToServer(pathname)) asked.push({ pathname, sizes: request.sizes() });
  });
  return async () => {
    const done = await Promise.all(
      asked.map(async ({ pathname, sizes }) => ({ pathname, bytes: sum(Object.values(await sizes)) })),
    );
    const paths = {};
    for (const { pathname } of done) paths[pathname] = (paths[pathname] ?? 0) + 1;
    const taken = { requests: done.length, kb: sum(done.map(({ bytes }) => bytes)) / KB, paths };
    asked = [];
    return taken;
  };
}

export async function measureStartTraffic(world, person) {
  const phone = await world.open(person);
  await rest(3_000);
  const traffic = followTraffic(phone);
  await phone.page.goto(phone.home);
  await rest(6_000);
  const taken = await traffic();
  await phone.close();
  return taken;
}

export async function measureIdle(
  world,
  person,
  { chat, phone: isPhone, places = ["home", "chats", "chat", "hidden"] } = {},
) {
  const phone = await world.open(person, { counts: true, fakeTime: true, phone: isPhone });
  const { page } = phone;
  const traffic = followTraffic(phone);
  let files = 0;
  page.on("request", (request) => {
    if (!isToServer(new URL(request.url()).pathname)) files++;
  });
  const minute = async (seconds = 60) => {
    for (let second = 0; second < seconds; second++) {
      await page.clock.runFor(1_000);
      await rest(15);
    }
  };
  const go = {
    home: async () => {},
    chats: () => phone.openChats(),
    chat: () =>
      page
        .locator(at.row, { hasText: chat })
        .click()
        .then(() => page.locator(at.bubble).first().waitFor()),
    hidden: () => page.evaluate(() => window.yard.setVisible(false)),
  };
  const seen = {};
  for (const place of places) {
    await go[place]();
    // Screens are fetched ahead for a while. What the last seconds asked for comes on real time.
    do {
      files = 0;
      await minute(20);
      await rest(1_500);
    } while (files > 0);
    await traffic();
    let drawn;
    const work = await phone.work(async () => {
      drawn = await phone.drawn(() => minute());
    });
    seen[place] = { ...(await traffic()), ...drawn, work };
  }
  await phone.close();
  return seen;
}
