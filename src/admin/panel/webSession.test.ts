/*
 * Checks when opening the staff's site asks for a new Google sign-in, and that the page is left
 * only after the server has agreed. Sign-in, server and `location` are mocks, and the identity is
 * a plain object whose token times are worked out from a fixed moment.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { openAdminWebSession } from "./webSession";

/**
 * `auth` is read at each call, so a test can swap the account without mocking the module again.
 */
const phone = vi.hoisted(() => ({ auth: undefined as unknown, api: vi.fn(), signIn: vi.fn() }));
vi.mock("../../core/app", () => ({ api: phone.api, identityAuth: async () => phone.auth }));
vi.mock("../../core/identity/google", () => ({ signInWithGoogle: phone.signIn }));

const assign = vi.fn();
vi.stubGlobal("location", { assign });
beforeEach(() => {
  vi.clearAllMocks();
  phone.api.mockResolvedValue({});
});

const NOW = Date.UTC(2027, 0, 1, 12);
/**
 * A number is an age in seconds; a string is handed on unchanged as the sign-in time, to try one
 * that can't be parsed.
 */
const signedIn = (uid: string, ago: number | string) => ({
  uid,
  getIdTokenResult: async () => ({
    authTime: typeof ago === "string" ? ago : new Date(NOW - ago * 1000).toUTCString(),
    issuedAtTime: new Date(NOW).toUTCString(),
  }),
  getIdToken: vi.fn(async () => "token"),
});

// The limit is exclusive: 539 < 540 is fresh, 540 is not. "?" parses to NaN, for which the
// comparison is false, so an unknown time leads to the sign-in.
it.each<[number | string, boolean]>([
  [539, false],
  [540, true],
  ["?", true],
])("who signed in %s s ago meets Google first: %s", async (ago, meetsGoogle) => {
  const user = signedIn("zaid", ago);
  phone.auth = { currentUser: user };
  await openAdminWebSession();
  expect(phone.signIn).toHaveBeenCalledTimes(meetsGoogle ? 1 : 0);
  // The token is renewed only after a new sign-in.
  expect(user.getIdToken).toHaveBeenCalledTimes(meetsGoogle ? 1 : 0);
  expect(phone.api).toHaveBeenCalledWith("/admin-session", {});
  expect(assign).toHaveBeenCalledWith("/admin");
});

it("stays where it is when another account is chosen, the server refuses, or nobody is signed in", async () => {
  const auth = { currentUser: signedIn("zaid", 9999) };
  phone.auth = auth;
  phone.signIn.mockImplementation(async () => {
    auth.currentUser = signedIn("sara", 0);
  });
  await expect(openAdminWebSession()).rejects.toThrow("اخترت حساباً آخر");
  expect(phone.api).not.toHaveBeenCalled();

  // The account is now the one chosen above, signed in 0 s ago. It counts as fresh, so the call
  // gets as far as the server and meets its refusal.
  phone.api.mockRejectedValue(new Error("لا"));
  await expect(openAdminWebSession()).rejects.toThrow("لا");
  phone.auth = { currentUser: null };
  await expect(openAdminWebSession()).rejects.toThrow("سجّل الدخول أولاً.");
  expect(assign).not.toHaveBeenCalled();
});
