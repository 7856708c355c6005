/*
 * Checks what a request gets when no token can be had: nothing if the sign-in is over, a network
 * failure if that is unknown.
 */
import type { Auth } from "firebase/auth";
import { expect, it } from "vitest";
import { isNetworkFailure } from "../server/answer";
import { createTestDevice } from "../testDevice";
import { createIdentityService } from "./auth";

/**
 * Has just the members that the service reads on the way to a token.
 */
const signedIn = (getIdToken: () => Promise<string>) =>
  ({ authStateReady: async () => {}, currentUser: { uid: "sara", getIdToken } }) as unknown as Auth;

it.each([
  ["auth/network-request-failed", true],
  ["auth/internal-error", true],
  ["auth/too-many-requests", true],
  ["auth/user-token-expired", false],
  ["auth/invalid-refresh-token", false],
])("a token refused with %s leaves the person signed in: %s", async (code, staysIn) => {
  const auth = signedIn(() => Promise.reject(Object.assign(new Error(), { code })));
  const { identity } = createIdentityService(createTestDevice().device.clock, async () => auth);
  const token = await identity.token().catch(isNetworkFailure);
  // A sign-in that is over resolves to undefined without throwing, so the catch, which would give
  // true, is skipped.
  expect(token).toBe(staysIn || undefined);
});

it("fails requests while the client can't be fetched, and goes on when it can", async () => {
  const { device, pass } = createTestDevice();
  let isAway = true;
  const { identity, identityAuth } = createIdentityService(device.clock, async () => {
    if (isAway) throw new TypeError("Failed to fetch dynamically imported module");
    return signedIn(async () => "token");
  });
  // The token waits for the latest try alone, so it fails at once and doesn't sit through the
  // retries.
  expect(await identity.token().catch(isNetworkFailure)).toBe(true);
  isAway = false;
  // The pause between two tries.
  await pass(2_000);
  expect(await identity.token()).toBe("token");
  expect((await identityAuth())?.currentUser?.uid).toBe("sara");
});
