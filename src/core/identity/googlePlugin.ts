import { nativePlugin } from "../native/shell";

interface GoogleAuthPlugin {
  /** Shows the phone's own list of Google accounts. Rejects with the code "google-" and Google's status number. */
  signIn(request: { webClientId: string }): Promise<{ idToken?: string }>;
  signOut(): Promise<unknown>;
}

export const googleAuthPlugin = nativePlugin<GoogleAuthPlugin>("ZorvaGoogleAuth");

export async function signOutNativeGoogle(): Promise<void> {
  await googleAuthPlugin?.signOut().catch(() => {
    // The next sign-in offers the last account again; nothing else depends on it.
  });
}
