/*
 * Checks who is shown as signed in when the identity service, the server and the phone's storage
 * disagree or answer late. `start` builds a real account store on a test device and replaces the
 * identity service and the server by hand-driven ones. A test signs somebody in, then answers or
 * fails the waiting requests in their order, and reads the result as a short text such as "in as
 * sara". The ends of a session are stubs that note their names, so their order can be compared.
 */
import { expect, it, vi } from "vitest";
import { loadLocalProfile, saveLocalProfile, toAppUser } from "../../core/identity/profile";
import type { AppUser, ServerProfile } from "../../core/records";
import { createTestDevice } from "../../core/testDevice";
import { createActions } from "../actions";
import { createAccount } from "./account";
import { guestProfile } from "./guest";

const profileOf = (id: string, part: Partial<ServerProfile> = {}) =>
  ({ id, name: id, username: id, ...part }) as ServerProfile;
const userOf = (id: string, part: Partial<ServerProfile> = {}): AppUser =>
  toAppUser(profileOf(id, part), { origin: "https://zorva.test" });
/**
 * An error with a status, as the server's refusals have; a plain error stands for a network that
 * failed.
 */
const refusal = (status: number, message = "") => Object.assign(new Error(message), { status });

interface Phone {
  /** whom the phone remembers */
  kept?: AppUser;
  /** whose game it remembers from an earlier version */
  earlier?: AppUser;
  /** the page comes from the server itself */
  web?: boolean;
}

/** The app on one phone. `signIn` is the identity service's word, `answer` the server's to the oldest request. */
async function start({ kept, earlier, web = false }: Phone = {}) {
  const { device, keep, pass } = createTestDevice();
  const { clock, storage } = device;
  // Requests wait here until a test settles them, so a test can let something else happen before
  // the answer.
  const asked: { body: unknown; answer(profile?: ServerProfile): void; fail(error: unknown): void }[] = [];
  const steps: string[] = [];
  const step = (name: string) => async () => void steps.push(name);
  let uid: string | undefined;
  let tell = (_: string | undefined) => {};
  if (kept) saveLocalProfile(kept, storage);
  // Uses the storage key of account.ts, and stores the whole profile as earlier versions did. It
  // must be there before the account starts, because the shortening happens then.
  if (earlier) keep.set(`zorva2.progress.${earlier.id}`, JSON.stringify(earlier));
  const signIn = async (id: string | undefined) => {
    // Set before the listener hears of it: the account compares `userId()` with the id it was
    // told, and would drop the answer otherwise.
    uid = id;
    tell(id);
    await pass(0);
  };
  const actions = createActions(clock);
  const account = createAccount({
    actions,
    api: (_, body) =>
      new Promise((resolve, reject) => {
        asked.push({ body, answer: (profile) => resolve({ profile } as never), fail: reject });
      }),
    identity: {
      onChange(run) {
        tell = run;
        return () => {};
      },
      userId: () => uid,
      // Like the service itself, it reports the sign-out to the listener, which lets the tests see
      // what the account does with that word while it is leaving.
      async signOut() {
        steps.push("identity");
        await signIn(undefined);
      },
    },
    servedByServer: web,
    storage,
    loadLocalProfile: () => loadLocalProfile(storage),
    saveLocalProfile: (user) => saveLocalProfile(user, storage),
    toAppUser: (profile, local) => toAppUser(profile, { origin: "https://zorva.test", local }),
    guestProfile: () => guestProfile({ storage, uuid: device.uuid, now: clock.now }),
    setSessionIdentity: () => {},
    sayGoodbye: step("goodbye"),
    signOutNativeGoogle: step("google"),
    wipeLocalSession: step("wipe"),
  });
  account.start();
  /** Lets the server answer the oldest request; the next one is there afterwards. */
  const server = async (act: (request: (typeof asked)[number]) => void) => {
    // Takes the request out, so `asked[0]` is afterwards the one that followed it.
    const request = asked.shift();
    if (!request) throw new Error("Nothing was asked.");
    act(request);
    await pass(0);
  };
  // Guests have ids such as "local-…", cut here at the first hyphen to "local". "splash" stands
  // for a sign-in of which nothing is known yet.
  const shown = () => {
    const { user, signedIn, known } = account.get();
    return known ? `${signedIn ? "in" : "out"} as ${user.id.split("-")[0]}` : "splash";
  };
  return { account, actions, asked, keep, server, shown, signIn, steps, storage };
}

