/*
 * Answers token refresh, sign-in and account lookup from the accounts in the server's state, and
 * builds the stored form of a signed-in user. answerIdentity picks the branch by the operation's
 * name, and tokens makes the token pair for refresh, sign-in and storedUser alike. A refusal is
 * returned as an object with an error key, from which the caller derives the HTTP status.
 */
import { avatarUrl, findPerson } from "../server/people";
import type { AppServer } from "../server/server";
import type { Account } from "../server/state";
import { makeIdToken, makeRefreshToken, readIdToken, readRefreshToken, type SignIn } from "../server/tokens";

/**
 * In seconds, as expiresIn needs it; storedUser multiplies it to 3,600,000 milliseconds.
 */
const LIFE_S = 3600;

const refused = (message: string) => ({ error: { code: 400, message } });

/** Their life runs by the real clock: nobody is signed out when the server's jumps ahead. */
const tokens = (signIn: SignIn) => ({
  idToken: makeIdToken(signIn, Date.now()),
  refreshToken: makeRefreshToken(signIn),
  expiresIn: String(LIFE_S),
});

/** The three operations that signing in with Google needs. */
export function answerIdentity({ state, now }: AppServer, operation: string, body: string): object {
  // Handled before the JSON parse below, because a refresh sends its body form-encoded.
  if (operation === "token") {
    const signIn = readRefreshToken(new URLSearchParams(body).get("refresh_token") ?? "");
    // The account may have gone since the token was made, so it is looked up again.
    if (!state.accounts.has(signIn.account)) return refused("USER_NOT_FOUND");
    const { idToken, refreshToken, expiresIn } = tokens(signIn);
    // This answer uses snake case, unlike the other two, so the token fields are renamed by hand.
    const ids = { user_id: signIn.account, project_id: "zorva" };
    return { id_token: idToken, access_token: idToken, refresh_token: refreshToken, expires_in: expiresIn, ...ids };
  }

  // An empty body counts as an empty object, so missing fields meet a refusal instead of a parse
  // error.
  const fields: Record<string, string> = JSON.parse(body || "{}");
  // postBody is a form-encoded string inside the JSON, so it is parsed a second time.
  if (operation === "accounts:signInWithIdp") {
    // The chooser gives the person's id where Google would give a token.
    const account = findPerson(state, new URLSearchParams(fields.postBody).get("id_token") ?? "");
    if (!account) return refused("INVALID_IDP_RESPONSE");
    const { id, email, name } = account;
    const person = { localId: id, email, displayName: name, emailVerified: true, federatedId: id };
    // Someone without a username counts as new, however often they have signed in.
    const isNewUser = !account.username;
    return { ...person, ...tokens({ account: id, signedInAt: now() }), providerId: "google.com", isNewUser };
  }
  if (operation === "accounts:lookup") {
    // When readIdToken yields nothing, the lookup goes on with an empty id and shares the refusal
    // of an unknown account.
    const account = state.accounts.get(readIdToken(fields.idToken ?? "", Date.now())?.account ?? "");
    return account ? { users: [userRecord(account)] } : refused("USER_NOT_FOUND");
  }
  return refused("OPERATION_NOT_ALLOWED");
}

/**
 * person goes into both the record and its provider entry, which keeps the two alike.
 */
function userRecord(account: Account) {
  const { id, email, name, createdAt } = account;
  const person = { email, displayName: name, photoUrl: avatarUrl(account) };
  const providerUserInfo = [{ providerId: "google.com", rawId: id, federatedId: id, ...person }];
  return { localId: id, emailVerified: true, createdAt: String(createdAt), providerUserInfo, ...person };
}

/** The signed-in user as the client library keeps it between runs. */
export function storedUser(account: Account, apiKey: string, now: number): Record<string, unknown> & { uid: string } {
  const { id, email, name, createdAt } = account;
  // The now passed in sets signedInAt, expirationTime and lastLoginAt, while the ID token is made
  // with Date.now() inside tokens.
  const { idToken, refreshToken } = tokens({ account: id, signedInAt: now });
  return {
    uid: id,
    email,
    emailVerified: true,
    displayName: name,
    isAnonymous: false,
    providerData: [{ providerId: "google.com", uid: id, displayName: name, email, phoneNumber: null, photoURL: null }],
    stsTokenManager: { refreshToken, accessToken: idToken, expirationTime: now + LIFE_S * 1000 },
    createdAt: String(createdAt),
    lastLoginAt: String(now),
    apiKey,
    appName: "[DEFAULT]",
  };
}
