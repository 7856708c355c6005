/*
 * Connects the sign-in flow to the real server, Google sign-in and account state, and draws it.
 * The auth service arrives asynchronously after the module loads, and the identity object reads
 * that shared variable on each call, so it works before and after the arrival.
 */
import type { Auth } from "firebase/auth";
import { useState } from "react";
import { api, ensureIdentityPersistence, identityAuth, wipeLocalSession } from "../../core/app";
import { prepareSignIn, signInErrorInfo, signInWithGoogle } from "../../core/identity/google";
import { signOutNativeGoogle } from "../../core/identity/googlePlugin";
import { account, actions } from "../../state/app";
import { JoinScreen } from "./JoinScreen";
import { createJoin, type JoinDeps } from "./join";

let auth: Auth | undefined;
// Until this resolves, user() gives undefined, which the flow takes as nobody being signed in.
void identityAuth().then((service) => {
  auth = service;
  if (service) void prepareSignIn(service);
});

const identity: JoinDeps["identity"] = {
  user: () => auth?.currentUser,
  signIn: async () => signInWithGoogle(await ensureIdentityPersistence()),
  async signOut() {
    await auth?.signOut();
    await signOutNativeGoogle();
    await wipeLocalSession();
  },
  explain(error) {
    const { message, cancelled } = signInErrorInfo(error);
    // An empty text makes the flow store no problem, so backing out shows no error.
    return cancelled ? "" : message;
  },
};

/** The sign-in with the app's own services. */
export function JoinPage() {
  // The initializer runs on mount and not on later renders; a new flow per render would lose the
  // typed fields.
  const [join] = useState(() =>
    createJoin({ api, identity, onDone: account.commitAnswer, notice: actions.get().error }),
  );
  return <JoinScreen join={join} />;
}
