import { useState } from "react";
import { identityAuth } from "../../../core/app";
import { useStore } from "../../../core/store";
import { upload } from "../../../core/uploads";
import type { ProfileDraft } from "../../../people/profile/ProfileEditor";
import { profileDraft, profileFields } from "../../../people/profile/profileFields";
import { account, actions, notify, perform } from "../../../state/app";
import { Avatar } from "../../../ui/Avatar";
import { lazyScreen } from "../../../ui/lazy";

const ProfileEditor = lazyScreen(async () => (await import("../../../people/profile/ProfileEditor")).ProfileEditor);

export function EditProfile() {
  const user = useStore(account, ({ user }) => user);
  const busy = useStore(actions, ({ busy }) => busy);
  const [edits, setEdits] = useState<Partial<ProfileDraft>>({});

  const save = async () => {
    await account.saveProfile(profileFields(account.get().user, edits));
    setEdits({});
  };
  const savePhoto = async (file: File) => {
    await upload("profile", user.id, file);
    await account.readProfile();
  };
  const refresh = async () => {
    const signedIn = (await identityAuth())?.currentUser;
    await signedIn?.reload();
    await signedIn?.getIdToken(true);
    await account.readProfile();
  };

  return (
    <ProfileEditor
      avatar={<Avatar person={user} large />}
      draft={{ ...profileDraft(user), ...edits }}
      onDraft={(field, value) => setEdits((now) => ({ ...now, [field]: value }))}
      busy={busy}
      notify={notify}
      onSave={() => void perform(save, "حُفظ ملفك.")}
      onPhoto={(file) => void perform(() => savePhoto(file), "حُفظت صورتك.")}
      onRefresh={() => void perform(refresh, "تم تحديث بيانات الحساب والصلاحيات.")}
    />
  );
}
