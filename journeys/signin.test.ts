/*
 * Tests how people sign in and, above all, how they stay signed in when something fails. Newcomers
 * go through the account window and the choice of a name; known people start anew with no network,
 * a wrong clock, a silent database or full storage. The faults are put in by scripts that run
 * before the app's own, which is why a fault added to an open page takes effect with the next
 * reload.
 */
import type { Page, Request } from "playwright";
import { expect, test } from "vitest";
import type {} from "../dev/phone/phone";
import { makeIdToken } from "../dev/server/tokens";
import { chooseAccount, createWorld, googleButton } from "./world";

const DAY_MS = 86_400_000;
const HALF_HOUR_MS = 1_800_000;
const newAccount = "حساب جديد";

test("a newcomer chooses an account and a name, lands at home and stays signed in", async () => {
  const { open } = await createWorld();
  const page = await open();
  await chooseAccount(page, newAccount);
  const username = page.getByLabel("اسم المستخدم");
  await username.waitFor();

  // another account after all: the same page opens the window a second time
  await page.getByRole("button", { name: "استخدام حساب Google آخر" }).click();
  await chooseAccount(page, newAccount);

  // This name is taken, although it is written with a capital here, so the form has to refuse it
  // and offer another.
  await username.fill("Sara");
  await page.getByRole("button", { name: "ابدأ اللعب" }).click();
  await page.getByRole("alert").getByText("اسم المستخدم محجوز.").waitFor();
  // The offer is made of small letters and underscores with two or three digits at the end:
  // "sara_42" fits, "sara7" doesn't. The next click sends it unchanged, so the server has to
  // accept it.
  expect(await username.inputValue()).toMatch(/^[a-z_]+\d{2,3}$/);
  await page.getByRole("button", { name: "ابدأ اللعب" }).click();
  await page.getByText("أهلاً بعودتك").waitFor();

  await page.reload();
  await page.getByText("أهلاً بعودتك").waitFor();
});

test("on the phone, each failure is told where it happens, and backing out is none", async () => {
  const { open, control } = await createWorld();
  const page = await open(undefined, { phone: true });
  await googleButton(page).waitFor();
  // The answers are good for one call each, and the one given last is used first. The first click
  // meets google-12501, a cancelled sign-in that shows no alert; the second meets google-7, a
  // network error that is told. The third finds neither and opens the account window.
  await page.evaluate(() => {
    const refuse = (code: string) => () => {
      throw Object.assign(new Error("The sign-in ended."), { code });
    };
    window.phone.answer("ZorvaGoogleAuth", "signIn", refuse("google-7"), 1);
    window.phone.answer("ZorvaGoogleAuth", "signIn", refuse("google-12501"), 1);
  });
  await googleButton(page).click();
  // The button is enabled again when the attempt is over. Counting alerts before that would find
  // none in any case.
  await googleButton(page).and(page.locator(":enabled")).waitFor();
  expect(await page.getByRole("alert").count()).toBe(0);
  await googleButton(page).click();
  await page.getByRole("alert").getByText("لا يوجد اتصال بالإنترنت.").waitFor();

  await googleButton(page).click();
  await page.frameLocator("iframe").getByRole("button", { name: newAccount }).first().click();
  const start = page.getByRole("button", { name: "ابدأ اللعب" });
  await start.waitFor();
  // One POST to the profile is refused, and its text has to appear at the form. The second press
  // gets through without signing in again.
  await control({ next: { path: "/profile", method: "POST", status: 503, body: { error: "الخدمة مشغولة الآن." } } });
  await start.click();
  await page.getByRole("alert").getByText("الخدمة مشغولة الآن.").waitFor();
  await start.click();
  await page.getByText("أهلاً بعودتك").waitFor();
});

test("a known person is at home before any server has answered", async () => {
  const { open, connect } = await createWorld();
  const page = await open("sara");
  await page.getByText("أهلاً بعودتك").waitFor();
  await connect(page, false);
  // With the network cut, home has to come from what the first visit left on the device.
  await page.reload();
  await page.getByText("أهلاً بعودتك").waitFor();
  await page.getByText("أنت غير متصل بالإنترنت.").waitFor();
});

/**
 * Playwright gives header names in small letters. The address has to end with the path, so a
 * request with a query isn't counted.
 */
const isSignedIn = (request: Request) => "authorization" in request.headers() && request.url().endsWith("/api/profile");

test("who has put the phone's clock back stays signed in", async () => {
  const { open } = await createWorld();
  const now = Date.now();
  const page = await open("sara", {
    async before(page) {
      // By the phone's clock the token is good for half an hour more; by the server's it is over.
      const token = { accessToken: makeIdToken({ account: "user-sara", signedInAt: now }, now - 2 * DAY_MS) };
      await page.addInitScript(
        (sts) => {
          const { setItem } = Storage.prototype;
          Storage.prototype.setItem = function (key, value) {
            // Other keys are stored as they are, and their values aren't parsed, since they
            // needn't be JSON.
            const user = key.startsWith("firebase:authUser:") && JSON.parse(value);
            if (!user) return setItem.call(this, key, value);
            // The real function is put back at the first stored user, so a token that is renewed
            // later is kept as it comes. Otherwise the old one would replace it again and again.
            Storage.prototype.setItem = setItem;
            Object.assign(user.stsTokenManager, sts);
            setItem.call(this, key, JSON.stringify(user));
          };
        },
        { ...token, expirationTime: now + HALF_HOUR_MS },
      );
    },
  });
  // An answer that refuses the old token isn't ok and is passed over. The wait ends when a request
  // with a token has been accepted.
  await page.waitForResponse((answer) => answer.ok() && isSignedIn(answer.request()));
  await page.getByText("أهلاً بعودتك").waitFor();
});

/** The browser's databases have stopped answering, as happens until it is started anew. "phone" is the phone's own. */
async function silence(page: Page): Promise<void> {
  await page.addInitScript(() => {
    const { open } = IDBFactory.prototype;
    // The bare object fires no event, so whoever opened the database waits for success and error
    // in vain. A thrown error would be a different case, which the app could notice at once.
    IDBFactory.prototype.open = function (name, version) {
      return name === "phone" ? open.call(this, name, version) : ({} as IDBOpenDBRequest);
    };
  });
}

test("a phone whose database never answers does without it, and a browser says so and signs nobody out", async () => {
  const { open } = await createWorld();
  const phone = await open("sara", { phone: true, before: silence });
  await phone.getByText("كل الدردشات").waitFor();

  const page = await open("sara");
  await page.getByText("أهلاً بعودتك").waitFor();
  // The browser has signed in with a working database before this, so there is an account to lose.
  await silence(page);
  await page.reload();
  await page.getByText("التخزين على هذا الجهاز لا يستجيب.").waitFor();
  await page.getByText("أهلاً بعودتك").waitFor();
});

test("a full phone, which refuses whatever it is to keep, signs nobody out", async () => {
  const { open } = await createWorld();
  const page = await open("sara", { phone: true });
  await page.getByText("كل الدردشات").waitFor();
  await page.addInitScript(() => {
    const refuse = () => {
      throw new DOMException("full", "QuotaExceededError");
    };
    // Reading still works: just writes throw. The scripts come after the first load, so the
    // account is already stored when the phone is full.
    Object.assign(Storage.prototype, { setItem: refuse });
    Object.assign(IDBObjectStore.prototype, { put: refuse });
  });
  // Set up before the reload, or the answer could pass unseen. That a request with a token is
  // accepted proves that the account is still there.
  const answer = page.waitForResponse((answer) => answer.ok() && isSignedIn(answer.request()));
  await page.reload();
  await answer;
});
