/*
 * Connects the signed-in user to the account settings: it supplies the avatar, the badges and the
 * callbacks, and leaves signing out and deleting to useLeaving. A user with site set can't edit.
 */
import { useStore } from "../../../core/store";
import { BadgeList } from "../../../people/badges/BadgeList";
import { UserBadges } from "../../../people/badges/UserBadges";
import { AccountSettings } from "../../../settings/privacy/AccountSettings";
import { account, place } from "../../../state/app";
import { Avatar } from "../../../ui/Avatar";
import { useLeaving } from "./useLeaving";

export function Account() {
  const user = useStore(account, ({ user }) => user);
  const { id, staffIdentity, avatarUrl } = user;
  // Only these three fields are passed on, so the badge components never see the user's own list.
  const holder = { id, staffIdentity, avatarUrl }; // the user's own `badges` are those won in games
  // The dialog has to be rendered below as well, since it belongs to the two actions.
  const { signOut, deleteAccount, dialog } = useLeaving();
  return (
    <>
      <AccountSettings
        avatar={<Avatar person={user} large />}
        marks={<UserBadges still person={holder} />}
        badges={<BadgeList person={holder} />}
        profile={user}
        email={user.email}
        editable={!user.site}
        onEdit={() => place.openSettings("edit")}
        onLogout={() => void signOut()}
        onDelete={() => void deleteAccount()}
      />
      {dialog}
    </>
  );
}
