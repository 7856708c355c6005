import { signOut } from "firebase/auth";
import { useState } from "react";
import { api, ensureIdentityPersistence, identityAuth, wipeLocalSession } from "../../core/app";
import { prepareSignIn, signInErrorInfo, signInWithGoogle, signOutNativeGoogle } from "../../core/identity/google";
import { account, actions } from "../app";
import { JoinScreen } from "./JoinScreen";
import { createJoin, type JoinDeps } from "./join";

const identity: JoinDeps["identity"] = {
  user: () => identityAuth?.currentUser,
  async signIn() {
    if (!identityAuth) throw new Error("تعذر فتح خدمة الحساب. أعد تشغيل التطبيق.");
    await ensureIdentityPersistence();
    await signInWithGoogle(identityAuth);
  },
  async signOut() {
    if (identityAuth) await signOut(identityAuth);
    await signOutNativeGoogle();
    await wipeLocalSession();
  },
  explain(error) {
    const { message, cancelled } = signInErrorInfo(error);
    return cancelled ? "" : message;
  },
};

/** The sign-in with the app's own services. */
export function JoinPage() {
  const [join] = useState(() => {
    if (identityAuth) void prepareSignIn(identityAuth);
    return createJoin({ api, identity, onDone: account.commitAnswer, notice: actions.get().error });
  });
  return <JoinScreen join={join} />;
}
