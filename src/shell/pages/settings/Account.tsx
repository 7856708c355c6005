import { useStore } from "../../../core/store";
import { AccountSettings } from "../../../settings/privacy/AccountSettings";
import { account, place } from "../../../state/app";
import { Avatar } from "../../../ui/Avatar";
import { useLeaving } from "./useLeaving";

export function Account() {
  const user = useStore(account, ({ user }) => user);
  const { signOut, deleteAccount, dialog } = useLeaving();
  return (
    <>
      <AccountSettings
        avatar={<Avatar person={user} large />}
        profile={user}
        email={user.email}
        editable={!user.site}
        onEdit={() => place.openSettings("edit")}
        onLogout={signOut}
        onDelete={() => void deleteAccount()}
      />
      {dialog}
    </>
  );
}