it("lets a known person in at once, and takes over what the server knows better", async () => {
  const phone = await start({ kept: userOf("sara", { bio: "old" }) });
  // Nobody has signed in at the identity service yet; the profile on the phone is enough.
  expect(phone.shown()).toBe("in as sara");
  await phone.signIn("sara");
  await phone.server(({ answer }) => answer(profileOf("sara", { bio: "new" })));
  expect(phone.account.get().user.bio).toBe("new");
  expect(loadLocalProfile(phone.storage)?.bio).toBe("new");
});

// Only 401, 403 and 404 speak about the account itself. The others leave the person in and show no
// error. After an end the profile stays as the current user, hence "out as sara" and not a guest.
it.each([
  ["no network", new TypeError("no network"), "in as sara", ""],
  ["a server in trouble", refusal(503, "down"), "in as sara", ""],
  ["an ended sign-in", refusal(401, "ended"), "out as sara", "ended"],
  ["a ban", refusal(403, "banned"), "out as sara", "banned"],
  ["a deleted account", refusal(404, "gone"), "out as sara", "gone"],
])("a known person with %s", async (_, error, shown, notice) => {
  const phone = await start({ kept: userOf("sara") });
  await phone.signIn("sara");
  await phone.server(({ fail }) => fail(error));
  expect([phone.shown(), phone.actions.get().error]).toEqual([shown, notice]);
});

it("gives the server back a profile that only the phone still has", async () => {
  const phone = await start({ kept: userOf("sara", { bio: "hello" }) });
  await phone.signIn("sara");
  await phone.server(({ answer }) => answer());
  // The answer without a profile makes the account send its own copy, which is now the oldest
  // waiting request.
  expect(phone.asked[0]?.body).toMatchObject({ username: "sara", bio: "hello" });
  await phone.server(({ answer }) => answer(profileOf("sara")));
  expect(phone.shown()).toBe("in as sara");
});

// The phone knows nothing of omar, so he can't be let in early. That is why even a 500, which
// leaves a known person in, ends here with the guest.
it.each([
  ["whom the server knows", (phone) => phone.server(({ answer }) => answer(profileOf("omar"))), "in as omar"],
  ["without a profile", (phone) => phone.server(({ answer }) => answer()), "out as local"],
  ["behind a dead server", (phone) => phone.server(({ fail }) => fail(refusal(500))), "out as local"],
] as [string, (phone: Awaited<ReturnType<typeof start>>) => Promise<void>, string][])(
  "waits for the server's word on an account %s",
  async (_, hear, shown) => {
    const phone = await start();
    await phone.signIn("omar");
    expect(phone.shown()).toBe("splash");
    await hear(phone);
    expect(phone.shown()).toBe(shown);
  },
);

it.each(["omar", "new-address"])(
  "keeps a newcomer in whose first request fails after the sign-in as %s",
  async (id) => {
    const phone = await start();
    await phone.signIn(id);
    // Registration's own answer arrives first. The late failure then finds the person already in
    // under this sign-in and changes nothing.
    phone.account.commitAnswer(profileOf("omar"), id);
    await phone.server(({ fail }) => fail(new Error("too late")));
    expect(phone.shown()).toBe("in as omar");
  },
);

// The sign-in id may differ from the profile's id, and the phone keeps it with the profile. It has
// to outlast an edit and a restart to be of use without a network.
it("knows an account again that was given another address, also without a network", async () => {
  const first = await start();
  await first.signIn("new-address");
  await first.server(({ answer }) => answer(profileOf("souad")));
  // No sign-in id is given here, so the one of the current user must be carried over.
  first.account.commitAnswer(profileOf("souad", { bio: "edited" }));
  const phone = await start({ kept: loadLocalProfile(first.storage) ?? undefined });
  await phone.signIn("new-address");
  await phone.server(({ fail }) => fail(new TypeError("no network")));
  expect(phone.shown()).toBe("in as souad");
  // The profile's own id is not enough: this profile belongs to the sign-in "new-address", so a
  // sign-in as "souad" gets the guest until the server answers.
  await phone.signIn("souad");
  expect(phone.shown()).toBe("out as local");
});

// Sara is in at the start from the phone's copy. The word that omar signed in replaces her with a
// guest, on the screen and in the storage, before any answer from the server.
it("never shows one account to another that was chosen before the app closed", async () => {
  const phone = await start({ kept: userOf("sara") });
  await phone.signIn("omar");
  expect(phone.shown()).toBe("out as local");
  expect(loadLocalProfile(phone.storage)?.id).toMatch(/^local-/);
});

