import { api, identityAuth } from "../../core/app";
import { signInWithGoogle } from "../../core/identity/google";

const FRESH_S = 540;

/** Both are the identity service's own times: a phone's clock may be wrong. */
const isFreshSignIn = (signedInAt: string, now: string): boolean =>
  (Date.parse(now) - Date.parse(signedInAt)) / 1000 < FRESH_S;

/** Whether the staff's site opens without another sign-in, which a browser allows only right after a press. */
export async function hasFreshSignIn(): Promise<boolean> {
  const token = await (await identityAuth())?.currentUser?.getIdTokenResult(true);
  return Boolean(token) && isFreshSignIn(token?.authTime ?? "", token?.issuedAtTime ?? "");
}

/** Leaves the app for the staff's site, for which one must have signed in lately. */
export async function openAdminWebSession(): Promise<void> {
  const auth = await identityAuth();
  const id = auth?.currentUser?.uid;
  if (!auth || !id) throw new Error("سجّل الدخول أولاً.");
  if (!(await hasFreshSignIn())) {
    await signInWithGoogle(auth);
    if (auth.currentUser?.uid !== id) throw new Error("اخترت حساباً آخر. افتح لوحة الإدارة من جديد.");
    await auth.currentUser.getIdToken(true);
  }
  await api("/admin-session", {});
  location.assign("/admin");
}
