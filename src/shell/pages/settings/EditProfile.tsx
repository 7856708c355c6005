/*
 * Lets the user edit the profile and residence, and saves only what was touched. What is typed
 * goes into the profileEdits store and is laid over the stored values for display, so it survives
 * leaving the page. Saving applies those edits to fresh data and then forgets them, but only if
 * the store still holds the same object as when the save began.
 */
import { useState } from "react";
import { identityAuth } from "../../../core/app";
import { useStore } from "../../../core/store";
import { upload } from "../../../core/uploads";
import { forgetEdits, profileEdits } from "../../../people/profile/edits";
import { profileDraft, profileFields } from "../../../people/profile/profileFields";
import { canSave, NO_RESIDENCE, type Residence, readResidence, saveResidence } from "../../../people/profile/residence";
import { account, actions, perform } from "../../../state/app";
import { useOwnError } from "../../../state/useOwnError";
import { Avatar } from "../../../ui/Avatar";
import { lazyScreen } from "../../../ui/lazy";
import { useLoading } from "../../../ui/useLoading";

const ProfileEditor = lazyScreen(async () => (await import("../../../people/profile/ProfileEditor")).ProfileEditor);

export function EditProfile() {
  const user = useStore(account, ({ user }) => user);
  const busy = useStore(actions, ({ busy }) => busy);
  const error = useOwnError();
  const edits = useStore(profileEdits);
  const [kept, setKept] = useState<Residence>();
  const [isGuess, setIsGuess] = useState(false);
  const loadResidence = async () => {
    const answer = await readResidence().catch(() => undefined);
    // A failed read leaves the blank residence, so the form can still be filled in, and isGuess
    // marks it as not read.
    setKept({ ...NO_RESIDENCE, ...answer?.residence });
    setIsGuess(!answer);
  };
  useLoading(loadResidence, isGuess);
  // Undefined until the first read ends. If the residence was edited by then, the editor stays
  // busy, since the check in save needs the whole residence.
  const residence = kept && { ...kept, ...edits.residence };
  const isMoved = Object.keys(edits.residence).length > 0;

  const save = async () => {
    // Checked before anything is sent, so an incomplete residence holds back the profile as well.
    if (isMoved && residence && !canSave(residence)) throw new Error("اختر دولة السكن واكتب المحافظة.");
    // Takes a function, so the edits are laid over the profile as it is when saving and not over
    // the one drawn here.
    await account.saveProfile((now) => profileFields(now, edits.profile));
    // Reads the residence again first, so parts that weren't edited keep their current values. If
    // this throws, the edits stay for another try.
    if (isMoved) setKept(await saveResidence({ ...(await readResidence()).residence, ...edits.residence }));
    // What was typed meanwhile waits for the next time.
    if (profileEdits.get() === edits) forgetEdits();
  };
  const savePhoto = async (file: File) => {
    // The profile is read after the upload has ended, so that it can bring the new picture.
    await upload("profile", user.id, file);
    await account.readProfile();
  };
  const refresh = async () => {
    const signedIn = (await identityAuth())?.currentUser;
    // Reloads the user and forces a new token before reading the profile, so the request doesn't
    // go out with old rights. With nobody signed in there, only the profile is read.
    await signedIn?.reload();
    await signedIn?.getIdToken(true);
    await account.readProfile();
  };

  return (
    <ProfileEditor
      avatar={<Avatar person={user} large />}
      draft={{ ...profileDraft(user), ...edits.profile }}
      onDraft={(field, value) => profileEdits.set((now) => ({ ...now, profile: { ...now.profile, [field]: value } }))}
      residence={residence}
      onResidence={(part) => profileEdits.set((now) => ({ ...now, residence: { ...now.residence, ...part } }))}
      busy={busy || (isMoved && !kept)}
      error={error}
      onSave={() => void perform(save, "حُفظ ملفك.")}
      onPhoto={(file) => void perform(() => savePhoto(file), "حُفظت صورتك.")}
      onRefresh={() => void perform(refresh, "تم تحديث بيانات الحساب والصلاحيات.")}
    />
  );
}