it("drops a profile that arrives when its account has left", async () => {
  const phone = await start({ kept: userOf("sara") });
  const saving = phone.account.saveProfile(() => ({ name: "سارة" }));
  // The account changes while the read before the saving is still waiting. The answer for sara is
  // then dropped and her edit isn't sent; a second request would leave `saving` waiting for ever.
  phone.account.commitAnswer(profileOf("omar"));
  await phone.server(({ answer }) => answer(profileOf("sara")));
  await saving;
  expect(phone.shown()).toBe("in as omar");
});

// The ban stays when the same account is committed again and goes with a change of account. The
// counters come from each account's own entry in the storage, so sara's 7 points return after
// omar's 0.
it("bans the account and not the phone, and gives each account its own game counters", async () => {
  const { account } = await start({ kept: { ...userOf("sara"), points: 7 } });
  account.setBan("banned");
  account.commitAnswer(profileOf("sara"));
  expect(account.get()).toMatchObject({ ban: "banned", user: { points: 7 } });
  account.commitAnswer(profileOf("omar"));
  expect(account.get()).toMatchObject({ ban: "", user: { points: 0 } });
  account.commitAnswer(profileOf("sara"));
  expect(account.get().user.points).toBe(7);
});

it("keeps of who has left nothing but the game", async () => {
  const told = { name: "سارة", email: "sara@example.com", age: 29, bio: "hello" };
  const user = { ...userOf("sara"), ...told, points: 7 };
  // Rana's entry is a whole profile in the old form, which the start reduces to the counters.
  // Sara's facts go when the guest's profile takes the place of hers.
  const phone = await start({ kept: user, earlier: { ...user, id: "rana" } });
  await phone.account.signOut();
  // Keys and values alike are searched, as a fact could remain in either.
  const left = [...phone.keep].flat().join();
  for (const fact of Object.values(told)) expect(left).not.toContain(String(fact));
  phone.account.commitAnswer(profileOf("rana"));
  expect(phone.account.get().user.points).toBe(7);
});

it("leaves in order, and stays out of the way of whoever signs in next", async () => {
  const phone = await start({ kept: userOf("sara"), web: true });
  await phone.signIn("sara");
  await phone.server(({ answer }) => answer(profileOf("sara")));
  // Not awaited yet, because `leaving` must be true from the first moment and not after the first
  // step.
  const left = phone.account.signOut();
  expect(phone.account.get().leaving).toBe(true);
  await left;
  expect(phone.steps).toEqual(["goodbye", "identity", "google", "wipe"]);
  expect([phone.shown(), phone.account.get().leaving]).toEqual(["out as local", false]);
  expect(loadLocalProfile(phone.storage)?.id).toBe(phone.account.get().user.id);
  // The cookie of the web site may still be good: nobody asks it right after a sign-out.
  expect(phone.asked).toEqual([]);
});

it("ends a revoked session once, even on a full phone", async () => {
  const phone = await start({ kept: userOf("sara") });
  // Put in place after the start, so sara is in before the storage begins to refuse.
  vi.spyOn(phone.storage, "setItem").mockImplementation(() => {
    throw new Error("full");
  });
  // The second call comes while the first still runs and must add no steps. The guest is shown
  // before it is stored, so a failed write doesn't keep sara on the screen.
  await Promise.all([phone.account.endRevoked("ended"), phone.account.endRevoked("ended")]);
  expect(phone.steps).toEqual(["goodbye", "identity", "google", "wipe"]);
  expect([phone.shown(), phone.actions.get().toast?.text]).toEqual(["out as local", "ended"]);
});

// The identity service knows nobody, but the cookie of the web site may. An account marked `site`
// stays in until the server refuses it; one without the mark is out at once, and a server in
// trouble doesn't bring it back.
it.each([
  [false, refusal(503), "out as sara"],
  [true, refusal(503), "in as sara"],
  [true, refusal(401), "out as sara"],
])(
  "an account of the web site (%s) without a sign-in elsewhere, when the server says %s",
  async (site, error, shown) => {
    const phone = await start({ kept: userOf("sara", { site }), web: true });
    await phone.signIn(undefined);
    expect(phone.shown()).toBe(site ? "in as sara" : "out as sara");
    await phone.server(({ fail }) => fail(error));
    expect(phone.shown()).toBe(shown);
  },
);
