/*
 * Runs the sign-in flow without a screen, against a fake identity and a server whose answers the
 * test chooses. arrive() builds both around one account and hands back the flow, the bodies that
 * were sent and a spy for the finished sign-in. The tests drive the flow's methods and read its
 * store, from the first sign-in to a taken username, a switch of account and a screen that closes
 * early.
 */
import { expect, it, vi } from "vitest";
import type { ServerProfile } from "../../core/records";
import { createJoin, type JoinDeps } from "./join";

const profile = { id: "u1", name: "ليان" } as ServerProfile;
/**
 * The flow tells a taken username from other failures by this status.
 */
const refusal = (status: number, message = "") => Object.assign(new Error(message), { status });

interface Account {
  uid: string;
  email: string | null;
  displayName: string | null;
}

/** Someone at the sign-in, with a server that answers as it is told. */
function arrive(account: Account, answers: Record<string, (body: unknown) => unknown> = {}) {
  // Shared by user(), signIn() and signOut(), so the account is visible only between the last two.
  let user: Account | undefined;
  const onDone = vi.fn();
  const sent: unknown[] = [];
  const deps: JoinDeps = {
    async api<Answer>(_: string, body?: unknown) {
      if (body) sent.push(body);
      // A call with a body counts as saving and one without as asking for the profile. By default
      // the server knows no profile but accepts a save.
      const answer = answers[body ? "save" : "read"] ?? (() => (body ? { profile } : {}));
      return (await answer(body)) as Answer;
    },
    identity: {
      user: () => user,
      async signIn() {
        user = account;
      },
      // Forgets the account and then fails, so switchAccount has to get past the rejection.
      async signOut() {
        user = undefined;
        throw new Error("no network");
      },
      explain: (error) => (error as Error).message,
    },
    onDone,
    // A fixed value makes the username suggested after a refusal predictable.
    random: () => 0,
  };
  return { deps, join: createJoin(deps), onDone, sent };
}

/**
 * The spaces around the name show that the flow trims it.
 */
const layan = { uid: "g1", email: "layan.kh@mail.com", displayName: " ليان " };

it("lets an account in that the server knows, without asking for a name", async () => {
  const { join, onDone } = arrive(layan, { read: () => ({ profile }) });
  await join.signIn();
  expect(onDone).toHaveBeenCalledWith(profile, "g1");
  expect(join.get()).toMatchObject({ step: "welcome", busy: false });
});

// The second account has 45 letters in its name, which are cut to 40. With no email and no Latin
// letters to build on, the username falls back to "zorva", as it does with no name at all.
it.each([
  [layan, { name: "ليان", username: "layan_kh", email: "layan.kh@mail.com" }],
  [
    { uid: "g2", email: null, displayName: "س".repeat(45) },
    { name: "س".repeat(40), username: "zorva", email: "" },
  ],
  [
    { uid: "g2", email: null, displayName: null },
    { name: "", username: "zorva" },
  ],
])("proposes names to a new account %#", async (account, proposed) => {
  const { join } = arrive(account);
  await join.signIn();
  expect(join.get()).toMatchObject({ step: "profile", busy: false, ...proposed });
});

// signIn() is not awaited before the write, so the typed name is in the store when the account's
// own name arrives.
it("keeps what was typed while the account was still on its way", async () => {
  const { join } = arrive(layan);
  const signedIn = join.signIn();
  join.write({ name: "لولو" });
  await signedIn;
  expect(join.get().name).toBe("لولو");
});

// One letter is too short for a name, "ab" too short for a username, and "abc-d" has a hyphen.
it.each([
  ["س", "abc", "name"],
  ["ليان", "ab", "username"],
  ["ليان", "abc-d", "username"],
])("refuses the name '%s' with the user name '%s' before the server does", async (name, username, field) => {
  const { join, sent } = arrive(layan);
  await join.signIn();
  join.write({ name, username });
  await join.submit();
  expect(join.get().problem?.field).toBe(field);
  // The check comes before the request, so nothing reaches the server.
  expect(sent).toEqual([]);
});

it("proposes another user name for a taken one, and signs in with what was then sent", async () => {
  const taken = vi.fn().mockRejectedValueOnce(refusal(409)).mockResolvedValue({ profile });
  const { join, onDone, sent } = arrive(layan, { save: taken });
  await join.signIn();
  // Writing lowers the case and submitting trims, so " Layan " is sent as "layan".
  join.write({ username: " Layan " });
  await join.submit();
  // The new suggestion comes from the email, not from the name that was refused.
  expect(join.get()).toMatchObject({ username: "layan_kh10", problem: { field: "username" }, busy: false });
  await join.submit();
  expect(sent).toEqual([
    { name: "ليان", username: "layan" },
    { name: "ليان", username: "layan_kh10" },
  ]);
  expect(onDone).toHaveBeenCalledOnce();
});

// A status other than 409 shows the server's message and leaves the username alone.
it("says what went wrong and leaves the fields", async () => {
  const { join } = arrive(layan, { save: () => Promise.reject(refusal(503, "الخدمة غير متاحة حالياً.")) });
  await join.signIn();
  await join.submit();
  expect(join.get()).toMatchObject({ problem: { text: "الخدمة غير متاحة حالياً." }, name: "ليان", busy: false });
});

it("goes back to the choice of an account even when the old one can't be signed out", async () => {
  const { join } = arrive(layan);
  await join.signIn();
  await join.switchAccount();
  expect(join.get()).toMatchObject({ step: "welcome", name: "", username: "", problem: undefined, busy: false });
});

it("goes on with the account of an earlier start, and drops its answer once the screen has gone", async () => {
  const { join, deps, onDone } = arrive(layan, { read: () => ({ profile }) });
  // Signs in behind the flow's back, as an earlier start would have left it.
  await deps.identity.signIn();
  const leave = join.start();
  expect(join.get().busy).toBe(true);
  // The profile request is still running here. Its answer must not reach onDone, so the single
  // call expected below belongs to the second flow.
  leave();

  createJoin(deps).start();
  await vi.waitFor(() => expect(onDone).toHaveBeenCalledOnce());
});
