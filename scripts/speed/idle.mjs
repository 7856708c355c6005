// What the app asks for and does in a minute when nobody touches it, on each page and hidden, on the browser's simulated
// time.
import { at, rest, sum } from "./app.mjs";

const KB = 1024;
/** What is asked every 45 s falls into a single minute once or twice, and into three always four times. */
const MINUTES = 3;
const ofOneMinute = (seen) =>
  typeof seen === "number"
    ? seen / MINUTES
    : Object.fromEntries(Object.entries(seen).map(([name, part]) => [name, ofOneMinute(part)]));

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
  const now = () => page.evaluate(() => Date.now());
  let ahead = 0;
  /** The server goes by the page's time: by its own it would set the page's clock right, again and again. */
  const takeTime = async () => {
    const more = (await now()) - Date.now() - ahead;
    await world.control({ ahead: more });
    ahead += more;
  };
  /** Between the steps the page's clock goes on by itself. */
  const pass = async (ms) => {
    const end = (await now()) + ms;
    for (let left = ms; left > 0; left = end - (await now())) {
      await page.clock.runFor(Math.min(left, 1_000));
      await takeTime();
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
      await pass(20_000);
      await rest(1_500);
    } while (files > 0);
    await traffic();
    let drawn;
    const work = await phone.work(async () => {
      drawn = await phone.drawn(() => pass(60_000 * MINUTES));
    });
    seen[place] = ofOneMinute({ ...(await traffic()), ...drawn, work });
  }
  await phone.close();
  return seen;
}
