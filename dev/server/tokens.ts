// The identity service's tokens, unsigned. They travel as a socket's subprotocol, so they hold only letters, digits,
// "-", "_" and ".".

export interface SignIn {
  account: string;
  signedInAt: number;
}

const LIFE_S = 3600;
const part = (value: object) => Buffer.from(JSON.stringify(value)).toString("base64url");

/**
 * Takes milliseconds and writes seconds: with now at 5_400, iat is 5 and exp is 3605. The exact
 * sign-in time travels apart in signed_in_ms, since auth_time has lost its fraction.
 */
export function makeIdToken({ account, signedInAt }: SignIn, now: number): string {
  const issued = Math.floor(now / 1000);
  const claims = {
    iss: "https://securetoken.google.com/zorva",
    aud: "zorva",
    sub: account,
    user_id: account,
    auth_time: Math.floor(signedInAt / 1000),
    iat: issued,
    exp: issued + LIFE_S,
    signed_in_ms: signedInAt,
    firebase: { identities: {}, sign_in_provider: "google.com" },
  };
  // The signature part is empty, but its dot stays, so the token still has three parts.
  return `${part({ alg: "none", typ: "JWT" })}.${part(claims)}.`;
}

/** Nothing for a token that is damaged or over. */
export function readIdToken(token: string, now: number): SignIn | undefined {
  try {
    const claims = JSON.parse(Buffer.from(token.split(".")[1] ?? "", "base64url").toString());
    // Written as a negated comparison so that a missing exp, which gives NaN, counts as over.
    if (typeof claims.sub !== "string" || !(claims.exp * 1000 > now)) return undefined;
    return { account: claims.sub, signedInAt: claims.signed_in_ms };
  } catch {
    return undefined;
  }
}

/**
 * An account must hold no dot, because reading splits there and takes the first two pieces.
 */
export const makeRefreshToken = ({ account, signedInAt }: SignIn) => `${account}.${signedInAt}`;

export function readRefreshToken(token: string): SignIn {
  const [account = "", signedInAt] = token.split(".");
  return { account, signedInAt: Number(signedInAt) };
}
